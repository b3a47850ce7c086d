#include "app/tour/PlayVisit.h"

#include "engine/task/Waits.h"
#include "engine/time/Time.h"
#include "scenes/playfield/PlayFieldFlow.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;
using Stage = PlayFieldFlow::Stage;

/// Hands in the touches for a whole chart, each at the moment of its note, a finger for each panel.
void PlayByHand(const SessionPlayer& session) {
    const double songStart = Time::Real() - session.CurrentJudgePosition() / 1000.0;
    for (const INote& note : session.Sequence()->Notes()) {
        const double length = (note.End() - note.Position).MillisecondTime() / 1000.0;
        Hand(static_cast<int>(note.Lane))
            .At(songStart + note.Position.MillisecondTime() / 1000.0)
            .Hold(PanelOf("Canvas/Field", note.Lane), length + 0.05);
    }
}

}  // namespace

std::string PanelOf(std::string_view field, Lane lane) {
    return fmt::format("{}/Panels/{}", field, *NameOf(lane));
}

Task<> PlaySong(Tourist& tourist) {
    const Ref<PlayFieldFlow> flow = Scenes::FindActive<PlayFieldFlow>();
    const Ref<SessionPlayer> session = Scenes::FindActive<SessionPlayer>();
    co_await tourist.Until(
        [&] { return session->CurrentPosition() > 0 || flow->CurrentStage() == Stage::Failed; }, "a song");
    co_await tourist.Settle();
    tourist.Shoot("ready");
    Expect(flow->CurrentStage() == Stage::Playing, "the song to play");
    if (!session->IsAuto()) PlayByHand(*session);

    co_await WaitSeconds(session->Sequence()->Duration().MillisecondTime() / 1000.0 * 0.7);
    tourist.Shoot("play");
    co_await tourist.Until([&] { return flow->CurrentStage() == Stage::Result; }, "a result");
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

}  // namespace Zentile::Tour
