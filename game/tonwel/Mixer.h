#pragma once

#include <map>
#include <mutex>
#include <vector>

#include "engine/sound/output/SoundOutput.h"
#include "tonwel/Playback.h"

namespace TonwelPlugin {

class Channel;

/// Plays the running channels into the output. The channels share it, so it may outlive the library; it is
/// disconnected by then.
class Mixer final : private Engine::SoundProducer {
public:
    explicit Mixer(Engine::SoundOutput& output);
    /// Leaves the output for good. The stream stands still from then on.
    void Disconnect();

    /// Plays `playback` for the channel from the next block on; nothing when it has no run. A run
    /// that the channel has left dies away beside it.
    void Set(const Channel& channel, const Playback& playback);

    /// The state of the stream at one moment.
    struct Stream {
        int rate = 0;
        double heard = 0;
        double mixed = 0;
    };
    Stream Now();

private:
    struct Playbacks {
        std::map<const Channel*, Playback> running;
        std::vector<Playback> dying;
    };

    void DropSilentRuns();
    void Mix(const Engine::SoundBlock& block) noexcept override;

    /// Guards the mixer against its callers' threads. The audio thread never takes it.
    std::mutex _mutex;
    Engine::SoundOutput* _output;
    Stream _last;
    Engine::Handover<Playbacks> _playbacks;
};

}  // namespace TonwelPlugin
