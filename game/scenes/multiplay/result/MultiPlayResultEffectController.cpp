/*
 * Fills in the result of a match and plays the clear or the failed timeline over it. `Play` sets
 * the panels, count and cube first, then starts the timeline, remembers its mode and takes the
 * focus. The back key and the running timeline both lead to "TP-Close", where the focus is given
 * back. `_mode` tells the back key and `WaitUntilFinished` which timeline is meant.
 */
#include "scenes/multiplay/result/MultiPlayResultEffectController.h"

#include "core/timeline/TimelinePlayControlExtension.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "matching/MatchingSystem.h"

namespace Zentile {
namespace {

using namespace Engine;
using MatchingPlay::PlayerResult;
using TimelinePlayControlExtension::Seek;

const Registration<MultiPlayResultEffectController> registration;

}  // namespace

void MultiPlayResultEffectController::Describe(Fields& fields) {
    fields.Optional("clearEffectTimeline", _clearEffectTimeline);
    fields.Optional("failedEffectTimeline", _failedEffectTimeline);
    fields.Optional("bonusCube", _bonusCube);
    fields.Optional("bonusCountLabel", _bonusCountLabel);
    fields.Optional("resultPanels", _resultPanels);
    fields.Optional("focusHierarchy", _focusHierarchy);
    fields.Beside("audioSource", _audioSource);
}

void MultiPlayResultEffectController::Start() {
    if (!_focusHierarchy) return;
    // The mode is read when the key is pressed, so the jump goes to the timeline started last. The
    // focus is not removed here but by the "TP-Close" notification below.
    _focusHierarchy->OnBackFor(GetObject()).Subscribe(*this, [this] { Seek(TimelineOf(_mode), "TP-Close"); });
    Merge(_clearEffectTimeline->OnNotified(), _failedEffectTimeline->OnNotified())
        .Subscribe(*this, [this](const std::string& signal) {
            if (signal == "TP-Close") _focusHierarchy->Remove(GetObject());
        });
}

bool MultiPlayResultEffectController::Play(const std::optional<MatchingPlay::MultiPlayResult>& multiResult) {
    if (!multiResult) {
        Debug::LogError("[MultiPlay Result Effect Controller] multi-play result has no data.");
        return false;
    }
    ShowPlayers(multiResult->Records);
    _bonusCountLabel->SetText(std::to_string(multiResult->FixedBonusCount));
    _bonusCube->SetRarity(multiResult->Rarity);

    // A count of 0 plays the failed timeline, 1 or more the clear one.
    const PlayMode mode = multiResult->FixedBonusCount >= 1 ? PlayMode::Clear : PlayMode::Failed;
    // Without a timeline nothing would give the focus back.
    if (const Ref<ControlPropagator> timeline = TimelineOf(mode)) {
        Seek(timeline, "TP-Start");
        timeline->Play();
        // Changes only together with a started timeline; otherwise `WaitUntilFinished` would wait
        // on one that never ran.
        _mode = mode;
        _focusHierarchy->Push(GetObject());
    }
    // True tells that there was a result to show, even if no timeline was there to start.
    return true;
}

Task<> MultiPlayResultEffectController::WaitUntilFinished(const CancelToken& token) const {
    return TimelinePlayControlExtension::WaitUntil(TimelineOf(_mode), "TP-End", token);
}

void MultiPlayResultEffectController::ShowPlayers(const std::vector<PlayerResult>& records) const {
    // Goes by panels, not records: with four panels and two records the last two are given an
    // empty record and hidden. Records beyond the panels are not shown.
    for (std::size_t index = 0; index < _resultPanels.size(); ++index) {
        const PlayerResult record = index < records.size() ? records[index] : PlayerResult();
        PlayerResultPanel& panel = *_resultPanels[index];
        panel.SetName(record.Player.Name);
        panel.SetOwn(record.Player.PlayerIdentifier == MatchingSystem::Player().PlayerIdentifier);
        panel.SetScore(record.Result.TotalScore());
        panel.SetTopComboMarkVisible(record.IsTopCombo);
        panel.SetTopScoreMarkVisible(record.IsTopScore);
        panel.GetObject().SetActive(index < records.size());
    }
}

// Null both before the first start and when the chosen timeline is not set, so callers must reckon
// with it.
Ref<ControlPropagator> MultiPlayResultEffectController::TimelineOf(PlayMode mode) const {
    if (mode == PlayMode::None) return nullptr;
    return mode == PlayMode::Clear ? _clearEffectTimeline : _failedEffectTimeline;
}

}  // namespace Zentile
