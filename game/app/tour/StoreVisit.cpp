#include "app/tour/StoreVisit.h"

#include "ui/focus/FocusHierarchyContext.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Tour {

using namespace Engine;

Task<> VisitStore(Tourist& tourist) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Mode", ActivityScene::MusicSelect);
    co_await tourist.Settle();
    if (!At<FocusHierarchyContext>("Overlays")->IsEmpty()) co_await tourist.Do(Hand().Back());
    co_await tourist.TapInto("MenuBar/Bar/Plus/Tabs/Shop", ActivityScene::Store);
    co_await tourist.Settle();
    tourist.Shoot("store");
    co_await tourist.Tap("Canvas/ForSale/Rows/Viewport/Content/Pack");
    co_await tourist.Tap("Canvas/Pages/Page/Songs/Viewport/Content/Song");
    co_await tourist.Until([] { return At<PreviewClipPlayer>("Preview")->IsPlaying(); }, "a preview to play");
    tourist.Shoot("pack");
    co_await tourist.TapInto("MenuBar/Bar/Plus/Mode", ActivityScene::Home);
}

}  // namespace Zentile::Tour
