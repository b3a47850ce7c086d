#pragma once

#include "core/model/store/AdvertiseSource.h"
#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Asks whether the player will watch an advert for a bonus ("Adverts/Offer.template"). It answers at the
/// moment it is closed: true for the start button, false for the close button and the back key.
class ChanceTimeBonusPopup final : public PopupFrame<bool(BonusKind)> {
public:
    ChanceTimeBonusPopup() : PopupFrame({.answers = PopupManner::Answers::AtClose}) {}

    /// Opens the popup with the message for that kind of bonus. A value that is no `BonusKind` leaves the
    /// message as it is.
    Engine::Task<bool> Open(BonusKind kind) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ShowMessage(BonusKind kind);

    Engine::Ref<Engine::Button> _startButton;
    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Text> _message;
    std::string _staminaText;
    std::string _rewardText;
    std::string _freePlayText;
};

}  // namespace Zentile
