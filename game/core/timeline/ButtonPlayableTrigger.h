#pragma once

#include "core/timeline/ControlPropagator.h"
#include "engine/base/EnumNames.h"
#include "engine/controls/Button.h"

namespace Zentile {

/// Lets a button steer the timeline beside it: `{button: ./Skip, command: {command: GoToAndPlay, parameter:
/// TP-End}}`.
class ButtonPlayableTrigger final : public Engine::Component {
public:
    enum class Mode { Play, Pause, GoToAndPlay, GoToAndPause };

    struct Command {
        Mode command = Mode::Play;
        /// The signal to go to. When the timeline has none of that name, the button does nothing.
        std::string parameter;

        void Describe(Engine::Fields& fields);
    };

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<ControlPropagator>(); }
    void Enabled() override;
    void Disabled() override { _clicks.End(); }

    void Execute();

    Engine::Ref<Engine::Button> _button;
    Command _command;
    Engine::Subscription _clicks;
};

std::span<const Engine::EnumName<ButtonPlayableTrigger::Mode>> NamesOf(ButtonPlayableTrigger::Mode);

}  // namespace Zentile
