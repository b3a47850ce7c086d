/*
 * Plays an AnimatorController on an object: one current state, a time within it, and parameter
 * values that decide which transition is taken. Advance cuts the frame's time at the moments when
 * something may happen, which are the calls and the end of the state. Jumps, transitions and the
 * wrap of a loop go through MoveTo, which also finds the next call. Receivers and listeners may
 * change the animator while it advances, so its fields are brought up to date before they are
 * told.
 */
#include "engine/motion/animator/Animator.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/motion/clip/Rig.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

const Registration<Animator> registration;

/// States without duration that lead in a circle, or listeners who keep it going, must not hang the frame.
constexpr int kMostTurnsInAStep = 256;

std::shared_ptr<Rig> MakeRig(Object& object, const AnimatorController& controller) {
    std::vector<const AnimationClip*> clips;
    for (const AnimatorController::State& state : controller.States()) clips.push_back(&state.clip);
    return std::make_shared<Rig>(object, clips);
}

}  // namespace

void Animator::Describe(Fields& fields) {
    std::shared_ptr<AnimatorController> controller;
    fields.Optional("controller", controller);
    SetController(std::move(controller));
    fields.Optional("speed", _speed);
}

void Animator::SetController(std::shared_ptr<AnimatorController> controller) {
    if (controller == _controller || HasEnded()) return;
    // Should making the rig throw, nothing has changed yet. MoveTo follows the assignments because
    // it looks up calls in the new controller.
    const auto formerRig = std::exchange(_rig, controller ? MakeRig(GetObject(), *controller) : nullptr);
    _controller = std::move(controller);
    _values.assign(_controller ? _controller->Parameters().size() : 0, {});
    MoveTo(0, 0);
    if (formerRig) formerRig->Release();
    if (IsRunning()) Enabled();
}

void Animator::SetInteger(std::string_view name, int value) {
    if (!_controller || HasEnded()) return;
    const std::size_t parameter = ParameterIndex(name);
    Value& stored = _values[parameter];
    if (std::exchange(stored.now, value) == value) return;
    // Lets a latch set to 1 and back to 0 between two steps still fulfil a condition that wants it
    // unequal to 0, until Advance has looked.
    stored.wasSet |=
        value != 0 && _controller->Parameters()[parameter].kind == AnimatorController::Kind::Latch;
    Movers<Animator>::Rouse(*this);
}

int Animator::GetInteger(std::string_view name) const {
    return _controller ? _values[ParameterIndex(name)].now : 0;
}

void Animator::Play(std::string_view state) {
    if (state != CurrentState()) Play(state, 0);
}

void Animator::Play(std::string_view state, float normalizedTime) {
    if (!_controller || HasEnded()) return;
    const std::size_t target = StateIndex(state);
    const State& entered = _controller->States()[target];
    // For a loop, 2.25 and -0.75 both mean 0.25; otherwise the time is held between 0 and 1 below.
    const float part = entered.loops ? normalizedTime - std::floor(normalizedTime) : normalizedTime;
    std::optional<std::string> left;
    if (target != _state) left = Present().name;

    for (std::size_t parameter = 0; parameter < _values.size(); ++parameter) {
        // Uses up triggers and remembered latches, so that none set before the jump leads straight
        // out of the target.
        _values[parameter] = {IsTrigger(parameter) ? 0 : _values[parameter].now};
    }
    MoveTo(target, part > 0 ? std::min(part, 1.f) * entered.duration : 0);
    _wasJumped = true;
    Movers<Animator>::Rouse(*this);
    ShowPicture();
    if (left) Report(std::move(*left));
}

float Animator::NormalizedTime() const {
    return _controller && Present().duration > 0 ? static_cast<float>(_time / Present().duration) : 0;
}

void Animator::SetSpeed(float speed) {
    _speed = speed;
    // With a speed of 0 the animator has left the list.
    Movers<Animator>::Rouse(*this);
}

void Animator::Enabled() {
    Movers<Animator>::Rouse(*this);
    ShowPicture();
}

void Animator::Start() {
    _hasStarted = true;
    Movers<Animator>::Rouse(*this);
}

std::size_t Animator::StateIndex(std::string_view name) const {
    if (const auto index = _controller->FindState(name)) return *index;
    throw ArgumentError(fmt::format("{} has no state \"{}\"", _controller->Name(), name));
}

std::size_t Animator::ParameterIndex(std::string_view name) const {
    if (const auto index = _controller->FindParameter(name)) return *index;
    throw ArgumentError(fmt::format("{} has no parameter \"{}\"", _controller->Name(), name));
}

bool Animator::IsTrigger(std::size_t parameter) const {
    return _controller->Parameters()[parameter].kind == AnimatorController::Kind::Trigger;
}

Stream<> Animator::Only(std::string_view state, const Stream<std::string>& reports) const {
    // Called for its error alone: a misspelt state would otherwise give a stream that stays
    // silent.
    if (_controller) StateIndex(state);
    return reports.Filter([state = std::string(state)](const std::string& name) { return name == state; })
        .WithoutValues();
}

// Time that is left over at the end of a state goes to the next, so the frame rate does not change the
// picture.
bool Animator::Advance(float seconds) {
    // The place jumped to is shown for one step before time passes.
    if (std::exchange(_wasJumped, false)) return true;
    // Those who listen from their start step must miss nothing.
    if (!_hasStarted) return false;

    double remaining = static_cast<double>(seconds) * _speed;
    int turns = 0;
    // Each turn does one thing, and calls come before transitions, transitions before time. With
    // 0.3 seconds to pass at 0.9 of a state of 1 second, PassTime stops at 1 with 0.2 left, a
    // transition that waits for the end is taken, and the target gets the 0.2.
    while (MayGoOn() && (MakeDueCall() || TakeDueTransition() || PassTime(remaining))) {
        if (++turns == kMostTurnsInAStep) {
            ShowPicture();
            return true;
        }
    }
    if (!MayGoOn()) return false;

    for (Value& value : _values) value.wasSet = false;
    // At rest nothing comes due by itself; a changed parameter, a jump or a new speed rouses the
    // animator again.
    const bool goesOn = _speed > 0 && (Present().loops || _time < Present().duration);
    ShowPicture();
    return goesOn;
}

bool Animator::MakeDueCall() {
    const auto& calls = Present().calls;
    if (_nextCall == calls.size() || calls[_nextCall].time > _time) return false;
    // Copied and counted before it is sent, since the receiver may jump to another state or
    // replace the controller.
    const AnimatorController::Call call = calls[_nextCall++];
    ShowPicture();
    if (!HasEnded() && !GetObject().Send(call.method, call.argument)) {
        Log::Error("{}:{}: nothing on \"{}\" knows the method {}", *call.where.file, call.where.line,
                   GetObject().Path(), call.method);
    }
    return true;
}

bool Animator::TakeDueTransition() {
    const auto usesTrigger = [this](const auto& condition) { return IsTrigger(condition.parameter); };
    for (const Transition& transition : _controller->CommonTransitions()) {
        // A condition that is not used up would hold the animator at the beginning of the target for ever.
        if (transition.target == _state && std::ranges::none_of(transition.conditions, usesTrigger)) continue;
        if (IsDue(transition)) {
            Take(transition);
            return true;
        }
    }
    for (const Transition& transition : Present().transitions) {
        if (IsDue(transition)) {
            Take(transition);
            return true;
        }
    }
    return false;
}

/// Lets time pass up to the next moment at which something may happen.
bool Animator::PassTime(double& seconds) {
    const State& state = Present();
    // Comes after the calls at the very end and the transitions that wait for it, as the loop in
    // Advance tries those first.
    if (state.loops && _time == state.duration) {
        MoveTo(_state, 0);
        return true;
    }
    if (seconds <= 0 || _time == state.duration) return false;

    const double stop = _nextCall < state.calls.size() ? state.calls[_nextCall].time : state.duration;
    // Takes the stop itself rather than a sum, so that the comparisons with == hold.
    const double reached = Time::HasPassed(stop, _time + seconds) ? stop : _time + seconds;
    seconds = reached == stop ? seconds - (stop - _time) : 0;
    _time = reached;
    return true;
}

bool Animator::IsDue(const Transition& transition) const {
    if (transition.waitsForEnd && _time < Present().duration) return false;
    return std::ranges::all_of(transition.conditions, [this](const AnimatorController::Condition& condition) {
        const Value& value = _values[condition.parameter];
        return condition.wantsEqual ? value.now == condition.operand
                                    : value.now != condition.operand || value.wasSet;
    });
}

void Animator::Take(const Transition& transition) {
    const State& target = _controller->States()[transition.target];
    for (const AnimatorController::Condition& condition : transition.conditions) {
        Value& value = _values[condition.parameter];
        // A latch keeps its value and forgets only that it was set; a trigger goes back to 0.
        value = {IsTrigger(condition.parameter) ? 0 : value.now};
    }
    for (const std::size_t trigger : target.cleared) _values[trigger] = {};

    std::string left = Present().name;
    // A mirrored transition enters the target as far from its end as the old state was from its
    // beginning: left at 0.25, it starts at 0.75.
    MoveTo(transition.target, transition.isMirrored ? (1 - NormalizedTime()) * target.duration : 0);
    Report(std::move(left));
}

void Animator::MoveTo(std::size_t state, double time) {
    _state = state;
    _time = time;
    if (!_controller) return;
    const auto& calls = Present().calls;
    // Finds the first call at or after `time`, so one at 0 is made on entering and those before a
    // jump's target are skipped. The calls must be sorted by time.
    _nextCall = std::ranges::lower_bound(calls, time, {}, &AnimatorController::Call::time) - calls.begin();
}

void Animator::Report(std::string left) {
    // If a listener told of leaving A for B plays C, the inner Report first tells that B was
    // entered, then B left and C entered; the outer one then finds nothing to tell.
    const auto reportEntry = [this] {
        if (const auto entered = std::exchange(_unreportedEntry, std::nullopt)) _onEntered.Emit(*entered);
    };
    std::string entered(CurrentState());
    // A listener who jumps while "left" is being told must not make the entry that follows it come late.
    reportEntry();
    _unreportedEntry = std::move(entered);
    _onLeft.Emit(left);
    reportEntry();
}

void Animator::ShowPicture() {
    // Both are held by copies, in case showing leads to a change of controller; the rig was made
    // from pointers into it.
    const auto controller = _controller;
    if (const auto rig = _rig) rig->Show(_state, static_cast<float>(_time));
}

}  // namespace Engine
