/*
 * Visits the festival from the home scene, waits for a song preview to sound, and goes back. The
 * state of the join button steers the visit: it decides whether Join runs at all, and Join watches
 * the same switch to learn that the entry went through. With no festival being held, the visit
 * ends before it touches anything.
 */
#include "app/tour/FestivalVisit.h"

#include "records/community/FestivalRecords.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/preview/PreviewClipPlayer.h"

namespace Zentile::Tour {

using namespace Engine;

namespace {

Task<> Join(Tourist& tourist, Ref<ButtonStateSwitch> join) {
    co_await tourist.Tap("Canvas/Join");
    co_await tourist.Tap("Question/Window/Buttons/Accept");
    // The switch is on while joining is still open, so its turning off marks the accepted entry.
    co_await tourist.Until([&] { return !join->State(); }, "the entry to be taken");
    co_await tourist.Settle();
    co_await tourist.Tap("Joined/Window/Buttons/Close");
}

}  // namespace

Task<> VisitFestival(Tourist& tourist) {
    if (std::ranges::none_of(FestivalRecords::Contents(), &Festival::Content::IsHolding)) co_return;
    co_await tourist.TapInto("Canvas/Shortcuts/Event", ActivityScene::Event);
    co_await tourist.Settle();
    co_await tourist.Tap("Canvas/Songs/Viewport/Content/Song");
    co_await tourist.Until([] { return At<PreviewClipPlayer>("Preview")->IsPlaying(); }, "a preview to play");
    tourist.Shoot("festival");
    const Ref<ButtonStateSwitch> join = At<ButtonStateSwitch>("Canvas/Join");
    if (join->State()) co_await Join(tourist, join);
    co_await tourist.TapInto("Canvas/Heading/Back", ActivityScene::Home);
}

}  // namespace Zentile::Tour
