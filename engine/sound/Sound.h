#pragma once

#include "engine/platform/PlatformEvent.h"

namespace Engine {

class Clock;

/// What the `Application` calls.
namespace Sound {

/// Provides the `SoundOutput` and the `SoundMixer`. A platform with a window gives the device; without one the
/// device is a `ManualSink`, which is provided too.
void ProvideServices(const Clock& clock);
/// First thing in a frame, before anybody asks what is being heard.
void Update();
void OnDeviceEvent(AudioDeviceEvent event);

}  // namespace Sound
}  // namespace Engine
