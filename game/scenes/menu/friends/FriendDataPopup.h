#pragma once

#include "scenes/menu/friends/PlayerPopup.h"

namespace Zentile {

enum class FriendDataPopupType { None = 0, Friend = 1, Applying = 2 };

/// A friend, who may be removed, or a player whose request may be withdrawn. It only reports the wish.
class FriendDataPopup final : public PlayerPopup<FriendDataPopupType> {
public:
    using PopupType = FriendDataPopupType;

    /// Opens as the popup of a friend or of a sent request. Call `SetPlayer` first.
    Engine::Task<bool> Open(PopupType type) override;
    /// Says that the wish was carried out, and takes no second one. The popup stays open.
    void DispMessage();

    Engine::Stream<UserIdentifier> OnClickUnfollow() const { return _onClickUnfollow.AsStream(); }
    Engine::Stream<UserIdentifier> OnClickRequestCancel() const { return _onClickRequestCancel.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    /// A button, and the message that follows it.
    struct Action {
        Engine::Ref<Engine::Button> button;
        Engine::Ref<Engine::Object> doneMessage;

        void Offer(bool offered) const;
        void SetDone(bool done) const;
    };

    void Start() override;

    Action _unfollow;
    Action _requestCancel;
    PopupType _type = PopupType::None;
    Engine::Subject<UserIdentifier> _onClickUnfollow{*this};
    Engine::Subject<UserIdentifier> _onClickRequestCancel{*this};
};

}  // namespace Zentile
