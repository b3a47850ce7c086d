#include "app/tour/PlayVisit.h"

#include "engine/task/Waits.h"
#include "play/session/PlayByHand.h"
#include "ui/popup/Popup.h"

namespace Zentile::Tour {

using namespace Engine;

Task<> PlayMostNotes(Tourist& tourist, Ref<SessionPlayer> session) {
    if (!session->IsAuto()) PlayByHand(*session);
    const std::size_t most = FumenSequenceSupport::GetJudgePointCount(session->Sequence()) * 2 / 3;
    co_await tourist.Until([&] { return session->JudgedPlayPoints().size() >= most; }, "notes to be judged");
}

Task<> PlaySong(Tourist& tourist) {
    const Ref<SessionPlayer> session = At<SessionPlayer>("Screen/Field");
    co_await tourist.Until([&] { return session->CurrentPosition() > 0; }, "the song to start");
    co_await PlayMostNotes(tourist, session);
    tourist.Shoot("play");
    co_await tourist.Until([&] { return At<Popup>("Screen/Controls")->IsVisible(); }, "a result");
    co_await WaitSeconds(2);
    tourist.Shoot("result");
    const std::vector<JudgedPlayPoint> points = session->JudgedPlayPoints();
    const auto perfect = std::ranges::count_if(points, [](const JudgedPlayPoint& point) {
        return JudgementSupport::IsPerfect(point.Result.Judgement);
    });
    Log::Info("Played a song: {} of {} points perfect", perfect, points.size());
    Expect(perfect == FumenSequenceSupport::GetJudgePointCount(session->Sequence()),
           "every point to be perfect");
}

Task<> TakeRewards(Tourist& tourist) {
    const Ref<FocusHierarchyContext> focus = At<FocusHierarchyContext>("Overlays");
    co_await tourist.Tap("Screen/Controls/Window/Steps/Next");
    // The rewards, their tutorial and the request for a review each take the focus when they wait for the
    // player, and each gives way to the back key.
    while (true) {
        co_await tourist.Until([&] { return !focus || !focus->IsEmpty(); }, "the rewards, or the next scene");
        co_await tourist.Settle();
        if (!focus) co_return;
        if (focus->Focused()->Name() == "Rewards") tourist.Shoot("rewards");
        co_await tourist.Do(Hand().Back());
    }
}

}  // namespace Zentile::Tour
