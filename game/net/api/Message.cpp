/*
 * Fetches the player's messages and reports a single one as read, by the id that the list gave for
 * it.
 */
#include "net/api/Message.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Message {
namespace {

Record<PersonalMessageSpec> ReadMessage(Parser entry) {
    return MakeRecord<PersonalMessageSpec>({
        .Identifier = entry.Int("message_id"),
        .Type = entry.Int("type"),
        .Status = entry.Int("status"),
        .Title = entry.Text("title"),
        .Message = entry.Text("message"),
    });
}

}  // namespace

Reply<RecordList<PersonalMessageSpec>> GetMessageList() {
    return AskIfAny<RecordList<PersonalMessageSpec>>("message.GetMessageList", {}, [](Parser result) {
        return WholeListIn(result, "message_list", ReadMessage);
    });
}

Reply<std::string> SetRead(int identifier) {
    // Awaiting `Send` here, rather than returning its result directly, lets its plain reply become
    // one typed for a string.
    co_return co_await Send("message.SetRead", {{"message_id", identifier}});
}

}  // namespace Zentile::GameRequest::Message
