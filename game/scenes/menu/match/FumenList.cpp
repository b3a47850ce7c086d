/*
 * Three layers build on one another: the candidates, the rows in _displayed that point into them,
 * and the list view's selected row. A new song, candidate list or difficulty rebuilds the rows
 * through Reset and ListFrom, while AddCandidates appends to them. A choice goes to the list view
 * first; its change report runs Select, which fills the details, starts the graph and tells the
 * subscribers. ChartAt is the way from a row back to its chart, and turns a row that does not
 * exist into null.
 */
#include "scenes/menu/match/FumenList.h"

#include "engine/content/Registration.h"
#include "play/chart/FumenData.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenDataRecords.h"
#include "ui/card/FumenCard.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

using IdentifiableExtend::IsValid;

namespace {
const Registration<FumenList> registration;
}

void FumenList::Describe(Fields& fields) {
    Popup::Describe(fields);
    fields.Optional("listView", _listView);
    fields.Optional("confirmButton", _confirmButton);
    fields.Optional("closeButton", _closeButton);
    fields.Optional("jacketView", _jacketView);
    fields.Optional("titleView", _titleView);
    fields.Optional("artistView", _artistView);
    fields.Optional("difficultyIcon", _difficultyIcon);
    fields.Optional("levelView", _levelView);
    fields.Optional("holdMarkerIcon", _holdMarkerIcon);
    fields.Optional("consumedStaminaView", _consumedStaminaView);
    fields.Optional("scoreView", _scoreView);
    fields.Optional("ratingMark", _ratingMark);
    fields.Optional("fullComboMark", _fullComboMark);
    fields.Optional("graphView", _graphView);
}

void FumenList::Start() {
    _listView->OnCreateItem().Subscribe(*this,
                                        [this](const ScrollableSelectableList::Item& row) { Bind(row); });
    _listView->OnChangeSelect().Subscribe(*this, [this](int row) { Select(row); });
    _difficultyIcon->OnChangeDifficulty().Subscribe(*this,
                                                    [this](PlayDifficulty next) { ChangeDifficulty(next); });
    _confirmButton->OnActiveClick().Subscribe(*this, [this] { Confirm(); });
    _closeButton->OnClick().Subscribe(*this, [this] { Close(); });
    OnAppear().Subscribe(*this, [this] {
        // The same row stands for another chart when the song is another.
        _listView->SetSelected(-1);
        SelectInView(FirstChoice());
    });
}

void FumenList::SetCandidates(RecordList<FumenSpecification> candidates) {
    _candidates = std::move(candidates);
    Reset();
}

void FumenList::AddCandidates(const RecordList<FumenSpecification>& candidates) {
    // The new charts start where the old ones ended: with 5 candidates held, listing resumes at
    // position 5. Earlier positions do not move, so the entries already in _displayed stay valid.
    const int firstNew = static_cast<int>(_candidates.size());
    _candidates.insert(_candidates.end(), candidates.begin(), candidates.end());
    ListFrom(firstNew);
    // Grow is given the new total of rows and not the number added.
    _listView->Grow(static_cast<int>(_displayed.size()));
}

// An invalid song is drawn as the default record, but _music keeps what was given, so ListFrom
// finds no chart for it and the list is empty.
void FumenList::SetTargetMusic(Record<Music> music) {
    _music = std::move(music);
    const Record<Music> shown = IsValid(_music) ? _music : DefaultRecord<Music>();
    BundleImage::Show(_jacketView, shown->JacketPath);
    _titleView->SetText(shown->DisplayOrientedTitle);
    _artistView->SetText(shown->DisplayOrientedArtist);
    Reset();
}

// Without the icon there is no way to switch, and the Basic charts are the ones listed.
PlayDifficulty FumenList::Difficulty() const {
    return _difficultyIcon ? _difficultyIcon->Difficulty() : PlayDifficulty::Basic;
}

// With _displayed holding {0, 3}, row 1 is candidate 3, while rows -1 and 2 give null. Callers
// rely on that null instead of checking the range themselves.
FumenList::Chart FumenList::ChartAt(int row) const {
    return row >= 0 && row < std::ssize(_displayed) ? _candidates[_displayed[row]] : nullptr;
}

// The search runs over rows, and the result is a row too: with _displayed holding {2, 5, 7} and
// candidate 5 official, it is 1 and not 5.
int FumenList::FirstChoice() const {
    const auto isOfficial = [this](int position) {
        return EnumExtend::IsOfficial(_candidates[position]->Kind);
    };
    const auto official = std::ranges::find_if(_displayed, isOfficial);
    if (official != _displayed.end()) return static_cast<int>(official - _displayed.begin());
    return _displayed.empty() ? -1 : 0;
}

// Rows are bound through ChartAt, so _displayed must be complete before the view learns the count.
void FumenList::Reset() {
    _displayed.clear();
    ListFrom(0);
    _listView->SetCount(static_cast<int>(_displayed.size()));
}

// This only appends, so a caller that wants a fresh list must clear _displayed first. Of listed
// candidates with the ids 7, 9 and 7, positions 0 and 1 become rows and the repeat is dropped.
void FumenList::ListFrom(int position) {
    const auto isListed = [this](const Chart& chart) {
        return chart && IsValid(_music) && chart->Music == _music->Identifier &&
               EnumExtend::ToDifficulty(chart->Kind) == Difficulty();
    };
    // A bookmarked chart may be recommended too.
    const auto isNew = [this](const Chart& chart) {
        return std::ranges::none_of(
            _displayed, [&](int listed) { return _candidates[listed]->Identifier == chart->Identifier; });
    };
    for (; position < std::ssize(_candidates); ++position) {
        const Chart& chart = _candidates[position];
        // The order of the tests matters: isListed turns away a null chart, which isNew would
        // dereference.
        if (isListed(chart) && isNew(chart)) _displayed.push_back(position);
    }
}

// Reset filters by the difficulty that the icon reports, so the icon must already have changed
// when this runs; the argument serves to find the remembered row. Reset also has to come first
// because ChartAt checks that row against the new list: a remembered row 4 in a list of 3 falls
// back to row 0.
void FumenList::ChangeDifficulty(PlayDifficulty difficulty) {
    Reset();
    const auto cached = _selectionCache.find(difficulty);
    // The row may have been selected in another song's longer list.
    const int row = cached != _selectionCache.end() && ChartAt(cached->second) ? cached->second : 0;
    SelectInView(_displayed.empty() ? -1 : row);
}

void FumenList::SelectInView(int row) const {
    _listView->SetSelected(row);
    _listView->Focus(row);
}

void FumenList::Bind(const ScrollableSelectableList::Item& row) const {
    const Chart chart = ChartAt(row.index);
    if (!IsValid(chart)) return;
    const bool isOfficial = EnumExtend::IsOfficial(chart->Kind);
    const Ref<FumenCard> card = row.item->GetInTree<FumenCard>();
    // An official chart goes by the song's title, any other by its own.
    card->SetTitle(isOfficial ? _music->DisplayOrientedTitle : chart->Title);
    card->SetAuthor(chart->AuthorName);
    card->SetOfficial(isOfficial);

    // A chart without a recorded play gets an empty achievement, so that both marks are set in
    // either case.
    const auto best = PlayResultRecords::GetAchievement(chart).value_or(PlayResultAchievement());
    row.item->GetInTree<RatingMark>()->SetRating(best.BestRating);
    row.item->GetInTree<FullComboMark>()->SetFullCombo(best.IsAchievedFullCombo);
    row.item->GetInTree<HoldMarkerIcon>()->SetHasHoldMarker(chart->HasHoldNotes);
}

// A row without a chart runs through the same steps: the details fall back to an empty chart, the
// confirm button is turned off and null is emitted.
void FumenList::Select(int row) {
    const Chart chart = ChartAt(row);
    const Achievement achievement = chart ? PlayResultRecords::GetAchievement(chart) : std::nullopt;
    // The graph's task is not awaited, so the details and the emitted change do not wait for the
    // notes to load.
    ShowGraph(chart, achievement);
    ShowDetails(IsValid(chart) ? *chart : FumenSpecification(),
                achievement.value_or(PlayResultAchievement()));
    if (_confirmButton) _confirmButton->SetState(IsValid(chart));
    _onChangeSelected.Emit(chart);
    // Passing a difficulty without charts does not forget its row.
    if (_difficultyIcon && !_displayed.empty()) _selectionCache[Difficulty()] = row;
}

void FumenList::ShowDetails(const FumenSpecification& chart, const PlayResultAchievement& achievement) {
    _fullComboMark->SetFullCombo(achievement.IsAchievedFullCombo);
    _ratingMark->SetRating(achievement.BestRating);
    _scoreView->SetValue(achievement.BestScore);
    _holdMarkerIcon->SetHasHoldMarker(chart.HasHoldNotes);
    _levelView->SetValue(IsValid(chart) ? static_cast<float>(static_cast<double>(chart.Level)) : 0);
    _consumedStaminaView->SetText(std::to_string(chart.Stamina));
}

// The old graph is taken down before the wait, so that it never stands beside the new chart's
// details. Both arguments are taken by value because the task outlives the call to Select.
Task<> FumenList::ShowGraph(Chart chart, Achievement achievement) {
    if (!_graphView) co_return;
    _graphView->SetGraph(nullptr);
    if (!chart) co_return;
    const FumenDataRecords::Chart notes = co_await FumenDataRecords::Load(chart);
    // The player may have moved on during the load. Without this check a slow load for an earlier
    // chart could replace the graph of the current one.
    if (!IdentifiableExtend::IsEqual(Selected(), chart) || !FumenDataExtend::IsValid(notes.get())) co_return;

    const auto graph = std::make_shared<const SequenceGraph>(*notes);
    _graphView->SetGraph(graph);
    // The ranks are laid over the graph from the best play's outline; a chart never played gets an
    // empty distribution.
    _graphView->SetRanks(achievement ? graph->Create(achievement->PlayOutline.Get())
                                     : PlayRankDistribution());
}

void FumenList::Confirm() {
    // The button reports a little after its click, when the selection may have gone.
    if (const Chart chart = Selected()) _onConfirmed.Emit(chart);
}

}  // namespace Zentile
