#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/commands/Entries.h"
#include "server/commands/PlayRewards.h"
#include "server/master/ChartNotes.h"
#include "server/rules/Growth.h"
#include "server/rules/Inventory.h"
#include "server/rules/Unlocks.h"

namespace Server {
namespace {

constexpr int kFullScore = 1'000'000;
constexpr int kLongestSongMs = 60 * 60 * 1000;
/// A hold is judged at both ends.
constexpr std::size_t kPointsOfANote = 2;

PlayMode ModeOf(const Call& call) {
    return static_cast<PlayMode>(call.params.Int("game_mode", 0, 2));
}

int PriceOf(const Chart& chart, PlayMode mode) {
    return mode == PlayMode::Arcade ? chart.stamina : 0;
}

/// Opens a play and takes its price, unless the chart's notes are lost. Whoever never got the reply to a
/// start asks again, and gets the same play without paying twice.
Json Open(const Call& call, OpenPlay play) {
    OpenPlay& open = call.Me().openPlay;
    const bool isOpen =
        !open.id.empty() && open.chart == play.chart && open.mode == play.mode && open.room == play.room;
    if (!isOpen) {
        Require(call.TextOf(play.chart).has_value(), Refusals::kNotFound);
        Growth::PayForPlay(call.master, call.Me(), play.price, call.now);
        play.id = Secrets::NewGuid();
        open = play;
    }
    return {{"recital_id", open.id}};
}

void Close(Player& player) {
    player.openPlay = {};
    player.seat = {};
}

const Seat& SeatOf(const Call& call) {
    const Seat& seat = call.Me().seat;
    Require(seat.room == call.params.Text("room_id") && seat.song == call.ChartOfSong().song,
            Refusals::kRoomClosed);
    return seat;
}

Json StartStage(const Call& call) {
    const Chart& chart = call.ChartOfSong();
    const PlayMode mode = ModeOf(call);
    Require(Unlocks::MayPlay(call.master, call.Me(), chart, mode), Refusals::kLocked);
    call.Me().seat = {};
    return Open(call, {.chart = chart, .mode = mode, .price = PriceOf(chart, mode)});
}

/// Friends share their songs: in their room a locked chart may be played too.
Json StartMultiStage(const Call& call) {
    const Chart& chart = call.ChartOfSong();
    const Seat& seat = SeatOf(call);
    const PlayMode mode = ModeOf(call);
    const bool isShared = seat.isForFriends && mode == PlayMode::Arcade;
    Require(isShared ? Unlocks::IsOnOffer(call.master, chart)
                     : Unlocks::MayPlay(call.master, call.Me(), chart, mode),
            Refusals::kLocked);
    return Open(call, {.chart = chart, .mode = mode, .room = seat.room, .price = PriceOf(chart, mode)});
}

Json StartRandomMultiStage(const Call& call) {
    const Seat& seat = SeatOf(call);
    Require(seat.chart == call.ChartOfSong().id, Refusals::kRoomClosed);
    const MatchingBand& band = Existing(call.master.matchingBands, seat.band);
    return Open(call, {.chart = call.ChartOfSong(), .room = seat.room, .price = band.stamina});
}

Play PlayOf(const Call& call, const OpenPlay& opened) {
    const Params& params = call.params;
    return {.id = opened.id,
            .chart = opened.chart.id,
            .song = opened.chart.song,
            .basicScore = params.Int("basic_score", 0, kFullScore),
            .bonusScore = params.Int("bonus_score", 0, kFullScore),
            .rating = params.Int("rating", 0, 9),
            .combo = params.Int("combo", 0, kFullScore),
            .isClear = params.Flag("clearFlg"),
            .isFullCombo = params.Flag("fullComboFlg"),
            .playedAt = call.now};
}

/// The lane of each of the chart's notes; empty for a chart that is gone.
std::vector<int> LanesOf(const Call& call, const Chart& chart) {
    return ChartNotes::Read(call.TextOf(chart).value_or("")).value_or(ChartNotes()).lanes;
}

/// Judged points come in one form and are handed back in another, where "timing" means something else and the
/// lane and the error are told.
Json StoredJudgements(const Call& call, const Chart& chart) {
    const std::vector<int> lanes = LanesOf(call, chart);
    const std::vector<Params> points = call.params.Objects("judgements");
    Require(points.size() <= kPointsOfANote * ChartNotes::kMostNotes, Refusals::kMalformed);
    return ArrayOf(points, [&](const Params& point) -> Json {
        const int note = point.Int("note");
        const int due = point.Int("judge_point", -kLongestSongMs, kLongestSongMs);
        const int judged = point.Int("timing", -kLongestSongMs, kLongestSongMs);
        return {{"note", note},
                {"index", point.Int("index")},
                {"lane", note >= 0 && note < std::ssize(lanes) ? lanes[note] : 0},
                {"timing", due},
                {"judge", point.Int("judge")},
                {"difference", judged - due},
                {"judge_point_timing", judged}};
    });
}

Json Finish(const Call& call, const OpenPlay opened) {
    const Play play = PlayOf(call, opened);
    const Json judgements = StoredJudgements(call, opened.chart);
    Player& me = call.Me();
    Close(me);
    me.plays.push_back(play);
    me.advertBonuses.rewardablePlay = opened.mode == PlayMode::Arcade ? play.id : "";
    if (LabChart* chart = FindById(call.world.lab, play.chart)) chart->plays.push_back(call.now);
    const Json reward = RewardPlay(call, opened, play);
    call.store.Keep(Store::Shelf::Plays, play.id,
                    Json{{"judgements", judgements}, {"reward", reward}}.dump());
    return reward;
}

/// Scenes send a result until it succeeds: once it is in, it is answered as it was the first time.
Json Result(const Call& call) {
    const std::string id = call.params.Text("recital_id");
    if (FindById(call.Me().plays, id)) return RewardOf(call, id);
    const OpenPlay& opened = call.Me().openPlay;
    Require(!id.empty() && id == opened.id, Refusals::kNoOpenPlay);
    Require(call.params.Text("fumen_id") == opened.chart.id, Refusals::kMalformed);
    return Finish(call, opened);
}

/// Of a play that is not open there is nothing to give up, which is no failure.
Json Cancel(const Call& call) {
    if (call.params.Text("recital_id") == call.Me().openPlay.id) Close(call.Me());
    return {};
}

/// Whether the player has left a play open that can still be played: the author of its chart may have deleted
/// the chart, and an update the song. Such a play stays open all the same, so that its price comes back to
/// the next one.
bool HasUnfinishedPlay(const Call& call, const Player& player) {
    const OpenPlay& play = player.openPlay;
    return !play.id.empty() && FindById(call.master.songs, play.chart.song) &&
           (play.chart.IsOfficial() || FindById(call.world.lab, play.chart.id));
}

/// This command comes before the sign-in, so the device id is the proof. "continue_flg" 0 has the title ask
/// whether the play of another device may be dropped; it is 1 also when there is no play at all.
Json GetUnfinishedStage(const Call& call) {
    const Player* player = FindById(call.world.players, call.params.Text("player_id"));
    if (!player || !HasUnfinishedPlay(call, *player)) return {{"continue_flg", 1}, {"recital_id", ""}};
    if (player->deviceDigest != Secrets::Digest(call.params.Text("device_id"))) return {{"continue_flg", 0}};
    const OpenPlay& play = player->openPlay;
    Json result = ChartEntry(play.chart);
    result.update({{"continue_flg", 1}, {"recital_id", play.id}, {"game_mode", play.mode}});
    return result;
}

Json SetReview(const Call& call) {
    call.Me().wasAskedForReview = true;
    return {};
}

/// Earns what a play without merit would, and leaves no record.
Json UseSkipTicket(const Call& call) {
    const Chart& chart = call.ChartOfSong();
    Require(Unlocks::MayPlay(call.master, call.Me(), chart, PlayMode::Arcade), Refusals::kLocked);
    Growth::PayForPlay(call.master, call.Me(), chart.stamina, call.now);
    Inventory::Use(call.master, call.Me(), Ability::SkipTicket);
    return RewardPlay(call, {.chart = chart}, Play());
}

}  // namespace

Commands StageCommands() {
    return {
        {"stage.StartStage", StartStage, Access::SignedIn, Repetition::IsCarriedOut},
        {"stage.StartMultiStage", StartMultiStage, Access::SignedIn, Repetition::IsCarriedOut},
        {"stage.StartRandomMultiStage", StartRandomMultiStage, Access::SignedIn, Repetition::IsCarriedOut},
        {"stage.Result", Result, Access::SignedIn, Repetition::IsCarriedOut},
        {"stage.ResultMulti", Result, Access::SignedIn, Repetition::IsCarriedOut},
        {"stage.Cancel", Cancel},
        {"stage.GetUnfinishedStage", GetUnfinishedStage, Access::Anybody},
        {"stage.SetReview", SetReview},
        {"stage.UseSkipTicket", UseSkipTicket},
    };
}

}  // namespace Server
