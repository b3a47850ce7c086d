/*
 * Takes the chosen song and chart from the selection source whenever either changes and writes
 * them to the panel's elements, each by its own path. An invalid song leaves the last one showing,
 * while an invalid chart clears the level, marks and graph. The graph needs chart data that loads
 * in the background, so it comes after the rest, and only if its chart is still the chosen one.
 */
#include "scenes/select/panels/InformationPanel.h"

#include "engine/content/Fields.h"
#include "play/chart/FumenData.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenDataRecords.h"
#include "ui/effect/ShowReset.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;
using IdentifiableExtend::IsValid;

void InformationPanel::Describe(Fields& fields) {
    fields.Optional("graphView", _graphView);
    fields.Optional("jacket", _jacket);
    fields.Optional("level", _level);
    fields.Optional("score", _score);
    fields.Optional("ratingMark", _ratingMark);
    fields.Optional("fcMark", _fcMark);
    fields.Optional("holdIcon", _holdIcon);
}

// Publications nest, so the one that arrives last may carry an older value than the source holds.
void InformationPanel::Start() {
    _source.OnChangeMusic().Subscribe(*this, [this] {
        if (const Record<Music> music = _source.CurrentMusic(); IsValid(music)) ShowMusic(music);
    });
    _source.OnChangeFumen().Subscribe(*this, [this] { ShowFumen(_source.CurrentFumen()); });
}

void InformationPanel::ShowMusic(const Record<Music>& music) {
    _title->SetText(music->DisplayOrientedTitle);
    _artist->SetText(music->DisplayOrientedArtist);
    BundleImage::Show(_jacket, music->JacketPath);
}

void InformationPanel::ShowFumen(const Record<FumenSpecification>& fumen) {
    // The last chart's graph goes before the new data is asked for, so it can't stand beside
    // another chart's level during the load, or stay if the load gives nothing.
    _graphView->SetGraph(nullptr);
    if (!IsValid(fumen)) {
        _level->SetValue(0);
        ShowAchievement({});
        _holdIcon->SetHasHoldMarker(false);
        return;
    }
    const std::optional<PlayResultAchievement> best = PlayResultRecords::GetAchievement(fumen);
    ShowLevel(fumen->Level);
    ShowAchievement(best.value_or(PlayResultAchievement()));
    _holdIcon->SetHasHoldMarker(fumen->HasHoldNotes);
    if (_graphView) ShowGraph(fumen, best);
}

void InformationPanel::ShowLevel(Fraction level) const {
    if (!_level) return;
    // A zero denominator can't be divided by and shows as 0; a level of 25/2 shows as 12.5.
    _level->SetValue(level.Denominator == 0 ? 0 : static_cast<float>(static_cast<double>(level)));
    if (const Ref<ShowReset> show = _level->GetObject().GetUpwards<ShowReset>()) show->Reset();
}

void InformationPanel::ShowAchievement(const PlayResultAchievement& best) const {
    _ratingMark->SetRating(best.BestRating);
    _score->SetValue(best.BestScore);
    _fcMark->SetFullCombo(best.IsAchievedFullCombo);
}

// Takes its arguments by value, since the caller does not wait and its references may be gone when
// the load ends.
Task<> InformationPanel::ShowGraph(Record<FumenSpecification> fumen,
                                   std::optional<PlayResultAchievement> best) {
    const FumenDataRecords::Chart chart = co_await FumenDataRecords::Load(fumen);
    if (!chart || !IdentifiableExtend::IsEqual(fumen, _source.CurrentFumen())) co_return;

    const auto graph = std::make_shared<const SequenceGraph>(*chart);
    _graphView->SetGraph(graph);
    _graphView->SetRanks(best ? graph->Create(best->PlayOutline.Get()) : PlayRankDistribution());
}

}  // namespace Zentile
