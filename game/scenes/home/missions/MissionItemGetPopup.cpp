/*
 * Shows what a claim has brought. The caller sets the rewards first and then opens the popup with
 * the server's words; the close button and the back key both end it.
 */
#include "scenes/home/missions/MissionItemGetPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<MissionItemGetPopup> registration;

}  // namespace

void MissionItemGetPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("rewards", _rewards);
    fields.Optional("resultText", _resultText);
    fields.Required("closeButton", _closeButton);
}

void MissionItemGetPopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
}

void MissionItemGetPopup::SetRewards(std::span<const ItemPacket> rewards) {
    _rewards->Show(rewards);
}

Task<bool> MissionItemGetPopup::Open(std::string result) {
    // Content may leave the label out. Whether there are words must be asked before the string is
    // moved into the label.
    if (_resultText) {
        _resultText->GetObject().SetActive(!result.empty());
        _resultText->SetText(std::move(result));
    }
    return Show();
}

}  // namespace Zentile
