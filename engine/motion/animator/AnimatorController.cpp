/*
 * Reads an animator's parameters, states, transitions and timed calls from the fields of a file
 * and turns each name into an index on the way. `Describe` takes the extended controller first,
 * then the parameters, the states and at last the common transitions, because a name must be in
 * its list before anything can refer to it. Once the base is copied, the lists only grow at their
 * end, so an index keeps its meaning. The free functions parse the short phrases, and a
 * `StateReader` applies them to one state.
 */
#include "engine/motion/animator/AnimatorController.h"

#include <algorithm>

#include "engine/content/AssetFormat.h"
#include "engine/motion/clip/Words.h"

namespace Engine {

std::span<const EnumName<AnimatorController::Kind>> NamesOf(AnimatorController::Kind) {
    using enum AnimatorController::Kind;
    static constexpr EnumName<AnimatorController::Kind> kNames[] = {
        {Bool, "bool"}, {Latch, "latch"}, {Trigger, "trigger"}, {Int, "int"}};
    return kNames;
}

namespace {

using Controller = AnimatorController;

const AssetFormat format{".animator", AssetFormat::FromFields<AnimatorController>};

// Searches from the front and gives the position of the first match. Lists of parameters and of
// states both fit, as only a `name` is needed.
std::optional<std::size_t> IndexOf(const auto& named, std::string_view name) {
    for (std::size_t index = 0; index < named.size(); ++index) {
        if (named[index].name == name) return index;
    }
    return std::nullopt;
}

/// A list of one may be written without its brackets.
std::span<const Node> OneOrMany(const Node& node) {
    return node.IsScalar() ? std::span(&node, 1) : std::span(node.Items());
}

std::size_t ReadParameter(const Controller& controller, std::string_view name, const Node& node) {
    const auto parameter = controller.FindParameter(name);
    // The failure must not return, since the next line dereferences the result.
    if (!parameter) node.Where().Fail(fmt::format("there is no parameter \"{}\"", name));
    return *parameter;
}

/// Reads a condition: "Play", "not Play", "Direction = 2" or "Direction != 2".
Controller::Condition ReadCondition(const Controller& controller, Words& words, const Node& node) {
    // A condition on a flag is stored as a comparison with 0: "Play" becomes "not equal to 0", and
    // "not Play" becomes "equal to 0". That is why `isNegated` can serve directly as `wantsEqual`
    // for every kind but `Int`.
    const bool isNegated = words.Skip("not");
    const std::size_t parameter = ReadParameter(controller, words.Take("a parameter"), node);
    if (controller.Parameters()[parameter].kind != Controller::Kind::Int) return {parameter, isNegated, 0};

    const bool wantsEqual = !words.Skip("!=");
    if (wantsEqual) words.Expect("=");
    const auto operand = ParseNumber<int>(words.Take("a whole number"));
    if (!operand) words.Fail("a whole number");
    // A leading "not" turns the comparison round: "not Direction = 2" has both flags true, which
    // differ in nothing, so it is stored as "not equal to 2". "not Direction != 2" comes out as
    // "equal to 2".
    return {parameter, wantsEqual != isNegated, *operand};
}

/// Reads a transition: "Target [mirrored] [at end] [if condition [and condition]...]".
Controller::Transition ReadTransition(const Controller& controller, const Node& node) {
    Words words(node.Text(), node);
    const std::string_view name = words.Take("a state");
    const auto target = controller.FindState(name);
    if (!target) node.Where().Fail(fmt::format("there is no state \"{}\"", name));

    // Braced initialisers are evaluated from left to right, so "mirrored" is looked for before
    // "at". "Idle at end mirrored" therefore fails at `ExpectEnd`.
    Controller::Transition transition{*target, words.Skip("mirrored"), words.Skip("at")};
    if (transition.waitsForEnd) words.Expect("end");
    for (bool more = words.Skip("if"); more; more = words.Skip("and")) {
        transition.conditions.push_back(ReadCondition(controller, words, node));
    }
    words.ExpectEnd();
    // A transition has to wait for something, be it the end of the state or a condition.
    if (!transition.waitsForEnd && transition.conditions.empty()) words.Fail("\"at end\" or \"if\"");
    return transition;
}

std::vector<Controller::Transition> ReadTransitions(const Controller& controller, const Node& list) {
    std::vector<Controller::Transition> transitions;
    for (const Node& node : OneOrMany(list)) transitions.push_back(ReadTransition(controller, node));
    return transitions;
}

std::vector<std::size_t> ReadTriggers(const Controller& controller, const Node& list) {
    std::vector<std::size_t> triggers;
    for (const Node& node : OneOrMany(list)) {
        triggers.push_back(ReadParameter(controller, node.Text(), node));
        // Only kind `Trigger` is accepted. A latch or bool is refused here, although it is a known
        // parameter.
        if (controller.Parameters()[triggers.back()].kind != Controller::Kind::Trigger) {
            node.Where().Fail(fmt::format("\"{}\" is no trigger", node.Text()));
        }
    }
    return triggers;
}

/// Reads a table of calls: `{0.5: Method argument}`.
std::vector<Controller::Call> ReadCalls(const Node& table) {
    std::vector<Controller::Call> calls;
    for (const Node& entry : table.Entries()) {
        Words key(entry.Key(), entry);
        const float time = key.TakeSeconds<float>();
        key.ExpectEnd();
        // Several calls may share one time, each as an item of a list under the same key.
        for (const Node& node : OneOrMany(entry)) {
            Words words(node.Text(), node);
            calls.push_back(
                {time, std::string(words.Take("a method")), std::string(words.TakeRest()), node.Where()});
        }
    }
    // The last call must be the latest, since `StateReader` takes the time of `back()` as the end
    // of all calls. The sort is stable, so calls at the same time stay in the order of the file.
    std::ranges::stable_sort(calls, {}, &Controller::Call::time);
    return calls;
}

}  // namespace

/// Changes only what the file mentions, so that a state of an extended controller keeps the rest.
struct AnimatorController::StateReader {
    const AnimatorController& controller;
    // Refers to an element of the controller's `_states`, so that list must not grow while the
    // reader is in use.
    State& state;

    void Describe(Fields& fields) {
        if (auto clip = AnimationClip::Read(fields)) {
            state.clip = std::move(*clip);
            // A new clip drops the inherited duration, which was measured for the old one. When an
            // inherited state lasts 1 second and its new clip ends at 0.4, the duration becomes
            // 0.4 unless a call or the field `duration` asks for more.
            state.duration = 0;
        }
        // Each of these lists replaces the inherited one as a whole; entries are not merged.
        if (const auto calls = fields.Find("call")) state.calls = ReadCalls(calls->node);
        if (const auto clear = fields.Find("clear")) state.cleared = ReadTriggers(controller, clear->node);
        if (const auto go = fields.Find("go")) state.transitions = ReadTransitions(controller, go->node);

        const float needed = std::max(state.clip.End(), state.calls.empty() ? 0 : state.calls.back().time);
        // Without a new clip the former duration is the lower bound: with 1 second inherited and a
        // last call at 1.5, the state grows to 1.5, while a last call at 0.6 leaves it at 1.
        state.duration = std::max(state.duration, needed);
        fields.Optional("duration", state.duration);
        // Checked after the explicit value is read, which may lengthen the state but not cut off a
        // key or call. Written as a negation so that a duration that is not a number fails too.
        if (!(state.duration >= needed)) fields.Fail("duration", "ends before the last key or call");
        fields.Optional("loop", state.loops);
        // Tested on the final values, so it also catches an inherited `loop` on a state that has
        // lost its length.
        if (state.loops && state.duration == 0) fields.Fail("loop", "needs a duration");
    }
};

std::optional<std::size_t> AnimatorController::FindParameter(std::string_view name) const {
    return IndexOf(_parameters, name);
}

std::optional<std::size_t> AnimatorController::FindState(std::string_view name) const {
    return IndexOf(_states, name);
}

void AnimatorController::Describe(Fields& fields) {
    std::shared_ptr<AnimatorController> base;
    fields.Optional("extends", base);
    // Must come before the file's own entries, as it overwrites all three lists.
    if (base) Extend(*base);
    if (const auto parameters = fields.Find("parameters")) ReadParameters(*parameters);
    if (const auto states = fields.Find("states")) ReadStates(*states);
    // Inherited states count, so a controller that extends another may leave out `states`. The
    // default state, index 0, exists from here on.
    if (_states.empty()) fields.Fail("states", "is required");
    // Replaces the inherited common transitions, and may name any state, whether inherited or new.
    if (const auto go = fields.Find("go")) _commonTransitions = ReadTransitions(*this, go->node);
}

// Copies the lists in their order, so the indices inside the copied transitions, conditions and
// cleared triggers stay valid here. The base itself is not changed by what the file adds.
void AnimatorController::Extend(const AnimatorController& base) {
    _parameters = base._parameters;
    _states = base._states;
    _commonTransitions = base._commonTransitions;
}

void AnimatorController::ReadParameters(const FieldValue& parameters) {
    for (const Node& entry : parameters.node.Entries()) {
        // Transitions already read from the base depend on the kind of its parameters, so none may
        // be declared anew.
        if (FindParameter(entry.Key())) entry.Fail("is a parameter of the extended controller already");
        _parameters.push_back({entry.Key(), parameters.Inner(entry).As<Kind>()});
    }
}

void AnimatorController::ReadStates(const FieldValue& states) {
    // All names first, since a transition may lead forwards.
    for (const Node& entry : states.node.Entries()) {
        // A state that exists keeps its place, and so the default state of the base remains the
        // default. New names are appended.
        if (!FindState(entry.Key())) _states.push_back({entry.Key()});
    }
    for (const Node& entry : states.node.Entries()) {
        // No state is added in this second pass, so the reference handed to the reader stays
        // valid.
        StateReader reader{*this, _states[*FindState(entry.Key())]};
        states.Inner(entry).Into(reader);
    }
}

}  // namespace Engine
