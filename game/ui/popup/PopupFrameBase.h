#pragma once

#include "engine/controls/Button.h"
#include "engine/motion/animator/Animator.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// The ways in which popups with an answer differ. The defaults are those of most.
struct PopupManner {
    enum class Answers {
        /// The popup answers when the animator enters `endState`, after the closing animation.
        AtEnd,
        /// The popup answers inside `Close`, while it is still on the screen.
        AtClose,
    };
    enum class Focus {
        UntilClose,
        /// The popup keeps the back key from what lies below until it is gone.
        UntilEnd,
        /// The popup stays off the focus stack, and has no field "focusHierarchy".
        Never,
    };

    Answers answers = Answers::AtEnd;
    Focus focus = Focus::UntilClose;
    std::string_view endState = "End";
};

/// The half of `PopupFrame` that does not depend on the type of the answer.
class PopupFrameBase : public Engine::Component {
public:
    /// `Wait` lasts from the closing to the end of its animation. No second answer is taken meanwhile.
    enum class State { Idle, Wait };

    /// Whether the popup is open, which it is from its opening until it is gone.
    bool IsOpen() const { return _isOpen; }

    /// Declares the field "focusHierarchy". A popup without one takes no focus and never hears the back key.
    void Describe(Engine::Fields& fields) override;
    /// Does the same as that field, until the popup wakes: for a popup inside a bar, which no scene wires.
    void SetFocusHierarchy(Engine::Ref<FocusHierarchyContext> focus) { _focusHierarchy = std::move(focus); }

protected:
    explicit PopupFrameBase(PopupManner manner) : _manner(manner) {}

    void AddNeeded(Engine::Object& object) override;
    /// An override must call this one.
    void Wake() override;

    Engine::Animator& GetAnimator() const;
    const Engine::Ref<FocusHierarchyContext>& FocusHierarchy() const { return _focusHierarchy; }
    /// Whether this popup has the focus. One without a focus stack always has it.
    bool HasFocus() const;
    /// The presses of the back key while this popup has the focus.
    Engine::Stream<> OnBack() const;
    /// What closes a popup that is not modal, and so has an `ExclusiveControl` beside it: the back key and a
    /// press elsewhere, both while it has the focus.
    Engine::Stream<> OnTurnAway() const;
    /// The clicks of a button that may be missing.
    static Engine::Stream<> ClicksOf(const Engine::Ref<Engine::Button>& button);

    /// Whether the player can answer now: the popup is not closing, and nothing has opened over it. A second
    /// finger may still press what has been covered in this same frame.
    bool TakesAnswer() const;
    void Appear();
    void Disappear();

private:
    virtual void EmitAnswer() = 0;

    void End();
    void LeaveFocus();

    PopupManner _manner;
    State _state = State::Idle;
    bool _isOpen = false;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
};

}  // namespace Zentile
