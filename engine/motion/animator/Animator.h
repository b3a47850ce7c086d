#pragma once

#include "engine/motion/Movers.h"
#include "engine/motion/animator/AnimatorController.h"
#include "engine/stream/Subject.h"

namespace Engine {

class Rig;

/// Runs the states of an `AnimatorController` on its object and that object's descendants. What it shows
/// depends on its state and the time in it, never on how it got there.
///
/// Naming a state or parameter that the controller lacks throws `ArgumentError`. Without a controller it does
/// nothing.
class Animator final : public Component {
public:
    const std::shared_ptr<AnimatorController>& Controller() const { return _controller; }
    /// Begins afresh in the default state of another controller, with nothing left of the former one's
    /// picture. Throws `ContentError`, and changes nothing, when the controller drives something that is not
    /// there.
    void SetController(std::shared_ptr<AnimatorController> controller);

    /// Parameters of all kinds share one store: a bool may be fired, and stays set; a trigger may be cleared.
    /// Transitions follow in the motion step, never inside these calls.
    void SetInteger(std::string_view name, int value);
    void SetBool(std::string_view name, bool value) { SetInteger(name, value); }
    void SetTrigger(std::string_view name) { SetInteger(name, 1); }
    int GetInteger(std::string_view name) const;
    bool GetBool(std::string_view name) const { return GetInteger(name) != 0; }

    /// Jumps into a state at once, with picture and reports, and clears waiting triggers. The animator then
    /// stands still through its next motion step. Does nothing when it is in that state already.
    void Play(std::string_view state);
    /// As above, at a time from 0 (the state's beginning) to 1 (its end). Within a state nothing is reported.
    void Play(std::string_view state, float normalizedTime);
    /// As above, within the present state.
    void Seek(float normalizedTime) { Play(CurrentState(), normalizedTime); }

    /// The name of the present state; empty without a controller.
    std::string_view CurrentState() const { return _controller ? Present().name : std::string_view(); }
    /// The time in the present state, from 0 at its beginning to 1 at its end; 0 in a state without duration.
    float NormalizedTime() const;

    /// The factor on the animator's time, 1 by default. At 0 time stands still, but parameters still change
    /// the state.
    float Speed() const { return _speed; }
    void SetSpeed(float speed);

    /// Each change reports the state left, then the state entered. Falling back to the default state, as it
    /// does when it stops running, is not reported.
    Stream<std::string> OnLeft() const { return _onLeft.AsStream(); }
    Stream<std::string> OnEntered() const { return _onEntered.AsStream(); }
    /// The reports of one state. The name is checked here, so a misspelt one cannot leave anybody waiting.
    Stream<> OnLeft(std::string_view state) const { return Only(state, OnLeft()); }
    Stream<> OnEntered(std::string_view state) const { return Only(state, OnEntered()); }

    void Describe(Fields& fields) override;

private:
    friend class Movers<Animator>;
    using State = AnimatorController::State;
    using Transition = AnimatorController::Transition;

    struct Value {
        int now = 0;
        /// Whether a latch was set since the last step. Other kinds of parameter do not use it.
        bool wasSet = false;
    };

    void Enabled() override;
    void Start() override;
    void Disabled() override { MoveTo(0, 0); }

    const State& Present() const { return _controller->States()[_state]; }
    std::size_t StateIndex(std::string_view name) const;
    std::size_t ParameterIndex(std::string_view name) const;
    bool IsTrigger(std::size_t parameter) const;
    Stream<> Only(std::string_view state, const Stream<std::string>& reports) const;

    bool Advance(float seconds);
    bool MayGoOn() const { return _controller && IsRunning() && !_wasJumped; }
    bool MakeDueCall();
    bool TakeDueTransition();
    bool PassTime(double& seconds);
    bool IsDue(const Transition& transition) const;
    void Take(const Transition& transition);
    void MoveTo(std::size_t state, double time);
    void Report(std::string left);
    void ShowPicture();

    std::shared_ptr<AnimatorController> _controller;
    std::shared_ptr<Rig> _rig;
    std::vector<Value> _values;
    std::size_t _state = 0;
    double _time = 0;
    std::size_t _nextCall = 0;
    float _speed = 1;
    bool _hasStarted = false;
    bool _wasJumped = false;
    bool _isRoused = false;
    std::optional<std::string> _unreportedEntry;
    Subject<std::string> _onLeft{*this};
    Subject<std::string> _onEntered{*this};
};

}  // namespace Engine
