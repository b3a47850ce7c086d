#pragma once

#include <string>

#include "core/model/player/PersonalMessageSpec.h"
#include "net/api/Reply.h"

/// Messages from the operator to this player.
namespace Zentile::GameRequest::Message {

/// Fails when "message_list" is absent.
Reply<RecordList<PersonalMessageSpec>> GetMessageList();

/// There never is a text.
Reply<std::string> SetRead(int identifier);

}  // namespace Zentile::GameRequest::Message
