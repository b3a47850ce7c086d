#pragma once

#include "core/model/Record.h"
#include "core/model/store/ItemSpecification.h"
#include "shared/stamina/RecoveryStaminaItemPanel.h"
#include "ui/list/ScrollableSelectableList.h"
#include "ui/popup/Popup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

enum class RecoveryStaminaAction { None = 0, Item = 1, Advertise = 2, Purchase = 3 };

/// Says how much stamina is missing and offers the ways to restore it ("Stamina/Alert.template"): the
/// player's items, zBlock and an advert. It only reports the choice and does not close itself;
/// `StaminaRecovery` does the rest.
class StaminaAlertPopup final : public Popup {
public:
    struct Answer {
        /// What the player chose. It is never `Purchase`: the wish to buy comes through `OnMovePurchase`.
        RecoveryStaminaAction action = RecoveryStaminaAction::None;
        /// The id of the chosen item. That of zBlock is `EmbeddedItemCode::zBlockFree`.
        int item = 0;

        bool operator==(const Answer&) const = default;
    };

    int ShortageStamina() const { return _shortageStamina; }
    void SetShortageStamina(int shortage);

    /// Whether the advert is on offer; at first it is not.
    bool IsVisibleAdvertise() const { return _isVisibleAdvertise; }
    void SetVisibleAdvertise(bool visible);

    /// Waits for the player's next answer. Cancelling and closing answer `None`, as does an alert that is not
    /// open, at once.
    Engine::Task<Answer> WaitUntilSelected(const Engine::CancelToken& cancellation = {});

    /// Emits true for each press of the shop button in the row of zBlock.
    Engine::Stream<bool> OnMovePurchase() const { return _onMovePurchase.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    /// What one row shows.
    struct ItemBlob {
        Record<ItemSpecification> item;
        int count = 0;
        std::optional<Engine::DateTime> deadline;

        bool IsZBlock() const;
        bool RestoresStamina() const;
        /// The points that one use restores. A relative item's value is a percentage of the capacity.
        int Recovery() const;
    };

    void Wake() override;
    void Start() override;

    void ListItems();
    void Bind(int index, Engine::Object& row);
    void ShowZBlock(RecoveryStaminaItemPanel& panel);
    void FollowCount(int index, RecoveryStaminaItemPanel& panel);

    Engine::Ref<ScrollableSelectableList> _list;
    Engine::Ref<Engine::Button> _cancel;
    Engine::Ref<Engine::Text> _message;
    /// The message's pattern: {0} is the missing stamina.
    std::shared_ptr<SimpleMessage> _content;
    /// The row of zBlock: its name, in which {0} is the price; the stamina that it restores; and its price.
    std::shared_ptr<SimpleMessage> _zblockRecoveryName;
    int _zblockRecoveryValue = 0;
    int _zblockRecoveryCount = 0;
    Engine::Ref<ButtonStateSwitch> _advertiseButton;

    std::vector<ItemBlob> _items;
    int _shortageStamina = 0;
    bool _isVisibleAdvertise = false;
    Engine::Subject<Answer> _onSelected{*this};
    Engine::Subject<bool> _onMovePurchase{*this};
};

}  // namespace Zentile
