/*
 * Drives the settings scene from outside, with touches on its controls, and checks what the
 * preview, the save buttons, the stored files and the scripted service make of them. Each test
 * opens a page through the shared rig, and the service's script decides which calls are refused or
 * lose their reply. Where a test restarts the game before it checks a value, it proves that the
 * value was stored and not just held in memory. Many steps build on the ones before them, so their
 * order within a test matters.
 */
#include "scenes/settings/SettingFlow.h"

#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/content/Resources.h"
#include "engine/sound/output/ManualSink.h"
#include "engine/time/Time.h"
#include "records/local/CacheAssets.h"
#include "scenes/settings/pages/MarkerPanel.h"
#include "server/Refusal.h"
#include "startup/testing/SceneRig.h"

namespace Zentile {
namespace {

using namespace Engine;
using ::testing::HasSubstr;
using Zentile::Testing::SceneRig;

// The tests remove and download the lantern skin. The ripple skin is the one registered when a
// test begins.
constexpr int kLantern = 1;
constexpr int kRipple = 48;

class SettingFlowTest : public ::testing::Test {
protected:
    void Open(SettingType page) { rig.Open(Request::SettingCommand{page}); }
    void TurnPage() { rig.Tap("Canvas/Banners/Next"); }
    SessionPlayer& Preview() { return rig.Find<SessionPlayer>(); }

    static std::string SliderOf(std::string_view card) {
        return fmt::format("Canvas/Pages/{}/Controls/Slider", card);
    }
    /// Touches the card's slider where that level lies.
    void Slide(std::string_view card, float level) {
        const Slider& slider = rig.Find<Slider>(SliderOf(card));
        // Turns a level into a fraction of the slider's length: on a slider from 0 to 10, level 3
        // lies at 0.3.
        const float place = (level - slider.Minimum()) / (slider.Maximum() - slider.Minimum());
        rig.Play(Hand().Tap(Spot(SliderOf(card) + "/Way", {place, 0.5f})));
    }
    bool CanSave(std::string_view page) {
        return rig.Find<ButtonStateSwitch>(fmt::format("Canvas/Pages/{}/Save", page)).State();
    }

    /// Taps a note of the preview on its beat, and gives the error with which it is judged.
    std::int64_t TapOnTheBeat() {
        const auto isAhead = [&](const ShortNote& note) {
            // A note must lie more than half a second ahead, which leaves time to set up the tap
            // before its beat comes.
            return note.Position.MillisecondTime() > Preview().CurrentPosition() + 500;
        };
        const ShortNote note = *std::ranges::find_if(Preview().Sequence()->ShortNotes(), isAhead);
        // Positions are in milliseconds and waits in seconds: a note at 5200 with the preview at
        // 4000 gives 1.2.
        const double wait = (note.Position.MillisecondTime() - Preview().CurrentPosition()) / 1000.0;
        const auto panel = fmt::format("Canvas/Preview/Field/Panels/Lane{}", static_cast<int>(note.Lane));
        Hand().At(Time::Real() + wait).Tap(panel);
        // Waits a little past the beat, so that the tap has been judged before its result is read.
        rig.Wait(wait + 0.15);
        return Preview().GetJudgedPoint(note.Identifier, 0)->Result.JudgeError;
    }

    void RemoveLantern() { Baskel::AssetLoader::Remove(MarkerAssets::GetMarker(kLantern)->MarkerPath()); }
    void ShootMarkers(std::string_view name) {
        const auto notes = Preview().Sequence()->ShortNotes();
        // Starts 600 ms before a note in the middle of the sequence and waits 450 ms, so the
        // picture is taken about 150 ms before the beat, with the marker on screen.
        Preview().Seek(notes[notes.size() / 2].Position.MillisecondTime() - 600);
        rig.Wait(0.45);
        rig.Shoot(name);
    }

    SceneRig rig;
};

TEST_F(SettingFlowTest, TheCarouselTurnsThroughThePagesAndThePreviewPlaysOnlyWithItsOwn) {
    const std::tuple<std::string, std::string, bool> pages[] = {{"Touch", "タッチ範囲", true},
                                                                {"Volume", "音量", false},
                                                                {"Marker", "マーカー", true},
                                                                {"Judge", "判定タイミング", true},
                                                                {"Display", "表示", false}};
    Open(SettingType::Touch);
    EXPECT_EQ(Preview().PanelColliderPadding(), 36) << "level 0 is where the slider stood already";
    // Five turns lead through the five pages and back to the first, so the second height starts at
    // the touch page again.
    for (const float height : {1920, 2400}) {
        rig.Resize(height);
        for (const auto& [page, label, hasPreview] : pages) {
            EXPECT_TRUE(rig.IsShown("Canvas/Pages/" + page)) << page;
            EXPECT_THAT(rig.Texts(), ::testing::Contains(label));
            EXPECT_EQ(rig.IsShown("Canvas/Preview"), hasPreview) << page;
            EXPECT_EQ(Preview().IsPlaying(), hasPreview) << page;
            rig.Shoot(fmt::format("page-{}-{}", height, page));
            TurnPage();
        }
    }

    // The seek leaves 200 ms to play and the wait lasts a second, so a preview that loops is at
    // most about 800 ms into its next round.
    Preview().Seek(Preview().Sequence()->Duration().MillisecondTime() - 200);
    rig.Wait(1);
    EXPECT_TRUE(Preview().IsPlaying());
    EXPECT_LT(Preview().CurrentPosition(), 1000) << "it loops";
    // The volume page has no preview. Reaching the end there must not start it again, which a loop
    // that ignored the page would do.
    TurnPage();
    Preview().Seek(Preview().Sequence()->Duration().MillisecondTime());
    rig.Wait(0.1);
    EXPECT_FALSE(Preview().IsPlaying()) << "but only on its own pages";
    rig.Tap("Canvas/Banners/Previous");

    // Back on the touch page, the preview must stop when the game loses focus and resume when it
    // returns.
    rig.App().Inject(LifeEvent::FocusLost);
    rig.App().Step();
    EXPECT_FALSE(Preview().IsPlaying());
    rig.Play(Hand().Send(LifeEvent::FocusGained));
    EXPECT_TRUE(Preview().IsPlaying());

    rig.TapLabel("戻る");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
}

TEST_F(SettingFlowTest, OptionsAreTriedAtOnceAndSavedPageByPage) {
    Open(SettingType::Judge);
    // The error at the initial offsets is the baseline. Taking it off the later error leaves just
    // the effect of the new offset.
    const std::int64_t error = TapOnTheBeat();
    EXPECT_FALSE(CanSave("Judge"));
    // The slide gives level 9 and the step button adds one. At 4 ms a level, 10 becomes a judge
    // offset of 40 ms and -25 a draw offset of -100 ms.
    Slide("Judge/Body/Judge", 9);
    rig.Tap("Canvas/Pages/Judge/Body/Judge/Controls/More");
    Slide("Judge/Body/Draw", -25);
    EXPECT_EQ(rig.TextAt("Canvas/Pages/Judge/Body/Judge/Value"), "10");
    EXPECT_EQ(Preview().DrawOffset, -100);
    EXPECT_NEAR(TapOnTheBeat() - error, 40, 2);
    rig.Shoot("timing-error");

    const std::string save = "Canvas/Pages/Judge/Save";
    // Two quick taps may send one request, not two.
    rig.Play(Hand().Tap(save).Tap(save));
    EXPECT_EQ(rig.service.script.Sent("user.SetSettings").size(), 1u);
    EXPECT_FALSE(CanSave("Judge"));
    rig.TapLabel("初期値");
    EXPECT_EQ(Preview().JudgeOffset(), 0);
    EXPECT_TRUE(CanSave("Judge")) << "and this is never saved";

    TurnPage();
    rig.Tap("Canvas/Pages/Display/Body/Combo/Choices/Hide");
    rig.Tap("Canvas/Pages/Display/Body/Errors/Choices/Show");
    // The reset shows the combo and hides the errors. Those are the saved choices here, so both
    // edits are undone and the button goes dark.
    rig.TapLabel("初期値");
    EXPECT_FALSE(CanSave("Display"));
    rig.Tap("Canvas/Pages/Display/Body/Combo/Choices/Hide");
    rig.TapLabel("保存");
    EXPECT_FALSE(CanSave("Display"));

    TurnPage();
    Slide("Touch/Body/Range", -4);
    // Level 0 gave a padding of 36. Each level is worth 3, so level -4 takes off 12 and leaves 24.
    EXPECT_EQ(Preview().PanelColliderPadding(), 24);
    rig.TapLabel("保存");
    EXPECT_THAT(CacheAssets::Load("Play/Config"), HasSubstr(R"("touch_range":-4)"));

    // The timing levels now come from the device's file, and the others from the service.
    rig.Restart();
    EXPECT_EQ(PlayConfigProperty::ComboVisibility(), Visibility::Invisible);
    // The judge level is still 40 ms here, which shows that the unsaved reset to 0 was dropped.
    Open(SettingType::Judge);
    EXPECT_EQ(Preview().JudgeOffset(), 40);
    EXPECT_EQ(Preview().DrawOffset, -100);
    EXPECT_EQ(Preview().PanelColliderPadding(), 24);
    EXPECT_FALSE(CanSave("Judge"));
}

TEST_F(SettingFlowTest, AFailedSaveSaysSoAndChangesNothing) {
    // A refusal for maintenance has its own message; another refusal and a stopped service share
    // the general one. The stop has to be last, because nothing starts the service again and the
    // steps after the loop rely on it being down.
    const std::pair<std::function<void()>, std::string> failures[] = {
        {[&] { rig.service.script.Refuse("user.SetSettings", Server::Refusals::kMaintenance); },
         "メンテナンス"},
        {[&] { rig.service.script.Refuse("user.SetSettings"); }, "保存できませんでした"},
        {[&] { rig.service.Stop(); }, "保存できませんでした"},
    };
    Open(SettingType::Touch);
    // The stored settings as they were before the edit. Each failure must leave exactly this text.
    const std::string file = CacheAssets::Load("Play/Config");
    Slide("Touch/Body/Range", 5);
    for (const auto& [fail, message] : failures) {
        fail();
        rig.TapLabel("保存");
        EXPECT_TRUE(rig.Shows(message));
        rig.Shoot("failed-save");
        // Back closes the message and must not leave the settings as well.
        rig.PressBack();
        EXPECT_EQ(rig.CurrentScene(), ActivityScene::Setting);
        EXPECT_TRUE(CanSave("Touch"));
        EXPECT_EQ(PlayConfigProperty::TouchRangeLevel(), 0);
        EXPECT_EQ(CacheAssets::Load("Play/Config"), file);
    }

    // Looks in half a second after the tap, while the request is still being tried; Settle then
    // lets it come to its end.
    rig.App().Play(Hand().Tap("Canvas/Pages/Touch/Save").Wait(0.5));
    EXPECT_TRUE(rig.IsShown("Overlays/Loading")) << "the service is tried more than once";
    rig.Settle();
    // The first Back closes the message of the failed save, the second leaves the scene.
    rig.PressBack();
    rig.PressBack();
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
    // The doubt has to outlive the scene in which the save failed, so the reopened page is still
    // lit.
    Open(SettingType::Touch);
    EXPECT_TRUE(CanSave("Touch")) << "nobody knows yet what the service has";
}

TEST_F(SettingFlowTest, ASaveThatFailedHalfWayIsToldAndUsedAsWhatTheServiceHas) {
    // A save takes two calls. Once the first has gone through, the service holds the new level,
    // even if the second is refused.
    constexpr std::string_view kFirstStep = "user.SetSettings", kSecondStep = "user.SetMatchingSettings";
    Open(SettingType::Touch);
    // Expects the level to be in use after each save, whatever became of the second call.
    const auto save = [&](int level) {
        Slide("Touch/Body/Range", level);
        rig.TapLabel("保存");
        EXPECT_EQ(PlayConfigProperty::TouchRangeLevel(), level);
    };
    // With the second call refused for maintenance, the player is told, yet the new level counts.
    rig.service.script.Refuse(kSecondStep, Server::Refusals::kMaintenance);
    save(7);
    EXPECT_TRUE(rig.Shows("メンテナンス"));
    rig.PressBack();
    // The page's former value, which the service no longer has.
    save(0);
    rig.PressBack();

    // Any other refusal of the second call passes without a message, and the page counts as saved.
    rig.service.script.Refuse(kSecondStep);
    save(5);
    EXPECT_FALSE(rig.IsShown("Overlays/Error") || CanSave("Touch"));

    rig.service.script.Restore(kSecondStep);
    // The service may have carried out a call whose reply is lost. The save must still end with
    // the level in use and no error.
    rig.service.script.LoseReply(kFirstStep);
    save(3);
    EXPECT_FALSE(rig.IsShown("Overlays/Error") || CanSave("Touch"));
}

TEST_F(SettingFlowTest, AVolumeIsHeardAtOnceAndStaysOnlyWhenSaved) {
    const auto mixer = Resources::Get<VolumeConverter>("Audio/VolumeConverter.asset");
    Open(SettingType::Volume);
    Slide("Volume/Body/Music", 3);
    Slide("Volume/Body/Effects", 5);
    // A level is a tenth of the full volume: 3 gives 0.3 and 5 gives 0.5.
    EXPECT_NEAR(mixer->BackgroundVolume(), 0.3, 0.001);
    EXPECT_NEAR(mixer->SoundEffectVolume(), 0.5, 0.001);
    EXPECT_NEAR(Preview().Volume(), 0.3, 0.001);
    // Leaving without a save puts the saved volumes back, which are still at level 7.
    rig.TapLabel("戻る");
    EXPECT_NEAR(mixer->BackgroundVolume(), 0.7, 0.001);
    EXPECT_NEAR(mixer->SoundEffectVolume(), 0.7, 0.001);

    Open(SettingType::Volume);
    Slide("Volume/Body/Music", 0);
    Slide("Volume/Body/Player", 9);
    rig.TapLabel("保存");
    EXPECT_FALSE(CanSave("Volume"));

    rig.Restart();
    EXPECT_EQ(SoundVolumeProperty::MusicPlayerVolumeLevel(), 9);
    Open(SettingType::Volume);
    EXPECT_EQ(Preview().Volume(), 0);
    // The reset is heard at once, but the saved background level is 0, so the page has something
    // to save.
    rig.TapLabel("初期値");
    EXPECT_NEAR(mixer->BackgroundVolume(), 0.7, 0.001);
    EXPECT_TRUE(CanSave("Volume"));
}

TEST_F(SettingFlowTest, AVolumeThatCannotBeStoredHoldsUntilTheGameEnds) {
    const auto mixer = Resources::Get<VolumeConverter>("Audio/VolumeConverter.asset");
    Open(SettingType::Volume);
    Slide("Volume/Body/Music", 3);
    Slide("Volume/Body/Effects", 5);
    const auto file = Application::Current().PersistentFolder() / "SoundVolume";
    // A folder takes the place of the volume file, so that writing it fails. The folder inside
    // keeps it from being empty, and so from being simply replaced.
    std::filesystem::remove(file);
    std::filesystem::create_directories(file / "in the way");
    rig.TapLabel("保存");
    EXPECT_TRUE(rig.Shows("保存できませんでした"));
    rig.Shoot("failed-volumes");
    rig.PressBack();
    EXPECT_TRUE(CanSave("Volume"));
    // Unlike an edit that is abandoned, a volume whose save failed stays in use, even after the
    // player leaves the page.
    EXPECT_NEAR(mixer->BackgroundVolume(), 0.3, 0.001);
    EXPECT_NEAR(mixer->SoundEffectVolume(), 0.5, 0.001);
    rig.PressBack();
    EXPECT_NEAR(mixer->BackgroundVolume(), 0.3, 0.001);
    EXPECT_EQ(SoundVolumeProperty::BackgroundVolumeLevel(), 3);
}

TEST_F(SettingFlowTest, ADragOfTheEffectsVolumeEndsWithASample) {
    Open(SettingType::Volume);
    // The music is muted and given a second to die away, so that the recording holds little but
    // the sample.
    Slide("Volume/Body/Music", 0);
    rig.Wait(1);
    ManualSink& device = Services::Get<ManualSink>();
    device.Record();
    const std::string way = SliderOf("Volume/Body/Effects") + "/Way";
    // This is a drag and not a tap, since the sample is tied to the end of a drag.
    rig.Play(Hand().Drag(Spot(way, {0.7f, 0.5f}), Spot(way, {0.9f, 0.5f})));
    rig.Wait(0.2);
    EXPECT_GT(std::ranges::max(device.TakeRecording()), 0.05f);
}

TEST_F(SettingFlowTest, AMissingSkinIsDownloadedPreviewedAndRegistered) {
    // The bundle goes before the page opens, so the page finds the skin missing from the start.
    RemoveLantern();
    Open(SettingType::Marker);
    const auto ripple = Preview().Asset()->MarkerAsset();
    // With no row selected the decide button is on offer, but pressing it must send nothing to the
    // service.
    rig.TapLabel("このマーカーにする");
    EXPECT_THAT(rig.service.script.Sent("user.SetSettings"), ::testing::IsEmpty()) << "nothing is selected";

    rig.TapLabel("灯籠");
    EXPECT_EQ(Preview().Asset()->MarkerAsset(), ripple);
    EXPECT_TRUE(rig.Shows("ダウンロードすると、下のパネルで試せます。"));
    EXPECT_FALSE(rig.Shows("マーカーを選ぶと、下のパネルで試せます。"));
    ShootMarkers("marker-missing");
    rig.TapLabel("ダウンロード");
    rig.Shoot("marker-question");
    // Turning down the question leaves the skin missing, so the page must go on offering the
    // download.
    rig.PressBack();
    EXPECT_FALSE(rig.Shows("このマーカーにする"));

    // A download that fails must end in the same state as one that was declined.
    rig.service.Stop();
    rig.TapLabel("ダウンロード");
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    rig.Until([&] { return rig.Shows("ダウンロードに失敗しました"); });
    rig.PressBack();
    EXPECT_FALSE(rig.Shows("このマーカーにする"));

    rig.service.Restart();
    rig.TapLabel("ダウンロード");
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    // The skin is previewed as soon as it has arrived, while the registered one stays as it was
    // until the player decides.
    EXPECT_NE(Preview().Asset()->MarkerAsset(), ripple);
    EXPECT_TRUE(Preview().IsPlaying());
    EXPECT_EQ(PlayConfigProperty::Marker(), kRipple);

    rig.TapLabel("このマーカーにする");
    // Checks each row in both directions: the lantern bears the mark, and the former skin has lost
    // it.
    for (const Ref<MarkerPanel>& row : rig.FindAll<MarkerPanel>())
        EXPECT_EQ(row->IsSet(), row->Title() == "灯籠");
    ShootMarkers("marker-registered");
    rig.Restart();
    EXPECT_EQ(PlayConfigProperty::Marker(), kLantern);
}

TEST_F(SettingFlowTest, OfTwoSkinsChosenInOneBreathTheLastIsPreviewed) {
    Open(SettingType::Marker);
    const auto ripple = Preview().Asset()->MarkerAsset();
    // The second choice follows before the first can have loaded. A late result for row 1 must not
    // replace the skin of row 0.
    rig.Find<ScrollableSelectableList>().SetSelected(1);
    rig.Find<ScrollableSelectableList>().SetSelected(0);
    rig.Settle();
    EXPECT_EQ(Preview().Asset()->MarkerAsset(), ripple);
}

TEST_F(SettingFlowTest, WithoutItsRegisteredSkinThePreviewIsEmptyAndThePagesWork) {
    // The registered skin's bundle is then removed, so the preview opens without an asset.
    PlayConfigProperty::SetMarker(kLantern);
    RemoveLantern();
    Open(SettingType::Marker);
    EXPECT_FALSE(Preview().Asset());

    // Choosing a skin that is present brings the preview to life, and from then on it follows the
    // focus as usual.
    rig.TapLabel("波紋");
    EXPECT_TRUE(Preview().IsPlaying());
    rig.App().Inject(LifeEvent::FocusLost);
    rig.App().Step();
    EXPECT_FALSE(Preview().IsPlaying());
    rig.Play(Hand().Send(LifeEvent::FocusGained));
    EXPECT_TRUE(Preview().IsPlaying());
    rig.TapLabel("このマーカーにする");
    EXPECT_EQ(PlayConfigProperty::Marker(), kRipple);
}

/// A download for which no disk has room.
class HugeWork final : public Baskel::IDownloadWork {
public:
    int Count() const override { return 1; }
    // About 10^18 bytes: more than any disk holds, yet within the 64-bit range, which ends near
    // 9.2 × 10^18.
    std::int64_t Size() const override { return 1'000'000'000'012'345'678; }
    // The room has to be checked before the work starts, so reaching this call fails the test.
    Task<bool> Run(ProgressSink, CancelToken) override {
        ADD_FAILURE() << "the work was run";
        return Done(false);
    }
    bool IsDone() const override { return false; }
    std::shared_ptr<IDownloadWork> Retry() override { return shared_from_this(); }
};

TEST_F(SettingFlowTest, ADownloadThatFindsNoRoomSaysSoAndReboots) {
    Open(SettingType::Marker);
    // Built by hand from the scene's own popups, so that the huge work can stand where a skin's
    // download would.
    const ConfirmedDownload download{
        .messageDialoguePopup = rig.Find<MessageDialogue>("Overlays/Question"),
        .downloadPopup = rig.Find<DownloadProgressPopup>(),
        .messagePopup = rig.Find<MessagePopup>("Overlays/Message"),
        .shortageStorageMessage =
            Resources::Get<SimpleMessage>("Messages/Download/ShortageStorageReboot.asset"),
    };
    // The run waits for the player's answer, so it is started first and the taps below lead it on.
    const auto run = download.Run(std::make_shared<HugeWork>());
    rig.Settle();
    rig.Tap("Overlays/Question/Window/Buttons/Accept");
    EXPECT_TRUE(rig.Shows("空き容量が足りません"));
    rig.Shoot("storage-shortage");
    // Closing the message about the missing room is what sets off the reboot.
    rig.PressBack();
    EXPECT_TRUE(rig.HasRebooted());
}

}  // namespace
}  // namespace Zentile
