/*
 * Sends the commands that buy a pack and list the packs already bought.
 */
#include "net/api/Billing.h"

#include "net/api/Command.h"

namespace Zentile::GameRequest::Billing {

Reply<> BuyzBlockPack(int packId, float price) {
    // `Acts.h` lists this exact name, which makes `Send` use `PushOnce`; change both together.
    return Send("billing.BuyzBlockPack", {{"pack_id", packId}, {"price", price}});
}

Reply<std::optional<std::vector<int>>> GetPurchasedPackList() {
    return AskIfAny<std::optional<std::vector<int>>>("billing.GetPurchasedPackList", {}, [](Parser result) {
        constexpr auto kList = "purchased_pack_list";
        // A value that is neither a list nor left out is refused, and the reply then has no data.
        return MayBeList(result, kList) ? std::optional(result.Integers(kList)) : std::nullopt;
    });
}

}  // namespace Zentile::GameRequest::Billing
