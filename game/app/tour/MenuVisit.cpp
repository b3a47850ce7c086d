/*
 * Opens two pages of the menu from the home scene, emptying the present box on the first and only
 * looking at the second. OpenPage and GoHome enclose each page, so every round starts from a home
 * scene with its greetings cleared.
 */
#include "app/tour/MenuVisit.h"

#include "app/tour/HomeVisit.h"
#include "records/player/PresentRecords.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

Task<> OpenPage(Tourist& tourist, std::string page) {
    co_await tourist.Tap("MenuBar/Bar/Menu");
    co_await tourist.TapInto("MenuBar/MenuPopup/Window/Pages/" + page, ActivityScene::Menu);
    co_await tourist.Settle();
    // The overlays are examined only after the scene has settled, and it settles once more after
    // they empty, before the page is tapped.
    co_await tourist.Until([] { return At<FocusHierarchyContext>("Overlays")->IsEmpty(); },
                           "the menu to load");
    co_await tourist.Settle();
}

Task<> GoHome(Tourist& tourist) {
    co_await tourist.TapInto("Canvas/Back", ActivityScene::Home);
    co_await ArriveHome(tourist);
}

Task<> EmptyPresentBox(Tourist& tourist) {
    // An empty box brings no receipt, and waiting for one would fail the tour.
    if (PresentRecords::Presents().empty()) co_return;
    co_await tourist.Tap("Canvas/Pages/Present/Footer/All");
    co_await tourist.Until(
        [] { return At<FocusHierarchyContext>("Overlays")->Contains(Scenes::FindObject("Receipt")); },
        "the presents to be received");
    // Checked while the receipt is still open, so the records must be up to date by the time it is
    // shown.
    Expect(PresentRecords::Presents().empty(), "an empty present box");
    co_await tourist.Settle();
    co_await tourist.Tap("Receipt/Window/Buttons/Close");
}

}  // namespace

Task<> VisitMenu(Tourist& tourist) {
    co_await OpenPage(tourist, "Present");
    tourist.Shoot("menu-presents");
    co_await EmptyPresentBox(tourist);
    co_await GoHome(tourist);

    co_await OpenPage(tourist, "Profile");
    tourist.Shoot("menu-profile");
    co_await GoHome(tourist);
}

}  // namespace Zentile::Tour
