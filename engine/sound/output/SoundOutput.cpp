#include "engine/sound/output/SoundOutput.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/time/Clock.h"

namespace Engine {

// The audio thread uses these atomics and must not wait for a hidden lock.
static_assert(std::atomic<SoundFormat>::is_always_lock_free && std::atomic<double>::is_always_lock_free);

namespace {

/// Seconds until a lost device is tried again. They double with each attempt, as any may hold up a frame.
constexpr double kFirstWait = 1;
constexpr double kLongestWait = 64;

}  // namespace

SoundOutput::SoundOutput(const Clock& clock, std::shared_ptr<SoundSink> device)
    : _clock(clock), _device(std::move(device)), _standIn(clock) {}

SoundOutput::~SoundOutput() {
    // The device is shared and may live on, so it must stop pulling before the members that `Fill`
    // uses are gone.
    StopSink();
}

Result<> SoundOutput::Open(SoundFormat format) {
    const std::scoped_lock lock(_mutex);
    StopSink();
    _format = format;
    auto started = _device->Start(format, *this);
    if (started) {
        _sink = _device.get();
        _wait = 0;
    } else {
        // After a loss `_wait` begins at 1, so failed attempts are followed by waits of 1, 2, 4
        // and so on up to 64 seconds, and only the first is logged. Outside a loss it is 0 and
        // stays 0 when doubled, so `Update` does not try again.
        if (_wait <= kFirstWait) {
            Log::Error("No sound: the output device cannot be opened ({}).", started.Why().message);
        }
        _nextAttempt = _clock.RealSeconds() + _wait;
        _wait = std::min(2 * _wait, kLongestWait);
        StartStandIn();
    }
    return started;
}

double SoundOutput::HeardSeconds() const {
    return _streamClock.HeardAt(_clock.RealSeconds());
}

void SoundOutput::Add(SoundProducer& producer) {
    const std::scoped_lock lock(_mutex);
    _producers.Edit([&](auto& producers) { producers.push_back(&producer); });
}

void SoundOutput::Remove(SoundProducer& producer) {
    const std::scoped_lock lock(_mutex);
    _producers.Edit([&](auto& producers) { std::erase(producers, &producer); });
}

void SoundOutput::SetListener(SoundDeviceListener* listener) {
    const std::scoped_lock lock(_listenerMutex);
    _listener = listener;
}

void SoundOutput::Update() {
    std::unique_lock lock(_mutex);
    SoundSink* sink = _sink;
    if (sink) sink->Update();
    const bool triesAgain = _wait > 0 && _clock.RealSeconds() >= _nextAttempt;
    lock.unlock();
    if (!sink) std::ignore = Open(_format);
    if (triesAgain) OnDeviceAdded();
}

void SoundOutput::OnDeviceLost() {
    if (!LetGoOfDevice()) return;
    Log::Error("The sound output device was lost.");
    {
        // The block ends before `OnDeviceAdded`, which locks the same mutex.
        const std::scoped_lock lock(_listenerMutex);
        if (_listener) _listener->OnRouteChanged(false);
    }
    // When headphones are pulled out the loudspeaker is there already, and will not be announced. Nor will
    // the return of a sound server.
    _wait = kFirstWait;
    OnDeviceAdded();
}

void SoundOutput::OnDeviceAdded() {
    if (HasDevice() || !Open(_format)) return;
    const std::scoped_lock lock(_listenerMutex);
    if (_listener) _listener->OnRouteChanged(true);
}

void SoundOutput::OnInterrupted() {
    _wait = 0;
    LetGoOfDevice();
    const std::scoped_lock lock(_listenerMutex);
    if (_listener) _listener->OnInterrupted();
}

void SoundOutput::Fill(std::span<float> samples, PullTime time) noexcept {
    const SoundFormat format = _format;
    const double start = _mixed;
    const auto timeOf = [&](std::size_t sample) {
        return start + static_cast<double>(sample / format.channels) / format.rate;
    };
    _streamClock.OnPull(start, timeOf(samples.size()), time);

    std::ranges::fill(samples, 0.0f);
    const std::size_t most = SoundBlock::kMostFrames * format.channels;
    // A stereo pull of 600 frames is mixed as blocks of 256, 256 and 88 frames, each with its own
    // start time.
    for (std::size_t done = 0; done < samples.size(); done += most) {
        Mix({samples.subspan(done, std::min(most, samples.size() - done)), format, timeOf(done)});
    }
    for (float& sample : samples) sample = std::clamp(sample, -1.0f, 1.0f);
    // Published last, so that `MixedSeconds` does not count sound that a producer has yet to add.
    _mixed = timeOf(samples.size());
}

void SoundOutput::Skip(double seconds, PullTime time) noexcept {
    const double start = _mixed;
    _streamClock.OnPull(start, start + seconds, time);
    // A single empty block tells the producers the time, however many seconds are skipped.
    Mix({{}, _format, start});
    _mixed = start + seconds;
}

void SoundOutput::Mix(const SoundBlock& block) noexcept {
    _producers.Read([&](const auto& producers) {
        for (SoundProducer* producer : producers) producer->Mix(block);
    });
}

void SoundOutput::StopSink() {
    // The sink stops first, because the stream clock may be reset only while no pull runs.
    if (SoundSink* sink = _sink.exchange(nullptr)) sink->Stop();
    _streamClock.OnStop(_mixed);
}

void SoundOutput::StartStandIn() {
    std::ignore = _standIn.Start(_format, *this);
    _sink = &_standIn;
}

bool SoundOutput::LetGoOfDevice() {
    const std::scoped_lock lock(_mutex);
    if (!HasDevice()) return false;
    StopSink();
    StartStandIn();
    return true;
}

}  // namespace Engine
