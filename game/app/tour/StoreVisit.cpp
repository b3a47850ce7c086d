#include "app/tour/StoreVisit.h"

#include "app/tour/HomeVisit.h"
#include "records/store/PurchasedPackRecords.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

Task<> BuyShownPack(Tourist& tourist) {
    const std::size_t owned = PurchasedPackRecords::Packs().value().size();
    for (const char* label : {"購入", "購入する", "OK"}) co_await tourist.TapLabel(label);
    Expect(PurchasedPackRecords::Packs().value().size() == owned + 1, "to own the pack");
}

}  // namespace

Task<> VisitStore(Tourist& tourist) {
    co_await EnterPlusHome(tourist);
    co_await tourist.TapInto("Canvas/Store", ActivityScene::Store);
    co_await tourist.UntilNothingLoads();
    tourist.Shoot("store");
    // On a later run the pack is no longer for sale, and the tourist only looks at another.
    const Ref<Object> wanted = Labelled("冬の便りパック");
    co_await tourist.Tap(wanted ? Spot(*wanted) : Spot("Canvas/ForSale/Rows/Viewport/Content/Pack"));
    const bool buys = static_cast<bool>(wanted);
    co_await tourist.Tap("Canvas/Pages/Page/Songs/Viewport/Content/Song");
    co_await tourist.Until([] { return At<PreviewClipPlayer>("Preview")->IsPlaying(); }, "a preview to play");
    tourist.Shoot("pack");
    if (buys) co_await BuyShownPack(tourist);
    co_await tourist.TapInto("MenuBar/Bar/Plus/Mode", ActivityScene::Home);
}

}  // namespace Zentile::Tour
