/*
 * Hands what the channels play from their threads to the audio thread. `Set` and `Now` edit the
 * playbacks under the mutex, while `Mix` reads them through the `Handover` without that lock. A
 * playback whose run was paused or replaced moves from `running` to `dying`, and stays there until
 * `Now` finds its ramp over.
 */
#include "tonwel/Mixer.h"

#include <algorithm>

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
    if (!playback.run && !_playbacks.Latest().running.contains(&channel)) return;
    _playbacks.Edit([&](Playbacks& playbacks) {
        auto former = playbacks.running.extract(&channel);
        // The same run with a new volume or route only replaces its entry; kept in `dying` as
        // well, it would sound twice.
        if (former && former.mapped().run != playback.run)
            playbacks.dying.push_back(std::move(former.mapped()));
        if (playback.run) playbacks.running.emplace(&channel, playback);
    });
}

Mixer::Stream Mixer::Now() {
    const std::scoped_lock lock(_mutex);
    if (_output) _last = {_output->Format().rate, _output->HeardSeconds(), _output->MixedSeconds()};
    DropSilentRuns();
    return _last;
}

void Mixer::DropSilentRuns() {
    const auto isSilent = [this](const Playback& playback) {
        // After a disconnect nothing is mixed any more, so no ramp has to be waited for.
        return !_output || playback.HasDiedAway(_last.mixed);
    };
    if (std::ranges::none_of(_playbacks.Latest().dying, isSilent)) return;
    _playbacks.Edit([&](Playbacks& playbacks) { std::erase_if(playbacks.dying, isSilent); });
}

void Mixer::Mix(const SoundBlock& block) noexcept {
    _playbacks.Read([&](const Playbacks& playbacks) {
        for (const auto& [channel, playback] : playbacks.running) playback.Mix(block);
        for (const Playback& playback : playbacks.dying) playback.MixDying(block);
    });
}

}  // namespace TonwelPlugin
