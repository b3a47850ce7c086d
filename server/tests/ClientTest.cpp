/*
 * Drives the game's own request classes and records against a real service in the same process,
 * and checks both the decoded replies and what the service keeps. The fixture builds the service,
 * then a device that talks to it, then two accounts between which the tests switch. The tours
 * share that service and build on each other's state: names, purchases, uploads and the account in
 * use carry over, so their order matters. The later tests start from a fresh fixture and look at
 * single promises: costs, restarts, storage, faults, links and the serving of files.
 */
#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "engine/net/HttpClient.h"
#include "net/NetworkResponseException.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "net/api/Account.h"
#include "net/api/Billing.h"
#include "net/api/Data.h"
#include "net/api/Festival.h"
#include "net/api/Friend.h"
#include "net/api/Gacha.h"
#include "net/api/Lab.h"
#include "net/api/LabLists.h"
#include "net/api/Matching.h"
#include "net/api/Message.h"
#include "net/api/Mission.h"
#include "net/api/Music.h"
#include "net/api/MusicPlayer.h"
#include "net/api/News.h"
#include "net/api/Policy.h"
#include "net/api/Present.h"
#include "net/api/Stage.h"
#include "net/api/Store.h"
#include "net/api/Transit.h"
#include "net/api/Tutorial.h"
#include "net/api/UserHistory.h"
#include "net/api/UserSettings.h"
#include "net/api/Video.h"
#include "play/chart/FumenData.h"
#include "records/Records.h"
#include "records/community/FestivalRecords.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "server/commands/Dispatcher.h"
#include "server/testing/LogInAtLinkPage.h"
#include "server/testing/TestDevice.h"

using namespace Engine;
using namespace testing;

namespace Zentile::GameRequest {
namespace {

using Server::Testing::TestDevice;
using enum PlayDifficulty;

// The tours send this same result for different charts, and PlayThrough keeps it in its record, so
// a play that comes back from the service can be compared with it.
const PlayResult kFullCombo(880'000, 100'000, ScoreRank::SSS, true, 101, true);
constexpr int kTutorialSong = 109'000'000;

/// The game's own client before the service. The tours send commands as the scenes do, each building on the
/// last.
class Client : public Test {
protected:
    // The accounts are members and so exist before this runs; the records are loaded for `me`, the
    // last to sign up.
    void SetUp() override { Refresh(); }
    // A failed ASSERT leaves only this function. In SetUp that also keeps the test body from
    // running, but a test that calls Refresh later goes on after the failure.
    void Refresh() { ASSERT_TRUE(device.Await(Records::ResetAll())); }

    // The default argument is evaluated where Get is called, so `place` names the line of the tour
    // and not this one.
    template <class T>
    T Get(const Reply<T>& reply, std::source_location place = std::source_location::current()) {
        return device.Get(reply, place);
    }

    // Goes past the request classes and hands back the response whatever its status, which is how
    // the tests can look at a 404 or 501.
    HttpResponse Fetch(HttpRequest request) {
        return device.Await(HttpClient::Instance().Send(std::move(request)));
    }

    static Record<FumenSpecification> ChartOf(int song, PlayDifficulty difficulty = Basic) {
        return FumenRecords::GetOfficialFumen(song, difficulty);
    }

    /// Plays song 1 as the play scene would, up to the record on the device.
    PlayStageRecord PlayThrough() {
        // The steps depend on each other: the session comes from StartStage, the points from the
        // loaded chart, and the date from the reply to Result. Only then is the record complete
        // enough to register on the device.
        const auto chart = ChartOf(1);
        PlayStageRecord play{Get(Stage::StartStage(1, chart->Identifier, PlayEntryMode::Action)),
                             chart->Identifier, 1, kFullCombo};
        const auto sequence = device.Await(FumenDataRecords::Load(chart));
        std::vector<JudgedPlayPoint> points;
        for (const INote& note : sequence->Notes()) {
            // Times follow from the note's identifier alone: note 2 is due at 1000 and gets a
            // point at 960, with the offset -40 in its judgement. The early offset is the same for
            // each note, so it shows whether judgements survive the way to the service and back.
            const int due = 500 * note.Identifier;
            points.push_back({note.Identifier, note.Lane, 0, due, {Judgement::FastGreat, -40, due - 40}});
        }
        // The reward stays in the fixture for tests that compare it with the player's property.
        // Each further PlayThrough replaces it.
        reward = Get(Stage::Result(play.Session, *chart, play.Result, points));
        play.Judgements = points;
        // The date is the service's, not the device's; otherwise the local record and a fetched
        // one would differ.
        play.PlayDate = reward->PlayDate;
        PlayResultRecords::Register(std::make_shared<PlayStageRecord>(play));
        return play;
    }

    /// The code that the link page gives for this form; empty when the page refuses.
    std::string CodeFromLinkPage(std::string_view form) {
        // Each call asks for a new address, so each code comes from a login of its own.
        const std::string url = Get(Transit::GetVarnexIdURL("", Transit::EnterpriseAccountEntryMode::Login));
        EXPECT_THAT(AsText(Fetch({url}).body), HasSubstr("<form"));
        const std::string address = device.Await(Server::Testing::LogInAtLinkPage(url, std::string(form)));
        // Skips the five characters of "code=" and takes the rest of the address as the code,
        // which therefore has to be its last parameter.
        return address.empty() ? "" : address.substr(address.find("code=") + 5);
    }

    void TourOfTheTitle();
    void TourOfTheMusic();
    void TourOfAPlay();
    void TourOfTheHome();
    void TourOfTheStore();
    void TourOfTheBonuses();
    void TourOfTheLab();
    void TourOfTheLabLists(const std::string& chart);
    void TourOfTheFriends();
    void TourOfTheMatches();
    void TourOfTheLink();

    // Fixed addresses take the place of the service's own, so that the tours can compare them. The
    // rooms then name a hub that is not this service's, and a match there brings no cooperation
    // bonus.
    Server::Testing::TestService service{[](Server::ServiceSettings& settings) {
        settings.configuration.Set("hub.address", "localhost:12345");
        settings.configuration.Set("adverts.movie", "https://localhost/movie.ogv");
    }};
    // Members are built in this order and destroyed in reverse: the device needs the running
    // service, and the accounts need the device.
    TestDevice device{service};
    // `other` has to sign up before `me`, because the device goes on as the account that signed up
    // last, and the tests begin as `me`.
    const TestDevice::Account other = device.SignUp();
    const TestDevice::Account me = device.SignUp();
    // Null until PlayThrough has run.
    Record<Stage::PlayReward> reward;
};

// Leaves marks for later tours: the name "ゼン" is expected as the author's name in the lab lists
// and again when the account is taken over.
void Client::TourOfTheTitle() {
    Get(DebugData::GetServerRevision());
    EXPECT_EQ(Get(Policy::CheckUsePolicy()).size(), 9u);
    Get(Account::RegistAdId("", "", "", 0));
    EXPECT_TRUE(Get(Stage::GetUnfinishedStage()).continuable);
    // After signing out, an empty sign-in must lead back to the same player, from what the device
    // itself keeps.
    Get(Account::SignOut());
    EXPECT_EQ(Get(Account::SignIn({})).PlayerIdentifier, me.player);
    Get(Account::RegistDeviceToken("push"));
    EXPECT_EQ(Get(Message::GetMessageList()).at(0)->Status, 0);
    EXPECT_TRUE(device.Await(Message::SetRead(1)).IsAccepted());
    EXPECT_EQ(Get(Message::GetMessageList()).at(0)->Status, 1);
    Get(Tutorial::SetStep(3, 1, "seen"));
    EXPECT_EQ(Get(Tutorial::GetSteps())->at(0).value, "seen");
    EXPECT_EQ(Get(Tutorial::GetCurrentStep()), 3);
    EXPECT_EQ(PlayerProperty::Name(), "プレーヤー");
    Get(User::SetUserName("ゼン"));
    EXPECT_EQ(Get(User::GetProfile(me.player))->Name, "ゼン");
    EXPECT_EQ(Get(User::GetSettings()).Marker, 48);
    Get(User::SetSettings({.Marker = 1, .TouchRange = -4}));
    EXPECT_EQ(Get(User::GetSettings()).TouchRange, -4);
    // The status goes to 0 to prove that it is stored, and is left at 1 for the tours that follow.
    Get(User::SetMatchingSettings({0}));
    EXPECT_EQ(Get(User::GetMatchingSettings()).DisclosureStatus, 0);
    Get(User::SetMatchingSettings({1}));
}

void Client::TourOfTheMusic() {
    EXPECT_EQ(MusicRecords::Get(4)->Bpm.Max, 160);
    EXPECT_EQ(MusicRecords::Get(3)->FumenAccessibility.Extreme, ContentAccessibility::GachaUnlock);
    EXPECT_EQ(MusicRecords::Get(6)->MusicAccessibility, Accessibility::Lock);
    EXPECT_EQ(MusicRecords::Get(kTutorialSong)->Disable, Visibility::Invisible);
    // Levels are exact fractions: 75/10 is level 7.5, with no rounding to allow for.
    EXPECT_EQ(ChartOf(1, Extreme)->Level, Fraction(75, 10));
    EXPECT_TRUE(ChartOf(1)->HasHoldNotes);
    // Loads each chart once, so that a single unreadable one among the packed content fails here.
    for (const auto& chart : FumenRecords::Fumens()) EXPECT_TRUE(device.Await(FumenDataRecords::Load(chart)));
    EXPECT_EQ(Get(Music::GetEditSourceInfo()).size(), MusicRecords::Musics().size());
    EXPECT_EQ(Get(Music::GetMusicPlayerInfo()).tracks.at(0)->Title, "First Light");
    EXPECT_EQ(Get(Music::CheckMusicPlayerStatus()).days, 30);
    for (const auto& song : Get(Music::GetMusicResourceCatalog())) {
        // Follows the address that the service gives for each song's preview, and holds the length
        // of the download against the size in the catalogue.
        const HttpResponse audio =
            Fetch({Get(Music::GetMusicURL(song.Identifier, Music::SoundKind::Preview)).signedManiURL});
        EXPECT_EQ(audio.declaredLength, song.PreviewSize);
    }
    EXPECT_TRUE(device.Await(Store::GetBannerInfo()).IsAccepted());
}

void Client::TourOfAPlay() {
    const std::string chart = ChartOf(2, Advance)->Identifier;
    EXPECT_TRUE(Get(User::CheckStamina(chart)).IsSufficient);
    // The unfinished play must be this one, with its mode and chart, until Cancel ends it. Without
    // the cancelling it would still be open when the next play starts.
    const SerializableGuid session = Get(Stage::StartStage(2, chart, PlayEntryMode::Free));
    const Stage::UnfinishedStage unfinished = Get(Stage::GetUnfinishedStage());
    EXPECT_EQ(unfinished.session, session);
    EXPECT_EQ(unfinished.entryMode, PlayEntryMode::Free);
    EXPECT_EQ(unfinished.fumen->Kind, FumenKind::Advance);
    Get(Stage::Cancel(session));
    EXPECT_EQ(Get(Stage::UseSkipTicket(2, chart))->ItemDrops.size(), 1u);
    EXPECT_EQ(Get(User::RecoveryStamina(1, User::ItemKind::Ability)), 50);
    // 50 at first, less 7, plus the 50 recovered, makes 93. The chart was both started and
    // skipped, yet 7 is taken only once, as the start was cancelled. The check has to come before
    // PlayThrough, which costs stamina too.
    EXPECT_EQ(Get(User::GetStaminaData())->Current, 50 - 7 + 50);
    const std::vector sessions{PlayThrough().Session};
    EXPECT_EQ(Get(User::GetRecitalDataList(sessions)).size(), 1u);
    Get(Stage::SetReview(Stage::ReviewKind::Close));
}

// Both tests that take this tour run TourOfAPlay before it. The login bonus has to be taken before
// the presents are counted, since it adds to them.
void Client::TourOfTheHome() {
    EXPECT_TRUE(Get(User::CheckLoginBonus()));
    EXPECT_EQ(Get(User::SetLoginBonus())->at(0).ItemId, 1);
    EXPECT_EQ(Get(Present::GetPresentList()).size(), 5u) << "three of welcome, and one of each login sheet";
    // The two presents received here are the two that the history then holds.
    EXPECT_THAT(Get(Present::ReceivePresent(std::vector{1, 2})), HasSubstr("チケット"));
    EXPECT_EQ(Get(Present::GetHistory()).size(), 2u);

    Mission::MissionInfo info = Get(Mission::GetMissionInfo());
    EXPECT_EQ(info.missions.at(0)->Status, MissionStatus::Achieved);
    EXPECT_EQ(info.eventInfos.size(), 1u);
    // Expects the flag to be set and clears it in one step. The changed copy goes back to the
    // service, and the last check of the missions reads it anew to see that it was stored.
    EXPECT_TRUE(std::exchange(info.tagInfos.at(0).IsChanged, false));
    Get(Mission::ChangeTagInfo(info.tagInfos));
    EXPECT_EQ(Get(Mission::ReceiveMissionReward(1)), "受け取りました。");
    EXPECT_FALSE(Get(Mission::GetMissionInfo()).tagInfos.at(0).IsChanged);

    Get(News::ReceiveNews(std::vector{3}));
    EXPECT_EQ(Get(News::GetNewsInfo()).at(0)->Browsed, BrowsedStatus::Read);
    Get(Festival::EntryFumenCreateFestival(1));
    // The entry was made by a command that leaves the records alone, so they are loaded again.
    EXPECT_TRUE(device.Await(FestivalRecords::Reset()));
    EXPECT_EQ(Get(Festival::FumenCreateGetDetails()).at(0).As<JsonObject>()->Find("entry")->ToText(), "1");
}

void Client::TourOfTheStore() {
    EXPECT_EQ(Get(User::ExchangeCoinDetail(1))->AllCoin, 100);
    EXPECT_EQ(Get(User::ExchangeItem(4, 1))->at(0).Count, 3);
    EXPECT_THAT(Get(User::GetUserItemData()), Contains(ItemPacket{10, 3}));
    const auto pack = Get(Store::GetPackInfo()).at(2);
    EXPECT_THAT(pack->Fumens, Contains(ChartOf(6)->Identifier));
    // Pays the price the service itself has just named. The list afterwards holds one more pack
    // than the one bought here.
    Get(Billing::BuyzBlockPack(pack->Identifier, pack->Price));
    EXPECT_THAT(*Get(Billing::GetPurchasedPackList()), ElementsAre(1, 3));
    EXPECT_EQ(Get(Gacha::CheckCoin(2, GachaType::One))->NeedCoin, 100);
    // The ticket picks song 5, so the draw that follows has a known result although it is a draw.
    Get(Gacha::UsePickupGachaTicket(2, 5, Advance));
    EXPECT_EQ(Get(Gacha::Execute(2, GachaConsideration::OneTicket, GachaType::One)).at(0).music, 5);
    // The records still show what was loaded before the purchases; without this the two checks
    // below would read the old access.
    Refresh();
    EXPECT_EQ(MusicRecords::Get(5)->FumenAccessibility.Advance, ContentAccessibility::GachaUnlock);
    EXPECT_EQ(MusicRecords::Get(6)->FumenAccessibility.Basic, ContentAccessibility::StoreUnlock);
}

void Client::TourOfTheBonuses() {
    const SerializableGuid session = PlayThrough().Session;
    // The same question is put without a session and with that of the play just finished; only the
    // second entitles to the reward. The bonus is likewise refused for an empty session below.
    EXPECT_FALSE(Get(Video::CheckVideoTerm({})).IsValidPromoteReward);
    EXPECT_TRUE(Get(Video::CheckVideoTerm(session)).IsValidPromoteReward);
    EXPECT_EQ(Get(Video::GetAdList(AdvertiseMode::PromoteGift))->EnterpriseSource,
              Get(Video::GetVideoURL(0)).signedManifesto);
    Get(Video::GetRewardsBonus(session));
    EXPECT_FALSE(device.Await(Video::GetRewardsBonus(SerializableGuid())).IsSuccess());
    EXPECT_EQ(Get(Video::GetRecoveryStaminaBonus()), 15);
    // The bonus itself gives the session of a play, so Result follows without StartStage.
    Get(Stage::Result(Get(Video::GetFreePlayBonus(ChartOf(6)->Identifier)), *ChartOf(6), kFullCombo, {}));
}

// `me` uploads, `other` downloads, plays, likes and rates, and `me` deletes. The single download,
// play and like made here are the counts that TourOfTheLabLists expects.
void Client::TourOfTheLab() {
    const auto notes = device.Await(FumenDataRecords::Load(ChartOf(1)));
    // The notes of an official chart serve as the player's own work, so the download can be
    // compared with a known number of notes.
    const auto uploaded =
        Get(Lab::UploadSeq({.music = 1, .level = 7, .title = "Ripples", .quatable = true}, *notes, nullptr));
    const std::string chart = uploaded->Identifier;
    EXPECT_EQ(uploaded->Kind, FumenKind::EditExtreme);

    device.SwitchTo(other);
    const Lab::DownloadedFumen downloaded = Get(Lab::DownloadSeq(chart));
    EXPECT_EQ(downloaded.sequence->Notes().size(), notes->Notes().size());
    EXPECT_EQ(downloaded.spec->Author, me.player);
    EXPECT_EQ(downloaded.spec->Title, "Ripples");
    EXPECT_TRUE(downloaded.spec->Quatable && downloaded.spec->HasHoldNotes);
    Get(Stage::Result(Get(Stage::StartStage(1, chart, PlayEntryMode::Action)), *uploaded, kFullCombo, {}));
    Get(Lab::CountUpSoundPlay(1));
    Get(Lab::LikeSeq(chart));
    EXPECT_EQ(Get(Lab::CheckLikeSeq(chart)), 1);
    Get(Lab::EvalLevelSeq(chart, 60));
    EXPECT_EQ(Get(Lab::CheckEvalLevelSeq(chart)), 60);
    TourOfTheLabLists(chart);

    device.SwitchTo(me);
    // The chart is put on the owner's list first, to show that deleting a chart also takes it off
    // the list.
    Get(Lab::SetMyList(chart));
    Get(Lab::DeleteSeq(chart));
    EXPECT_THAT(Get(Lab::GetMyList()), IsEmpty());
}

// Runs as `other`, who did not write the chart. It takes the chart off its list again at the end,
// by DeleteMyList, while the chart itself stays.
void Client::TourOfTheLabLists(const std::string& chart) {
    EXPECT_EQ(Get(Lab::GetSeqInfo(chart))->DownloadCount, 1);
    EXPECT_EQ(Get(Lab::GetRankSeqInfo(RankingCategory::PlayCount, DateRange::Daily)).at(0).count, 1);
    // "ripp" finds "Ripples": part of the title is enough, and capitals do not count.
    EXPECT_EQ(Get(Lab::SearchSeqInfo(LabSearch::FumenName, "ripp", 0, 100)).Contents.size(), 1u);
    // The same hundred per page, but one page on: the only hit is on page 0, so the contents are
    // empty and the command still succeeds.
    EXPECT_THAT(Get(Lab::SearchSeqInfo(LabSearch::Level, "7", 1, 100)), FieldsAre(1, IsEmpty()));
    EXPECT_EQ(Get(Lab::GetSeqMusic(1)).at(0).spec->Level, Fraction(70, 10));
    EXPECT_EQ(Get(Lab::GetRecommendSeqRanking(1)).at(0).likes, 1);
    EXPECT_EQ(Get(Lab::GetFumenData(me.player))->PlayCount, 1);
    Get(Lab::SetMyList(chart));
    EXPECT_EQ(Get(Lab::GetMyList()).at(0)->AuthorName, "ゼン");
    Get(Lab::DeleteMyList(chart));
    EXPECT_THAT(Get(Lab::GetMyList()), IsEmpty());
}

void Client::TourOfTheFriends() {
    // Await instead of Get, because this reply is meant to be an error.
    EXPECT_EQ(device.Await(Friend::SearchFriendId("0")).Result, Net::StatusCode::DataError);
    EXPECT_EQ(Get(Friend::SearchFriendId(other.player))->Level, 1);
    // A request, its withdrawal and a second request: the withdrawal must not stand in the way of
    // asking again, and exactly this last request is what `other` finds waiting.
    Get(Friend::FollowRequest(other.player));
    Get(Friend::CancelRequest(other.player));
    Get(Friend::FollowRequest(other.player));
    EXPECT_EQ(Get(Friend::GetFriendList())->ApplyingFriends.at(0)->Identifier, other.player);

    device.SwitchTo(other);
    EXPECT_TRUE(Get(Friend::GetFriendList())->WaitingFriends.at(0)->IsNotRead);
    Get(Friend::ReadWaitingFriendInfo(me.player));
    Get(Friend::PermitFriend(me.player));
    Get(Friend::UpdateFriendNewFlg(me.player));
    EXPECT_FALSE(Get(Friend::GetFriendList())->Friends.at(0)->NewFriendFlag);
    // Needs the friendship just permitted, starts as `other` and comes back as `me`. That is why
    // the next line unfollows `other` and not `me`.
    TourOfTheMatches();
    Get(Friend::Unfollow(other.player));
    EXPECT_THAT(Get(Friend::GetFriendList())->Friends, IsEmpty());
}

void Client::TourOfTheMatches() {
    const auto chart = ChartOf(3);
    const MultiplayRoom room = *Get(Matching::CreateFriendRoom(3, chart->Identifier));
    EXPECT_EQ(room.ContainerEntryPoint, "localhost:12345");

    device.SwitchTo(me);
    // The host is found through the friend list: the room that `other` has just made shows there
    // with its song, and leads `me` into the same room.
    const auto host = Get(Friend::GetFriendList())->Friends.at(0);
    EXPECT_EQ(host->PlayingMusic(), MusicRecords::Get(3));
    EXPECT_EQ(Get(Matching::JoinFriendRoom(host->PlayingRoomId(), 3)), room);
    const auto session =
        Get(Stage::StartMultiStage(3, chart->Identifier, room.Identifier, PlayEntryMode::Action));
    EXPECT_TRUE(Get(Stage::ResultMulti(session, *chart, kFullCombo, {}))->CooperationBonusRewards.empty())
        << "another hub reports no bonus";

    // A random search must not end up in the room made for friends.
    EXPECT_NE(Get(Matching::JoinRandomRoom(3)), room);
    EXPECT_TRUE(Get(User::CheckRandomMatchingStamina(4)).IsSufficient);
    // The service chooses song and chart, so the test can only check that the level is at least 7,
    // and passes on what was drawn.
    const auto drawn = *Get(Matching::JoinMusicRandomRoom(4));
    EXPECT_GE(FumenRecords::Get(drawn.Fumen)->Level, Fraction(7));
    Get(Stage::StartRandomMultiStage(drawn.Music, drawn.Fumen, drawn.Room.Identifier));
}

// One ID moves from `other` to `me`, and then brings the account of `me` to another device. The
// first login with the form makes the ID, so the wrong passphrase further down is refused only
// because it comes later.
void Client::TourOfTheLink() {
    constexpr std::string_view kForm = "name=zen&passphrase=sixteen+panels";
    device.SwitchTo(other);
    EXPECT_FALSE(Get(Transit::AssociateVarnexId(CodeFromLinkPage(kForm), false)));
    device.SwitchTo(me);
    EXPECT_EQ(CodeFromLinkPage("name=zen&passphrase=fifteen+panels"), "");
    std::string code = CodeFromLinkPage(kForm);
    // The same call gave false for `other`, when the ID was new. Now it gives true, as the ID
    // already belongs to an account, and the code remains good for the call with `true` that
    // replaces the link. After that the code is spent, and reserving with it fails.
    EXPECT_TRUE(Get(Transit::AssociateVarnexId(code, false)));
    EXPECT_FALSE(Get(Transit::AssociateVarnexId(code, true)));
    EXPECT_FALSE(device.Await(Transit::ReserveVarnexId(code)).IsSuccess());

    code = CodeFromLinkPage(kForm);
    // The name is that of `me`, which shows that the ID has changed hands. Reserving does not use
    // up the code; completing takes the same one.
    EXPECT_EQ(Get(Transit::ReserveVarnexId(code)).Name, "ゼン");
    const AccountData taken = Get(Transit::CompleteVarnexId(code, me.player, ""));
    // Taking the account over ends the old device's session and its right to sign in, so only the
    // new token gets in.
    EXPECT_THROW(device.Await(User::GetSelfProfile()), Net::NoPermissionConnectionException);
    EXPECT_FALSE(device.Await(Account::SignIn({})).IsSuccess());
    device.SwitchTo({taken.Identifier, taken.Token, "another"});
    EXPECT_EQ(Get(User::GetSelfProfile()).account->Name, "ゼン");
}

// Each login gives the IDs of all identities stored so far, so a new one would show as a longer
// list.
TEST_F(Client, ABlankThatAKeyboardLeavesBehindAnIdMakesNoNewOne) {
    const auto logIn = [&](std::string_view name) {
        EXPECT_NE(CodeFromLinkPage(fmt::format("name={}&passphrase=sixteen+panels", name)), "") << name;
        std::vector<std::string> ids;
        for (const Server::Identity& identity : service.State().identities) ids.push_back(identity.id);
        return ids;
    };
    // In a form "+" is a blank: the one inside the ID stays and the one at the end goes. The third
    // case ends in %E3%80%80, the wide blank U+3000 of Japanese keyboards.
    EXPECT_THAT(logIn("ze+n+"), ElementsAre("ze n"));
    EXPECT_THAT(logIn("ze+n"), ElementsAre("ze n"));
    EXPECT_THAT(logIn("ze+n%E3%80%80"), ElementsAre("ze n"));

    // Puts an ID with a blank at its end into the store, which a login no longer makes. Typed
    // exactly so, it is still found; typed without the blank, it is another ID, and a second
    // identity appears.
    service.Change([](Server::World& world) { world.identities[0].id = "zen "; });
    EXPECT_THAT(logIn("zen+"), ElementsAre("zen ")) << "an ID from before the blanks were left out";
    EXPECT_THAT(logIn("zen"), ElementsAre("zen ", "zen"));
}

TEST_F(Client, ReadsTheAnswerToEveryCommand) {
    TourOfTheTitle();
    TourOfTheMusic();
    TourOfAPlay();
    TourOfTheHome();
    TourOfTheStore();
    TourOfTheBonuses();
    TourOfTheLab();
    TourOfTheFriends();
    TourOfTheLink();

    // No one has taken the requests before, so the list reaches back to the start of the fixture.
    // A command that is added to the dispatcher fails here until a tour sends it.
    const std::vector<std::string> sent = service.TakeRequests();
    for (const std::string_view command : Server::Dispatcher::CommandNames())
        EXPECT_NE(std::ranges::find(sent, command), sent.end()) << command << " was not sent";
}

TEST_F(Client, APlayCostsStaminaAndGivesWhatItsRewardTells) {
    // Counted before the play and, after Refresh, from what the service says, so the difference is
    // what was really credited.
    const int coins = PlayerProperty::Count(ItemAbility::Coin);
    PlayThrough();
    Refresh();

    int coinsWon = 0;
    for (const auto& drop : reward->ItemDrops) {
        if (drop.AcquisitionPacket.Item == static_cast<int>(EmbeddedItemCode::CoinFree))
            coinsWon += drop.AcquisitionPacket.Count;
    }
    EXPECT_GT(coinsWon, 0);
    EXPECT_EQ(PlayerProperty::Count(ItemAbility::Coin), coins + coinsWon);
    EXPECT_GT(PlayerProperty::Experience(), 0);
    // A new player starts without experience and with full stamina, so the totals can be compared
    // directly with one reward and one chart's cost.
    EXPECT_EQ(PlayerProperty::Experience(), reward->AcquisitionGrowth.Experience);
    EXPECT_EQ(PlayerProperty::Stamina(), PlayerProperty::StaminaCapacity() - ChartOf(1)->Stamina);
    EXPECT_TRUE(reward->UpdatedMissions.at(0)->IsNew);
}

TEST_F(Client, APlayIsNotFetchedAgainAfterBothEndsRestart) {
    const PlayStageRecord play = PlayThrough();
    const auto file = device.App()->PersistentFolder() / "Play/Result" / play.Session.ToString();
    // Throws when the file is missing, so this also proves that the play was written to the
    // device.
    const auto written = std::filesystem::last_write_time(file);
    service.Restart();
    device.Restart();
    device.SignIn();
    // Drops what the restart and the sign-in have sent, so that `sent` holds the requests of
    // Refresh alone.
    service.TakeRequests();
    Refresh();

    const std::vector<std::string> sent = service.TakeRequests();
    // The list of identifiers is still asked for; the plays themselves are not, as the device has
    // the only one listed.
    EXPECT_THAT(sent, Contains("user.GetRecitalIdList"));
    EXPECT_THAT(sent, Not(Contains("user.GetRecitalDataList")));
    EXPECT_EQ(std::filesystem::last_write_time(file), written);
    EXPECT_EQ(PlayResultRecords::Get(ChartOf(1))->Session, play.Session);
}

TEST_F(Client, APlayThatTheDeviceLacksComesBackAsItWasPlayed) {
    const PlayStageRecord play = PlayThrough();
    // The other account must not see the play, though it was made on the same device.
    device.SwitchTo(other);
    Refresh();
    EXPECT_FALSE(PlayResultRecords::GetAchievement(ChartOf(1)));
    device.SwitchTo(me);
    Refresh();

    const auto fetched = PlayResultRecords::Get(ChartOf(1));
    EXPECT_EQ(fetched->Result, play.Result);
    EXPECT_EQ(fetched->PlayDate, play.PlayDate);
    EXPECT_TRUE(std::ranges::equal(fetched->Judgements, play.Judgements));
}

TEST_F(Client, AllThatWasDoneIsStoredAndNoSecretWithIt) {
    TourOfTheTitle();
    TourOfAPlay();
    TourOfTheHome();
    // Written without blanks, so that the passphrase in the form and the one searched for in the
    // files are the same text.
    const std::string code = CodeFromLinkPage("name=zen&passphrase=sixteenpanels");
    const std::string session = Get(Account::SignIn({})).Session;
    const auto before = Get(User::GetSelfProfile());
    service.Restart();

    // No sign-in comes between the restart and this request.
    EXPECT_EQ(Get(User::GetSelfProfile()).items, before.items);
    for (const auto& entry : std::filesystem::recursive_directory_iterator(service.Settings().dataFolder)) {
        if (entry.is_directory()) continue;
        const std::string text(AsText(*Files::Read(entry)));
        // Looks for the plain text in each file below the data folder. The code has not been used,
        // so a code that is still pending must not be readable there either.
        for (const std::string& secret : {me.token, me.device, session, code, std::string("sixteenpanels")})
            EXPECT_EQ(text.find(secret), std::string::npos) << entry;
    }
}

TEST_F(Client, EachFaultReachesTheGameAsItsException) {
    using enum Server::Fault;
    // A fault is set on the service, and the next request must throw the exception that belongs to
    // it.
    service.SetFault(LostSession);
    EXPECT_THROW(Get(User::GetMarker()), Net::NoPermissionConnectionException);
    service.SetFault(Maintenance);
    EXPECT_THROW(Get(Data::GetServerURL()), Net::MaintainanceModeException);
    service.SetFault(OutdatedAssets);
    EXPECT_THROW(Get(User::GetMarker()), Net::NoSupportedAssetException);
    service.SetFault(OutdatedVersion);
    EXPECT_THROW(Get(Policy::CheckUsePolicy()), Net::NoSupportedVersionException);
    // The outdated version is the last fault set, and this command must answer all the same: it
    // carries the link to where a newer version is found.
    EXPECT_THAT(Get(Data::GetServerURL()).PlatformStoreLink, StartsWith(service.Url()));
}

TEST_F(Client, EveryLinkLeadsToAPage) {
    const ServiceStatus& status = NetworkService::Service();
    std::vector links{status.PlatformStoreLink,
                      status.ContentsPolicyLink,
                      status.PrivacyPolicyLink,
                      status.VirtualCoinPolicyLink,
                      status.FundamentalPolicyLink,
                      status.SpecifiedlTransactionPolicyLink,
                      status.LicenseLink,
                      status.ProhibitionLink,
                      status.AdvertisePolicyLink,
                      status.ShareDataPolicyLink,
                      status.SupportEntryPoint + "?player_id=1",
                      status.OfficialCorporateLink,
                      status.UseAdvertiseServiceLink,
                      status.AdvertiseMusicServiceLink};
    for (const auto& article : Get(News::GetNewsInfo())) links.push_back(article->Link);
    // The pages share the heading as their mark; an error answer without it fails, and the link is
    // printed.
    for (const std::string& link : links) EXPECT_THAT(AsText(Fetch({link}).body), HasSubstr("<h1>")) << link;

    const HttpResponse style = Fetch({service.Url() + "/pages/style.css"});
    EXPECT_THAT(AsText(style.body), HasSubstr("h1 {"));
    EXPECT_EQ(FindHeader(style.headers, "Content-Type"), "text/css");
}

TEST_F(Client, FilesAreServedAsTheyArePackedAndNoOthers) {
    const auto served = service.Settings().contentFolder / "served";
    // Although the request would accept gzip, the bytes must arrive as they are packed, with the
    // length that was declared.
    const HttpResponse catalogue = Fetch({NetworkService::Service().ExternalContentServer + "/ablist.json",
                                          {},
                                          {{"Accept-Encoding", "gzip"}}});
    EXPECT_EQ(catalogue.body, *Files::Read(served / "ab/ablist.json"));
    EXPECT_EQ(catalogue.declaredLength, std::ssize(catalogue.body));
    // The number in the address is the tutorial song's, while the packed file bears a 2.
    EXPECT_TRUE(Fetch({service.Url() + "/playables/origin/109000000_bgm.encrypt"}).body ==
                *Files::Read(served / "playables/origin/2_bgm.encrypt"));

    // %2F is a slash and %0A a line break once decoded: "/ab/..%2Fsongs/songs.json" would climb
    // out of the folder if it were decoded and then opened.
    for (const char* path : {"/", "/ab/", "/ab/none.bundle", "/songs/songs.json", "/ab/..%2Fsongs/songs.json",
                             "/ab//etc/passwd", "/ab/a%0Ab", "/pages/..%2Frules.yaml"})
        EXPECT_EQ(Fetch({service.Url() + path}).status, 404) << path;
    EXPECT_EQ(Fetch({NetworkService::Service().ServiceEntryPoint, ToBytes("{}")}).status, 400);
    // Had the line break in "/ab/a%0Ab" reached the log as it is, the rest of the path would stand
    // there as a request named "b".
    EXPECT_THAT(service.TakeRequests(), Not(Contains("b")));
}

TEST_F(Client, ARequestThatCouldGrowPastTheSizeLimitIsNotRead) {
    const std::string page = service.Url() + "/pages/about.html";
    // Each header alone is enough for the refusal: the range asks for the whole page twice, gzip
    // can unpack to more than was sent, and chunks come without a length told beforehand.
    EXPECT_EQ(Fetch({page, {}, {{"Range", "bytes=0-,0-"}}}).status, 501);
    EXPECT_EQ(Fetch({page, {}, {{"Content-Encoding", "gzip"}}}).status, 501);
    EXPECT_EQ(Fetch({page, {}, {{"Transfer-Encoding", "chunked"}}}).status, 501);
}

}  // namespace
}  // namespace Zentile::GameRequest
