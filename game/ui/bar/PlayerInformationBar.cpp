/*
 * Shows the records of `PlayerProperty` in the header and wires the header's buttons. `Wake`
 * shares the scene's focus with the popups; `Start` then connects the buttons, draws each group of
 * values and subscribes to its changes, and last begins the refresh. The refresh has no drawing
 * code of its own: what it changes in `PlayerProperty` comes back through those subscriptions.
 */
#include "ui/bar/PlayerInformationBar.h"

#include "core/scene/LockGuard.h"
#include "core/util/TaskExtend.h"
#include "engine/content/Registration.h"
#include "net/NetworkResponseException.h"
#include "records/player/PlayerProperty.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/bar/PlayerGauges.h"
#include "ui/bar/PopupToggle.h"
#include "ui/bar/ShareFocus.h"
#include "ui/failure/FailureOf.h"
#include "ui/failure/RepeatUntilDone.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<PlayerInformationBar> registration;

// Widens the first count before adding, so that two large `int` counts cannot overflow in the sum.
// With 100 paid and 250 free it gives "350".
std::string TotalOf(EmbeddedItemCode paid, EmbeddedItemCode free) {
    return std::to_string(std::int64_t{PlayerProperty::Count(paid)} + PlayerProperty::Count(free));
}

}  // namespace

void PlayerInformationBar::Describe(Fields& fields) {
    fields.Required("playerName", _playerName);
    fields.Required("experienceGauge", _experienceGauge);
    fields.Required("experienceCount", _experienceCount);
    fields.Required("experienceCapacityLabel", _experienceCapacityLabel);
    fields.Required("levelCount", _levelCount);
    fields.Required("staminaGauge", _staminaGauge);
    fields.Required("staminaCount", _staminaCount);
    fields.Required("zBlockCount", _zBlockCount);
    fields.Required("zCoinCount", _zCoinCount);
    fields.Required("staminaEffectSwitch", _staminaEffectSwitch);
    fields.Required("profilePopup", _profile.popup);
    fields.Required("openPopupButton", _profile.button);
    fields.Required("profileButton", _profileButton);
    fields.Required("blockPopup", _block.popup);
    fields.Required("blockButton", _block.button);
    fields.Required("coinPopup", _coin.popup);
    fields.Required("coinButton", _coin.button);
    fields.Required("exchangeCoinButton", _exchangeCoinButton);
    fields.Required("failedConnectServerMessage", _failedConnectServerMessage);
    // These two are optional, since they belong to the scene and the template must also build by itself.
    fields.Optional("errorMessagePopup", _errorMessagePopup);
    fields.Optional("mutex", _mutex);
}

void PlayerInformationBar::Wake() {
    // This must happen in `Wake`, because the popups need the hierarchy before their own start.
    // Without a mutex it does nothing.
    ShareFocus(_mutex, {_profile.popup, _block.popup, _coin.popup});
}

void PlayerInformationBar::Start() {
    for (const Fold& fold : {_profile, _block, _coin}) Wire(fold);
    LeaveOn(_profileButton, Request::MenuCommand{.Mode = MenuType::Profile});
    LeaveOn(_exchangeCoinButton, Request::PurchaseCommand{.Mode = PurchaseMode::Exchange});

    ShowCurrencies();
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] { ShowCurrencies(); });
    ShowStamina();
    PlayerProperty::OnChangeStamina().Subscribe(*this, [this] { ShowStamina(); });
    ShowPlayer();
    PlayerProperty::OnChangeProperty().Subscribe(*this, [this] { ShowPlayer(); });

    // The task is not awaited, so the header shows the records it already has while the server is
    // asked.
    Refresh();
}

void PlayerInformationBar::Wire(const Fold& fold) {
    // The popup is captured by value, since `fold` refers to a loop variable of `Start` that is
    // gone when the click comes.
    TogglesOf(fold.button, fold.popup).Subscribe(*this, [popup = fold.popup](PopupToggle toggle) {
        if (toggle == PopupToggle::Close) return popup->Close();
        popup->Open();
    });
}

void PlayerInformationBar::LeaveOn(const Ref<Button>& button, TransitionCommand command) {
    // A click while the scene is locked is dropped, not kept for later, because leaving goes
    // through `ForwardIfUnlocked`.
    button->OnClick().Subscribe(*this, [this, command] { return ForwardIfUnlocked(_mutex, command); });
}

void PlayerInformationBar::ShowCurrencies() {
    _zBlockCount->SetText(TotalOf(EmbeddedItemCode::zBlock, EmbeddedItemCode::zBlockFree));
    _zCoinCount->SetText(TotalOf(EmbeddedItemCode::Coin, EmbeddedItemCode::CoinFree));
}

void PlayerInformationBar::ShowStamina() {
    const int stamina = PlayerProperty::Stamina();
    const int capacity = PlayerProperty::StaminaCapacity();
    PlayerGauges::ShowAmount(*_staminaGauge, *_staminaCount, stamina, capacity);
    // Reaching the capacity is enough, and so is exceeding it: 59 of 60 leaves the effect off,
    // while 60 and 70 of 60 switch it on.
    _staminaEffectSwitch->SetActive(stamina >= capacity);
}

void PlayerInformationBar::ShowPlayer() {
    _playerName->SetText(PlayerProperty::Name());
    PlayerGauges::ShowExperience(*_experienceGauge, *_experienceCount, _experienceCapacityLabel);
    _levelCount->SetText(std::to_string(PlayerProperty::Level()));
}

Task<> PlayerInformationBar::Refresh() {
    // Failures that a repeat may cure are handled within `RefreshUntilDone`; what arrives here is
    // a `NetworkResponseException` that it let through, such as a lost permission.
    const auto failure = co_await FailureOf<Net::NetworkResponseException>(RefreshUntilDone());
    // The bar may have ended with its scene during the wait, and then its popup and lock must not
    // be touched.
    if (!failure || HasEnded()) co_return;
    // The lock is taken only now, so that the scene stays usable during the repeats, and is held
    // until the message has led to the reboot.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    co_await ShowThenReboot(_errorMessagePopup, failure->Message);
}

Task<> PlayerInformationBar::RefreshUntilDone() {
    return RepeatUntilDone(_errorMessagePopup, _failedConnectServerMessage, PlayerProperty::Reset);
}

}  // namespace Zentile
