/*
 * Plays the way from the logos through consent, registration, messages, refill and download to the
 * tutorial or home scene against a scripted service. Tests prepare answers, refusals, faults or
 * damaged files, tap start, and then judge by what is on screen, which requests were sent and what
 * was stored. Many failures must show a message and begin the title again, while a failed refill
 * or download is repeated where it stands.
 */
#include "assets/AssetLoader.h"
#include "engine/base/Files.h"
#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "engine/time/Time.h"
#include "net/NetworkService.h"
#include "net/account/PolicyAgreeFile.h"
#include "net/api/Stage.h"
#include "records/local/PlaySessionCache.h"
#include "records/songs/FumenRecords.h"
#include "scenes/entry/tests/TitleFixture.h"
#include "server/testing/Terse.h"

namespace Zentile::Testing {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using namespace testing;
namespace Refusals = Server::Refusals;

class Title : public TitleFixture {
protected:
    /// Leaves a play open on the service, as a game that is killed does.
    SerializableGuid KillInASong() {
        // Starting signed in lets the play be requested without passing the title. The later
        // Restart never finishes it, so the service still holds it open.
        rig.Restart(Start::SignedIn);
        const auto fumen = FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic);
        const auto session = rig.Await(
            GameRequest::Stage::StartStage(1, fumen->Identifier, GameRequest::PlayEntryMode::Action));
        Restart();
        return session.Contents;
    }

    float Progress() { return rig.Find<Slider>("Overlays/Loading/Progress").Value(); }
};

TEST_F(Title, ANewPlayerAgreesIsRegisteredAndGetsOnlyWhatTheTutorialNeeds) {
    rig.Wait(0.8);
    rig.Shoot("logo-maker");
    // The press falls within the first logo. Its lack of effect is checked only once the title is
    // up, where a delayed quit question would show.
    rig.Play(Hand().Back());
    rig.Until([&] { return !rig.Shows("VARNEX") && rig.Shows("SOVREL"); });
    rig.Wait(0.5);
    rig.Shoot("logo-brand");
    AwaitTitle();
    EXPECT_FALSE(rig.IsShown("Quit")) << "the back key does nothing during the logos";
    // The contact page is opened with the player's id, and this device has no account yet.
    EXPECT_FALSE(rig.Shows("お問い合わせ"));
    rig.Shoot("title-new");

    TapToStart();
    rig.Shoot("consent");
    rig.TapLabel("同意しない");
    EXPECT_TRUE(rig.Shows(kStart));
    // Declining must leave the service without any account command, not merely without a
    // registration.
    EXPECT_THAT(rig.service.TakeRequests(), Each(Not(StartsWith("account."))));
    TapToStart();
    rig.TapLabel("同意する");
    // A revision above zero shows that the agreement was stored on the device.
    EXPECT_GT(Net::PolicyAgreeFile::ShareService(), 0);
    EXPECT_EQ(rig.TextAt("Canvas/Title/Identifier"), rig.StoredPlayer().id);
    EXPECT_TRUE(rig.Shows("ようこそ"));
    rig.Shoot("personal-message");

    rig.TapLabel("閉じる");
    EXPECT_EQ(Progress(), 100);
    rig.Shoot("download-notice");
    // The hand is not passed to rig.Play, so it acts during the frames that the next wait runs,
    // and the download cannot slip past unseen.
    Hand().Back();  // The download follows whatever the answer.
    // The group fades in, so the picture waits until it is nearly opaque.
    rig.Until([&] { return rig.ObjectAt("Overlays/Download").Get<Group>()->Alpha() > 0.9f; });
    rig.Shoot("download");
    AwaitScene(ActivityScene::Tutorial);

    const std::vector<std::string> requests = rig.service.TakeRequests();
    EXPECT_THAT(requests, Contains("account.Regist").Times(1));
    EXPECT_THAT(requests, IsSupersetOf({"tutorial.GetStep", "/ab/scene_tutorial.bundle", "/ab/jackets.bundle",
                                        "/ab/marker_0048.bundle"}));
    // Together with the three names above, this rules out any further bundle.
    EXPECT_THAT(requests, Contains(EndsWith(".bundle")).Times(3));

    Restart();
    rig.Shoot("title");
    rig.Resize();
    rig.Shoot("title-tall");
    TapToStart();
    AwaitScene(ActivityScene::Tutorial);
    // The second start leads to the tutorial again, since it is still unfinished, but repeats
    // neither the registration nor the downloads.
    EXPECT_THAT(rig.service.TakeRequests(), Each(Not(AnyOf("account.Regist", EndsWith(".bundle")))));
}

/// Before a service that leaves out whatever says nothing.
struct TitleOfTerseService : TitleFixture {
    // The rig is built inside the base constructor, so the setting has to be passed there to apply
    // from the first start.
    TitleOfTerseService()
        : TitleFixture([](Server::ServiceSettings& settings) { settings.revise = Server::Testing::Terse; }) {}
};

TEST_F(TitleOfTerseService, LeadsANewPlayerToTheTutorial) {
    AwaitTitle();
    TapToStart();
    rig.TapLabel("同意する");
    rig.TapLabel("閉じる");
    // The back key answers the download notice, after which the download goes on as it does after
    // a button.
    rig.PressBack();
    AwaitScene(ActivityScene::Tutorial);
}

TEST_F(TitleOfTerseService, LeadsAReturningPlayerHome) {
    RestartAsVeteran();
    TapToStart();
    AwaitScene(ActivityScene::Home);
}

TEST_F(Title, ATapCutsALogoShort) {
    rig.Wait(0.4);
    // Real time is used so that the limit of 0.9 seconds counts from the tap itself.
    const double tapped = Time::Real();
    Hand().Tap("Varnex");
    rig.Until([&] { return !rig.ObjectAt("Varnex").IsActive(); });
    EXPECT_LT(Time::Real() - tapped, 0.9);
}

TEST_F(Title, ATapCountsWhileTheTitleStillAsksTheService) {
    rig.Wait(1);
    // The service stops after the title has begun, so its question about the policies remains
    // unanswered while the start label already shows.
    rig.service.Stop();
    rig.Until([&] { return rig.Shows(kStart) && !rig.ObjectAt("Sovrel").IsActive(); });
    rig.Wait(0.5);
    const Hand tap = Hand().Tap("Canvas/Title/Area/Next");
    // The tap is over before the service returns. The consent that follows therefore comes from
    // the remembered tap, as no second one is made.
    rig.Until([&] { return tap.IsDone(); });
    EXPECT_FALSE(rig.Shows("同意する"));
    rig.service.Restart();
    rig.Settle();
    EXPECT_TRUE(rig.Shows("同意する"));
}

TEST_F(Title, OnlyThePoliciesThatAreAskedForChangeTheirRevision) {
    RestartAsVeteran();
    const int contents = Net::PolicyAgreeFile::Contents();
    // The two lists are paired by position: kind 3 gets revision 77. Kind 3 is stored as the
    // privacy policy, so the contents revision must stay as it was.
    rig.service.script.Answer("policy.CheckUsePolicy", R"({"policy": {"need_kind": [3], "need_rev": [77]}})");
    Restart();
    TapToStart();
    rig.TapLabel("同意する");
    EXPECT_EQ(Net::PolicyAgreeFile::Privacy(), 77);
    EXPECT_EQ(Net::PolicyAgreeFile::Contents(), contents);
}

TEST_F(Title, WithoutAReadableListOfPoliciesNoAccountIsMade) {
    // Both answers are valid JSON of the wrong shape: a bare number, and a number where the policy
    // object belongs. The failure comes without a tap on start.
    for (const char* data : {"1", R"({"policy": 1})"}) {
        rig.service.script.Answer("policy.CheckUsePolicy", data);
        AwaitTitle();
        ExpectRebootAfter("通信に失敗しました");
    }
    EXPECT_THAT(rig.service.TakeRequests(), Not(Contains("account.Regist")));
}

TEST_F(Title, ARegistrationPassesOnTheKeyChainAndIsReportedOnceAnalyticsHaveStarted) {
    ScriptedAttribution* attribution = nullptr;
    // The doubles have to be in place before start-up, so they are provided here and take effect
    // with the Restart below.
    provide = [&] {
        attribution = &ScriptedAttribution::Provide();
        // The name is the default editor key of KeyChainProfile, so this value is read as the old
        // editor account.
        ScriptedKeyStore::Provide().values = {{"EditorUniqueID", "old-editor"}};
        ScriptedGameService::Provide().userId = "platform-user";
    };
    Restart();
    TapToStart();
    rig.TapLabel("同意する");
    rig.Shoot("tracking");
    // Attribution must not start while the tracking question is still open.
    EXPECT_THAT(attribution->starts, IsEmpty());
    rig.TapLabel("OK");
    EXPECT_EQ(attribution->permission, TrackingPermission::Authorized);
    EXPECT_THAT(rig.service.script.Sent("account.Regist"),
                ElementsAre(AllOf(HasSubstr("old-editor"), HasSubstr("platform-user"))));

    // The reboot ends the scene that registered the player before attribution reports that it has
    // started. Events kept by the scene alone would be lost here.
    rig.Await(SystemContext::Reboot());
    attribution->started.Complete(Attribution::Identifiers{});
    rig.Settle();
    EXPECT_THAT(attribution->events, SizeIs(Ge(2)))
        << "the launch and the new player, beyond the scene's end";
}

TEST_F(Title, ADamagedAccountMakesWayForANewOneOnlyWhenThePlayerSaysSo) {
    RestartAsVeteran();
    // This writes the damage during start-up, after RestartAsVeteran has made a good account.
    provide = [] { Files::Write(Net::AccountFile::Path(), AsBytes("damaged")).OrThrow(); };
    Restart();
    TapToStart();
    rig.Shoot("account-damaged");
    rig.PressBack();
    EXPECT_TRUE(rig.HasRebooted());

    // Nothing is written at the next start, but the damaged file from the last one is still there,
    // so the question returns.
    provide = [] {};
    Restart();
    TapToStart();
    rig.TapLabel("やめる");
    EXPECT_THAT(rig.service.TakeRequests(), Not(Contains("account.Regist")));
    TapToStart();
    rig.TapLabel("はじめる");
    EXPECT_THAT(rig.service.TakeRequests(), Contains("account.Regist"));
}

TEST_F(Title, AnUnfinishedPlayIsResumedOrCancelled) {
    RestartAsVeteran();
    const SerializableGuid session = KillInASong();
    TapToStart();
    rig.Until([&] { return rig.Shows("再開する"); });
    rig.Settle();
    rig.Shoot("resume");
    rig.PressBack();
    EXPECT_FALSE(rig.StoredPlayer().openPlay.id.empty()) << "the back key decides nothing";
    rig.TapLabel("再開する");
    const auto play = rig.Arrival<Request::PlayCommand>();
    EXPECT_TRUE(play.IsResume);
    EXPECT_EQ(play.Session, session);
    EXPECT_EQ(play.Fumen->Music, 1);
    EXPECT_EQ(play.PlayCategory, MusicPlayCategory::Arcade);

    Restart();
    // A local record is planted for the same session, so that dropping the play can be seen to
    // clear both the service's open play and the device's record.
    PlaySessionCache::Save(session, 1, play.Fumen->Identifier, 1000, {});
    TapToStart();
    rig.Wait(1);
    rig.TapLabel("破棄する");
    EXPECT_EQ(rig.CurrentScene(), ActivityScene::Home);
    EXPECT_EQ(rig.StoredPlayer().openPlay.id, "");
    EXPECT_FALSE(PlaySessionCache::Contains(session));
}

TEST_F(Title, OnlyAFreePlayIsResumedAsAnUnlimitedOne) {
    using GameRequest::PlayEntryMode;
    RestartAsVeteran();
    // Free must arrive as unlimited. Tutorial stands for the other modes and must arrive as
    // arcade.
    for (const auto& [mode, category] : {std::pair(PlayEntryMode::Free, MusicPlayCategory::Unlimited),
                                         {PlayEntryMode::Tutorial, MusicPlayCategory::Arcade}}) {
        // The mode is sent as its number, and doubled braces become single ones in the formatted
        // JSON.
        rig.service.script.Answer(
            "stage.GetUnfinishedStage",
            fmt::format(R"({{"continue_flg": 1, "game_mode": {}, "recital_id": "{}"}})",
                        static_cast<int>(mode), "00000000-0000-4000-8000-000000000011"));
        TapToStart();
        rig.Wait(1);
        rig.TapLabel("再開する");
        EXPECT_EQ(rig.Arrival<Request::PlayCommand>().PlayCategory, category);
        rig.Await(SystemContext::Reboot());
        AwaitTitle();
    }
}

TEST_F(Title, APushTokenIsRegisteredAndItsRefusalIsAFailure) {
    ScriptedPushMessaging* push = nullptr;
    provide = [&] { push = &ScriptedPushMessaging::Provide(); };
    RestartAsVeteran();
    // RestartAsVeteran starts the game several times and `provide` runs at start-up, so the token
    // goes to the double of the last start.
    push->tokens.Emit("this-device");
    rig.service.script.Refuse("account.RegistDeviceToken", Refusals::kNotFound, 1);
    TapToStart();
    ExpectRebootAfter(Refusals::kNotFound.message);
    EXPECT_THAT(rig.service.script.Sent("account.RegistDeviceToken"), ElementsAre(HasSubstr("this-device")));
}

TEST_F(Title, APlayOfAnotherDeviceIsDroppedOnlyWithTheAnswerYes) {
    RestartAsVeteran();
    // A flag of 0 leads to a yes or no question about dropping the play, where 1 offers to resume
    // it.
    rig.service.script.Answer("stage.GetUnfinishedStage", R"({"continue_flg": 0})");
    TapToStart();
    rig.Shoot("drop-question");
    rig.TapLabel("いいえ");
    EXPECT_TRUE(rig.HasRebooted());
    // A reboot returns to the title without showing the logos again.
    EXPECT_FALSE(rig.IsShown("Varnex"));
    EXPECT_THAT(rig.service.TakeRequests(), Not(Contains("account.SignIn")));
    // The scripted answer still stands, so the same question comes back and can now be answered
    // with yes.
    TapToStart();
    rig.TapLabel("はい");
    AwaitScene(ActivityScene::Home);
}

TEST_F(Title, EveryRefusalIsShownAndAnsweredWithAReboot) {
    RestartAsVeteran();
    const std::pair<const char*, Server::Refusal> cases[] = {
        {"stage.GetUnfinishedStage", Refusals::kBroken}, {"account.SignIn", Refusals::kUnknownAccount},
        {"message.GetMessageList", Refusals::kNotFound}, {"music.GetMusicInfo", Refusals::kNoSession},
        {"user.GetMarker", Refusals::kOutdatedAssets},   {"gacha.GachaList", Refusals::kMaintenance},
    };
    for (const auto& [command, refusal] : cases) {
        // The refusal holds for one request. After the reboot the next round gets past that
        // command: once GetUnfinishedStage has been refused, the following start can reach SignIn.
        rig.service.script.Refuse(command, refusal, 1);
        TapToStart();
        ExpectRebootAfter(refusal.message);
    }
    // This time the service does not refuse. The content of its answer causes the failure, which
    // is reported as an unexpected error.
    rig.service.script.Answer("user.GetLoginBonusInfo",
                              R"({"login_bonus_info_list": [{"end_date": 999999999999}]})", 1);
    TapToStart();
    ExpectRebootAfter("予期しないエラー");

    // None of these refusals sends the player to the browser, unlike an outdated version.
    EXPECT_THAT(browser->opened, IsEmpty());
    TapToStart();
    AwaitScene(ActivityScene::Home);
}

TEST_F(Title, ARegistrationWithoutDataOrWithoutItsFileIsAFailure) {
    // The answer is readable but holds no account, so nothing may be stored.
    rig.service.script.Answer("account.Regist", "{}", 1);
    AwaitTitle();
    TapToStart();
    rig.TapLabel("同意する");
    ExpectRebootAfter("通信に失敗しました");
    EXPECT_TRUE(Net::AccountFile::IsEmpty());

    // A folder now stands at the file's path, so the registration succeeds at the service but
    // cannot be saved. Consent is not asked again, because the first attempt already stored it.
    BlockAccountFile();
    TapToStart();
    ExpectRebootAfter("アカウントを端末に保存できませんでした");
}

TEST_F(Title, GoesOnOnceTheServiceIsBack) {
    RestartAsVeteran();
    const auto startAgain = [&] {
        // The first reboot still judges by the status from before.
        for (int reboots = 0; reboots < 2 && rig.Shows("OK"); ++reboots) rig.TapLabel("OK");
        TapToStart();
        AwaitScene(ActivityScene::Home);
    };
    rig.service.SetFault(Server::Fault::Maintenance);
    Restart();
    EXPECT_TRUE(rig.Shows(Refusals::kMaintenance.message));
    rig.Shoot("maintenance");
    rig.service.SetFault(Server::Fault::None);
    startAgain();

    rig.service.SetFault(Server::Fault::OutdatedVersion);
    Restart();
    // The fault is lifted before the message is closed. The status already received still decides
    // what is shown and that the store page opens.
    rig.service.SetFault(Server::Fault::None);
    ExpectRebootAfter(Refusals::kOutdatedVersion.message);
    EXPECT_THAT(browser->opened, ElementsAre(NetworkService::Service().PlatformStoreLink));
    startAgain();

    rig.service.Stop();
    Restart();
    EXPECT_TRUE(rig.Shows("サーバーに接続できませんでした"));
    rig.Shoot("error");
    rig.service.Restart();
    startAgain();
}

TEST_F(Title, AFailedRefillIsRepeatedWhereItStands) {
    RestartAsVeteran();
    // Two refusals cover the first attempt and the repeat after OK, so only the third attempt
    // succeeds.
    rig.service.script.Refuse("music.GetFumenInfo", Refusals::kNotFound, 2);
    TapToStart();
    // Emptying the list here leaves only the repeated request for the next check, which proves
    // that the refill does not begin again from its first step.
    rig.service.TakeRequests();
    rig.TapLabel("OK");
    EXPECT_THAT(rig.service.TakeRequests(), ElementsAre("music.GetFumenInfo"));
    EXPECT_EQ(Progress(), 20);

    // The back key also asks for a repeat. Progress then moves from 20 to at least 35.
    Hand().Back();
    rig.Until([&] { return Progress() >= 35 && !rig.IsShown("Overlays/Error"); });
    rig.Shoot("refill");
    AwaitScene(ActivityScene::Home);
}

TEST_F(Title, ADownloadOfAFewKilobytesIsNotOneOfNothing) {
    RestartAsVeteran();
    std::filesystem::remove(Application::Current().PersistentFolder() / "ab/scene_game.bundle");
    // Results of earlier checks are dropped so that the start notices the missing file.
    Baskel::AssetLoader::ClearValidationCaches();
    TapToStart();
    // With two decimals this size would read as 0.00 MB.
    EXPECT_TRUE(rig.Shows("0.003 MB"));
}

TEST_F(Title, ADownloadNeedsRoomAndIsRepeatedWhenItFails) {
    RestartAsVeteran();
    const auto bundle = Application::Current().PersistentFolder() / "ab/jackets.bundle";
    // The size has to be read before the file is removed.
    const auto size = static_cast<std::int64_t>(std::filesystem::file_size(bundle));
    std::filesystem::remove(bundle);
    Baskel::AssetLoader::ClearValidationCaches();
    ScriptedDevice& device = ScriptedDevice::Provide();
    // One byte too few is refused, while the exact size set further down is enough.
    device.freeBytes = size - 1;
    TapToStart();
    rig.TapLabel("ダウンロード");
    ExpectRebootAfter("空き容量が足りません");

    device.freeBytes = size;
    TapToStart();
    // The service stops only after start has been tapped, so the failure falls on the download. OK
    // then repeats it in place and leads home without a reboot.
    rig.service.Stop();
    rig.TapLabel("ダウンロード");
    rig.Until([&] { return rig.Shows("データの取得に失敗しました"); });
    rig.Settle();
    rig.service.Restart();
    rig.TapLabel("OK");
    AwaitScene(ActivityScene::Home);
    EXPECT_TRUE(std::filesystem::exists(bundle));
}

TEST_F(Title, OnlyUnreadMessagesAreShownInTheirOrder) {
    RestartAsVeteran();
    std::string longest;
    // The sentence has 22 characters, so the body reaches 528. The title below is cut from the
    // same text.
    for (int i = 0; i < 24; ++i) longest += "いつも遊んでいただき、ありがとうございます。";
    rig.service.script.Answer("message.SetRead", "{}");
    // Messages 7 and 9 are unread, and 8 has been read and must be passed over.
    rig.service.script.Answer("message.GetMessageList", fmt::format(R"({{"message_list": [
        {{"message_id": 7, "status": 0, "title": "{0:.66}", "message": "{0}"}},
        {{"message_id": 8, "status": 1, "title": "既読", "message": ""}},
        {{"message_id": 9, "status": 0, "title": "二通目", "message": ""}}]}})",
                                                                    longest));
    TapToStart();
    rig.Shoot("personal-message-longest");
    rig.PressBack();
    EXPECT_TRUE(rig.Shows("二通目"));
    rig.TapLabel("閉じる");
    AwaitScene(ActivityScene::Home);
    // The wildcard covers the message closed in RestartAsVeteran. Closing by back key and by
    // button both mark a message as read, and none is sent for 8.
    EXPECT_THAT(rig.service.script.Sent("message.SetRead"), ElementsAre(_, HasSubstr("7"), HasSubstr("9")));
}

}  // namespace
}  // namespace Zentile::Testing
