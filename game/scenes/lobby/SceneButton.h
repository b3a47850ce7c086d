/*
 * Declares a component that holds one configured move and runs it on a click, with the names by
 * which that move is known.
 */
#pragma once

#include "audio/effects/SoundEffectController.h"
#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "engine/base/EnumNames.h"

namespace Zentile {

/// Makes the button beside it move on the scene stack.
class SceneButton final : public Engine::Component {
public:
    enum class Move { OpenSettings, Back, Reload, Reboot };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Task<> Transition() const;

    Move _move = Move::Back;
    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<SoundEffectController> _sounds;
};

// The parameter only selects the overload; argument-dependent lookup finds it here, in the
// namespace around the enum's class.
std::span<const Engine::EnumName<SceneButton::Move>> NamesOf(SceneButton::Move);

}  // namespace Zentile
