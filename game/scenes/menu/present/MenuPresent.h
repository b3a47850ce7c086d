#pragma once

#include "core/scene/ContextMutex.h"
#include "engine/canvas/Group.h"
#include "records/player/PresentRecords.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/button/SelectableButton.h"
#include "ui/card/ItemShelf.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The present page: the presents that wait in the box, to be received one by one or all at once, and those
/// that were received. It keeps the scene's shutter down until the box has been fetched.
class MenuPresent final : public Engine::Component {
public:
    enum class PageType { Present = 0, Received = 1 };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void WireLists();
    void WireTabs();
    Engine::Task<> LoadBehindShutter();
    Engine::Task<> Load();

    void ShowTab(PageType type);
    void ShowPresents(const PresentRecords::List& presents);
    void ShowReceived(const PresentRecords::List& presents);
    void Bind(PageType list, const ScrollableSelectableList::Item& row);
    void ShowDescription(const PresentSpecification& present);

    Engine::Task<> ReceiveIfUnlocked(PresentRecords::List presents);
    Engine::Task<> TakeOut(PresentRecords::List presents);
    /// Shows the presents that have left the box, those that came apart from those that had expired.
    Engine::Task<bool> ShowReceipt(PresentRecords::List presents);

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ScrollableSelectableList> _presentList;
    Engine::Ref<ScrollableSelectableList> _receivedList;
    /// The button that receives all presents at once.
    Engine::Ref<ButtonStateSwitch> _getButton;
    Engine::Ref<Engine::Group> _getButtonCanvasGroup;
    Engine::Ref<SelectableButton> _presentTab;
    Engine::Ref<SelectableButton> _receivedTab;
    Engine::Ref<Engine::Group> _emptyPresentMessageArea;
    Engine::Ref<Engine::Group> _emptyRecivedMessageArea;

    Engine::Ref<MessagePopup> _messagePopup;
    /// The items that came, in the message popup.
    Engine::Ref<ItemShelf> _receivedItems;
    Engine::Ref<MessagePopup> _informationPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<ShutterPopup> _shutterPopup;

    /// The patterns of a present's deadline and of the day on which it was received: {0} is the date.
    std::shared_ptr<SimpleMessage> _limitDateMessage;
    std::shared_ptr<SimpleMessage> _receiveDateMessage;
    std::shared_ptr<SimpleMessage> _getPresentMessage;
    /// What is added when some presents had run out: {0} lists the items.
    std::shared_ptr<SimpleMessage> _expiredPresentMessage;
    std::shared_ptr<SimpleMessage> _failedGetRecordMessage;
    std::shared_ptr<SimpleMessage> _failedGetPresentMessage;

    Engine::ReactiveValue<PageType> _type{*this, PageType::Present};
    PresentRecords::List _displayedPresents;
    PresentRecords::List _displayedReceivedPresents;
};

}  // namespace Zentile
