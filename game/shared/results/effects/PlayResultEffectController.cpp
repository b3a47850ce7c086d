/*
 * Picks one of three timelines from a play's result, fills the holders beside it and runs it from
 * a marker that suits the result. The mode remembered by one call tells the next which timeline to
 * stop, and tells the waiting method which one to follow. Waiting therefore makes sense only after
 * a play has been started.
 */
#include "shared/results/effects/PlayResultEffectController.h"

#include "core/timeline/TimelinePlayControlExtension.h"
#include "engine/content/Registration.h"
#include "shared/results/effects/MultiPlayResultHolder.h"
#include "shared/results/effects/PlayResultHolder.h"

namespace Zentile {
namespace {

using namespace Engine;
using PlayMode = PlayResultEffectController::PlayMode;

const Registration<PlayResultEffectController> controller;
const Registration<PlayResultHolder> holder;
const Registration<MultiPlayResultHolder> multiHolder;

PlayMode ModeOf(const PlayResult& result) {
    // Failure is tested first, so the rating matters only for a cleared play.
    if (!result.IsClear) return PlayMode::Failed;
    return result.Rating == ScoreRank::EXCELLENT ? PlayMode::Excellent : PlayMode::Clear;
}

std::string_view StartMarkerOf(const PlayResult& result) {
    // Excellent goes before full combo, so such a play starts at this marker even when its combo
    // is full. The spaces around the dash are part of the name, unlike in the other two.
    if (ModeOf(result) == PlayMode::Excellent) return "TP - StartResult";
    return result.IsFullCombo ? "TP-StartFullcombo" : "TP-StartResult";
}

}  // namespace

void PlayResultEffectController::Describe(Fields& fields) {
    fields.Optional("clearEffectTimeline", _clearEffectTimeline);
    fields.Optional("failedEffectTimeline", _failedEffectTimeline);
    fields.Optional("excellentEffectTimeline", _excellentEffectTimeline);
    fields.Optional("fullComboMark", _fullComboMark);
    fields.Optional("ratingMarks", _ratingMarks);
    fields.Beside("audioSource", _audioSource);
}

void PlayResultEffectController::Play(const std::optional<PlayResult>& result,
                                      std::optional<MatchingPlay::MultiPlayResult> multiResult) {
    // This has to come before the mode changes, since the mode still names the earlier timeline.
    // In mode None there is nothing to stop.
    if (const Ref<ControlPropagator> running = TimelineOf(_mode)) running->Stop();
    if (!result) return;
    _fullComboMark->SetFullCombo(result->IsFullCombo);
    for (const Ref<RatingMark>& mark : _ratingMarks) mark->SetRating(result->Rating);

    const Ref<ControlPropagator> timeline = TimelineOf(ModeOf(*result));
    if (!timeline) return;
    // Both holders are filled before the seek and the start, so that the clips find this result
    // and not the one before.
    timeline->GetObject().Get<PlayResultHolder>()->SetResult(result);
    timeline->GetObject().Get<MultiPlayResultHolder>()->SetPlayResult(std::move(multiResult));
    TimelinePlayControlExtension::Seek(timeline, StartMarkerOf(*result), TargetTimelineTrack::All);
    timeline->Play();
    _mode = ModeOf(*result);
}

Task<> PlayResultEffectController::WaitUntilFinished(const CancelToken& token) const {
    const Ref<ControlPropagator> timeline = TimelineOf(_mode);
    // Without a timeline an empty task is returned, so that a caller can await it in either case.
    return timeline ? TimelinePlayControlExtension::WaitUntil(timeline, "TP-End", token) : Task<>();
}

Ref<ControlPropagator> PlayResultEffectController::TimelineOf(PlayMode mode) const {
    switch (mode) {
        case PlayMode::Clear: return _clearEffectTimeline;
        case PlayMode::Excellent: return _excellentEffectTimeline;
        case PlayMode::Failed: return _failedEffectTimeline;
        case PlayMode::None: break;
    }
    return nullptr;
}

}  // namespace Zentile
