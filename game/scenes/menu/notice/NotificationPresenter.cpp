/*
 * One tab's articles are shown at a time. Selecting a tab turns the other off and passes its list
 * to Show, which stores it and sets the row count; Bind then fills each row from the stored list.
 * A tap runs Read under the lock, which reports the article as read, updates the row and then
 * opens the article's page.
 */
#include "scenes/menu/notice/NotificationPresenter.h"

#include "core/util/ElementAt.h"
#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Registration.h"
#include "net/api/News.h"
#include "records/RefreshLater.h"
#include "scenes/menu/notice/NotificationSelectImage.h"
#include "ui/failure/RunUnderLock.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NotificationPresenter> registration;
}

void NotificationPresenter::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("listView", _listView);
    fields.Required("webPopup", _webPopup);
    fields.Required("normal", _normal);
    fields.Optional("signification", _signification);
    fields.Required("emptyMessageArea", _emptyMessageArea);
    fields.Required("loadingPopup", _loadingPopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
}

void NotificationPresenter::Start() {
    _listView->OnCreateItem().Subscribe(
        *this, [this](const PartitionScrollList::Item& row) { Bind(row.index, *row.element); });
    // Each tab is given the function that fetches its articles and not the articles themselves, so
    // selecting a tab reads the records as they are at that moment.
    WireTab(*_normal, _signification, NotificationRecords::BasicArticles);
    if (_signification) WireTab(*_signification, _normal, NotificationRecords::EssentialArticles);
    _normal->SetSelected(true);
    // A tab that the scene file has selected already tells nobody.
    Show(NotificationRecords::BasicArticles());
}

void NotificationPresenter::WireTab(SelectableButton& tab, Ref<SelectableButton> other,
                                    Articles (*articles)()) {
    tab.OnChangeState().Subscribe(*this, [this, other, articles](bool isSelected) {
        // Turning the other tab off can bring its own report with false, which ends here. That
        // keeps the two tabs from switching each other in turn.
        if (!isSelected) return;
        if (other) other->SetSelected(false);
        Show(articles());
    });
}

void NotificationPresenter::Show(Articles articles) {
    // Bind reads the stored list, so it must be in place before the view is given its count.
    _notifications = std::move(articles);
    _listView->SetCount(static_cast<int>(_notifications.size()));
    CanvasGroupExtension::SetVisible(_emptyMessageArea, _notifications.empty());
}

void NotificationPresenter::Bind(int index, Object& row) {
    const Record<Notification> article = ElementAt(_notifications, index);
    if (!article) return;
    const Ref<ElementView> view = row.Get<ElementView>();
    // The handler keeps its own article, so a list shown later does not change what this tap
    // opens.
    row.Get<Button>()->OnClick().Subscribe(row, [this, article, view] {
        RunUnderLock(_mutex, _errorMessagePopup, [this, article, view] { return Read(article, view); });
    });
    if (!view) return;
    view->SetLabel(article->Title);
    view->SetUnreadState(article->Browsed == BrowsedStatus::Unread);
    view->SetDate(article->Date);
    row.Get<NotificationSelectImage>()->SetCategory(article->Category);
}

// MarkAsRead returns quietly when the server does not accept, so the page opens in that case too.
Task<> NotificationPresenter::Read(Record<Notification> article, Ref<ElementView> view) {
    co_await _loadingPopup->During(MarkAsRead(article->Identifier, view));
    co_await _webPopup->Open(article->Link);
}

Task<> NotificationPresenter::MarkAsRead(int article, Ref<ElementView> view) {
    // The span points at the parameter, which lives in the coroutine's frame and so lasts until
    // the reply has come.
    const auto reply = co_await GameRequest::News::ReceiveNews(std::span(&article, 1));
    if (!reply.IsAccepted()) co_return;
    // The row is changed directly because refreshed records reach _notifications only when a tab
    // is selected again.
    view->SetUnreadState(false);
    co_await RefreshNowOrLater({NotificationRecords::Reset});
}

}  // namespace Zentile
