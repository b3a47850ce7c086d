#pragma once

#include <exception>

#include "core/model/store/ItemPacket.h"
#include "core/model/store/MusicPack.h"
#include "net/Response.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Asks whether to buy a pack, with its price and what the player holds, buys it and tells how that went.
/// Each opening allows one attempt.
class StorePurchasePopup final : public PopupFrame<bool(Record<MusicPack>)> {
public:
    /// Gives true when the popup is gone, whatever happened in it. When the purchase met a
    /// `NetworkResponseException`, it fails with that instead.
    Engine::Task<bool> Open(Record<MusicPack> pack) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }

    /// The player's zBlock of one kind, shown if the pack takes that kind.
    struct Holdings {
        Engine::Ref<Engine::Object> row;
        Engine::Ref<Engine::Text> count;

        void Show(EmbeddedItemCode kind, bool pays) const;
    };

    void ShowCost() const;
    void SetButtonsUsable(bool usable);
    Engine::Task<> Attempt();
    Engine::Task<> BuyAndTell();
    Engine::Task<Net::Response<>> Buy();

    Engine::Ref<Engine::Button> _purchaseButton;
    Engine::Ref<Engine::Text> _purchaseText;
    Engine::Ref<Engine::Text> _price;
    Holdings _paid;
    Holdings _free;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<MessagePopup> _resultPopup;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<NowLoadingPopup> _loadingPopup;
    std::shared_ptr<SimpleMessage> _successPurchaseMessage;
    std::shared_ptr<SimpleMessage> _failedPurchaseMessage;
    std::shared_ptr<SimpleMessage> _failedGetRecordMessage;

    Record<MusicPack> _pack;
    std::exception_ptr _serverError;
};

}  // namespace Zentile
