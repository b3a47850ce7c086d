#pragma once

#include <string>

#include "core/model/player/PersonalMessageSpec.h"
#include "net/api/Reply.h"

/// Messages from the operator to this player.
namespace Zentile::GameRequest::Message {

/// The player's messages.
Reply<RecordList<PersonalMessageSpec>> GetMessageList();

/// Marks a message as read. The reply is not read, so the contents are always empty.
Reply<std::string> SetRead(int identifier);

}  // namespace Zentile::GameRequest::Message
