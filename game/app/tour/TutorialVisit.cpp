#include "app/tour/TutorialVisit.h"

#include "app/tour/PlayVisit.h"
#include "engine/task/Waits.h"
#include "scenes/tutorial/TutorialFlow.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;

bool IsPlaying() {
    const Ref<SessionPlayer> session = Scenes::FindActive<SessionPlayer>();
    return session->IsPlaying() && session->CurrentPosition() > 0;
}

bool AwaitsPlayer() {
    return IsOpen("Talk") || IsPlaying() || IsOpen("Name") || IsOpen("DownloadNotice") ||
           IsOpen("Overlays/Error");
}

Task<> Play(Tourist& tourist) {
    const Ref<SessionPlayer> session = Scenes::FindActive<SessionPlayer>();
    co_await PlayMostNotes(tourist, session);
    tourist.Shoot("tutorial-play");
    co_await tourist.Until([&] { return session->IsOnEndPosition(); }, "the tutorial's song to end");
    Expect(session->PlayResult().Rating >= ScoreRank::B, "the tutorial's song to be cleared");
}

Task<> EnterName(Tourist& tourist) {
    co_await tourist.Do(Hand().Tap("Name/Window/Body/Field").Wait(0.1).Type("たびびと"));
    tourist.Shoot("name");
    co_await tourist.Tap("Name/Window/Buttons/Enter");
}

Task<> Answer(Tourist& tourist) {
    Expect(!IsOpen("Overlays/Error"), "the tutorial to go without an error");
    if (IsPlaying()) return Play(tourist);
    if (IsOpen("Name")) return EnterName(tourist);
    return tourist.Tap(IsOpen("Talk") ? "Talk" : "DownloadNotice/Window/Buttons/Accept");
}

}  // namespace

Task<> TakeTutorial(Tourist& tourist) {
    const Ref<TutorialFlow> tutorial = Scenes::FindActive<TutorialFlow>();
    co_await WaitSeconds(2);
    tourist.Shoot("tutorial");
    while (true) {
        co_await tourist.Until([&] { return !tutorial || AwaitsPlayer(); }, "the tutorial to go on");
        if (!tutorial) co_return;
        co_await Answer(tourist);
    }
}

}  // namespace Zentile::Tour
