/*
 * Lists what can restore stamina and turns the player's press into an answer. Appearing rebuilds
 * `_items` from the player's possessions, the list then has `Bind` fill its rows, and a row's
 * recovery button emits its item's id through `_onSelected`. The cancel button, closing and the
 * advert use the same subject, so `WaitUntilSelected` needs only its next value. The shop button
 * has a separate stream, and paying for an item is left to the caller.
 */
#include "shared/stamina/StaminaAlertPopup.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "records/player/PlayerProperty.h"
#include "records/store/ItemAttributeRecords.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StaminaAlertPopup> registration;
}

bool StaminaAlertPopup::ItemBlob::IsZBlock() const {
    return item->Identifier == static_cast<int>(EmbeddedItemCode::zBlockFree);
}

bool StaminaAlertPopup::ItemBlob::RestoresStamina() const {
    // Checked first, since the lines below read the ability from the item itself.
    if (!IdentifiableExtend::IsValid(item)) return false;
    // zBlock is listed even when none is held, since its row leads to the shop.
    if (item->Ability == ItemAbility::ZBlock) return true;
    return count > 0 &&
           (item->Ability == ItemAbility::Recovery || item->Ability == ItemAbility::RatioRecovery);
}

int StaminaAlertPopup::ItemBlob::Recovery() const {
    if (item->Ability != ItemAbility::RatioRecovery) return item->Value;
    // The product is taken in 64 bits, so it cannot overflow, and the division drops the fraction:
    // a capacity of 75 and a value of 50 give 37.
    return static_cast<int>(std::int64_t{PlayerProperty::StaminaCapacity()} * item->Value / 100);
}

void StaminaAlertPopup::Describe(Fields& fields) {
    Popup::Describe(fields);
    fields.Optional("list", _list);
    fields.Optional("cancel", _cancel);
    fields.Optional("message", _message);
    fields.Required("content", _content);
    fields.Required("zblockRecoveryName", _zblockRecoveryName);
    fields.Required("zblockRecoveryValue", _zblockRecoveryValue);
    fields.Required("zblockRecoveryCount", _zblockRecoveryCount);
    fields.Optional("advertiseButton", _advertiseButton);
}

void StaminaAlertPopup::Wake() {
    Popup::Wake();
    // The items are listed anew at each appearance, since a use may have changed them.
    OnAppear().Subscribe(*this, [this] { ListItems(); });
    OnOpened().Subscribe(*this, [this] {
        if (_list) _list->Focus(0);
        // Puts the remembered choice on the button again, as a caller may have set it before the
        // alert opened.
        SetVisibleAdvertise(_isVisibleAdvertise);
    });
}

void StaminaAlertPopup::Start() {
    _list->OnCreateItem().Subscribe(*this, [this](const auto& row) { Bind(row.index, *row.item); });
    // Closing also answers, so a waiter is released even when other code closes the alert.
    Merge(_cancel->OnClick(), OnClosed()).Subscribe(*this, [this] { _onSelected.Emit(Answer{}); });
    _advertiseButton->OnActiveClick().Subscribe(
        *this, [this] { _onSelected.Emit(Answer{RecoveryStaminaAction::Advertise}); });
}

void StaminaAlertPopup::SetShortageStamina(int shortage) {
    _shortageStamina = shortage;
    if (!_message) return;
    _message->SetText(Formatter::Format(TextOf(_content), shortage));
    _message->SetFontSize(_content->Message().FontSize);
}

void StaminaAlertPopup::SetVisibleAdvertise(bool visible) {
    if (_advertiseButton) _advertiseButton->SetState(visible);
    _isVisibleAdvertise = visible;
}

Task<StaminaAlertPopup::Answer> StaminaAlertPopup::WaitUntilSelected(const CancelToken& cancellation) {
    // An alert that is not open has no closing to come, so waiting on it could last forever.
    if (HasEnded() || !IsVisible()) return Done(Answer{});
    return _onSelected.AsStream().First(cancellation);
}

void StaminaAlertPopup::ListItems() {
    _items.clear();
    for (const ItemPacket& packet : PossesionSupport::Summarize(PlayerProperty::Possessions())) {
        const ItemBlob blob{ItemAttributeRecords::Get(packet.Item), packet.Count, packet.Deadline};
        if (blob.RestoresStamina()) _items.push_back(blob);
    }
    if (!_list) return;
    _list->SetCount(std::ssize(_items));
    if (!_items.empty()) _list->SetSelected(-1);
}

void StaminaAlertPopup::Bind(int index, Object& row) {
    if (index >= std::ssize(_items)) return Debug::LogAssertion("あふれ: {0}", index);
    const Ref<RecoveryStaminaItemPanel> panel = row.Get<RecoveryStaminaItemPanel>();
    if (!panel) return;

    const ItemBlob& blob = _items[index];
    if (blob.IsZBlock()) {
        ShowZBlock(*panel);
    } else {
        panel->SetName(blob.item->Name);
        panel->SetRecovery(blob.Recovery());
    }
    panel->SetCount(blob.count);
    panel->SetDeadline(blob.deadline);
    panel->SetPurchasable(blob.IsZBlock());
    // A row is usable from the price of one use upwards: at a price of 10, 9 zBlock are too few
    // and 10 are enough. The lower bound of 1 keeps a price of 0 from making an empty row usable.
    panel->SetUsable(blob.count >= std::max(1, blob.IsZBlock() ? _zblockRecoveryCount : 1));
    FollowCount(index, *panel);
    // The id is copied, so the answer does not depend on `_items` when the click comes.
    panel->OnRecovery().Subscribe(row, [this, item = blob.item->Identifier] {
        _onSelected.Emit(Answer{RecoveryStaminaAction::Item, item});
    });
    BundleImage::Show(panel->IconImage(), blob.item->IconPath);
}

void StaminaAlertPopup::ShowZBlock(RecoveryStaminaItemPanel& panel) {
    panel.SetName(Formatter::Format(TextOf(_zblockRecoveryName), _zblockRecoveryCount));
    panel.SetRecovery(_zblockRecoveryValue);
    panel.OnMovePurchase().Subscribe(panel, [this] { _onMovePurchase.Emit(true); });
}

/// Rows end before `_items` changes again, so the index stays good.
void StaminaAlertPopup::FollowCount(int index, RecoveryStaminaItemPanel& panel) {
    PlayerProperty::OnChangePossesions().Subscribe(panel, [this, index, &panel] {
        ItemBlob& blob = _items[index];
        blob.count = PlayerProperty::Count(blob.item->Identifier);
        // Two kinds share this row: 100 free and 50 paid zBlock show as 150.
        if (blob.IsZBlock()) blob.count += PlayerProperty::Count(EmbeddedItemCode::zBlock);
        panel.SetCount(blob.count);
    });
}

}  // namespace Zentile
