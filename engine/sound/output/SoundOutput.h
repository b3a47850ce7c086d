#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/output/Handover.h"
#include "engine/sound/output/PacedSink.h"
#include "engine/sound/output/SoundSink.h"

namespace Engine {

/// A mixer that plays into the output.
class SoundProducer {
public:
    /// Adds its sound to the block. It runs on the audio thread: it may not wait, allocate or free.
    virtual void Mix(const SoundBlock& block) noexcept = 0;

protected:
    ~SoundProducer() = default;
};

/// Hears what happens to the device, on the thread that reports it. It may open the output from there.
class SoundDeviceListener {
public:
    /// The system took the device away for a while, as for a call.
    virtual void OnInterrupted() = 0;
    virtual void OnRouteChanged(bool devicePresent) = 0;

protected:
    ~SoundDeviceListener() = default;
};

/// The one stream of sound that leaves the application: the sum of its producers, and the clock that tells
/// which moment of it is being heard. While the device is absent or lost the stream goes on unheard at the
/// pace of the clock, so that whatever follows a sound's time goes on as well. Any thread but the audio
/// thread may call it.
class SoundOutput final : private SoundFeed {
public:
    SoundOutput(const Clock& clock, std::shared_ptr<SoundSink> device);
    ~SoundOutput();

    /// Opens the device, closing it first when it is open; stream time carries on. A failure is also logged,
    /// but once only while a lost device is sought.
    Result<> Open(SoundFormat format);
    /// False while the stream goes unheard.
    bool HasDevice() const { return _sink == _device.get(); }
    SoundFormat Format() const { return _format; }

    /// The stream time at the ear now: smooth, latency counted, never stepping back.
    double HeardSeconds() const;
    /// The stream time up to which sound has been handed to the device.
    double MixedSeconds() const { return _mixed; }

    void Add(SoundProducer& producer);
    /// Once this returns the producer is called no more.
    void Remove(SoundProducer& producer);
    /// Sets the one listener. Null takes it away, after a call under way has returned.
    void SetListener(SoundDeviceListener* listener);

    /// Called at the start of every frame. The first one opens the device, unless somebody has.
    void Update();
    /// Called when the open device has gone. Until there is one again, `Update` looks for it now and then.
    void OnDeviceLost();
    /// Called when a device has appeared. It is taken when the output has none.
    void OnDeviceAdded();
    /// Called when the system has taken the device away. It stays closed until it is opened again.
    void OnInterrupted();

private:
    void Fill(std::span<float> samples, PullTime time) noexcept override;
    void Skip(double seconds, PullTime time) noexcept override;
    void Mix(const SoundBlock& block) noexcept;

    void StopSink();
    void StartStandIn();
    bool LetGoOfDevice();

    const Clock& _clock;
    std::shared_ptr<SoundSink> _device;
    PacedSink _standIn;
    StreamClock _streamClock;
    Handover<std::vector<SoundProducer*>> _producers;

    /// Guards the sinks and the writing of `_producers`. A device's thread never takes it.
    std::mutex _mutex;
    std::atomic<SoundSink*> _sink = nullptr;
    std::atomic<SoundFormat> _format;
    std::atomic<double> _mixed = 0;
    /// After a loss: the real time of the next attempt to get a device, and the seconds from then until the
    /// one after it. The seconds are 0 while no device is missed.
    double _nextAttempt = 0;
    std::atomic<double> _wait = 0;

    std::mutex _listenerMutex;
    SoundDeviceListener* _listener = nullptr;
};

}  // namespace Engine
