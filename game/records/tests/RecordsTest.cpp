/*
 * Puts the caches of server data through the same trials: a table pairs commands with the refresh
 * that sends them and a measure of what the cache holds, and the tests walk it with good, bad,
 * silent and late replies. A good reply goes to memory and, for several caches, to a mirror file
 * from which a restarted game fills them before any request. A rejected reply has to leave both as
 * they were.
 */
#include "records/Records.h"

#include "engine/base/Files.h"
#include "engine/task/Waits.h"
#include "net/NetworkResponseException.h"
#include "records/community/FestivalRecords.h"
#include "records/community/FriendRecords.h"
#include "records/community/NotificationRecords.h"
#include "records/local/CacheAssets.h"
#include "records/player/LoginBonusRecords.h"
#include "records/player/MissionRecords.h"
#include "records/player/PlayConfigProperty.h"
#include "records/player/PlayResultRecords.h"
#include "records/player/PlayerLevelRecords.h"
#include "records/player/PlayerProperty.h"
#include "records/player/PresentRecords.h"
#include "records/player/TutorialProgress.h"
#include "records/songs/AlbumGroupRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MarkerAssets.h"
#include "records/songs/MusicRecords.h"
#include "records/store/ExchangeRecords.h"
#include "records/store/GachaRecords.h"
#include "records/store/ItemAttributeRecords.h"
#include "records/store/MusicPackRecords.h"
#include "records/store/PurchasedPackRecords.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace Zentile::Testing {
namespace {

using Net::Testing::ScriptedServer;

// One row is one command, not one cache: a refresh that sends several commands may have several
// rows, so that one reply can be spoiled while the others stay good.
struct Cache {
    const char* command;
    Task<bool> (*reset)();
    /// How much the cache holds, which is not 0 once it has the sample's data.
    std::function<std::size_t()> held;
    /// What a success does in which the service says nothing.
    enum class Silence { IsRefused, Empties, KeepsAll } silence = Silence::IsRefused;
};

using enum Cache::Silence;

// Rows without a last entry refuse a silent reply. What is held need not be a count, as the tests
// just compare it with 0 and with its earlier value; a pointer test gives 1. The mission and
// festival rows rely on their own refreshes, since ResetAll does not send those commands.
const Cache kCaches[] = {
    {"item.GetItemInfo", ItemAttributeRecords::Reset, [] { return ItemAttributeRecords::Items().size(); }},
    {"user.GetMarker", MarkerAssets::Reset, [] { return MarkerAssets::Markers().size(); }},
    {"music.GetMusicInfo", MusicRecords::Reset, [] { return MusicRecords::Musics().size(); }},
    {"music.GetFumenInfo", FumenRecords::Reset, [] { return FumenRecords::GetEditSource(1) != nullptr; }},
    {"lab.GetMyList", FumenRecords::Reload,
     [] { return FumenRecords::MyList() ? FumenRecords::MyList()->size() : 0; }, Empties},
    {"level.GetMsLevelInfo", PlayerLevelRecords::Reset, [] { return PlayerLevelRecords::Get(1); }},
    {"user.GetRecitalIdList", PlayResultRecords::Reset,
     [] { return PlayResultRecords::LatestResult() != nullptr; }, KeepsAll},
    {"present.GetPresentBoxStatus", PresentRecords::Reset, [] { return PresentRecords::Presents().size(); },
     Empties},
    {"news.GetNewsInfo", NotificationRecords::Reset,
     [] { return NotificationRecords::Notifications().size(); }, Empties},
    {"tutorial.GetStep", TutorialProgress::Reset, TutorialProgress::Progress, KeepsAll},
    {"gacha.GachaList", GachaRecords::Reset, [] { return GachaRecords::Products().size(); }, Empties},
    {"user.GetLoginBonusInfo", LoginBonusRecords::Reset, [] { return LoginBonusRecords::Get(1) != nullptr; },
     Empties},
    {"user.GetFriendList", FriendRecords::Reset, [] { return FriendRecords::Friends().size(); }, Empties},
    {"item.GetExchangeInfo", ExchangeRecords::Reset, [] { return ExchangeRecords::ExchangePacks().size(); },
     Empties},
    {"music.GetHeadlineList", AlbumGroupRecords::Reset,
     [] { return AlbumGroupRecords::AlbumGroups().size(); }, Empties},
    {"music.GetPackInfo", MusicPackRecords::Reset, [] { return MusicPackRecords::Packs().size(); }, Empties},
    {"billing.GetPurchasedPackList", PurchasedPackRecords::Reset,
     [] { return PurchasedPackRecords::Packs() ? PurchasedPackRecords::Packs()->size() : 0; }, Empties},
    {"user.GetPlayTiming", PlayConfigProperty::Reset, PlayConfigProperty::InitialJudgeOffsetLevel, Empties},
    {"user.GetSettings", PlayConfigProperty::Reset, PlayConfigProperty::Marker},
    {"user.GetMatchingSettings", PlayConfigProperty::Reset, PlayConfigProperty::IsDisclosuredAccount},
    {"user.GetSelfProfile", PlayerProperty::Reset, PlayerProperty::Level},
    {"mission.GetMissionInfo", MissionRecords::Reset, [] { return MissionRecords::Missions().size(); },
     Empties},
    {"festival.GetFestivalList", FestivalRecords::Reset, [] { return FestivalRecords::Contents().size(); },
     Empties},
    {"festival.FumenCreateGetDetails", FestivalRecords::Reset,
     [] { return FestivalRecords::Contents().size(); }, Empties},
};

struct AllCaches : RecordsFixture {
    // Keeps contents by path, so that comparing two maps shows a file that was added, removed or
    // changed.
    std::map<std::filesystem::path, Bytes> StoredFiles() {
        std::map<std::filesystem::path, Bytes> files;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(FileOf(""))) {
            if (entry.is_regular_file()) files[entry] = *Files::Read(entry);
        }
        return files;
    }
};

TEST_F(AllCaches, AreRefreshedInTheTitlesOrderUpToTheFirstFailure) {
    EXPECT_TRUE(Await(Records::ResetAll()));
    // TakeCommands hands over the list and starts it anew, which lets the second half expect two
    // commands and no more.
    EXPECT_THAT(Server().TakeCommands(), ElementsAreArray({"item.GetItemInfo",
                                                           "user.GetMarker",
                                                           "music.GetMusicInfo",
                                                           "music.GetFumenInfo",
                                                           "lab.GetMyList",
                                                           "level.GetMsLevelInfo",
                                                           "user.GetRecitalIdList",
                                                           "user.GetRecitalDataList",
                                                           "present.GetPresentBoxStatus",
                                                           "news.GetNewsInfo",
                                                           "tutorial.GetStep",
                                                           "gacha.GachaList",
                                                           "user.GetLoginBonusInfo",
                                                           "user.GetFriendList",
                                                           "item.GetExchangeInfo",
                                                           "music.GetMusicPlayerInfo",
                                                           "music.GetHeadlineList",
                                                           "matching.GetRandomMatchingInfo",
                                                           "music.GetMusicResourceCatalog",
                                                           "music.GetPackInfo",
                                                           "billing.GetPurchasedPackList",
                                                           "user.GetPlayTiming",
                                                           "user.GetSettings",
                                                           "user.GetMatchingSettings",
                                                           "user.GetSelfProfile"}));
    // Compares pointers: the friend's song is the very record that the song cache holds.
    EXPECT_EQ(FriendRecords::Friends().at(0)->PlayingMusic(), MusicRecords::Musics().at(0));

    // The refusal comes second, so the first cache is refreshed and the songs are not asked for.
    Server().Refuse("user.GetMarker", 500);
    EXPECT_FALSE(Await(Records::ResetAll()));
    EXPECT_THAT(Server().TakeCommands(), ElementsAre("item.GetItemInfo", "user.GetMarker"));
}

TEST_F(AllCaches, NoBadReplyChangesACacheOrItsFile) {
    // Starts from a full success, so the lost connection is the one thing wrong with it; the next
    // reply likewise lacks just its last byte.
    HttpResponse cut = ScriptedServer::Success();
    cut.failure = {HttpFailure::Stage::Read, HttpFailure::Cause::ConnectionLost};
    HttpResponse garbled = ScriptedServer::Success();
    garbled.body.pop_back();
    // They fail at different points: the transfer, the body, the HTTP status, a missing body, a
    // page of HTML, the result code inside a readable reply, and a list whose element is a number.
    const HttpResponse badReplies[] = {
        cut,
        garbled,
        {.status = 503},
        {.status = 200},
        {.status = 200, .headers = {{"Content-Type", "text/html"}}, .body = ToBytes("<html>")},
        ScriptedServer::Enciphered(R"({"resultCode": 500, "result": {}})"),
        ScriptedServer::Success("[1]"),
    };
    // No result, an empty list and an empty object count as the service saying nothing. An empty
    // list is therefore silence, while the [1] above is an error.
    const HttpResponse silentReplies[] = {ScriptedServer::Enciphered(R"({"resultCode": 200})"),
                                          ScriptedServer::Success("[]"), ScriptedServer::Success("{}")};

    for (const Cache& cache : kCaches) {
        SCOPED_TRACE(cache.command);
        // The row before has left its command with a spoiled or silent reply, so the good ones are
        // set again.
        AnswerAllRefreshes(Server());
        ASSERT_TRUE(Await(cache.reset()));
        const std::size_t held = cache.held();
        const auto files = StoredFiles();
        // Without data to lose, the comparisons below would prove nothing.
        ASSERT_NE(held, 0u);

        const auto refreshes = [&](const HttpResponse& reply) {
            // Replaces the reply to this one command; others that the same refresh sends are still
            // answered well.
            Server().Script(cache.command, reply);
            const Task<bool> refresh = cache.reset();
            App().StepUntil([&] { return !refresh.IsPending(); }, 0.5);
            // Result also passes on an exception, which the check for code 401 relies on.
            return refresh.Result();
        };
        for (const HttpResponse& reply : badReplies) EXPECT_FALSE(refreshes(reply)) << &reply - badReplies;
        // For caches that a silent reply empties, this check has to wait until the old contents
        // have been compared. The others keep their data either way and differ in the outcome:
        // KeepsAll reports success, IsRefused failure.
        if (cache.silence != Empties) {
            for (const HttpResponse& reply : silentReplies)
                EXPECT_EQ(refreshes(reply), cache.silence == KeepsAll) << &reply - silentReplies;
        }
        EXPECT_THROW(refreshes(ScriptedServer::Enciphered(R"({"resultCode": 401})")),
                     Net::NoPermissionConnectionException);

        EXPECT_EQ(cache.held(), held);
        EXPECT_EQ(StoredFiles(), files);

        if (cache.silence != Empties) continue;
        // Emptying is tried last because it destroys what the checks above compare.
        EXPECT_TRUE(refreshes(silentReplies[0]));
        EXPECT_EQ(cache.held(), 0u);
    }
}

TEST_F(AllCaches, ASilentServerOrOneBadRecordLeavesTheSongs) {
    ASSERT_TRUE(Await(MusicRecords::Reset()));
    // The end date of song 9 lies out of range. The refresh throws and takes neither song, not
    // even 8, as the list at the end still shows 1, 2 and 3.
    Server().Answer("music.GetMusicInfo", R"({"music_info": {"music_info_list": [
        {"music_id": 8, "bpm": [1], "genre": []}, {"music_id": 9, "bpm": [1], "genre": [], "end_date": 999999999999}]}})");
    EXPECT_THROW(Await(MusicRecords::Reset()), OutOfRangeError);

    Server().Hold();
    const Task<bool> refresh = MusicRecords::Reset();
    // With the server silent, the refresh must give up by itself within 125 seconds and report
    // false.
    for (int second = 0; second < 125; ++second) App().Step(1);
    EXPECT_FALSE(refresh.Result());
    EXPECT_THAT(IdsOf(MusicRecords::Musics()), ElementsAre(1, 2, 3));
}

TEST_F(AllCaches, TheMirrorFilesHaveTheirFormAndFillTheCachesWithoutAServer) {
    ASSERT_TRUE(Await(Records::ResetAll()));
    // Fragments, not whole files. A comma at either end shows that the record has a neighbour on
    // that side, and the order of the keys is part of what is compared.
    const std::pair<const char*, const char*> files[] = {
        {"Data/ItemList",
         R"([{"item_id":5,"name":"水","comment":"c","ability":200,"value":10,"accessibility":1,"icon_path":"i"},)"},
        {"Data/Level", "[100,200,300]"},
        {"Play/MusicList",
         R"([{"music_id":1,"title":"夜明け","title_kana":"よあけ","artist":"a","artist_kana":"ak","bpm":[120,180],)"
         R"("bsc_release":1,"adv_release":2,"ext_release":3,"genre":[3,7],"music_release":1,"edit_release":3,)"
         R"("edit_pack_release":0,"music_disable":0,"copyright":"c","big_jacket":"bj","small_jacket":"sj",)"
         R"("disp_title":"dt","disp_artist":"da","preview_sound":"ps","sound":"s","streaming_kind":1,)"
         R"("play_capability":2,"disp_plimvaro":1,"playable_date":4,"start_date":5,"end_date":6},)"},
        {"Play/FumenList",
         R"(,{"fumen_id":"00000000-0000-4000-8000-000000000011","player_id":"p","player_name":"n","music_id":1,)"
         R"("comment":"c","level":95,"kind":1,"long_flag":true,"quatable":false,"use_stamina":4,"title":"t",)"
         R"("sort":6,"seq_kind":2},)"},
        {"Play/MarkerList",
         R"(0048_banner.png","accessibility":1,"visibility":0,"priority":3,"start_date":4,"end_date":5}],)"
         R"("hold_markers":[{"marker_id":2,"title":"hold","comment":"","accessibility":0,)"},
    };
    for (const auto& [path, part] : files) EXPECT_THAT(CacheAssets::Load(path), testing::HasSubstr(part));

    // Unlike RestartOnline, this sets up no replies. The values below must come from the files,
    // and the empty list of exchanges at the end proves that nothing was requested.
    Restart();
    EXPECT_THAT(IdsOf(ItemAttributeRecords::Get(ItemAbility::Recovery)), ElementsAre(5, 6));
    EXPECT_THAT(IdsOf(MusicRecords::PlayableMusics()), ElementsAre(1));
    EXPECT_EQ(MusicRecords::Get(2)->Bpm, (RangeValue{90, 90}));
    // Stored as 95, read as 9.5.
    EXPECT_EQ(FumenRecords::GetOfficialFumen(1, PlayDifficulty::Basic)->Level, Fraction(95, 10));
    EXPECT_EQ(PlayerLevelRecords::Get(3), 300);
    EXPECT_EQ(MarkerAssets::GetMarker(9)->Identifier, 9);
    EXPECT_EQ(MarkerAssets::GetMarker(1234)->Accessibility, Accessibility::Playable);
    EXPECT_EQ(MarkerAssets::DefaultHoldMarker()->Title, "hold");
    EXPECT_TRUE(Server().Exchanges().empty());
}

TEST_F(AllCaches, ADamagedMirrorFileCountsAsAbsent) {
    // Text cut short, a number in place of a list, and a list whose second record repeats
    // identifier 1 and has an empty bpm. Damage in one record discards the whole file, so nothing
    // of the list is kept.
    for (const char* damage : {"[{\"music_id\": 1", "7", R"([{"item_id": 1}, {"item_id": 1, "bpm": []}])"}) {
        for (const char* path : {"Data/ItemList", "Play/MusicList", "Play/MarkerList", "Play/Config"})
            ASSERT_TRUE(CacheAssets::Save(path, damage));
        Restart();
        EXPECT_TRUE(ItemAttributeRecords::Items().empty() && MusicRecords::Musics().empty()) << damage;
        EXPECT_EQ(MarkerAssets::GetMarker(48), nullptr);
        // This is the value without a usable file; the sample's options would give visible.
        EXPECT_EQ(PlayConfigProperty::JudgeErrorsVisibility(), Visibility::Invisible);
    }
}

TEST_F(AllCaches, OnlyTheSkinsReportAMirrorThatCannotBeWritten) {
    BlockWrites("Play/MarkerList");
    BlockWrites("Play/MusicList");
    // The refresh reports failure although memory already holds the two new markers. For the songs
    // the lost file goes unreported.
    EXPECT_FALSE(Await(MarkerAssets::Reset()));
    EXPECT_EQ(MarkerAssets::Markers().size(), 2u);
    EXPECT_TRUE(Await(MusicRecords::Reset()));
}

/// A scene's handler: refreshes a cache, and would then go on with the scene.
struct Refresher : Component {
    // goneOn belongs to the caller and must live until this task ends. After the reply the handler
    // touches its own object, so it must not be resumed once that object is destroyed with its
    // scene.
    Task<> Run(Task<bool> (*reset)(), int* goneOn) {
        const bool refreshed = co_await reset();
        GetObject().SetName(refreshed ? "Refreshed" : "Failed");
        co_await NextFrame();
        ++*goneOn;
    }
};

TEST_F(AllCaches, ARefreshOutlivesTheSceneThatAwaitsIt) {
    int published = 0;
    int goneOn = 0;
    GachaRecords::OnChangeRecords().Subscribe(Process(), [&] { ++published; });
    const auto beginInASceneThatEnds = [&](Task<bool> (*reset)()) {
        Task<> handler;
        {
            Refresher& scene = Object::Create("Flow").Add<Refresher>();
            const Home::Scope scope(scene.TaskHome());
            // This subscription belongs to the scene and must fall silent with it, whereas the one
            // held by the process still hears the news.
            GachaRecords::OnChangeRecords().Subscribe(scene, [&] { ++goneOn; });
            // Held before the request goes out, so the reply cannot arrive until the next scene is
            // loaded.
            Server().Hold();
            handler = scene.Run(reset, &goneOn);
        }
        App().Step();
        App().LoadScene("- name: Next");
        App().Step();
        Server().Release();
        App().StepUntil([&] { return !handler.IsPending(); });
    };

    for (const Cache& cache : kCaches) {
        beginInASceneThatEnds(cache.reset);
        EXPECT_NE(cache.held(), 0u) << cache.command;
    }
    // One row of the table refreshes the gacha list, hence one publication. Had a handler or a
    // scene's subscription run on, goneOn would not be 0.
    EXPECT_EQ(published, 1);
    EXPECT_EQ(goneOn, 0);

    // With no scene left to catch it, the refusal's message must still reach the application's
    // errors.
    Server().AnswerWhole("gacha.GachaList",
                         R"({"resultCode": 503, "errorCode": "MNT-101", "errorMessage": "点検中"})");
    beginInASceneThatEnds(GachaRecords::Reset);
    EXPECT_THAT(App().TakeErrors(), ElementsAre(testing::HasSubstr("点検中")));
}

}  // namespace
}  // namespace Zentile::Testing
