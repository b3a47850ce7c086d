#pragma once

#include "engine/motion/clip/AnimationClip.h"

namespace Engine {

/// An ".animator" file: the states of an `Animator`, how each looks, and what leads from one to another. The
/// format is told in engine/README.md. Names are turned into indices when the file is read.
class AnimatorController final : public Asset {
public:
    enum class Kind {
        Bool,
        /// A bool that also counts as set when it was set and cleared since the animator's last step.
        Latch,
        /// Stays set until a transition uses it.
        Trigger,
        Int,
    };

    struct Parameter {
        std::string name;
        Kind kind;
    };

    /// Compares a parameter with a number. A flag that is set counts as not equal to 0.
    struct Condition {
        std::size_t parameter;
        bool wantsEqual;
        int operand;
    };

    struct Transition {
        std::size_t target;
        /// Enters the target as far from its end as the present state is from its beginning.
        bool isMirrored = false;
        bool waitsForEnd = false;
        std::vector<Condition> conditions;
    };

    struct Call {
        float time;
        std::string method;
        std::string argument;
        Location where;
    };

    struct State {
        std::string name;
        AnimationClip clip;
        /// The state's length in seconds.
        float duration = 0;
        bool loops = false;
        std::vector<Call> calls;
        /// The triggers that entering it clears.
        std::vector<std::size_t> cleared;
        std::vector<Transition> transitions;
    };

    const std::vector<Parameter>& Parameters() const { return _parameters; }
    /// There is at least one state, and the first is the default.
    const std::vector<State>& States() const { return _states; }
    /// The transitions that lead from every state. They are tried before the state's own.
    const std::vector<Transition>& CommonTransitions() const { return _commonTransitions; }

    std::optional<std::size_t> FindParameter(std::string_view name) const;
    std::optional<std::size_t> FindState(std::string_view name) const;

    void Describe(Fields& fields) override;

private:
    struct StateReader;

    void Extend(const AnimatorController& base);
    void ReadParameters(const FieldValue& parameters);
    void ReadStates(const FieldValue& states);

    std::vector<Parameter> _parameters;
    std::vector<State> _states;
    std::vector<Transition> _commonTransitions;
};

}  // namespace Engine
