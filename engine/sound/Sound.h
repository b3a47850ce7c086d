#pragma once

#include <string_view>

#include "engine/platform/PlatformEvent.h"

namespace Engine {

class Clock;
class SoundOutput;

/// The sound of the running `Application`.
namespace Sound {

/// The application's sound output. A library that hides its symbols cannot see the slots of `Services`, and
/// asks here.
SoundOutput& Output();

// Called by the `Application`.

/// Provides the `SoundOutput` and the `SoundMixer`. A platform with a window gives the device; without one
/// the device is a `ManualSink`, which is provided too. `blockFrames` is the setting that
/// `DeviceSink::BlockFramesOf` reads.
void ProvideServices(const Clock& clock, std::string_view blockFrames = {});
/// Keeps the output and the mixer up to date. It is called first in a frame, before anybody asks what is
/// being heard.
void Update();
void OnDeviceEvent(AudioDeviceEvent event);

}  // namespace Sound
}  // namespace Engine
