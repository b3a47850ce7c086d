/*
 * Checks how the running game answers two events: a warning of low memory, and a change of scene
 * that concerns the sound device. Both tests launch into the home scene and compare a state from
 * before the event with the one after it: the decoded preview in the first, the number of times
 * the output was started in the second.
 */
#include <gtest/gtest.h>

#include "app/testing/TestGame.h"
#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SystemContext.h"
#include "engine/content/Resources.h"
#include "engine/input/Hand.h"
#include "engine/outside/Device.h"
#include "engine/sound/output/ManualSink.h"
#include "records/songs/MusicRecords.h"

namespace Zentile {
namespace {

using namespace Engine;

// Takes the place of the real device so that a test can choose the platform, and reports no free
// space.
class PosingDevice final : public Device {
public:
    explicit PosingDevice(DevicePlatform platform) : _description{.platform = platform} {}

    const DeviceDescription& Description() const override { return _description; }
    Result<std::int64_t> FreeBytes(const std::filesystem::path&) const override { return 0; }

private:
    DeviceDescription _description;
};

class Reactions : public testing::Test, public Zentile::Testing::TestGame {
protected:
    SoundAssetPool::Waveform LoadPreview() {
        // The result may be read only once the task is done. Two equal results mean that the
        // second came from the cache.
        const auto load = SoundAssetPool::LoadPreview(MusicRecords::Get(1), SoundSourceKind::Streaming);
        RunUntil(load);
        return load.Result();
    }

    /// How often the sound device is opened anew on the way to a scene.
    int ReopeningsOnTheWayTo(ActivityScene scene) {
        // The sink's count includes earlier starts, so only the difference belongs to this change
        // of scene.
        const ManualSink& device = Services::Get<ManualSink>();
        const int before = device.Starts();
        RunUntil(SystemContext::Forward(scene));
        return device.Starts() - before;
    }
};

TEST_F(Reactions, LowMemoryEmptiesTheCacheOfDecodedSongs) {
    LaunchIntoHome();
    const SoundAssetPool::Waveform cached = LoadPreview();
    ASSERT_TRUE(cached);
    EXPECT_EQ(LoadPreview(), cached);
    // The event must have been dealt with before the next load, or the old entry could still be
    // found.
    RunUntil(Hand().Send(LifeEvent::LowMemory).Done());
    EXPECT_NE(LoadPreview(), cached);
}

TEST_F(Reactions, OnlyLeavingTheMusicPlayerReopensTheSoundDevice) {
    LaunchIntoHome();
    // A scene with a single node is enough here, as only entering and leaving it matter.
    Resources::Current().Add("MusicPlayer.scene", ToBytes("[{name: Player}]"));
    // On Android the scene stack takes the output back from the system, besides the reset of the song engine.
    for (const auto& [platform, reopenings] :
         {std::pair(DevicePlatform::Other, 1), {DevicePlatform::Android, 2}}) {
        // Each pass begins and ends in the home scene, so the second platform is tried from the
        // same starting point as the first.
        Services::Provide<Device>(std::make_shared<PosingDevice>(platform));
        EXPECT_EQ(ReopeningsOnTheWayTo(ActivityScene::Setting), 0);
        EXPECT_EQ(ReopeningsOnTheWayTo(ActivityScene::MusicPlayer), 0);
        EXPECT_EQ(ReopeningsOnTheWayTo(ActivityScene::Home), reopenings);
    }
}

}  // namespace
}  // namespace Zentile
