/*
 * Puts the sound services together and passes frames and device events on to them. The sink is
 * chosen first, the output plays through it, and the mixer feeds the output. All of them are found
 * through `Services`, so `ProvideServices` has to run before the other functions.
 */
#include "engine/sound/Sound.h"

#include "engine/lifetime/Services.h"
#include "engine/platform/Platform.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/output/DeviceSink.h"
#include "engine/sound/output/ManualSink.h"

namespace Engine::Sound {
namespace {

std::shared_ptr<SoundSink> ChooseDevice(const Clock& clock, int blockFrames) {
    Platform* platform = Services::Find<Platform>();
    // Without a platform, or with one that has no window, no device is opened. The manual sink is
    // also provided as a service, so that others can reach the very one that the output uses.
    if (platform && platform->HasWindow()) return std::make_shared<DeviceSink>(*platform, clock, blockFrames);
    const auto manual = std::make_shared<ManualSink>(clock);
    Services::Provide<ManualSink>(manual);
    return manual;
}

}  // namespace

SoundOutput& Output() {
    return Services::Get<SoundOutput>();
}

void ProvideServices(const Clock& clock, std::string_view blockFrames) {
    const auto device = ChooseDevice(clock, DeviceSink::BlockFramesOf(blockFrames));
    auto& output = Services::Provide<SoundOutput>(std::make_shared<SoundOutput>(clock, device));
    // The mixer keeps a reference to the output and registers with it at once, so the output has
    // to exist first.
    Services::Provide<SoundMixer>(std::make_shared<SoundMixer>(output));
}

void Update() {
    // The output goes first, because the mixer then asks it how far it has mixed.
    Output().Update();
    Services::Get<SoundMixer>().Update();
}

void OnDeviceEvent(AudioDeviceEvent event) {
    if (event == AudioDeviceEvent::Lost) Output().OnDeviceLost();
    if (event == AudioDeviceEvent::Added) Output().OnDeviceAdded();
}

}  // namespace Engine::Sound
