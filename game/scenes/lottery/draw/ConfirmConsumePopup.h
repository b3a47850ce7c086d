#pragma once

#include "core/model/store/GachaSpecification.h"
#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

namespace Lottery {

struct PaymentChoice {
    bool confirm = false;
    /// Whether the player pays with a ticket rather than with coins.
    bool isTicket = false;
};

}  // namespace Lottery

/// Shows what a draw of one or ten costs and what the player holds, and asks how to pay. It follows the
/// player's coins and tickets, so that a visit to the exchange makes the draw possible.
class ConfirmConsumePopup final : public PopupFrame<Lottery::PaymentChoice(GachaCheckCoin, GachaType)> {
public:
    Engine::Task<Lottery::PaymentChoice> Open(GachaCheckCoin check, GachaType type) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void ShowCoins(bool isShort);
    void ShowTickets();
    void FollowPossessions();

    Engine::Ref<Engine::Text> _requiredCoinCount;
    Engine::Ref<Engine::Text> _possessionCoinCount;
    /// Content may name it, but the popup does not listen to it.
    Engine::Ref<Engine::Button> _lineupButton;
    Engine::Ref<Engine::Button> _backButton;
    Engine::Ref<ButtonStateSwitch> _nextButton;
    Engine::Ref<Engine::Object> _shortageText;
    Engine::Ref<ButtonStateSwitch> _ticketButton;
    Engine::Ref<Engine::Object> _shortageTicketText;
    Engine::Ref<Engine::Text> _ticketCountText;
    Engine::Ref<Engine::Image> _ticketImage;

    /// The cost check with which the popup was last opened.
    std::optional<GachaCheckCoin> _requestStatus;
    /// The number of draws that the popup asks about, for which a ticket must pay.
    int _draws = 1;
};

}  // namespace Zentile
