#pragma once

#include <string>

#include "core/model/Record.h"

namespace Zentile {

/// A message from the operator to this player.
struct PersonalMessageSpec {
    int Identifier = 0;
    int Type = 0;    ///< A kind that only the server knows; no scene acts on it.
    int Status = 0;  ///< 0 while the message is unread.
    std::string Title;
    std::string Message;
};

}  // namespace Zentile
