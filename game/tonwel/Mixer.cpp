#include "tonwel/Mixer.h"

using namespace Engine;

namespace TonwelPlugin {

Mixer::Mixer(SoundOutput& output) : _output(&output), _last{output.Format().rate} {
    output.Add(*this);
}

void Mixer::Disconnect() {
    const std::scoped_lock lock(_mutex);
    if (_output) std::exchange(_output, nullptr)->Remove(*this);
}

void Mixer::Set(const Channel& channel, const Playback& playback) {
    const std::scoped_lock lock(_mutex);
    if (playback.run) {
        _running.Edit([&](auto& running) { running.insert_or_assign(&channel, playback); });
    } else if (_running.Latest().contains(&channel)) {
        _running.Edit([&](auto& running) { running.erase(&channel); });
    }
}

Mixer::Stream Mixer::Now() {
    const std::scoped_lock lock(_mutex);
    if (_output) _last = {_output->Format().rate, _output->HeardSeconds(), _output->MixedSeconds()};
    return _last;
}

void Mixer::Mix(const SoundBlock& block) noexcept {
    _running.Read([&](const auto& running) {
        for (const auto& [channel, playback] : running) playback.Mix(block);
    });
}

}  // namespace TonwelPlugin
