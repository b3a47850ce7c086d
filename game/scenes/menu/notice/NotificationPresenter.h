#pragma once

#include "core/scene/ContextMutex.h"
#include "engine/canvas/Group.h"
#include "records/community/NotificationRecords.h"
#include "ui/button/ElementView.h"
#include "ui/button/SelectableButton.h"
#include "ui/page/PartitionScrollList.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// The notice page: the articles that the records hold, the important ones under a tab of their own. A tap
/// marks an article as read and shows its page.
class NotificationPresenter final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    using Articles = RecordList<Notification>;

    void Start() override;
    void WireTab(SelectableButton& tab, Engine::Ref<SelectableButton> other, Articles (*articles)());
    void Show(Articles articles);
    void Bind(int index, Engine::Object& row);
    Engine::Task<> Read(Record<Notification> article, Engine::Ref<ElementView> view);
    Engine::Task<> MarkAsRead(int article, Engine::Ref<ElementView> view);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<PartitionScrollList> _listView;
    Engine::Ref<WebViewPopup> _webPopup;
    /// The tabs of the ordinary and of the important articles.
    Engine::Ref<SelectableButton> _normal;
    Engine::Ref<SelectableButton> _signification;
    Engine::Ref<Engine::Group> _emptyMessageArea;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;

    /// The listed articles, as they were when their tab was selected.
    Articles _notifications;
};

}  // namespace Zentile
