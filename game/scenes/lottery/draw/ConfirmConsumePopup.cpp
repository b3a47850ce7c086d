/*
 * Shows the cost of a draw beside the coins and tickets held, and closes with a choice of coins,
 * ticket or neither. Open stores the cost check, which FollowPossessions later needs to repaint
 * the shortage notes and pay buttons whenever the possessions change.
 */
#include "scenes/lottery/draw/ConfirmConsumePopup.h"

#include "engine/content/Registration.h"
#include "records/player/PlayerProperty.h"
#include "scenes/lottery/rules/Holdings.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ConfirmConsumePopup> registration;
}

void ConfirmConsumePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("requiredCoinCount", _requiredCoinCount);
    fields.Required("possessionCoinCount", _possessionCoinCount);
    fields.Optional("lineupButton", _lineupButton);
    fields.Required("backButton", _backButton);
    fields.Required("nextButton", _nextButton);
    fields.Optional("shortageText", _shortageText);
    fields.Required("ticketButton", _ticketButton);
    fields.Optional("shortageTicketText", _shortageTicketText);
    fields.Optional("ticketCountText", _ticketCountText);
    fields.Optional("ticketImage", _ticketImage);
}

void ConfirmConsumePopup::Start() {
    CloseOn(_backButton, {});
    CloseOn(OnBack(), {});
    CloseOn(_nextButton->OnActiveClick(), {.confirm = true});
    // The ticket sets confirm as well, because LotteryFlow tests that flag first and reads
    // isTicket only afterwards.
    CloseOn(_ticketButton->OnActiveClick(), {.confirm = true, .isTicket = true});
    PlayerProperty::OnChangePossesions().Subscribe(*this, [this] { FollowPossessions(); });
}

Task<Lottery::PaymentChoice> ConfirmConsumePopup::Open(GachaCheckCoin check, GachaType type) {
    _requestStatus = check;
    // Ten gives 10 and any other type 1. Both ticket lookups use this number, so it must be set
    // before ShowTickets runs.
    _draws = type == GachaType::Ten ? 10 : 1;
    _requiredCoinCount->SetText(std::to_string(check.NeedCoin));
    ShowCoins(check.NotEnoughCoin);
    ShowTickets();
    const Record<ItemSpecification> ticket = Lottery::Holdings::DrawTicketKind(_draws);
    BundleImage::Show(_ticketImage, ticket ? ticket->IconPath : "");
    SetAnswer({});
    return Show();
}

void ConfirmConsumePopup::ShowCoins(bool isShort) {
    _possessionCoinCount->SetText(std::to_string(Lottery::Holdings::Coins()));
    _shortageText->SetActive(isShort);
    _nextButton->SetState(!isShort);
}

void ConfirmConsumePopup::ShowTickets() {
    const int held = Lottery::Holdings::DrawTickets(_draws);
    _ticketCountText->SetText(std::to_string(held));
    // One ticket pays for the whole draw, even for ten: with 1 held the button is on, with 0 the
    // note shows instead.
    _shortageTicketText->SetActive(held < 1);
    _ticketButton->SetState(held >= 1);
}

void ConfirmConsumePopup::FollowPossessions() {
    // The subscription begins in Start, so a change can arrive before the first opening, when
    // there is no cost to compare with.
    if (!_requestStatus) return;
    // Holding exactly the cost is enough: with 300 needed, 300 is not short but 299 is.
    ShowCoins(Lottery::Holdings::Coins() < _requestStatus->NeedCoin);
    ShowTickets();
}

}  // namespace Zentile
