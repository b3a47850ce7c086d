#pragma once

#include <array>

#include "core/model/Music.h"
#include "engine/canvas/Group.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "net/api/LabLists.h"
#include "ui/button/SelectableButton.h"
#include "ui/focus/FocusHierarchyContext.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/page/PartitionScrollList.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// The Lab's page for finding charts: by title or id, by author, by level, or by way of their song. It lists
/// the first hundred hits, and takes no lock.
class LabSearch final : public Engine::Component {
public:
    /// What is searched by. Each value is a tab of the page.
    enum class SearchType { Fumen = 0, Editor = 1, Music = 2, Level = 3 };

    struct SearchQuery {
        GameRequest::LabSearch Request{};
        std::string Query;
    };

    /// Emits the chart of each card that is tapped.
    Engine::Stream<EvaluatedFumen> OnSelect() const { return _onSelect.AsStream(); }

    /// Empties the list of charts; the tab and the inputs stay. It may be called before the page was first
    /// shown.
    void Clear() { SetCharts({}); }

    /// The last search that succeeded.
    const SearchQuery& LatestQuery() const { return _latestQuery; }

    void Describe(Engine::Fields& fields) override;

private:
    struct Tab {
        SearchType type;
        Engine::Ref<SelectableButton> button = nullptr;
        Engine::Ref<Engine::Object> form = nullptr;
    };

    /// Two inputs, of which one is shown.
    struct NameOrId {
        void Empty() const;
        void Show(bool isName) const;

        Engine::Ref<Engine::InputField> name;
        Engine::Ref<Engine::InputField> id;
    };

    enum class View {
        Songs,
        /// The charts of one song. The back button and the back key leave this view, so the page has the
        /// focus meanwhile.
        ChartsOfSong,
        Results,
    };

    void Start() override;
    void Disabled() override;
    void ListenToLists();
    void ListenToForms();

    void SelectTab(SearchType type);
    void SearchEditorBy(bool isName);
    void Show(View view);
    void BackToSongs();

    void FilterSongs(std::string_view typed);
    Engine::Task<> OpenSong(int index);
    SearchQuery ReadForm() const;
    Engine::Task<> Search();
    void SetCharts(std::vector<EvaluatedFumen> charts);

    void BindChart(const PartitionScrollList::Item& row);
    void BindSong(const ScrollableSelectableList::Item& row);
    Record<Music> SongAt(int index) const;

    /// The tabs, indexed by `SearchType`.
    std::array<Tab, 4> _tabs{
        {{SearchType::Fumen}, {SearchType::Editor}, {SearchType::Music}, {SearchType::Level}}};
    NameOrId _fumenInputs;
    Engine::Ref<Engine::Toggle> _fumenNameToggle;
    Engine::Ref<Engine::Toggle> _fumenIdToggle;
    NameOrId _editorInputs;
    Engine::Ref<SelectableButton> _editorNameToggle;
    Engine::Ref<SelectableButton> _editorIdToggle;
    Engine::Ref<Engine::InputField> _musicNameInput;
    /// The drop-down of levels, in which an option's index is its level.
    Engine::Ref<Engine::DropDown> _levelDropdown;
    Engine::Ref<Engine::Button> _searchButton;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<Engine::Group> _fumenListArea;
    Engine::Ref<PartitionScrollList> _fumenList;
    Engine::Ref<Engine::Group> _musicListArea;
    Engine::Ref<ScrollableSelectableList> _musicList;
    /// What the empty list of songs says while nothing is typed, and when nothing matches.
    Engine::Ref<Engine::Object> _prompt;
    Engine::Ref<Engine::Object> _noMatch;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    std::shared_ptr<const SimpleMessage> _failedSearchMessage;

    SearchType _currentType = SearchType::Music;
    View _view = View::Songs;
    SearchQuery _latestQuery;
    std::vector<EvaluatedFumen> _displayedFumenBuffer;
    RecordList<Music> _displayedMusicBuffer;
    RecordList<Music> _searchTargets;
    std::optional<std::string> _previousQuery;
    Engine::Subject<EvaluatedFumen> _onSelect{*this};
};

}  // namespace Zentile
