#pragma once

#include "scenes/menu/friends/PlayerPopup.h"
#include "ui/button/ButtonStateSwitch.h"

namespace Zentile {

/// A request that the player has received. It only reports the answer.
class FriendWaitingPopup final : public PlayerPopup<> {
public:
    /// Opens the popup. Call `SetPlayer` and `SetEnableConfirm` first.
    Engine::Task<bool> Open() override { return Show(); }

    /// Whether the request can be accepted. If not, the confirm button is dead, and a message says why.
    bool IsEnableConfirm() const { return _isEnableConfirm; }
    void SetEnableConfirm(bool enabled);

    Engine::Stream<UserIdentifier> OnClickConfirm() const { return _onClickConfirm.AsStream(); }
    Engine::Stream<UserIdentifier> OnClickReject() const { return _onClickReject.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<ButtonStateSwitch> _confirmButton;
    Engine::Ref<Engine::Button> _rejectButton;
    Engine::Ref<Engine::Object> _cannotApproveMessage;

    bool _isEnableConfirm = false;
    Engine::Subject<UserIdentifier> _onClickConfirm{*this};
    Engine::Subject<UserIdentifier> _onClickReject{*this};
};

}  // namespace Zentile
