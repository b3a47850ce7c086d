/*
 * Offers the alert, carries out the player's choice of an item and tells its outcome.
 * `OfferRecovery` waits for one answer and hands an item to `UseItem`, which compares the player's
 * records before and after the payment when the reply does not tell what was restored. The advert
 * and the shop are only reported back.
 */
#include "shared/stamina/StaminaRecovery.h"

#include "records/RefreshLater.h"
#include "records/player/PlayerProperty.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/failure/WasCarriedOut.h"

namespace Zentile {

using namespace Engine;

namespace {

using GameRequest::User::ItemKind;

/// The row of zBlock stands for the paid and the free kind together, so it is counted and paid by ability.
bool IsZBlock(int item) {
    return item == static_cast<int>(EmbeddedItemCode::zBlockFree);
}

int CountOf(int item) {
    return IsZBlock(item) ? PlayerProperty::Count(ItemAbility::ZBlock) : PlayerProperty::Count(item);
}

GameRequest::Reply<int> Spend(int item) {
    if (IsZBlock(item))
        return PlayerProperty::Recovery(static_cast<int>(ItemAbility::ZBlock), ItemKind::Ability);
    return PlayerProperty::Recovery(item, ItemKind::Id);
}

Task<> UseItem(StaminaRecovery recovery, int item) {
    recovery.popups.loading->Open();
    // Read before paying, since the refresh overwrites both records.
    const int count = CountOf(item), stamina = PlayerProperty::Stamina();
    const auto use = co_await Spend(item);
    co_await RefreshNowOrLater({PlayerProperty::Reset});
    int restored = use.Contents;
    // Where no answer came, the refresh may have shown what the item has restored.
    const int gain = PlayerProperty::Stamina() - stamina;
    // Both signs are needed: fewer of the item and more stamina. With 2 teas and 0 points before,
    // 1 tea and 20 points after can count as 20 restored; without a gain it stays 0 and the
    // failure message follows.
    if (restored == 0 && WasCarriedOut(use, CountOf(item) < count && gain > 0)) restored = gain;
    recovery.popups.loading->Close();
    recovery.alert->Close();
    if (restored > 0) {
        co_await recovery.result->Open(restored);
    } else {
        co_await recovery.popups.Fail(TextOf(recovery.serverNoResponseMessage));
    }
}

}  // namespace

Task<RecoveryStaminaAction> OfferRecovery(StaminaRecovery recovery, int shortage) {
    const Ref<StaminaAlertPopup> alert = recovery.alert;
    recovery.popups.loading->Close();
    alert->SetShortageStamina(shortage);
    alert->Open();
    // Closes the alert on every way out, also when an exception ends the wait.
    const Subscription closing([alert] { alert->Close(); });

    bool wantsShop = false;
    const Subscription shopButton = alert->OnMovePurchase().Subscribe([&] {
        // Set before closing, because closing answers `None`; the flag tells this wish from a
        // plain cancel.
        wantsShop = true;
        alert->Close();
    });
    const StaminaAlertPopup::Answer answer = co_await alert->WaitUntilSelected();
    if (wantsShop) co_return RecoveryStaminaAction::Purchase;
    if (answer.action == RecoveryStaminaAction::Item) co_await UseItem(recovery, answer.item);
    co_return answer.action;
}

Task<> VisitShop(Ref<StaminaAlertPopup> alert) {
    co_await alert->OnDisappear().First();
    co_await ForwardIfUnlocked(nullptr, Request::PurchaseCommand{PurchaseMode::Purchase}, {.backup = true});
}

}  // namespace Zentile
