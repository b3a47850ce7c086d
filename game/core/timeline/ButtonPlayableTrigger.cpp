/*
 * Turns clicks on a button into one configured command for the timeline beside it. Enabling
 * subscribes to the button and disabling ends that, so clicks count only in between.
 */
#include "core/timeline/ButtonPlayableTrigger.h"

#include "core/timeline/TimelinePlayControlExtension.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
// One object may carry several triggers, each with its own button and command.
const Registration<ButtonPlayableTrigger> registration(PerObject::Several);
}

std::span<const EnumName<ButtonPlayableTrigger::Mode>> NamesOf(ButtonPlayableTrigger::Mode) {
    using enum ButtonPlayableTrigger::Mode;
    // Static, because the returned span only points at the array and must outlive the call.
    static constexpr EnumName<ButtonPlayableTrigger::Mode> kNames[] = {
        {Play, "Play"}, {Pause, "Pause"}, {GoToAndPlay, "GoToAndPlay"}, {GoToAndPause, "GoToAndPause"}};
    return kNames;
}

void ButtonPlayableTrigger::Command::Describe(Fields& fields) {
    fields.Optional("command", command);
    fields.Optional("parameter", parameter);
}

void ButtonPlayableTrigger::Describe(Fields& fields) {
    fields.Required("button", _button);
    fields.Optional("command", _command);
}

void ButtonPlayableTrigger::Enabled() {
    _clicks = _button->OnClick().Subscribe([this] { Execute(); });
}

void ButtonPlayableTrigger::Execute() {
    const Ref<ControlPropagator> propagator = GetObject().Get<ControlPropagator>();
    const auto& [mode, signal] = _command;
    const bool goes = mode == Mode::GoToAndPlay || mode == Mode::GoToAndPause;
    // Only the two modes that go somewhere use the parameter. The seek comes first, so an unknown
    // signal leaves the timeline as it was, neither played nor paused.
    if (goes && !TimelinePlayControlExtension::Seek(propagator, signal)) {
        return Debug::Log("[Button Playable Trigger] marker({}) is not found.", signal);
    }
    if (mode == Mode::Play || mode == Mode::GoToAndPlay) {
        propagator->Play();
    } else {
        propagator->Pause();
    }
}

}  // namespace Zentile
