/*
 * Runs a yes-or-no popup whose text depends on the kind of bonus. Opening presets the answer to
 * false, and only the start button is registered with true.
 */
#include "services/adverts/ChanceTimeBonusPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ChanceTimeBonusPopup> registration;
}

void ChanceTimeBonusPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("startButton", _startButton);
    fields.Required("closeButton", _closeButton);
    fields.Required("message", _message);
    fields.Required("staminaText", _staminaText);
    fields.Required("rewardText", _rewardText);
    fields.Required("freePlayText", _freePlayText);
}

void ChanceTimeBonusPopup::Start() {
    CloseOn(_closeButton);
    CloseOn(_startButton, true);
    CloseOn(OnBack());
}

Task<bool> ChanceTimeBonusPopup::Open(BonusKind kind) {
    // Set anew at each opening, so that a true from an earlier one does not stand.
    SetAnswer(false);
    ShowMessage(kind);
    return Show();
}

void ChanceTimeBonusPopup::ShowMessage(BonusKind kind) {
    // The texts come from the template, so wording changes need no code.
    switch (kind) {
        case BonusKind::Stamina: return _message->SetText(_staminaText);
        case BonusKind::Reward: return _message->SetText(_rewardText);
        case BonusKind::FreePlay: return _message->SetText(_freePlayText);
    }
}

}  // namespace Zentile
