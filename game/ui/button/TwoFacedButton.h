#pragma once

#include "engine/controls/Button.h"
#include "engine/motion/animator/Animator.h"
#include "engine/stream/ReactiveValue.h"

namespace Zentile {

/// What `ButtonStateSwitch` and `ButtonSwitch` share: two animated buttons, of which the state shows one. A
/// click is reported when its animation begins, in the motion step, so a face without an animator is mute.
class TwoFacedButton : public Engine::Component {
public:
    enum class Mode {
        Button = 0,  ///< A click leaves the state alone.
        Toggle = 1,  ///< A click flips the state, after it has been reported.
    };

    struct Click {
        /// The state at the click. The inactive face reports too.
        bool state = false;
        Engine::Ref<Engine::Button> button;
    };

    /// Whether the active face is the one shown, as it is at first.
    bool State() const { return _state.Get(); }
    virtual void SetState(bool state) { _state.Set(state); }

    Engine::Stream<Click> OnClick() const { return _onClick.AsStream(); }
    /// Emits for the clicks on the active face only.
    Engine::Stream<> OnActiveClick() const;
    /// Emits the present state at subscription, and then each change.
    Engine::Stream<bool> OnChangeState() const { return _state.Values(); }

    void Describe(Engine::Fields& fields) override;

protected:
    /// The animator of a face. A face is named by the state that shows it: true is the active one.
    Engine::Animator& AnimatorOf(bool face) const { return face ? *_activeAnimator : *_deactiveAnimator; }
    void SetShown(bool face, bool shown) const { AnimatorOf(face).SetBool(_showTrigger, shown); }
    const std::string& ShowIdleStateName() const { return _showIdleStateName; }

    /// Clicks are reported, and a face that comes to rest follows the state, while the token lasts.
    Engine::Subscription ListenToAnimators();

    void Start() override;

private:
    const Engine::Ref<Engine::Button>& ButtonOf(bool face) const {
        return face ? _activeButton : _deactiveButton;
    }
    void ListenToButton(bool face);
    void Fire(bool face, std::string_view trigger) const;
    void Entered(bool face, std::string_view stateName);
    void ReportClick(bool face);
    void CameToRest(bool face) const;

    Engine::Ref<Engine::Button> _activeButton;
    Engine::Ref<Engine::Button> _deactiveButton;
    Engine::Ref<Engine::Animator> _activeAnimator;
    Engine::Ref<Engine::Animator> _deactiveAnimator;
    std::string _pushTrigger = "push";
    std::string _releaseTrigger = "release";
    std::string _enterTrigger = "enter";
    std::string _showTrigger = "Show";
    std::string _enterStateName = "Enter";
    std::string _showIdleStateName = "ShowIdle";
    Mode _mode = Mode::Button;

    Engine::ReactiveValue<bool> _state{*this, true};
    Engine::Subject<Click> _onClick{*this};
};

std::span<const Engine::EnumName<TwoFacedButton::Mode>> NamesOf(TwoFacedButton::Mode);

}  // namespace Zentile
