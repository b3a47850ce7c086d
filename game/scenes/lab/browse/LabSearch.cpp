/*
 * Finds charts in two ways and shows both in one chart list. On the song tab, typed text filters a
 * song list held in memory, and choosing a song requests its charts. On the other tabs the search
 * button sends what `ReadForm` reads from the form. Either way the charts go through `SetCharts`,
 * and `Show` picks the visible list. The lists bind their rows by index from the two displayed
 * buffers, so a buffer is filled before its list gets a count.
 */
#include "scenes/lab/browse/LabSearch.h"

#include "core/util/Debug.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "records/songs/MusicRecords.h"
#include "scenes/lab/LabRules.h"
#include "scenes/lab/card/LabRows.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/text/MusicSearchHelper.h"

namespace Zentile {

using namespace Engine;
using SearchKind = GameRequest::LabSearch;

namespace {

const Registration<LabSearch> registration;

constexpr int kMostHits = 100;

/// Keeps the hits whose song can be played. A search by author also keeps the charts of hidden songs.
std::vector<EvaluatedFumen> KeepPlayable(std::vector<EvaluatedFumen> hits, SearchKind kind) {
    const bool isByAuthor = kind == SearchKind::AuthorName || kind == SearchKind::AuthorId;
    // A song that is playable but not listed shows the difference: a search by `AuthorId` keeps
    // its charts, a search by `Level` erases them. A song that is not playable now is erased for
    // every kind.
    std::erase_if(hits, [isByAuthor](const EvaluatedFumen& hit) {
        const Record<Music> song = MusicRecords::Get(hit.spec->Music);
        return !LabRules::IsPlayableNow(song) || !(isByAuthor || LabRules::IsListed(song));
    });
    return hits;
}

}  // namespace

void LabSearch::NameOrId::Empty() const {
    name->SetText("");
    id->SetText("");
}

// Empties both inputs at each switch, so that no text stays behind in the one that gets hidden.
void LabSearch::NameOrId::Show(bool isName) const {
    name->GetObject().SetActive(isName);
    id->GetObject().SetActive(!isName);
    Empty();
}

void LabSearch::Describe(Fields& fields) {
    // These names bind by position, so they must keep the order of `_tabs`.
    auto& [fumen, editor, music, level] = _tabs;
    fields.Required("fumenTab", fumen.button);
    fields.Required("editorTab", editor.button);
    fields.Required("musicTab", music.button);
    fields.Required("levelTab", level.button);
    fields.Required("fumenForm", fumen.form);
    fields.Required("editorForm", editor.form);
    fields.Required("musicForm", music.form);
    fields.Required("levelForm", level.form);
    fields.Required("fumenNameInput", _fumenInputs.name);
    fields.Required("fumenIdInput", _fumenInputs.id);
    fields.Required("fumenNameToggle", _fumenNameToggle);
    // The name toggle alone decides which input is shown and read, so content may leave this one
    // out.
    fields.Optional("fumenIdToggle", _fumenIdToggle);
    fields.Required("editorNameInput", _editorInputs.name);
    fields.Required("editorIdInput", _editorInputs.id);
    fields.Required("editorNameToggle", _editorNameToggle);
    fields.Required("editorIdToggle", _editorIdToggle);
    fields.Required("musicNameInput", _musicNameInput);
    fields.Required("levelDropdown", _levelDropdown);
    fields.Required("searchButton", _searchButton);
    fields.Required("backButton", _backButton);
    fields.Required("fumenListArea", _fumenListArea);
    fields.Required("fumenList", _fumenList);
    fields.Required("musicListArea", _musicListArea);
    fields.Required("musicList", _musicList);
    fields.Required("prompt", _prompt);
    fields.Required("noMatch", _noMatch);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("focusHierarchy", _focusHierarchy);
    fields.Required("failedSearchMessage", _failedSearchMessage);
}

// The listeners are connected before the first tab is selected. The editor tab starts on search by
// name, the page on the song tab.
void LabSearch::Start() {
    _searchTargets = LabRules::SongsToSearch();
    ListenToLists();
    ListenToForms();
    SearchEditorBy(true);
    SelectTab(SearchType::Music);
}

// Leaving the charts of a song also takes the page out of the focus hierarchy, so a hidden page
// does not keep the back key.
void LabSearch::Disabled() {
    if (_view == View::ChartsOfSong) BackToSongs();
}

void LabSearch::ListenToLists() {
    _fumenList->OnCreateItem().Subscribe(*this,
                                         [this](const PartitionScrollList::Item& row) { BindChart(row); });
    _fumenList->SetCount(0);
    _musicList->OnCreateItem().Subscribe(
        *this, [this](const ScrollableSelectableList::Item& row) { BindSong(row); });
    _musicList->OnChangeSelect().Subscribe(
        *this, [this](int index) { return RebootOnServerError(_errorMessagePopup, OpenSong(index)); });
    _musicList->SetCount(0);
    // The button and the back key share one path. The filter drops both in the other views, where
    // there is no song to go back from.
    Merge(_backButton->OnClick(), _focusHierarchy->OnBackFor(GetObject()))
        .Filter([this] { return _view == View::ChartsOfSong; })
        .Subscribe(*this, [this] { BackToSongs(); });
}

void LabSearch::ListenToForms() {
    for (const Tab& tab : _tabs) {
        tab.button->OnChangeState().Subscribe(*this, [this, type = tab.type](bool isSelected) {
            // `SelectTab` sets `_currentType` before it selects the buttons, so a change that it
            // causes itself ends here instead of starting it again.
            if (isSelected && type != _currentType) SelectTab(type);
        });
    }
    _musicNameInput->Changes().Subscribe(*this, [this](const std::string& typed) { FilterSongs(typed); });
    _fumenNameToggle->Values().Subscribe(*this, [this](bool isName) { _fumenInputs.Show(isName); });
    _editorNameToggle->OnClick().Subscribe(*this, [this] { SearchEditorBy(true); });
    _editorIdToggle->OnClick().Subscribe(*this, [this] { SearchEditorBy(false); });
    _searchButton->OnClick().Subscribe(*this,
                                       [this] { return RebootOnServerError(_errorMessagePopup, Search()); });
}

void LabSearch::SelectTab(SearchType type) {
    _currentType = type;
    for (const Tab& tab : _tabs) {
        tab.form->SetActive(tab.type == type);
        tab.button->SetSelected(tab.type == type);
    }
    // The song tab filters while the player types and needs no search button.
    _searchButton->GetObject().SetActive(type != SearchType::Music);
    if (type == SearchType::Music) {
        _musicNameInput->SetText("");
        return BackToSongs();
    }
    // Only the text is emptied; the choice between name and id stays. The level form has no text
    // to empty.
    if (type == SearchType::Fumen) _fumenInputs.Empty();
    if (type == SearchType::Editor) _editorInputs.Empty();
    // The charts found under the previous tab would otherwise stand below the new form.
    Clear();
    Show(View::Results);
}

void LabSearch::SearchEditorBy(bool isName) {
    _editorNameToggle->SetSelected(isName);
    _editorIdToggle->SetSelected(!isName);
    _editorInputs.Show(isName);
}

// Both `ChartsOfSong` and `Results` show the chart list; they differ in the back button and the
// focus. `Remove` is also reached without a `Push` before it, as when `Start` selects the song
// tab.
void LabSearch::Show(View view) {
    _view = view;
    CanvasGroupExtension::SetVisible(_musicListArea, view == View::Songs);
    CanvasGroupExtension::SetVisible(_fumenListArea, view != View::Songs);
    _backButton->GetObject().SetActive(view == View::ChartsOfSong);
    if (view == View::ChartsOfSong) {
        _focusHierarchy->Push(GetObject());
    } else {
        _focusHierarchy->Remove(GetObject());
    }
}

void LabSearch::BackToSongs() {
    Show(View::Songs);
    // -1 selects no row, and `SongAt` answers it with null.
    _musicList->SetSelected(-1);
}

void LabSearch::FilterSongs(std::string_view typed) {
    const std::string query = MusicSearchHelper::EliminateEmoji(typed);
    // The input gets its text back without emoji. An emoji typed after "abc" leaves "abc", which
    // equals the previous query, so the list and its selection stay as they are.
    _musicNameInput->SetText(query);
    // `_previousQuery` begins without a value, which differs even from "". The first call
    // therefore always goes on and sets the prompt.
    if (std::exchange(_previousQuery, query) == query) return;
    BackToSongs();
    // An empty query lists no songs rather than all of them.
    _displayedMusicBuffer =
        query.empty() ? RecordList<Music>() : MusicSearchHelper::SearchMatchMusic(_searchTargets, query);
    _musicList->SetCount(std::ssize(_displayedMusicBuffer));
    _musicList->Focus(0);
    _prompt->SetActive(query.empty());
    _noMatch->SetActive(!query.empty());
}

Task<> LabSearch::OpenSong(int index) {
    const Record<Music> song = SongAt(index);
    // Ends quietly when no song is selected, as for the index -1.
    if (!song) co_return;
    const auto reply = co_await _loadingPopup->During(GameRequest::Lab::GetSeqMusic(song->Identifier));
    if (reply.IsSuccess()) {
        SetCharts(reply.Contents);
        Show(View::ChartsOfSong);
    } else {
        // The view is still the list of songs here; only the selection is undone.
        co_await ShowFailure(_errorMessagePopup, MessageFor(reply, _failedSearchMessage));
        _musicList->SetSelected(-1);
    }
}

// Turns the visible form into a request. The level is sent as the text of the option's index, so
// the third option gives "2". The final two returns serve the chart tab, since the song tab hides
// the search button.
LabSearch::SearchQuery LabSearch::ReadForm() const {
    if (_currentType == SearchType::Level)
        return {SearchKind::Level, std::to_string(_levelDropdown->Index())};
    if (_currentType == SearchType::Editor) {
        if (_editorNameToggle->IsSelected()) return {SearchKind::AuthorName, _editorInputs.name->GetText()};
        return {SearchKind::AuthorId, _editorInputs.id->GetText()};
    }
    if (_fumenNameToggle->IsOn()) return {SearchKind::FumenName, _fumenInputs.name->GetText()};
    return {SearchKind::SequenceId, _fumenInputs.id->GetText()};
}

Task<> LabSearch::Search() {
    // Held until the method ends, so the loading popup stays open during a failure message too.
    const Subscription loading = _loadingPopup->OpenWhileHeld();
    // Read before the wait, so that the filter and `_latestQuery` match what was sent, even if the
    // form changes meanwhile.
    const SearchQuery query = ReadForm();
    const auto reply = co_await GameRequest::Lab::SearchSeqInfo(query.Request, query.Query, 0, kMostHits);
    if (reply.IsSuccess()) {
        // Filtering comes after the limit, so fewer rows may show: of 100 hits with 12 unplayable,
        // 88 remain. After a failure the former charts and `_latestQuery` stay.
        SetCharts(KeepPlayable(reply.Contents.Contents, query.Request));
        _latestQuery = query;
    } else {
        co_await ShowFailure(_errorMessagePopup, MessageFor(reply, _failedSearchMessage));
    }
    Show(View::Results);
}

// Replaces the buffer first, because `BindChart` reads it for each row that the new count brings.
void LabSearch::SetCharts(std::vector<EvaluatedFumen> charts) {
    _displayedFumenBuffer = std::move(charts);
    _fumenList->SetCount(std::ssize(_displayedFumenBuffer));
}

void LabSearch::BindChart(const PartitionScrollList::Item& row) {
    if (row.index >= std::ssize(_displayedFumenBuffer))
        return Debug::LogWarning("{0} has no data in {1}", GetObject().Name(), row.index);
    // A copy, so a tap emits the chart that the row shows, even after the buffer was replaced.
    const EvaluatedFumen chart = _displayedFumenBuffer[row.index];
    Object& panel = *row.element;
    LabRows::KeepUnselected(panel);
    // The subscription belongs to the row, not to the page.
    panel.Get<Button>()->OnClick().Subscribe(panel, [this, chart] { _onSelect.Emit(chart); });

    const Ref<EditFumenCard> card = LabRows::ShowChart(panel, *chart.spec, LabRows::Jacket::Preview);
    if (!card) return;
    // The place number is for rankings; search hits have none.
    card->SetVisibleIndex(false);
    if (!EnumExtend::IsOfficial(chart.spec->Kind)) return LabRows::ShowCounts(*card, chart.evaluation);
    // Official charts have no counts to show, so each counter is given no value and reads "-".
    card->SetLikeCount(std::nullopt);
    card->SetPlayCount(std::nullopt);
    card->SetDownloadCount(std::nullopt);
}

void LabSearch::BindSong(const ScrollableSelectableList::Item& row) {
    const Record<Music> song = SongAt(row.index);
    if (!song) return Debug::LogWarning("{0} has no data in {1}", GetObject().Name(), row.index);
    LabRows::ShowSong(*row.item, *song);
}

// Checks both ends: with three songs, 0 to 2 give a song, while -1 and 3 give null.
Record<Music> LabSearch::SongAt(int index) const {
    return index >= 0 && index < std::ssize(_displayedMusicBuffer) ? _displayedMusicBuffer[index] : nullptr;
}

}  // namespace Zentile
