#pragma once

#include "core/scene/ContextMutex.h"
#include "core/text/MessageTable.h"
#include "net/Response.h"
#include "scenes/store/exchange/CoinChangePopup.h"
#include "scenes/store/exchange/ExchangeDescriptionPopup.h"
#include "scenes/store/exchange/ExchangeItemList.h"
#include "ui/button/SelectableButton.h"
#include "ui/card/ItemShelf.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// The scene `Purchase`, the item exchange. It has an offer confirmed and carried out, and then offers to go
/// where the item is used. It looks the same for every command.
class PurchaseFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    using Offer = Record<ExchangeSpecification>;

    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override;

    Engine::Task<> Take(Offer listed);
    /// Asks the service for the offer anew; null when it cannot be had.
    Engine::Task<Offer> CurrentState(Offer listed);
    Engine::Task<bool> ConfirmCoins(Offer offer);
    Engine::Task<bool> ConfirmItem(Offer offer);
    Engine::Task<bool> Exchange(Offer offer);

    Engine::Task<> FollowUp(Offer offer);
    Engine::Task<> OfferMusicPlayer();
    Engine::Task<> OfferLottery();
    Engine::Task<> OfferSelection();

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<ExchangeItemList> _exchangeList;
    Engine::Ref<SelectableButton> _exchangeTab;
    Engine::Ref<Engine::Button> _returnSceneButton;
    Engine::Ref<ShutterPopup> _shutterPopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    Engine::Ref<ExchangeDescriptionPopup> _confirmExchangePopup;
    Engine::Ref<CoinChangePopup> _coinChangePopup;
    Engine::Ref<MessagePopup> _resultPopup;
    /// The cards in the result popup.
    Engine::Ref<ItemShelf> _receivedItems;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<MessageDialogue> _confirmTransitMusicPlayerPopup;
    Engine::Ref<MessageDialogue> _confirmTransitJukeboxPopup;
    Engine::Ref<MessageDialogue> _confirmMoveSelectPopup;
    std::shared_ptr<SimpleMessage> _succeedExchangeMessage;
    std::shared_ptr<SimpleMessage> _failedExchangeItemMessage;
    std::shared_ptr<SimpleMessage> _withdrawnOfferMessage;
    /// The small print of each offer, by its id.
    std::shared_ptr<MessageTable> _exchangeNoticeTable;
};

}  // namespace Zentile
