/*
 * Plays a real-time match between two processes of the game and checks that both saw the same
 * result. VisitMatch starts the partner and joins the room after it, while BePartner runs inside
 * the second process; both go through GetReady and PlayMatch. The partner's log is the only
 * channel between them: one line says that it is seated, a later one carries its summary. The
 * room, the players and the result come from the shared MatchingSystem, so the steps must follow
 * the match's own order.
 */
#include "app/tour/MatchVisit.h"

#include "app/Options.h"
#include "app/tour/Partner.h"
#include "app/tour/PlayVisit.h"
#include "app/tour/SelectVisit.h"
#include "engine/base/Files.h"
#include "engine/data/Json.h"
#include "engine/task/Waits.h"
#include "matching/MatchingSystem.h"
#include "play/session/PlayByHand.h"
#include "records/songs/FumenRecords.h"
#include "scenes/multiplay/room/MatchingPlayerList.h"
#include "shared/results/match/MultiScoreBoard.h"
#include "ui/popup/Popup.h"

namespace Zentile::Tour {
namespace {

using namespace Engine;
using MatchingPlay::MultiPlayResult;
using MatchingPlay::NetworkPlayer;
using MatchingPlay::PlayerResult;

/// The match's song: the shortest that a new player has.
constexpr int kSong = 3;

/// What the partner logs for the tourist to read.
constexpr const char* kSeated = "Took a seat";
// Summary starts with this text, which lets the tourist find the line by its beginning and compare
// the whole of it.
constexpr const char* kPlayed = "Played a match:";

// Both processes build this text from their own result, so comparing two strings covers names,
// scores, marks, bonuses and the order of the records. Two players might give "Played a match: A
// 900 (top score), B 800, together 1750 and 2 bonuses".
std::string Summary(const MultiPlayResult& result) {
    std::string summary = kPlayed;
    for (const PlayerResult& record : result.Records) {
        summary +=
            fmt::format(" {} {}{}{},", record.Player.Name, record.Result.TotalScore(),
                        record.IsTopScore ? " (top score)" : "", record.IsTopCombo ? " (top combo)" : "");
    }
    return summary + fmt::format(" together {} and {} bonuses", result.TotalScore(), result.FixedBonusCount);
}

/// Waits until the condition holds. It also ends when the match is broken off, so that the failure is told at
/// once.
Task<> Until(Tourist& tourist, std::function<bool()> condition, std::string expectation) {
    co_await tourist.Until([&] { return condition() || IsOpen("Overlays/Error"); }, expectation);
    // The wait ends on either the condition or the error, so the error has to be ruled out before
    // going on.
    Expect(!IsOpen("Overlays/Error"), expectation + ", not an error");
}

/// The identifier of the other player in the room; empty until there is one.
std::string Other() {
    // The own identifier is skipped, and the first one that differs is taken, which is enough for
    // a match of two.
    for (const NetworkPlayer& member : MatchingSystem::Room().Members) {
        if (member.PlayerIdentifier != MatchingSystem::Player().PlayerIdentifier)
            return member.PlayerIdentifier;
    }
    return "";
}

/// Skips the countdown once the condition holds. On a slow machine it may run out first, which does as well.
Task<> GetReady(Tourist& tourist, std::function<bool()> condition) {
    const Ref<MatchingPlayerList> room = At<MatchingPlayerList>("Room");
    const auto isDue = [&] {
        // A hidden counter means that the countdown is over, so nothing more is asked. Otherwise
        // the member count is tested first, which keeps the condition from asking about another
        // player before one is listed.
        return !room->IsVisibleCounter() || (room->Members().size() > 1 && condition());
    };
    co_await Until(tourist, isDue, "another player in the room");
    co_await tourist.Settle();
    tourist.Shoot("match-room");
    // Asked again, because the countdown may have run out while the scene settled and the picture
    // was taken.
    if (room->IsVisibleCounter()) co_await tourist.Tap("Room/Floor/Counter/Countdown/Next");
}

Task<> PlayTogether(Tourist& tourist) {
    const Ref<SessionPlayer> session = At<SessionPlayer>("Screen/Field");
    co_await Until(tourist, [&] { return session->CurrentPosition() > 0; }, "the match to start");
    // The score board is looked up only after the match has started. The pointer is borrowed from
    // the board and is read again on every poll below, so the board has to outlive that wait.
    const IPlayProgress* other = (*At<MultiScoreBoard>("Screen/Match/Live/Board"))[Other()];
    Expect(other, "another player on the score board");
    // The partner is started with --auto and leaves its play to the judge; a session that is not
    // automatic needs the simulated hands.
    if (!session->IsAuto()) PlayByHand(*session);

    co_await Until(tourist, [&] { return other->Score() > 0; }, "the other player's score to rise");
    // Half the song's length in seconds: 90000 ms gives a wait of 45 s. The picture thus shows a
    // match well under way.
    co_await WaitSeconds(session->Sequence()->Duration().MillisecondTime() / 1000.0 / 2);
    tourist.Shoot("match-play");
}

/// Watches the match's result until the control area opens, and returns it.
Task<MultiPlayResult> WatchResult(Tourist& tourist) {
    const auto isShown = [] {
        return At<FocusHierarchyContext>("Overlays")->Contains(Scenes::FindObject("MatchResult"));
    };
    const auto isOver = [] { return IsOpen("Screen/Controls"); };
    // The result may give way to the controls before a poll sees it, so either of them ends the
    // wait.
    co_await Until(tourist, [&] { return isShown() || isOver(); }, "the match's result");
    co_await WaitSeconds(1.2);
    tourist.Shoot("match-result");
    // Checked again after the pause, since the result may have closed by itself and would then
    // offer nothing to tap.
    if (isShown()) co_await tourist.Do(Hand().Tap("MatchResult/Sheet/Window/Hint"));
    co_await Until(tourist, isOver, "the result's buttons");
    co_return MatchingSystem::TotalResult().value();
}

// The summary is logged only after the rewards are taken. VisitMatch waits for that line, so its
// partner has passed the rewards as well by then.
Task<MultiPlayResult> PlayMatch(Tourist& tourist) {
    co_await PlayTogether(tourist);
    const MultiPlayResult result = co_await WatchResult(tourist);
    co_await TakeRewards(tourist);
    Log::Info("{}", Summary(result));
    co_return result;
}

// Returns a reference into the given object, which must outlive its use. A value that is no
// object, a missing key and a member of another type all fail in the same way, naming the key.
template <class T>
const T& MemberOf(const Json& object, std::string_view key) {
    const Json* member = object.As<JsonObject>() ? object.As<JsonObject>()->Find(key) : nullptr;
    Expect(member && member->As<T>(), fmt::format("'{}' in the service's state", key));
    return *member->As<T>();
}

// Only the last play of the matching player counts, so an older play with the same score cannot
// pass for this one unless it is the last. The test for an empty list must stay ahead of the calls
// to back().
bool IsLatestPlay(const Json& state, const PlayerResult& record) {
    return std::ranges::any_of(MemberOf<JsonArray>(state, "players"), [&](const Json& player) {
        const JsonArray& plays = MemberOf<JsonArray>(player, "plays");
        return MemberOf<std::string>(player, "id") == record.Player.PlayerIdentifier && !plays.empty() &&
               MemberOf<std::int64_t>(plays.back(), "song") == kSong &&
               MemberOf<std::int64_t>(plays.back(), "basicScore") == record.Result.BaseScore;
    });
}

void ExpectStored(const MultiPlayResult& result) {
    // Only the local service keeps its state where the tour can look.
    const Result<Bytes> file = Files::Read(Options::Current().ServiceFolder() / "state.json");
    // No readable file means that there is no local state to compare, so the check is skipped, not
    // failed.
    if (!file) return;
    const Json state = Json::Parse(AsText(*file));
    for (const PlayerResult& record : result.Records)
        Expect(IsLatestPlay(state, record), "the service to have stored the play of " + record.Player.Name);
}

}  // namespace

Task<> VisitMatch(Tourist& tourist) {
    co_await OpenPlayModes(tourist, FumenRecords::GetOfficialFumen(kSong, PlayDifficulty::Advance));
    co_await tourist.Tap("Overlays/PlayMode/Window/Body/Ways/Play/Together");

    // The room's countdown begins with its first seat, so the slow start of the partner comes before that.
    const Partner partner(kSong);
    // Says reads the log forward and drops the lines before its match, so the seat must be awaited
    // before the summary.
    co_await partner.Says(kSeated);
    co_await tourist.TapInto("Overlays/Together/Window/Body/Random", ActivityScene::MultiPlay);
    // Other is called anew on each poll, as the partner's identifier may not be known when the
    // wait begins.
    co_await GetReady(tourist, [] { return At<MatchingPlayerList>("Room")->IsPrepared(Other()); });

    const MultiPlayResult result = co_await PlayMatch(tourist);
    const std::string partnersSummary = co_await partner.Says(kPlayed);
    Expect(partnersSummary == Summary(result), "the same result as its partner's: " + partnersSummary);
    ExpectStored(result);
    co_await ReturnHome(tourist);
}

// The seat is announced as soon as the room has an identifier, before the match scene is reached,
// because the tourist is waiting for that line to join. Any second member will do here, hence the
// condition that is always true.
Task<> BePartner(Tourist& tourist) {
    co_await tourist.Until([] { return !MatchingSystem::Room().Identifier.empty(); }, "a seat in a room");
    Log::Info("{}", kSeated);
    co_await tourist.Until([] { return IsIn(ActivityScene::MultiPlay); }, "the shortcut to reach its match");
    co_await GetReady(tourist, [] { return true; });
    co_await PlayMatch(tourist);
}

}  // namespace Zentile::Tour
