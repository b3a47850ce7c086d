/*
 * Handles the home scene for the other visits: clearing its greetings, collecting mission rewards
 * and crossing to the Plus mode. Decisions rest on the name of the focused popup, which is read
 * only once nothing loads, so that a popup still on its way is not missed. ArriveHome has to come
 * first, as the other two tap the scene's own buttons.
 */
#include "app/tour/HomeVisit.h"

#include "engine/controls/Button.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

Task<> TakeLoginBonus(Tourist& tourist) {
    const std::string next = "Sheet/Window/Buttons/Next";
    co_await tourist.Until([&] { return At<Button>(next)->IsInteractable(); }, "today's stamp");
    tourist.Shoot("login-bonus");
    co_await tourist.Tap(next);
    co_await tourist.Tap("Obtained/Window/Buttons/Close");
}

}  // namespace

Task<> ArriveHome(Tourist& tourist) {
    // Each pass closes one popup and then waits for loading again, because another greeting may
    // follow. Only an empty focus ends the loop.
    while (true) {
        co_await tourist.UntilNothingLoads();
        const std::string popup = Focused();
        if (popup.empty()) co_return;
        if (popup == "Sheet") {
            co_await TakeLoginBonus(tourist);
        } else if (popup == "Article") {
            co_await tourist.Tap("Article/Window/Buttons/Close");
        } else {
            // Any other name ends the tour here; otherwise an unknown popup would be tapped over
            // and over.
            Expect(popup.ends_with("Tips"), "the home scene to greet it, not to show " + popup);
            co_await tourist.Tap(popup);
        }
    }
}

Task<> TryMissions(Tourist& tourist) {
    tourist.Shoot("home");
    co_await tourist.Tap("Canvas/Shortcuts/Missions");
    co_await tourist.Until([] { return Focused() == "Missions"; }, "the missions");
    co_await tourist.Settle();
    co_await tourist.Tap("Missions/Window/Body/Tabs/Main");
    tourist.Shoot("missions");
    co_await tourist.Tap("Missions/Window/Body/Pages/Main/GetAll");
    co_await tourist.UntilNothingLoads();
    // The receipt is closed only if it has appeared, so a visit with nothing to collect passes
    // too.
    if (Focused() == "Received") co_await tourist.Tap("Received/Window/Buttons/Close");
    co_await tourist.Tap("Missions/Window/Body/Pages/Close");
}

Task<> EnterPlusHome(Tourist& tourist) {
    co_await tourist.TapInto("MenuBar/Bar/Normal/Mode", ActivityScene::MusicSelect);
    co_await tourist.UntilNothingLoads();
    if (Focused() == "Tutorial") co_await tourist.Do(Hand().Back());
    tourist.Shoot("song-list");
    co_await tourist.TapInto("MenuBar/Bar/Plus/Tabs/Home", ActivityScene::HomePlus);
    tourist.Shoot("home-plus");
}

}  // namespace Zentile::Tour
