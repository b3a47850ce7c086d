#pragma once

#include <vector>

#include "engine/sound/output/SoundSink.h"

namespace Engine {

class Clock;

/// The device of tests and off-screen runs. Left alone, it keeps in step with the clock at every frame.
class ManualSink final : public SoundSink {
public:
    explicit ManualSink(const Clock& clock) : _clock(clock) {}

    /// From now on, what goes by in step with the clock is mixed and kept.
    void Record() { _recording = true; }
    /// The recorded samples, interleaved. Taking them ends the recording.
    std::vector<float> TakeRecording();

    /// Ends the stepping with the clock: from now on the caller is the device and pulls every block.
    void DriveByHand(double latencySeconds = 0);
    /// Asks for the next frames at the clock's present time. Silence while stopped.
    std::vector<float> Pull(int frames);

    /// While unplugged, `Start` fails.
    void SetPlugged(bool plugged) { _plugged = plugged; }
    /// How often the sink was started.
    int Starts() const { return _starts; }

    Result<> Start(SoundFormat format, SoundFeed& feed) override;
    void Stop() override { _feed = nullptr; }
    void Update() override;

private:
    const Clock& _clock;
    SoundFeed* _feed = nullptr;
    SoundFormat _format;
    double _latency = 0;
    double _pulledUntil = 0;
    std::vector<float> _recorded;
    int _starts = 0;
    bool _recording = false;
    bool _byHand = false;
    bool _plugged = true;
};

}  // namespace Engine
