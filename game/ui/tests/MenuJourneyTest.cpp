/*
 * Plays through the menu scene as a player would, against a running test service. Each test builds
 * its own rig, opens the scene text below, taps by visible label and then reads texts, the current
 * scene or the requests that the service received. The overlays' mutex ties the parts together,
 * since both the header and the menu bar are given it.
 */
#include <gmock/gmock.h>

#include "core/scene/LockGuard.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicRecords.h"
#include "startup/testing/SceneRig.h"
#include "ui/card/MusicCard.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/picture/BundleImage.h"
#include "ui/preview/PreviewClipPlayer.h"
#include "ui/text/MusicSearchHelper.h"

namespace Zentile::Testing {
namespace {

using testing::ElementsAre;

/// What every menu scene is made of, against the real service.
constexpr std::string_view kMenuScene = R"(
- {name: Overlays, template: Ui/Overlays.template}
- {name: Preview, template: Ui/PreviewPlayer.template}
- name: Canvas
  Canvas:
  Image: {sprite: Ui/Background.png}
  children:
    - {name: Song, template: Ui/Cards/LargeMusic.template, Rect: {top: 320}}
    - {name: Row, template: Ui/Cards/Music.template, Rect: {top: 1040}}
- name: Header
  template: Ui/Bars/Header.template
  PlayerInformationBar: {mutex: Overlays, errorMessagePopup: Overlays/Error}
- {name: Flow, ActivityModeHolder: }
- {name: MenuBar, template: Ui/Bars/MenuBar.template, MenuBar: {mutex: Overlays, modeHolder: Flow}}
)";

TEST(MenuJourneyTest, TheHeaderAsksOnceCountsStaminaUpAndSaysWhenTheServiceIsGone) {
    SceneRig rig;
    rig.ChangePlayer([](Server::Player& player) { player.stamina.points = 10; });
    // Forgets the requests made so far, so that the check below counts only what the scene itself
    // asks.
    rig.service.TakeRequests();
    rig.OpenText(kMenuScene);
    EXPECT_EQ(rig.TextAt("Header/Bar/Player/Name"), rig.StoredPlayer().name);

    const int stamina = PlayerProperty::Stamina();
    // One whole recovery interval yields exactly one point, so a count of 10 would become 11. The
    // single request checked below shows that the header counts this up without asking again.
    rig.SkipTime(PlayerProperty::RecoveryInterval().count());
    rig.Settle();
    EXPECT_EQ(rig.TextAt("Header/Bar/Stamina/Count"),
              fmt::format("{}/{}", stamina + 1, PlayerProperty::StaminaCapacity()));
    EXPECT_THAT(rig.service.TakeRequests(), ElementsAre("user.GetSelfProfile"));

    // The service has to be down before the scene opens, because the profile request of the
    // opening is what must fail.
    rig.service.Stop();
    rig.OpenText(kMenuScene);
    rig.Until([&] { return rig.Shows("通信に失敗しました。"); });
    rig.service.Restart();
    rig.Settle();
    rig.PressBack();
    EXPECT_FALSE(rig.Shows("通信に失敗しました。"));

    // Reaching the lab shows that the dismissed message no longer holds back the menu bar.
    rig.TapLabel("ラボ");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Lab);
}

TEST(MenuJourneyTest, TheBarWaitsOutTheLockChangesTheModeAndOpensThePageThatIsChosen) {
    SceneRig rig;
    rig.Resize();
    // Every choice leaves the menu, so each part of the test opens it anew and hands the fresh
    // holder the mode that the system has kept.
    const auto showMenu = [&] {
        rig.OpenText(kMenuScene);
        rig.Find<ActivityModeHolder>("Flow").SetCurrentMode(SystemContext::CurrentMode());
        rig.Settle();
    };
    showMenu();
    rig.TakeVisits();
    {
        // The lock lives as long as this block. The same tap is ignored inside it and goes through
        // right after it.
        const MutexLock lock = rig.Find<ContextMutex>("Overlays").Lock().Result();
        rig.TapLabel("プラス");
        EXPECT_THAT(rig.TakeVisits(), testing::IsEmpty());
    }
    rig.TapLabel("プラス");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::MusicSelect);
    EXPECT_EQ(SystemContext::CurrentMode(), ActivityMode::Plus);

    showMenu();
    rig.TapLabel("メニュー");
    rig.Shoot("bar-plus-menu-tall");
    rig.TapLabel("プレゼント");
    EXPECT_EQ(rig.Arrival<Request::MenuCommand>().Mode, MenuType::Present);
    // Opening a menu page leaves the mode alone, unlike the two mode buttons.
    EXPECT_EQ(SystemContext::CurrentMode(), ActivityMode::Plus);

    showMenu();
    rig.TapLabel("ノーマル");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
    EXPECT_EQ(SystemContext::CurrentMode(), ActivityMode::Normal);
}

TEST(MenuJourneyTest, ASongThatWasFoundShowsItsJacketAndPlaysItsPreview) {
    SceneRig rig;
    rig.PassThrough(Request::MusicSelectCommand{});
    rig.OpenText(kMenuScene);
    // The query is matched as カザグルマ, which the spelling 風車まつり does not contain, so the song has to
    // be found by its katakana reading.
    const RecordList<Music> found = MusicSearchHelper::SearchMatchMusic(MusicRecords::Musics(), "かざぐるま");
    ASSERT_EQ(found.size(), 1u);
    const Record<Music>& song = found.front();

    for (const Engine::Ref<MusicCard>& card : rig.FindAll<MusicCard>()) {
        card->SetTitle(song->Name);
        card->SetArtist(song->Artist);
        EXPECT_TRUE(rig.Await(BundleImage::Show(card->JacketImage(), song->JacketPath)));
    }
    auto& preview = rig.Find<PreviewClipPlayer>();
    preview.Request(song);
    rig.Until([&] { return preview.IsPlaying(); });
    EXPECT_TRUE(rig.Shows("風車まつり"));
    rig.Shoot("menu-scene");
}

}  // namespace
}  // namespace Zentile::Testing
