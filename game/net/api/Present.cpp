/*
 * Sends the present commands and reads their replies into records. One entry reader serves the box
 * and the history, whose entries differ in the key of their date, and the two list readers built
 * on it serve both the combined status command and the separate list commands. Receiving sends a
 * list of ids and reads back a text, not the changed lists.
 */
#include "net/api/Present.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Present {
namespace {

// `LimitDate` holds the date that `dateKey` names, so its meaning depends on the list:
// "limit_date" for an entry of the box, "get_date" for one of the history.
Record<PresentSpecification> ReadPresent(Parser entry, std::string_view dateKey) {
    return MakeRecord<PresentSpecification>({
        .Identifier = entry.Int("present_id"),
        .Title = entry.Text("title"),
        .Description = entry.Text("description"),
        .ItemId = entry.Int("item_id"),
        .Count = entry.Int("num"),
        .LimitDate = entry.Date(dateKey),
    });
}

std::optional<RecordList<PresentSpecification>> ReadBox(Parser result) {
    return ListIn(result, "present_list", [](Parser entry) { return ReadPresent(entry, "limit_date"); });
}

std::optional<RecordList<PresentSpecification>> ReadHistory(Parser result) {
    return ListIn(result, "receive_list", [](Parser entry) { return ReadPresent(entry, "get_date"); });
}

}  // namespace

Reply<PresentBoxStatus> GetPresentBoxStatus() {
    return AskIfAny<PresentBoxStatus>("present.GetPresentBoxStatus", {}, [](Parser result) {
        const auto box = ReadBox(result);
        const auto history = ReadHistory(result);
        return box && history ? std::optional<PresentBoxStatus>({*box, *history}) : std::nullopt;
    });
}

Reply<RecordList<PresentSpecification>> GetPresentList() {
    return AskIfAny<RecordList<PresentSpecification>>("present.GetPresentList", {}, ReadBox);
}

Reply<RecordList<PresentSpecification>> GetHistory() {
    return AskIfAny<RecordList<PresentSpecification>>("present.GetHistory", {}, ReadHistory);
}

Reply<std::string> ReceivePresent(std::span<const int> identifiers) {
    return Ask<std::string>("present.ReceivePresent",
                            {{"present_id_list", IdList("present_id", identifiers)}}, Text("description"));
}

// The span points at this function's own parameter, which lives until the return. That is long
// enough because the call keeps no reference to its arguments.
Reply<std::string> ReceivePresent(int identifier) {
    return ReceivePresent(std::span(&identifier, 1));
}

}  // namespace Zentile::GameRequest::Present
