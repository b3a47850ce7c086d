/*
 * Fills a list with the charts of the current song and difficulty and keeps its selected row in
 * step with the selected chart. `ShowCharts` builds the rows from known charts, recommended ones
 * and the current chart, then picks a row. A row selected in the list goes through `TakeRow` to
 * the source; a chart changed at the source comes back through `FollowFumen`. `_displayed` holds
 * the charts in row order. Server answers arrive later and count only while the selection they
 * were asked for still holds.
 */
#include "scenes/select/panels/FumenSelectList.h"

#include "engine/content/Registration.h"
#include "net/api/LabLists.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/KnownCharts.h"
#include "scenes/select/model/Positions.h"
#include "scenes/select/panels/RowMarks.h"
#include "ui/card/FumenCard.h"
#include "ui/failure/FailureOf.h"
#include "ui/mark/SwitchMarks.h"

namespace Zentile {

using namespace Engine;
using IdentifiableExtend::IsValid;

namespace {

const Registration<FumenSelectList> registration;

}  // namespace

void FumenSelectList::Describe(Fields& fields) {
    fields.Optional("selector", _source.selector);
    fields.Optional("model", _source.model);
    fields.Required("list", _list);
}

void FumenSelectList::Start() {
    _list->OnCreateItem().Subscribe(*this,
                                    [this](const ScrollableSelectableList::Item& row) { FillRow(row); });
    _list->OnChangeSelect().Subscribe(*this, [this](int row) { TakeRow(row); });
    Merge(_source.OnChangeMusic().WithoutValues(), FumenRecords::OnChangeMyList().WithoutValues())
        .Subscribe(*this, [this] {
            // The buffer belongs to one song; empty, it also makes `ShowCharts` ask the server
            // again. A change of difficulty keeps it, because `Append` picks out the fitting
            // charts each time.
            _bufferedRecommended.clear();
            ShowCharts();
        });
    _source.OnChangeDifficulty().Subscribe(*this, [this] { ShowCharts(); });
    _source.OnChangeFumen().Subscribe(*this, [this] { FollowFumen(); });
}

void FumenSelectList::ShowCharts() {
    const Record<Music> music = _source.CurrentMusic();
    _displayed.clear();
    if (!IsValid(music)) return UpdateCount();

    Append(KnownChartsOf(*music));
    Append(_bufferedRecommended);
    // Gives the current chart a row even if neither list above names it.
    Append({_source.CurrentFumen()});
    UpdateCount();
    _list->SetSelected(-1);
    if (_bufferedRecommended.empty()) AskForRecommended(music);
    if (!_displayed.empty()) PickRow();
}

// Adds the charts of the current song and difficulty that have no row yet. With ids 4 and 7
// displayed, 7 and 9 add only 9, at the end, so existing rows keep their positions.
void FumenSelectList::Append(const RecordList<FumenSpecification>& charts) {
    const Record<Music> music = _source.CurrentMusic();
    for (const Record<FumenSpecification>& chart : charts) {
        const bool belongs = IsValid(chart) && IsValid(music) && chart->Music == music->Identifier &&
                             EnumExtend::ToDifficulty(chart->Kind) == _source.CurrentDifficulty();
        if (belongs && Positions::Of(_displayed, chart) < 0) _displayed.push_back(chart);
    }
}

/// Selects the row of the selection's own chart, else of the one picked last at this difficulty, else the
/// first.
void FumenSelectList::PickRow() {
    if (const int row = Positions::Of(_displayed, _source.CurrentFumen()); row >= 0) return SelectInView(row);

    const auto picked = _bufferedDiffSelect.find(_source.CurrentDifficulty());
    // Picks outlive a change of song, so the remembered chart may be missing here: its -1 becomes
    // row 0, and the picks of all difficulties are dropped.
    const int row = picked == _bufferedDiffSelect.end() ? 0 : Positions::Of(_displayed, picked->second);
    SelectInView(std::max(row, 0));
    if (row < 0) _bufferedDiffSelect.clear();
}

void FumenSelectList::SelectInView(int row) const {
    _list->SetSelected(row);
    _list->Focus(row);
}

/// The recommendations are an extra: when they cannot be had, the list stays as it is and nothing is said.
Task<> FumenSelectList::AskForRecommended(Record<Music> music) {
    const auto request = GameRequest::Lab::GetRecommendSeqRanking(music->Identifier);
    if (co_await FailureOf(request)) co_return;
    if (!IdentifiableExtend::IsEqual(music, _source.CurrentMusic())) co_return;

    _bufferedRecommended.clear();
    for (const auto& recommended : request.Result().Contents)
        _bufferedRecommended.push_back(recommended.spec);
    ShowRecommended();
}

void FumenSelectList::ShowRecommended() {
    Append(_bufferedRecommended);
    _list->Grow(static_cast<int>(_displayed.size()));
    if (_list->Selected() < 0 && !_displayed.empty()) SelectInView(0);
}

void FumenSelectList::TakeRow(int row) {
    const Record<FumenSpecification> chart = Positions::At(_displayed, row);
    // A row outside the list, such as -1, yields the default record and changes nothing.
    if (!IsValid(chart)) return;
    _source.SetCurrentFumen(chart);
    // Read back from the source, which may have refused the chart.
    _bufferedDiffSelect[_source.CurrentDifficulty()] = _source.CurrentFumen();
}

void FumenSelectList::FollowFumen() {
    const Record<FumenSpecification> chart = _source.CurrentFumen();
    // A chart from the Lab that the player comes back with needs a row before the server has named it again.
    const std::size_t named = _displayed.size();
    Append({chart});
    // A grown list means that the chart had no row yet, so the Lab is asked for its present state.
    if (_displayed.size() > named) RenewFromLab(chart);
    _list->Grow(static_cast<int>(_displayed.size()));

    const int row = Positions::Of(_displayed, chart);
    // When the change came from a selected row, that row already matches, and stopping here keeps
    // list and source from answering each other in turn.
    if (row != _list->Selected()) SelectInView(row);
}

Task<> FumenSelectList::RenewFromLab(Record<FumenSpecification> chart) {
    const auto request =
        GameRequest::Lab::SearchSeqInfo(GameRequest::LabSearch::SequenceId, chart->Identifier, 0, 1);
    if (co_await FailureOf(request) || !request.Result().IsSuccess()) co_return;
    if (!IdentifiableExtend::IsEqual(chart, _source.CurrentFumen())) co_return;

    const std::vector<EvaluatedFumen>& found = request.Result().Contents.Contents;
    if (!found.empty() && found.front().spec->AuthorName == chart->AuthorName) co_return;
    // An empty result lets the official chart of the same song and difficulty take over.
    _source.SetCurrentFumen(
        found.empty() ? FumenRecords::GetOfficialFumen(chart->Music, EnumExtend::ToDifficulty(chart->Kind))
                      : found.front().spec);
    // `Append` skips an id that has a row, so the rows are built anew to replace the old record.
    ShowCharts();
}

void FumenSelectList::FillRow(const ScrollableSelectableList::Item& row) const {
    const Record<FumenSpecification> chart = Positions::At(_displayed, row.index);
    const Record<Music> music = _source.CurrentMusic();
    const bool isOfficial = EnumExtend::IsOfficial(chart->Kind);

    const Ref<FumenCard> card = row.item->GetInTree<FumenCard>();
    card->SetTitle(isOfficial ? music->DisplayOrientedTitle : chart->Title);
    card->SetOfficial(isOfficial);
    card->SetAuthor(chart->AuthorName);
    card->SetAttribute(chart->Attribute);

    RowMarks::ShowBest(*row.item, PlayResultRecords::GetAchievement(chart));
    row.item->GetInTree<HoldMarkerIcon>()->SetHasHoldMarker(chart->HasHoldNotes);
}

}  // namespace Zentile
