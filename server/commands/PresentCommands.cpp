/*
 * Shows the player's present box and its history, and moves the contents of presents into the
 * inventory. A present stays in the player's list after it is received; `receivedAt` is 0 until
 * then and afterwards decides whether it appears in the history. `ReceivePresent` is the only
 * handler here that changes anything.
 */
#include "server/commands/Commands.h"
#include "server/rules/Inventory.h"
#include "server/rules/Presents.h"

namespace Server {
namespace {

Json EntryOf(const Present& present) {
    return {{"present_id", present.id},           {"title", present.title},
            {"description", present.description}, {"item_id", present.content.item},
            {"num", present.content.count},       {"limit_date", present.expiresAt},
            {"get_date", present.receivedAt}};
}

Json GetPresentList(const Call& call) {
    return {{"present_list", ArrayOf(call.Me().presents, [&](const Present& present) {
                 return Presents::IsWaiting(present, call.now) ? EntryOf(present) : Json();
             })}};
}

/// The latest receipt comes first.
Json GetHistory(const Call& call) {
    // The copy leaves the player's own list in its order. Presents received by one request share
    // the same time, and the stable sort keeps those in this reversed order, so the one added last
    // comes first.
    std::vector<Present> presents(call.Me().presents.rbegin(), call.Me().presents.rend());
    std::ranges::stable_sort(presents, std::greater(), &Present::receivedAt);
    return {{"receive_list", ArrayOf(presents, [&](const Present& present) {
                 const bool isRecent =
                     present.receivedAt != 0 && call.now < present.receivedAt + Presents::kLife;
                 return isRecent ? EntryOf(present) : Json();
             })}};
}

Json GetPresentBoxStatus(const Call& call) {
    Json result = GetPresentList(call);
    // The two replies have different keys, so merging them loses nothing.
    result.update(GetHistory(call));
    return result;
}

/// A present that has run out since the game listed it is passed over.
Json ReceivePresent(const Call& call) {
    std::vector<ItemCount> received;
    for (const int id : call.params.Ids("present_id_list", "present_id")) {
        // The reference points into the player's list, so setting `receivedAt` below marks the
        // present itself.
        Present& present = Existing(call.Me().presents, id);
        if (!Presents::IsWaiting(present, call.now)) continue;
        // What does not fit refuses the command before this present is marked, so it is not
        // recorded as received.
        Require(Inventory::Give(call.Me(), present.content) == 0, Refusals::kLimitReached);
        present.receivedAt = call.now;
        received.push_back(present.content);
    }
    Require(!received.empty(), Refusals::kNothingToReceive);
    return {{"description", Inventory::Describe(call.master, received)}};
}

}  // namespace

Commands PresentCommands() {
    return {
        {"present.GetPresentBoxStatus", GetPresentBoxStatus},
        {"present.GetPresentList", GetPresentList},
        {"present.GetHistory", GetHistory},
        {"present.ReceivePresent", ReceivePresent},
    };
}

}  // namespace Server
