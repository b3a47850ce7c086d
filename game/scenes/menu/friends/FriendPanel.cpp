/*
 * Reports a press of the join button with the row's player and room, and shows or hides that
 * button together with the playing label.
 */
#include "scenes/menu/friends/FriendPanel.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FriendPanel> registration;
}

void FriendPanel::Describe(Fields& fields) {
    fields.Required("name", _name);
    fields.Required("notificationIcon", _notificationIcon);
    fields.Required("joinButton", _joinButton);
    fields.Required("playingLabel", _playingLabel);
    fields.Required("music", _music);
}

void FriendPanel::Start() {
    // Id and room are read at the press, so values set after the start are the ones reported.
    _joinButton->OnClick().Subscribe(*this, [this] { _onClickJoinButton.Emit({PlayerId, _matchingRoomId}); });
}

void FriendPanel::SetEnableMatching(bool enabled) {
    _enableMatching = enabled;
    _joinButton->GetObject().SetActive(enabled);
    _playingLabel->SetActive(enabled);
}

}  // namespace Zentile
