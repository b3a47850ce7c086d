/*
 * Checks how stored volume levels reach the game and its mixer, with a store that lives in memory.
 * A case puts a text into the store, instantiates the object from its resource and steps the
 * application once, then compares the levels, the bus decibels and the stored text. The other
 * cases follow a reset through the store and the converter, and the calls made with no such object
 * at all.
 */
#include "core/sound/SoundVolumeProperty.h"

#include <gmock/gmock.h>

#include "core/sound/VolumeConverter.h"
#include "core/storage/LocalStore.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/sound/SoundMixer.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;
using Volumes = SoundVolumeProperty;

struct TextStore : LocalStore {
    bool Save(std::string_view path, std::string_view text) override {
        texts[std::string(path)] = text;
        return true;
    }
    // Indexing adds an empty text for an unknown path, which is the answer `LocalStore` asks for
    // when nothing is stored.
    std::string Load(std::string_view path) override { return texts[std::string(path)]; }

    std::map<std::string, std::string> texts;
};

struct Game {
    explicit Game(const char* stored) {
        // The text must be in place before the object is instantiated, so that its first load
        // finds it.
        store.texts["SoundVolume"] = stored;
        Template::InstantiateResource("System/SoundVolumeProperty");
        app.Step();
    }

    static float Decibels(const char* bus) { return *Services::Get<SoundMixer>().Decibels(bus); }

    // Declared before `store`, so the application exists when the service is provided.
    Testing::TestApplication app;
    TextStore& store = Services::Provide<LocalStore>(std::make_shared<TextStore>());
};

TEST(SoundVolumeProperty, StartsWithWhatWasStoredAndWritesNothing) {
    const struct {
        const char* stored;
        std::array<int, 3> levels;
        float musicDecibels, effectDecibels;
    } cases[] = {
        {"", {7, 7, 7}, -10.29, -10.29},
        {R"({"music_player": 1, "sound_effect": 5, "background": 2})", {2, 5, 1}, -46.44, -20},
        {R"({"background": 10, "sound_effect": 4.0})", {10, 0, 0}, 0, -80},
        {R"({"background": -3, "sound_effect": 12})", {-3, 12, 0}, -80, 0},
        {"[7, 7, 7]", {0, 0, 0}, -80, -80},
        {"{no JSON", {0, 0, 0}, -80, -80},
    };
    for (const auto& [stored, levels, musicDecibels, effectDecibels] : cases) {
        SCOPED_TRACE(stored);
        Game game(stored);
        // The order is background, sound effect, music player, whatever the order of the keys in
        // the text.
        EXPECT_THAT(levels,
                    testing::ElementsAre(Volumes::BackgroundVolumeLevel(), Volumes::SoundEffectVolumeLevel(),
                                         Volumes::MusicPlayerVolumeLevel()));
        // The expected values fit 20 * log2(level / 10), held between -80 and 0: level 5 gives
        // -20, level 12 gives 0.
        EXPECT_NEAR(Game::Decibels("BGM"), musicDecibels, 0.01);
        EXPECT_NEAR(Game::Decibels("SE"), effectDecibels, 0.01);
        EXPECT_EQ(game.store.texts["SoundVolume"], stored);
    }
}

TEST(SoundVolumeProperty, ResetSavesAllLevelsAndTakesBackAPreview) {
    Game game("");
    const auto converter = Resources::Get<VolumeConverter>("Audio/VolumeConverter");
    // A preview goes to the converter alone and is not saved. 0.0625 is 2^-4, so it lands on the
    // floor of -80 dB and reads back as 0.
    converter->SetSoundEffectVolume(0.0625);
    EXPECT_EQ(converter->SoundEffectVolume(), 0);

    Volumes::Reset(3);

    EXPECT_EQ(game.store.texts["SoundVolume"], R"({"background":3,"sound_effect":7,"music_player":7})");
    EXPECT_FLOAT_EQ(converter->BackgroundVolume(), 0.3);
    EXPECT_FLOAT_EQ(converter->SoundEffectVolume(), 0.7);
}

TEST(SoundVolumeProperty, IsSilentWithoutItsResidentObject) {
    Testing::TestApplication app;
    Volumes::Reset(3);
    EXPECT_EQ(Volumes::BackgroundVolume(), 0);
    EXPECT_EQ(Volumes::MinimumVolumeLevel(), 0);
    EXPECT_EQ(Volumes::DefaultVolumeLevel(), 0);
    EXPECT_FALSE(app.TakeErrors().empty());
}

}  // namespace
}  // namespace Zentile
