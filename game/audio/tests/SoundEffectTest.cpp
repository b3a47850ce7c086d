/*
 * Plays sound effects through controllers and a timeline, and counts the copies heard by measuring
 * the level of the mixed output. The controllers share one scheduler, whose pool of sources limits
 * how many sounds play together. The fixture therefore creates the scheduler before the scene,
 * then steps one frame before a test begins.
 */
#include <gmock/gmock.h>

#include "audio/effects/SoundEffectController.h"
#include "audio/effects/SoundEffectTrack.h"
#include "audio/testing/TestAudio.h"
#include "engine/content/Resources.h"
#include "engine/content/Template.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/testing/TestSounds.h"
#include "engine/stream/FramePoint.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;

struct SoundEffectTest : testing::Test {
    SoundEffectTest() {
        app.AddResource("Hum.ogg", AsText(EncodeVorbis(Tone(0.2))));
        // The label is there twice on purpose: the first entry must win. The second is ten times
        // as loud, so one copy of it would count as about ten.
        app.AddResource("Track.asset", R"(
SoundEffectTrack:
  soundEffects:
    - {label: Hum, source: Hum.ogg, volume: 0.1}
    - {label: Hum, source: Hum.ogg, volume: 1})");
        scheduler = Template::InstantiateResource("Data/Prefabs/SoundEffectScheduler");
        app.LoadScene(R"(
- {name: Loud, SoundEffectController: {effectTrack: Track.asset}}
- {name: Silent, SoundEffectController: {effectTrack: Track.asset, isSilent: true}})");
        loud = app.Find<SoundEffectController>("Loud");
        silent = app.Find<SoundEffectController>("Silent");
        app.Step();
    }

    /// How many copies of the sound are heard, told from the level: those that began together add up.
    int CopiesHeard() { return static_cast<int>(std::lround(Peak(audio.Listen(0.01)) / 0.051)); }

    TestApplication app;
    Tonwel::Testing::TestAudio audio{app};
    Ref<Object> scheduler;
    Ref<SoundEffectController> loud;
    Ref<SoundEffectController> silent;
};

TEST_F(SoundEffectTest, MixesCopiesUnlessExclusiveSilentOrUnknown) {
    loud->ExclusivePlayBy("Hum");
    loud->ExclusivePlayBy("Hum");
    loud->GetObject().Send("PlayBy", "Hum");
    loud->PlayBy("hum");
    silent->PlayBy("Hum");
    EXPECT_EQ(CopiesHeard(), 2);
    EXPECT_THAT(app.TakeErrors(), testing::ElementsAre(testing::HasSubstr("no sound effect 'hum'")));

    // The silent controller stops copies that the loud one began, so stopping goes by the label
    // and not by who asked.
    silent->Stop("Hum");
    audio.Listen(0.01);  // They die away.
    EXPECT_EQ(CopiesHeard(), 0);
}

TEST_F(SoundEffectTest, ATimelinePlaysItsMarkersEffects) {
    app.AddResource("Effects.timeline", R"(
markers:
  0:
    - SoundEffectMarker: {soundEffect: Hum}
    - SoundEffectMarker: {soundEffect: Hum, isExclusive: true}
    - SoundEffectMarker: {soundEffect: Hum})");
    app.LoadScene(R"(
- name: Show
  TimelinePlayer: {timeline: Effects.timeline, playsAtStart: true}
  SoundEffectDispatcher:
  SoundEffectController: {effectTrack: Track.asset})");
    app.Step();
    // The markers act in their listed order: the first plays, the exclusive one finds it sounding
    // and is dropped, and the third adds a copy.
    EXPECT_EQ(CopiesHeard(), 2);
}

TEST_F(SoundEffectTest, AFullPoolDropsTheRequestAndFreesItsSourcesAfterwards) {
    const auto sources = scheduler->GetAll<SoundSource>();
    ASSERT_GE(sources.size(), 8u);
    for (std::size_t copy = 0; copy < sources.size(); ++copy) loud->PlayBy("Hum");
    app.Step(0.15);

    // The first copies last 0.2 s and have played for 0.15 s. After 0.06 s more they are over,
    // whereas a late copy that had been accepted would still be heard.
    loud->PlayBy("Hum");
    app.Step(0.06);
    EXPECT_EQ(CopiesHeard(), 0);
    for (const auto& source : sources) EXPECT_EQ(source->Clip(), nullptr);
}

TEST_F(SoundEffectTest, ASoundThatHasJustEndedBlocksAnExclusiveOneUntilItsSourceIsReleased) {
    loud->PlayBy("Hum");
    {
        // This runs inside the frame that carries the sound past its end, before its source is
        // released. The block then ends the subscription, so that later frames do not ask again.
        const Subscription tap = At(FramePoint::AfterInput).Subscribe([&] { loud->ExclusivePlayBy("Hum"); });
        app.Step(0.21);
    }
    EXPECT_EQ(CopiesHeard(), 0);

    loud->ExclusivePlayBy("Hum");
    EXPECT_EQ(CopiesHeard(), 1);
}

TEST_F(SoundEffectTest, TheCommonTrackLoads) {
    // Loads the game's own track instead of the fixture's, so a missing resource or label shows up
    // here.
    EXPECT_TRUE(Resources::Get<SoundEffectTrack>("Audio/CommonEffects")->Get("Decide"));
}

}  // namespace
}  // namespace Zentile
