#pragma once

#include "audio/playback/TonwelWaveform.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/testing/TestApplication.h"

namespace Tonwel::Testing {

/// Starts the audio engine in a test application; make it before any channel wakes. The device keeps in step
/// with the application's clock and has no latency: a channel that is started when the clock shows t reads,
/// in every later frame, exactly the time since t.
class TestAudio {
public:
    explicit TestAudio(Engine::Testing::TestApplication& app);

    /// A song of that length whose samples are all 1, so that the output tells the volume.
    static std::shared_ptr<TonwelWaveform> Waveform(double seconds);

    /// Runs one frame of that length and gives its sound, interleaved.
    std::vector<float> Listen(double seconds = 0.05);

    Engine::ManualSink& device;

private:
    Engine::Testing::TestApplication& _app;
};

}  // namespace Tonwel::Testing
