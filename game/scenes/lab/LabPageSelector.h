#pragma once

#include <stack>

#include "core/text/ErrorTable.h"
#include "scenes/lab/browse/EditorHome.h"
#include "scenes/lab/browse/LabEditFumenPopup.h"
#include "scenes/lab/browse/LabRanking.h"
#include "scenes/lab/browse/LabSearch.h"
#include "scenes/lab/home/LabHome.h"

namespace Zentile {

/// Moves the player about the Lab: between its three pages, into a chart's details, and through the pages of
/// authors and back. It also changes the my list for the details, which alone takes the scene's lock.
class LabPageSelector final : public Engine::Component {
public:
    /// An author's page that was opened.
    struct History {
        UserIdentifier editor;
        /// The chart that led there; none for the player's own page.
        Record<FumenSpecification> editData;
    };

    void Describe(Engine::Fields& fields) override;

private:
    enum class Page { Home, Search, Ranking };
    using Author = Record<EditorHomeSpecification>;

    void Start() override;
    void ListenToTab(const Engine::Ref<SelectableButton>& tab, Page page);
    void ListenToCharts();
    void ListenToMyListRequests();

    void ShowPage(Page page);

    Engine::Task<> OpenChart(EvaluatedFumen chart);
    Engine::Task<> OpenChartOfAuthor(EvaluatedFumen chart);
    Engine::Task<Record<UserEvaluation>> FetchEvaluation(std::string fumen);
    /// Shows the chart's details and waits until they close. When the notes cannot be loaded it shows a
    /// message instead.
    Engine::Task<LabEditFumenAnswer> ShowDetails(EvaluatedFumen chart);

    /// Fetches an author's profile and charts. Gives null, after a message, when the server refuses.
    Engine::Task<Author> FetchAuthor(UserIdentifier author);
    /// Opens an author's page. The entry stays in the history until the page closes.
    Engine::Task<> VisitAuthor(History entry);
    Engine::Task<> Return();
    void PopHistory();
    void CloseAuthorPage();

    Engine::Task<> ChangeMyList(GameRequest::Reply<> request, std::shared_ptr<const SimpleMessage> failure);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<SelectableButton> _homeTab;
    Engine::Ref<SelectableButton> _searchTab;
    Engine::Ref<SelectableButton> _rankingTab;
    Engine::Ref<LabSearch> _searchPage;
    Engine::Ref<LabRanking> _rankingPage;
    Engine::Ref<LabHome> _homePage;
    Engine::Ref<Engine::Group> _homePageCanvasGroup;
    Engine::Ref<EditorHome> _editorPage;
    Engine::Ref<Engine::Button> _returnButton;
    Engine::Ref<Engine::Button> _mypageButton;
    Engine::Ref<LabEditFumenPopup> _fumenPopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    std::shared_ptr<const SimpleMessage> _failedRegistMylist;
    std::shared_ptr<const SimpleMessage> _failedRemoveMylist;
    std::shared_ptr<const SimpleMessage> _failedGetRecordMessage;
    std::shared_ptr<const ErrorTable> _internalErrorTable;

    /// The authors' pages that were opened. While there is any, the charts of the three pages do not answer.
    std::stack<History> _editorHistory;
};

}  // namespace Zentile
