/*
 * Decides which Lab page is visible and carries a chosen chart through its details to its author's
 * page. The home, search and ranking tabs all lead to ShowPage, while VisitAuthor opens the author
 * page without switching the tab pages off. The entries in _editorHistory record visited authors:
 * while it is empty the tab pages take chart selections, and Return steps back through it. Changes
 * to the my list come from the chart popup and run under the scene lock, together with a reload of
 * the chart records.
 */
#include "scenes/lab/LabPageSelector.h"

#include "core/scene/SystemContext.h"
#include "core/text/InternalErrorCode.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"
#include "records/RefreshLater.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;
namespace Lab = GameRequest::Lab;

namespace {

const Registration<LabPageSelector> registration;

// With FirstPerSpan, a second click 0.2 seconds after the first is dropped, so a double tap does
// not fetch and push the player's own page twice.
constexpr double kMyPageThrottleSeconds = 0.5;

}  // namespace

void LabPageSelector::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("homeTab", _homeTab);
    fields.Required("searchTab", _searchTab);
    fields.Required("rankingTab", _rankingTab);
    fields.Required("searchPage", _searchPage);
    fields.Required("rankingPage", _rankingPage);
    fields.Required("homePage", _homePage);
    fields.Required("homePageCanvasGroup", _homePageCanvasGroup);
    fields.Required("editorPage", _editorPage);
    fields.Required("returnButton", _returnButton);
    fields.Required("mypageButton", _mypageButton);
    fields.Required("fumenPopup", _fumenPopup);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("failedRegistMylist", _failedRegistMylist);
    fields.Required("failedRemoveMylist", _failedRemoveMylist);
    fields.Required("failedGetRecordMessage", _failedGetRecordMessage);
    fields.Required("internalErrorTable", _internalErrorTable);
}

void LabPageSelector::Start() {
    ListenToTab(_homeTab, Page::Home);
    ListenToTab(_searchTab, Page::Search);
    ListenToTab(_rankingTab, Page::Ranking);
    ListenToCharts();
    FirstPerSpan(_mypageButton->OnClick(), kMyPageThrottleSeconds).Subscribe(*this, [this] {
        return RebootOnServerError(_errorMessagePopup,
                                   VisitAuthor({PlayerProperty::PlayerIdentifier(), nullptr}));
    });
    _returnButton->OnClick().Subscribe(*this,
                                       [this] { return RebootOnServerError(_errorMessagePopup, Return()); });
    ListenToMyListRequests();
    _returnButton->GetObject().SetActive(false);
}

void LabPageSelector::ListenToTab(const Ref<SelectableButton>& tab, Page page) {
    // Only a change to selected passes. ShowPage itself deselects the other tabs, and without the
    // filter a tab turning off would bring its own page back.
    tab->OnChangeState().Filter(std::identity()).Subscribe(*this, [this, page] { ShowPage(page); });
}

void LabPageSelector::ListenToCharts() {
    // While the history holds an entry, selections from the tab pages are ignored; those made on
    // the author page have their own subscription below.
    Merge(_homePage->OnSelect(), _searchPage->OnSelect(), _rankingPage->OnSelect())
        .Filter([this] { return _editorHistory.empty(); })
        .Subscribe(*this, [this](const EvaluatedFumen& chart) {
            return RebootOnServerError(_errorMessagePopup, OpenChart(chart));
        });
    _editorPage->OnSelect().Subscribe(*this, [this](const EvaluatedFumen& chart) {
        return RebootOnServerError(_errorMessagePopup, OpenChartOfAuthor(chart));
    });
}

void LabPageSelector::ListenToMyListRequests() {
    _fumenPopup->OnRequestAddMylist().Subscribe(*this, [this](const Record<FumenSpecification>& chart) {
        return RunUnderLock(_mutex, _errorMessagePopup, [this, chart] {
            return ChangeMyList(Lab::SetMyList(chart->Identifier), _failedRegistMylist);
        });
    });
    _fumenPopup->OnRequestRemoveMylist().Subscribe(*this, [this](const Record<FumenSpecification>& chart) {
        return RunUnderLock(_mutex, _errorMessagePopup, [this, chart] {
            return ChangeMyList(Lab::DeleteMyList(chart->Identifier), _failedRemoveMylist);
        });
    });
}

void LabPageSelector::ShowPage(Page page) {
    // Cleared before the author page closes, so a VisitAuthor still waiting on that page finds
    // nothing left to pop.
    _editorHistory = {};
    CloseAuthorPage();
    // Home is hidden through its canvas group, without deactivating its object, unlike the other
    // two. For Search, home turns invisible, the search object active and the ranking object
    // inactive.
    CanvasGroupExtension::SetVisible(_homePageCanvasGroup, page == Page::Home);
    _searchPage->GetObject().SetActive(page == Page::Search);
    _rankingPage->GetObject().SetActive(page == Page::Ranking);
    _homeTab->SetSelected(page == Page::Home);
    _searchTab->SetSelected(page == Page::Search);
    _rankingTab->SetSelected(page == Page::Ranking);
    if (page == Page::Home) _homePage->Reset();
}

Task<> LabPageSelector::OpenChart(EvaluatedFumen chart) {
    // An entry may arrive without an evaluation. A failed fetch leaves it null, and the details
    // open all the same.
    if (!chart.evaluation)
        chart.evaluation = co_await _loadingPopup->During(FetchEvaluation(chart.spec->Identifier));
    const LabEditFumenAnswer answer = co_await ShowDetails(chart);
    if (answer.next) co_await VisitAuthor({answer.editor, chart.spec});
}

/// The page that is open takes the next author in place, so the return button later goes back past them.
Task<> LabPageSelector::OpenChartOfAuthor(EvaluatedFumen chart) {
    const LabEditFumenAnswer answer = co_await ShowDetails(chart);
    if (!answer.next) co_return;
    const Author author = co_await _loadingPopup->During(FetchAuthor(answer.editor));
    if (author) co_await _editorPage->Open(author);
}

Task<Record<UserEvaluation>> LabPageSelector::FetchEvaluation(std::string fumen) {
    const auto reply = co_await Lab::GetSeqInfo(fumen);
    co_return reply.IsSuccess() ? reply.Contents : nullptr;
}

Task<LabEditFumenAnswer> LabPageSelector::ShowDetails(EvaluatedFumen chart) {
    if (!IdentifiableExtend::IsValid(chart.spec)) co_return LabEditFumenAnswer();
    const FumenDataRecords::Chart sequence =
        co_await _loadingPopup->During(FumenDataRecords::Load(chart.spec));
    if (!sequence) {
        // A chart that its author has deleted has left the my list too.
        RefreshNowOrLater({FumenRecords::Reload});
        // The reload above is not awaited, so the message does not depend on its result.
        co_await ShowFailure(
            _errorMessagePopup,
            *ErrorTableSupport::Convert(_internalErrorTable, InternalErrorCode::FailedLoadSequence));
        co_return LabEditFumenAnswer();
    }
    co_return co_await _fumenPopup->Open(chart.spec, chart.evaluation, sequence,
                                         PlayerProperty::PlayerIdentifier(), SystemContext::CurrentMode());
}

Task<LabPageSelector::Author> LabPageSelector::FetchAuthor(UserIdentifier author) {
    const auto reply = co_await Lab::GetFumenData(author);
    // An accepted reply without contents yields the default page, so null is left to mean a
    // failure the player has already been told of; callers just stop on it.
    if (reply.IsAccepted()) co_return reply.Contents ? reply.Contents : EditorHomeSpecification::Default();
    co_await ShowFailure(_errorMessagePopup, reply.Message);
    co_return nullptr;
}

Task<> LabPageSelector::VisitAuthor(History entry) {
    const Author author = co_await _loadingPopup->During(FetchAuthor(entry.editor));
    if (!author) co_return;
    // Pushed only after the fetch succeeded, so a failed visit leaves the history and the return
    // button unchanged.
    _editorHistory.push(std::move(entry));
    _returnButton->GetObject().SetActive(true);
    co_await _editorPage->Open(author);
    PopHistory();
}

Task<> LabPageSelector::Return() {
    _returnButton->SetInteractable(false);
    // Runs however the coroutine ends, early return and exception included, so the button does not
    // stay disabled.
    const Subscription usableAgain([button = _returnButton] { button->SetInteractable(true); });
    // The top entry is the author being left. With A and B stored, B goes and A is fetched and
    // opened again; with A alone, the history empties and the page closes.
    PopHistory();
    if (_editorHistory.empty()) co_return CloseAuthorPage();
    const Author author = co_await _loadingPopup->During(FetchAuthor(_editorHistory.top().editor));
    if (author) co_await _editorPage->Open(author);
}

void LabPageSelector::PopHistory() {
    // VisitAuthor pops after its page, when Return or ShowPage may already have emptied the
    // history, and popping an empty stack is undefined behaviour.
    if (!_editorHistory.empty()) _editorHistory.pop();
}

void LabPageSelector::CloseAuthorPage() {
    _returnButton->GetObject().SetActive(false);
    _editorPage->Close();
}

Task<> LabPageSelector::ChangeMyList(GameRequest::Reply<> request,
                                     std::shared_ptr<const SimpleMessage> failure) {
    const Subscription loading = _loadingPopup->OpenWhileHeld();
    // The reload belongs to the request, but its failure has a message of its own, apart from the
    // request's failure handled below.
    const auto reply = co_await RefreshAfter(std::move(request), {FumenRecords::Reload}, [this] {
        return ShowFailure(_errorMessagePopup, TextOf(_failedGetRecordMessage));
    });
    if (!reply.IsSuccess()) {
        // That code means a fault of the client itself. A lost connection is told in the request layer's
        // words.
        co_return co_await ShowFailure(_errorMessagePopup,
                                       MessageFor(reply, failure, Net::StatusCode::ConnectFailureException));
    }
    _homePage->Reset();
}

}  // namespace Zentile
