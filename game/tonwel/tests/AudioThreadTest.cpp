/*
 * Replaces the global allocation functions with counting ones and checks how often pulling audio
 * touches the heap while sounds start, fade and end. The counter is per thread and the test pulls
 * on its own thread, so the difference around one Pull holds just the heap calls made inside it.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/sound/SoundMixer.h"
#include "engine/sound/testing/TestSounds.h"
#include "tonwel/testing/LibraryRig.h"

namespace {

thread_local int heapCalls = 0;

}  // namespace

void* operator new(std::size_t size) {
    ++heapCalls;
    return std::malloc(size);
}

void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    return operator new(size);
}

void operator delete(void* memory) noexcept {
    ++heapCalls;
    std::free(memory);
}

void operator delete(void* memory, std::size_t) noexcept {
    // Forwards instead of freeing, so that a sized delete is counted once.
    operator delete(memory);
}

namespace TonwelPlugin::Testing {
namespace {

using namespace Engine::Testing;

TEST(AudioThread, NeitherAllocatesNorFrees) {
    LibraryRig rig;
    auto& effects = Engine::Services::Get<Engine::SoundMixer>();
    const auto heapCallsOfAPull = [&] {
        const int before = heapCalls;
        rig.device.Pull(2000);
        return heapCalls - before;
    };
    // The sink's own buffer, made and freed.
    ASSERT_EQ(heapCallsOfAPull(), 2);

    // From the second round on, Load replaces a waveform that earlier pulls have played, so a
    // release left to the pulling thread would raise the count above 2.
    for (int round = 0; round < 3; ++round) {
        rig.Load(Tone(0.05, 440, 44'100));
        effects.Play(&rig, std::make_shared<Engine::Pcm>(Tone(0.01)), {});
        TonwelChannelPlay(rig.channel);
        EXPECT_EQ(heapCallsOfAPull(), 2);
        TonwelChannelStopWithFade(rig.channel, 10);
        EXPECT_EQ(heapCallsOfAPull(), 2);
    }
}

}  // namespace
}  // namespace TonwelPlugin::Testing
