/*
 * Hands the mixed stream to a caller or a recording instead of a loudspeaker. `Start` keeps the
 * feed and the present time, and each `Update` lets the time since then go by, skipping it or
 * mixing it into the recording. After `DriveByHand`, `Update` does nothing and only `Pull` moves
 * the stream on.
 */
#include "engine/sound/output/ManualSink.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/time/Clock.h"

namespace Engine {

std::vector<float> ManualSink::TakeRecording() {
    _recording = false;
    return std::exchange(_recorded, {});
}

void ManualSink::DriveByHand(double latencySeconds) {
    _byHand = true;
    _latency = latencySeconds;
}

std::vector<float> ManualSink::Pull(int frames) {
    std::vector<float> samples(frames * _format.channels);
    if (_feed) _feed->Fill(samples, {_clock.RealSeconds(), _latency});
    return samples;
}

Result<> ManualSink::Start(SoundFormat format, SoundFeed& feed) {
    if (!_plugged) return Failure{"the device is unplugged"};
    _feed = &feed;
    _format = format;
    _pulledUntil = _clock.RealSeconds();
    ++_starts;
    return {};
}

void ManualSink::Update() {
    if (_byHand) return;
    // A recorded stretch may have been rounded up to beyond the clock.
    double seconds = std::max(0.0, _clock.RealSeconds() - _pulledUntil);
    if (_recording) {
        const std::size_t frames = std::llround(seconds * _format.rate);
        const std::size_t count = frames * _format.channels;
        _recorded.resize(_recorded.size() + count);
        _feed->Fill(std::span(_recorded).last(count), {_pulledUntil});
        // Only whole frames count as pulled, so rounding never adds up: at 48000 Hz, 0.01001 s
        // gives 480 frames, and the odd 0.00001 s waits for the next update.
        seconds = static_cast<double>(frames) / _format.rate;
    } else {
        _feed->Skip(seconds, {_pulledUntil});
    }
    _pulledUntil += seconds;
}

}  // namespace Engine
