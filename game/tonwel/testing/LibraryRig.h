#pragma once

#include "engine/lifetime/Services.h"
#include "engine/sound/Sound.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/sound/pcm/Pcm.h"
#include "engine/time/ManualClock.h"
#include "tonwel/TonwelPlugin.h"

namespace TonwelPlugin::Testing {

inline Engine::ManualSink& StartSound(const Engine::Clock& clock) {
    Engine::Sound::ProvideServices(clock);
    return Engine::Services::Get<Engine::ManualSink>();
}

/// The started library with one channel, on a clock and a device that the caller drives. No application runs.
struct LibraryRig {
    LibraryRig() {
        InitializeTonwel(48'000, 2, 0, 1);
        channel = TonwelCreateChannel();
    }

    ~LibraryRig() {
        TonwelChannelDispose(channel);
        FinalizeTonwel();
        Engine::Services::ShutDown();
    }

    /// Gives the channel a waveform, and disposes that at once: the channel must hold on to the samples.
    void Load(const Engine::Pcm& pcm) {
        const auto waveform =
            TonwelCreateWaveformFromPcm(pcm.rate, pcm.channels, pcm.samples.data(), pcm.samples.size());
        TonwelChannelSetWaveform(channel, waveform);
        TonwelWaveformDispose(waveform);
    }

    /// One frame of the application.
    void Pass(double seconds) {
        clock.Advance(seconds);
        Engine::Sound::Update();
    }

    std::int64_t Position() const { return TonwelChannelGetCurrentPosition(channel); }

    Engine::ManualClock clock;
    Engine::ManualSink& device = StartSound(clock);
    TonwelChannelHandle channel = nullptr;
};

}  // namespace TonwelPlugin::Testing
