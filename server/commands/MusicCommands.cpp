/*
 * Describes the songs, charts, albums and headlines of the game data, and where their sound is
 * fetched. Most replies are plain copies of `call.master`, while `GetMusicInfo` adds what the
 * calling player has won or bought. `CheckMusicPlayerStatus` is the one handler here that changes
 * the player: it may use up a ticket to extend their time. The catalog gives the size and hash of
 * the same two audio files that `GetMusicURLNew` gives the address of.
 */
#include "server/commands/Commands.h"
#include "server/rules/Inventory.h"
#include "server/rules/Unlocks.h"

namespace Server {
namespace {

/// How the player has a chart, as bits: 1 when it was won in the lottery, 2 when it was bought.
int ReleaseOf(const Call& call, const Song& song, ChartKind difficulty) {
    // The shift binds tighter than the `|`, so a chart both won and bought gives 1 | 2 = 3. A win
    // counts for one difficulty, but a purchase covers the song, so bit 2 is the same for its
    // three charts.
    return Bit(Unlocks::HasWon(call.Me(), song.id, difficulty)) |
           Bit(Unlocks::HasBought(call.master, call.Me(), song.id)) << 1;
}

/// When the player last got anything of the song; a song that was always theirs has its own date.
Seconds AcquiredAt(const Call& call, const Song& song) {
    // Starting from the song's own date means the result is never earlier than that. With a song
    // date of 100, a chart won at 300 and a pack dated 200, the answer is 300.
    Seconds latest = song.date;
    for (const ChartKind kind : kDifficulties)
        latest = std::max(latest, ValueIn(call.Me().wonCharts, OfficialChartId(song.id, kind)));
    // A song may be in several packs, so the search does not stop at the first one that holds it.
    for (const Pack& pack : call.master.packs) {
        if (Contains(pack.songs, song.id)) latest = std::max(latest, ValueIn(call.Me().packDates, pack.id));
    }
    return latest;
}

// The player's part of a song's entry. A win in any difficulty opens "edit_release", a purchase
// opens "edit_pack_release", and either one opens "music_release". A song that was only bought
// gives "music_release" 1, "edit_release" 0, "edit_pack_release" 3 and 2 for each difficulty.
Json AccessTo(const Call& call, const Song& song) {
    constexpr int kEditable = 3;
    const bool isWon = Unlocks::HasWonAny(call.Me(), song.id);
    const bool isBought = Unlocks::HasBought(call.master, call.Me(), song.id);
    return {{"music_release", Bit(isWon || isBought)},
            {"edit_release", isWon ? kEditable : 0},
            {"edit_pack_release", isBought ? kEditable : 0},
            {"bsc_release", ReleaseOf(call, song, ChartKind::Basic)},
            {"adv_release", ReleaseOf(call, song, ChartKind::Advance)},
            {"ext_release", ReleaseOf(call, song, ChartKind::Extreme)},
            {"playable_date", AcquiredAt(call, song)}};
}

// The part of a song's entry that is the same for whoever asks. A hidden song is still listed, but
// with "music_disable" 1 and "play_capability" 0. Title, artist and jacket go out under two keys
// with one value.
Json EntryOf(const Song& song) {
    constexpr int kInBothModes = 3, kStreaming = 1;
    return {{"music_id", song.id},
            {"title", song.title},
            {"title_kana", song.reading},
            {"disp_title", song.title},
            {"artist", song.artist},
            {"artist_kana", song.artistReading},
            {"disp_artist", song.artist},
            {"genre", Json::array({song.genre})},
            {"bpm", Json::array({song.slowestBpm, song.fastestBpm})},
            {"music_disable", Bit(song.isHidden)},
            {"play_capability", song.isHidden ? 0 : kInBothModes},
            {"start_date", song.date},
            {"end_date", kNever},
            {"copyright", ""},
            {"big_jacket", song.jacket},
            {"small_jacket", song.jacket},
            {"jacket_disable", 0},
            {"sound", song.full.name},
            {"preview_sound", song.preview.name},
            {"streaming_kind", kStreaming},
            {"disp_plimvaro", Bit(song.isLinked)}};
}

Json GetMusicInfo(const Call& call) {
    const Json songs = ArrayOf(call.master.songs, [&](const Song& song) {
        Json entry = EntryOf(song);
        // `update` overwrites keys that exist already. The two parts share none, and a key added
        // to both would take its value from `AccessTo`.
        entry.update(AccessTo(call, song));
        return entry;
    });
    return {{"music_info", {{"music_info_list", songs}}}};
}

// Lists the charts of the game data without their notes, which `GetOfficialFumenData` hands out
// one chart at a time. The chart's kind is sent twice, the second time as its sorting key.
Json GetFumenInfo(const Call& call) {
    const Json charts = ArrayOf(call.master.charts, [](const Chart& chart) -> Json {
        return {
            {"fumen_id", chart.id},      {"music_id", chart.song},          {"level", chart.level},
            {"kind", chart.kind},        {"long_flag", chart.hasHolds},     {"quatable", chart.isQuotable},
            {"player_id", chart.author}, {"player_name", chart.authorName}, {"title", chart.title},
            {"comment", chart.comment},  {"use_stamina", chart.stamina},    {"sort", chart.kind},
            {"seq_kind", chart.pattern}};
    });
    return {{"fumen_info", {{"fumen_info_list", charts}}}};
}

Json GetOfficialFumenData(const Call& call) {
    // The id is looked up among the charts first, so `at` is reached only with a known one. It
    // relies on `chartTexts` holding a text for each of those charts.
    const Chart& chart = Existing(call.master.charts, call.params.Text("fumen_id"));
    return {{"official_fumen_data", call.master.chartTexts.at(chart.id)}};
}

Json GetEditSourceInfo(const Call& call) {
    const Json sources = ArrayOf(call.master.charts, [](const Chart& chart) -> Json {
        // Only charts of the kind `EditBase` get an entry; for the others the writer returns null.
        if (chart.kind != ChartKind::EditBase) return {};
        return {{"fumen_id", chart.id}, {"music_id", chart.song}, {"kind", chart.kind}};
    });
    return {{"edit_source_info", {{"edit_source_info_list", sources}}}};
}

/// A track's sound is an asset of a bundle; content/bundles/Tracks lists them.
Json TrackOf(const Song& song) {
    return {{"music_id", song.id},
            {"music_title", song.title},
            {"music_title_kana", song.reading},
            {"disp_music_title", song.title},
            {"artist", song.artist},
            {"artist_kana", song.artistReading},
            {"disp_artist", song.artist},
            {"sound", fmt::format("Tracks/{}.ogg.bytes", song.id)},
            {"genre", song.genre}};
}

/// The music player's albums are the open ones of the lottery.
Json GetMusicPlayerInfo(const Call& call) {
    // Albums hold song ids only, so each track is looked up in the song list. An id in an open
    // album must therefore exist there.
    const auto writeTrack = [&](int song) { return TrackOf(Existing(call.master.songs, song)); };
    const Json albums = ArrayOf(call.master.lotteries, [&](const Lottery& album) -> Json {
        if (!album.isOpen) return {};
        return {{"album_id", album.id},
                {"album_title", album.name},
                {"album_title_kana", album.reading},
                {"disp_album_title", album.name},
                {"big_jacket", album.art},
                {"small_jacket", album.art},
                {"music_list", ArrayOf(album.songs, writeTrack)}};
    });
    return {{"music_player_info", {{"music_player_info_list", albums}}}};
}

/// A ticket is used up when the player comes after their time has run out.
Json CheckMusicPlayerStatus(const Call& call) {
    // This is a reference into the player, so the assignment below is what stores the new end of
    // the time.
    Seconds& until = call.Me().musicPlayerUntil;
    const Item* ticket = Inventory::FindHeld(call.master, call.Me(), Ability::MusicPlayerTicket);
    // While time is left no ticket is touched, so tickets are used one after another and never add
    // up. Without a held ticket the pointer is null and the time stays as it was.
    if (until <= call.now && ticket) {
        Inventory::Pay(call.Me(), {ticket->id, 1});
        // The new time counts from now and not from the old end, so days on which the player
        // stayed away are not taken from the ticket.
        until = call.now + ticket->value * kDay;
    }
    // An end that has passed would give a negative number, so it is raised to 0.
    const Seconds left = std::max<Seconds>(0, until - call.now);
    // Days are rounded up: one second left gives kDay / kDay = 1, and 0 is told only when nothing
    // is left, in step with "status".
    return {{"status", Bit(left > 0)}, {"days", (left + kDay - 1) / kDay}};
}

Json GetHeadlineList(const Call& call) {
    return {{"headline_info_list", ArrayOf(call.master.headlines, [](const Headline& headline) -> Json {
                 return {{"headline_id", headline.id},
                         {"headline_name", headline.name},
                         {"gacha_id_list", headline.lotteries},
                         {"recommended_flg", Bit(headline.isRecommended)}};
             })}};
}

Json GetMusicResourceCatalog(const Call& call) {
    return {{"records", ArrayOf(call.master.songs, [](const Song& song) -> Json {
                 return {{"music_id", song.id},
                         {"playable_resource_size", song.full.size},
                         {"playable_resource_hash", song.full.digest},
                         {"preview_resource_size", song.preview.size},
                         {"preview_resource_hash", song.preview.digest}};
             })}};
}

Json GetMusicURLNew(const Call& call) {
    constexpr int kPreview = 1, kFull = 2;
    const Song& song = Existing(call.master.songs, call.params.Int("music_id"));
    // The range leaves only 1 and 2, so whatever is not the full sound is the preview.
    const Audio& audio = call.params.Int("sound_kind", kPreview, kFull) == kFull ? song.full : song.preview;
    // The file name is the one that `EntryOf` tells as "sound" or "preview_sound".
    return {{"signedManiURL", call.site.At(Site::kSongsPath) + "/" + audio.name}, {"token", ""}};
}

}  // namespace

// Ties the command names to their handlers. "music.GetBannerInfo" has no handler of its own here
// and uses the shared `Acknowledge`.
Commands MusicCommands() {
    return {
        {"music.GetMusicInfo", GetMusicInfo},
        {"music.GetFumenInfo", GetFumenInfo},
        {"music.GetOfficialFumenData", GetOfficialFumenData},
        {"music.GetEditSourceInfo", GetEditSourceInfo},
        {"music.GetMusicPlayerInfo", GetMusicPlayerInfo},
        {"music.CheckMusicPlayerStatus", CheckMusicPlayerStatus},
        {"music.GetHeadlineList", GetHeadlineList},
        {"music.GetMusicResourceCatalog", GetMusicResourceCatalog},
        {"music.GetMusicURLNew", GetMusicURLNew},
        {"music.GetBannerInfo", Acknowledge},
    };
}

}  // namespace Server
