#pragma once

#include <string>

#include "core/model/Record.h"

namespace Zentile {

/// A message from the operator to this player.
struct PersonalMessageSpec {
    int Identifier = 0;
    int Type = 0;    ///< The server's own; no scene acts on it.
    int Status = 0;  ///< 0 while unread.
    std::string Title;
    std::string Message;
};

}  // namespace Zentile
