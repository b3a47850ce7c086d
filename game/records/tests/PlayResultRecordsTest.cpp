/*
 * Checks the player's history of plays. `Register` stores each play in a file under `Play/Result`
 * named by its session, and `Reset` asks the server for its ids, fetches only the plays that the
 * device lacks and removes those the server no longer names. Look-ups then choose among the plays
 * by chart, song or date. A restart leaves only the files, so it shows what was stored, and the
 * commands that the server received show what was transferred.
 */
#include "records/player/PlayResultRecords.h"

#include "net/account/AccountFile.h"
#include "records/local/CacheAssets.h"
#include "records/songs/FumenRecords.h"
#include "records/tests/RecordsFixture.h"

using namespace Engine;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace Zentile::Testing {
namespace {

constexpr const char* kIds = "user.GetRecitalIdList";
constexpr const char* kData = "user.GetRecitalDataList";

struct Plays : RecordsFixture {
    static bool Register(const PlayStageRecord& play) {
        return PlayResultRecords::Register(MakeRecord(play));
    }
    static std::string PathOf(int session) { return "Play/Result/" + SampleGuid(session); }
    // A record with nothing but its id is enough for the look-ups, which therefore can't depend on
    // the object being the one from the list.
    static Record<FumenSpecification> Chart(int number) {
        return MakeRecord<FumenSpecification>({SampleGuid(number)});
    }

    const Record<Music> song = MakeRecord<Music>({.Identifier = 1});
};

TEST_F(Plays, APlayComesBackWholeAfterARestart) {
    PlayStageRecord play = SamplePlay(1, 11, 0, 20);
    play.Result = PlayResult(850'000, 90'000, ScoreRank::S, true, 77, false);
    EXPECT_TRUE(Register(play));
    // The session is already taken, so the play is refused although its chart differs.
    EXPECT_FALSE(Register(SamplePlay(1, 12)));
    // The judged points follow the short fields, so those can be read without going through the
    // whole file.
    EXPECT_THAT(
        CacheAssets::Load(PathOf(1)),
        testing::StartsWith(
            R"({"recital_id":"00000000-0000-4000-8000-000000000001","fumen_id":"00000000-0000-4000-8000-000000000011",)"
            R"("music_id":1,"basic_score":850000,"bonus_score":90000,"rating":6,"clear":true,"fullcombo":false,)"
            R"("combo":77,"play_date":1767225601,"judgements":[{"note":0,)"));

    Restart();
    const Record<PlayStageRecord> stored = PlayResultRecords::Get(Chart(11));
    ASSERT_NE(stored, nullptr);
    EXPECT_EQ(stored->Session, play.Session);
    EXPECT_EQ(stored->Result, play.Result);
    EXPECT_EQ(stored->PlayDate, play.PlayDate);
    EXPECT_EQ(stored->Judgements.Get(), play.Judgements.Get());
}

TEST_F(Plays, JudgedPointsAreReadWhenFirstLookedAtAndOnlyThen) {
    ASSERT_TRUE(Register(SamplePlay(1, 11, 0, 20)) && Register(SamplePlay(2, 12, 0, 20)));
    Restart();
    const auto seen = PlayResultRecords::GetAchievement(Chart(11));
    const auto unseen = PlayResultRecords::GetAchievement(Chart(12));
    // Looking at the outline reads the points of play 1 from its file.
    EXPECT_EQ(seen->PlayOutline.size(), 20u);

    // With the files gone, the points of play 1 are still there because they were read before,
    // while those of play 2 are looked for only now and come out empty.
    fs::remove_all(FileOf("Play/Result"));
    EXPECT_EQ(PlayResultRecords::Get(Chart(11))->Judgements.size(), 20u);
    EXPECT_TRUE(unseen->PlayOutline.empty());
}

TEST_F(Plays, AFileInAnotherOrderIsReadAndADamagedOneIsFetchedAgain) {
    // The points stand before the score here, and the date is missing, but the file still counts.
    ASSERT_TRUE(CacheAssets::Save(
        PathOf(1), R"({"music_id":1,"judgements":[{"note":4}],"basic_score":999999,"recital_id":")" +
                       SampleGuid(1) + "\"}"));
    ASSERT_TRUE(Register(SamplePlay(2, 11, 0, 20)));
    // The cut falls among the judged points, so the short fields at the start are intact and only
    // the end shows the damage.
    fs::resize_file(FileOf(PathOf(2)), 1024);
    ASSERT_TRUE(CacheAssets::Save(PathOf(3), R"({"play_date":999999999999999})"));

    Restart();
    // Play 1 has no date, so it can be the latest only if the two damaged files were left out.
    ASSERT_EQ(PlayResultRecords::LatestResult()->Result.Score(), 999'999);
    EXPECT_EQ(PlayResultRecords::LatestResult()->Judgements.Get().at(0).Note, 4);
    AnswerPlays(Server(), {SamplePlay(1), SamplePlay(2, 11, 0, 20)});
    EXPECT_TRUE(Await(PlayResultRecords::Reset()));
    // Twenty points mark play 2, which has been fetched again; play 1 would come with the usual
    // three.
    EXPECT_EQ(PlayResultRecords::LatestResult()->Judgements.size(), 20u);
}

TEST_F(Plays, ARefreshTransfersAndTouchesOnlyWhatDiffers) {
    // No fresh write would set a time this far back, so finding it again proves that a file was
    // not rewritten.
    const auto longAgo = fs::file_time_type() - std::chrono::years(190);
    for (const int session : {1, 2}) {
        ASSERT_TRUE(Register(SamplePlay(session)));
        fs::last_write_time(FileOf(PathOf(session)), longAgo);
    }
    Restart();
    AnswerPlays(Server(), {SamplePlay(1), SamplePlay(2)});
    EXPECT_TRUE(Await(PlayResultRecords::Reset()));
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kIds));

    // The server has dropped play 1 and names play 3 twice. Only 3 may be requested, and only
    // once; the file of 1 goes, and that of 2 stays untouched.
    AnswerPlays(Server(), {SamplePlay(2), SamplePlay(3), SamplePlay(3)});
    EXPECT_TRUE(Await(PlayResultRecords::Reset()));
    EXPECT_EQ(Json(Server().Exchanges().back().Params()).ToText(),
              R"({"recital_id_list":[{"recital_id":")" + SampleGuid(3) + "\"}]}");
    EXPECT_THAT(CacheAssets::Get("Play/Result"), ElementsAre(SampleGuid(2), SampleGuid(3)));
    EXPECT_EQ(fs::last_write_time(FileOf(PathOf(2))), longAgo);
    // Plays 2 and 3 have the same score, and the first of them wins.
    EXPECT_EQ(PlayResultRecords::Get(song)->Session.ToString(), SampleGuid(2));
    EXPECT_EQ(PlayResultRecords::LatestResult()->Judgements.Get(), SamplePlay(3).Judgements.Get());
}

TEST_F(Plays, APlayWithoutItsDateIsFetchedAgain) {
    PlayStageRecord undated = SamplePlay(2);
    // Second 0 stands for a missing date, so the refresh doesn't count this play as present. The
    // restart below checks that the file was replaced too.
    undated.PlayDate = DateTime::FromUnixSeconds(0);
    ASSERT_TRUE(Register(SamplePlay(1)) && Register(undated));
    AnswerPlays(Server(), {SamplePlay(1), SamplePlay(2)});
    EXPECT_TRUE(Await(PlayResultRecords::Reset()));
    EXPECT_EQ(PlayResultRecords::LatestResult()->PlayDate, SamplePlay(2).PlayDate);
    Restart();
    EXPECT_EQ(PlayResultRecords::LatestResult()->PlayDate, SamplePlay(2).PlayDate);
}

TEST_F(Plays, ALongHistoryComesInSeveralRequestsAndAFailureLosesNoneOfThem) {
    std::vector<PlayStageRecord> history;
    for (int session = 1; session <= 8; ++session) history.push_back(SamplePlay(session));
    AnswerPlays(Server(), history);
    const Task<bool> refresh = PlayResultRecords::Reset();
    // The first exchange is the list of ids and the second the first batch of plays, so the
    // refusal hits the second batch.
    App().StepUntil([&] { return Server().Exchanges().size() == 2; });
    Server().Refuse(kData, 500);
    EXPECT_FALSE(Await(refresh));
    // The first batch brought five of the eight plays, and they stay although the refresh failed.
    // The next one needs a single request for the other three.
    EXPECT_EQ(CacheAssets::Get("Play/Result").size(), 5u);

    Server().TakeCommands();
    AnswerPlays(Server(), history);
    EXPECT_TRUE(Await(PlayResultRecords::Reset()));
    EXPECT_THAT(Server().TakeCommands(), ElementsAre(kIds, kData));
    EXPECT_EQ(CacheAssets::Get("Play/Result").size(), 8u);
}

TEST_F(Plays, AServerThatNamesNoPlaysLeavesThePlayersOwnButNotThoseOfAnother) {
    ASSERT_TRUE(Register(SamplePlay(1)));
    const auto takeOver = [](const char* player) { Net::AccountFile::Reset(player, "K", "D").OrThrow(); };
    Server().Answer(kIds, "{}");
    // The order matters: the first pass, with the account unchanged, must keep the play so that
    // the second has something to remove once the account belongs to another player.
    for (const bool isNewPlayer : {false, true}) {
        if (isNewPlayer) takeOver("other");
        EXPECT_TRUE(Await(PlayResultRecords::Reset()));
        EXPECT_EQ(PlayResultRecords::LatestResult() == nullptr, isNewPlayer);
        EXPECT_EQ(CacheAssets::Get("Play/Result").empty(), isNewPlayer);
    }
}

TEST_F(Plays, AnAchievementTakesScoreAndOutlineFromTheBestPlayAndTheRestFromAny) {
    // This play totals 700,000 and has the combo of 90, the clear and the full combo. The next
    // totals 650,000 + 100,000 = 750,000 with neither clear nor full combo. Play 3 ties with it,
    // and play 4 is on another chart of the same song.
    PlayStageRecord careful = SamplePlay(1, 11, 0, 1);
    careful.Result = PlayResult(700'000, 0, ScoreRank::C, true, 90, true);
    PlayStageRecord best = SamplePlay(2, 11, 0, 2);
    best.Result = PlayResult(650'000, 100'000, ScoreRank::A, false, 40, false);
    for (const auto& play : {careful, best, SamplePlay(3, 11, 750'000), SamplePlay(4, 77, 990'000)})
        ASSERT_TRUE(Register(play));
    // Finding a chart by song and difficulty needs the chart list; the look-up by chart does not.
    ASSERT_TRUE(Await(FumenRecords::Reset()));

    EXPECT_EQ(PlayResultRecords::Get(Chart(11))->Session, best.Session) << "the first of equals";
    EXPECT_EQ(PlayResultRecords::Get(song)->Result.Score(), 990'000);
    for (const auto& found : {PlayResultRecords::GetAchievement(Chart(11)),
                              PlayResultRecords::GetAchievement(song, PlayDifficulty::Basic)}) {
        ASSERT_TRUE(found);
        // Score, rating and the outline of two points come from play 2, the combo of 90 from play
        // 1.
        EXPECT_EQ(
            std::tuple(found->BestScore, found->BestRating, found->BestCombo, found->PlayOutline.size()),
            std::tuple(750'000, ScoreRank::A, 90, 2u));
        EXPECT_TRUE(found->IsCleared && found->IsAchievedFullCombo);
    }
    // Without a play there is no achievement at all, not one filled with zeros.
    EXPECT_FALSE(PlayResultRecords::GetAchievement(song, PlayDifficulty::Advance));
    EXPECT_FALSE(PlayResultRecords::GetAchievement(Record<FumenSpecification>()));
    EXPECT_EQ(PlayResultRecords::Get(Music::Default()), nullptr);
}

}  // namespace
}  // namespace Zentile::Testing
