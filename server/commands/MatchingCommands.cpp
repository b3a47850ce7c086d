/*
 * Brings players together in rooms, by friend, by song, or by band of levels. There is no list of
 * rooms: a room exists through the seats of the players in it. The joining commands search other
 * players' seats for an open room that fits; the random ones open a new room when there is none,
 * while joining a friend fails. Take then writes the seat to the caller and tells the game where
 * to connect.
 */
#include "server/Secrets.h"
#include "server/commands/Commands.h"
#include "server/rules/Rooms.h"
#include "server/rules/Unlocks.h"

namespace Server {
namespace {

/// A seat in the open room of the first other player who fits.
template <class Fits>
std::optional<Seat> SeatBeside(const Call& call, Fits fits) {
    // The caller is among the players searched, so the old seat is cleared first; otherwise one's
    // own room could be found. It stays cleared if nothing fits.
    call.Me().seat = {};
    for (const Player& other : call.world.players) {
        if (fits(other) && Rooms::IsOpen(call.master, call.site, call.world, other, call.now))
            return other.seat;
    }
    return std::nullopt;
}

Seat InNewRoom(const Call& call, Seat seat) {
    seat.room = Secrets::NewGuid();
    seat.roomOpenedAt = call.now;
    return seat;
}

// The seat is taken over whole, with the room's opening time and kind, so later callers can find
// the room through a guest as well as through its host.
Json Take(const Call& call, const Seat& seat) {
    call.Me().seat = seat;
    return {{"container_address", call.site.HubAddress()},
            {"container_port", 0},
            {"elb_url", ""},
            {"room_id", seat.room},
            {"music_id", seat.song},
            {"fumen_id", seat.chart}};
}

/// The room's guests may play the song without having it, so its host must have it.
Json CreateFriendRoom(const Call& call) {
    const int song = call.ChartOfSong().song;
    Require(Unlocks::HasSong(call.master, call.Me(), song), Refusals::kLocked);
    return Take(call, InNewRoom(call, {.song = song, .isForFriends = true}));
}

Json JoinFriendRoom(const Call& call) {
    const std::string room = call.params.Text("room_id");
    const std::optional<Seat> seat = SeatBeside(call, [&](const Player& other) {
        // Knowing the room's id isn't enough: a friend of the caller must be sitting in it.
        return other.seat.isForFriends && other.seat.room == room && FindById(call.Me().friends, other.id);
    });
    Require(seat && seat->song == call.params.Int("music_id"), Refusals::kRoomClosed);
    return Take(call, *seat);
}

Json JoinRandomRoom(const Call& call) {
    const int song = Existing(call.master.songs, call.params.Int("music_id")).id;
    const std::optional<Seat> seat = SeatBeside(call, [&](const Player& other) {
        // Rooms for a band also have a song. The test for band 0 keeps them out of the search by
        // song.
        return !other.seat.isForFriends && other.seat.band == 0 && other.seat.song == song;
    });
    // The argument of value_or is evaluated in any case; when a seat was found, the new room is
    // simply dropped.
    return Take(call, seat.value_or(InNewRoom(call, {.song = song})));
}

Seat DrawChart(const Master& master, const MatchingBand& band) {
    std::vector<Seat> choices;
    for (const Chart& chart : master.charts) {
        // Both limits belong to the band: one from 50 to 70 takes charts at 50 and at 70.
        if (Unlocks::IsOnOffer(master, chart) && band.lowestLevel <= chart.level &&
            chart.level <= band.highestLevel)
            choices.push_back({.song = chart.song, .band = band.id, .chart = chart.id});
    }
    // Without a choice there would be no valid index to draw.
    Require(!choices.empty(), Refusals::kNotOffered);
    return choices[Secrets::RandomBelow(choices.size())];
}

Json JoinMusicRandomRoom(const Call& call) {
    const MatchingBand& band = Existing(call.master.matchingBands, call.params.Int("music_type"));
    // Whoever joins gets the chart drawn when the room was opened, since it is part of the seat.
    const auto seat = SeatBeside(call, [&](const Player& other) { return other.seat.band == band.id; });
    return Take(call, seat.value_or(InNewRoom(call, DrawChart(call.master, band))));
}

Json GetRandomMatchingInfo(const Call& call) {
    return {{"random_matching_info", ArrayOf(call.master.matchingBands, [](const MatchingBand& band) -> Json {
                 return {{"random_matching_id", band.id},
                         {"random_matching_contents", band.title},
                         {"use_stamina", band.stamina}};
             })}};
}

}  // namespace

Commands MatchingCommands() {
    return {
        {"matching.CreateFriendRoom", CreateFriendRoom},
        {"matching.JoinFriendRoom", JoinFriendRoom},
        {"matching.JoinRandomRoom", JoinRandomRoom},
        {"matching.JoinMusicRandomRoom", JoinMusicRandomRoom},
        {"matching.GetRandomMatchingInfo", GetRandomMatchingInfo},
    };
}

}  // namespace Server
