/*
 * Starts the engine on a device that moves with the test's clock, makes constant sound for it and
 * records single frames.
 */
#include "audio/testing/TestAudio.h"

#include "audio/playback/TonwelEngine.h"
#include "engine/lifetime/Services.h"
#include "engine/sound/testing/TestSounds.h"

using namespace Engine;

namespace Tonwel::Testing {

TestAudio::TestAudio(Engine::Testing::TestApplication& app) : device(Services::Get<ManualSink>()), _app(app) {
    TonwelEngine::Initialize();
}

std::shared_ptr<TonwelWaveform> TestAudio::Waveform(double seconds) {
    const Pcm pcm = Engine::Testing::Steady(seconds);
    return TonwelWaveform::Create(pcm.rate, pcm.channels, pcm.samples);
}

std::vector<float> TestAudio::Listen(double seconds) {
    // Recording starts before the step, so that the result holds the sound of that frame.
    device.Record();
    _app.Step(seconds);
    return device.TakeRecording();
}

}  // namespace Tonwel::Testing
