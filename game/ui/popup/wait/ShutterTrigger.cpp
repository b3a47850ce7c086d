/*
 * Fires its trigger either as the scene starts or a delay after its shutter begins to withdraw,
 * with the delay counted in frames or in milliseconds.
 */
#include "ui/popup/wait/ShutterTrigger.h"

#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ShutterTrigger> registration;
}

std::span<const EnumName<ShutterTrigger::DelayMethod>> NamesOf(ShutterTrigger::DelayMethod) {
    using enum ShutterTrigger::DelayMethod;
    // Static, because the returned span still points into it after the call.
    static constexpr EnumName<ShutterTrigger::DelayMethod> kNames[] = {{Millisecond, "Millisecond"},
                                                                       {Frame, "Frame"}};
    return kNames;
}

void ShutterTrigger::Describe(Fields& fields) {
    fields.Required("triggerLabel", _triggerLabel);
    fields.Optional("playOnAwake", _playOnAwake);
    fields.Optional("method", _method);
    fields.Optional("delayFrame", _delayFrame);
    fields.Optional("delay", _delay);
    fields.Optional("shutter", _shutter);
}

void ShutterTrigger::Start() {
    // playOnAwake wins over a shutter and skips the delay; with neither set, Start does nothing.
    if (_playOnAwake) {
        Fire();
    } else if (_shutter) {
        Delayed(_shutter->OnBeginClose()).Subscribe(*this, [this] { Fire(); });
    }
}

Stream<> ShutterTrigger::Delayed(Stream<> events) const {
    // The seconds operator gets milliseconds divided by 1000.0, so a delay of 200 becomes 0.2.
    return _method == DelayMethod::Frame ? DelayFrames(std::move(events), _delayFrame)
                                         : DelaySeconds(std::move(events), _delay / 1000.0);
}

}  // namespace Zentile
