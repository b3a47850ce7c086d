/*
 * Completes the songs already listed in the master data with the facts and audio of their
 * recordings, and appends a chart for each kind in `kChartFiles`. `AddRecordings` walks the songs,
 * finds each one's recording by number in songs.json, copies its fields and then builds the charts
 * from the chart files. Artists and stamina rules are read from the same `Master`, so they must be
 * loaded before the call. A recording, an artist's reading or a chart that cannot be resolved ends
 * the load with an `Error`.
 */
#include "server/master/Recordings.h"

#include <fmt/core.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
#include "engine/base/Utf8.h"
#include "server/Secrets.h"
#include "server/master/ChartNotes.h"

using namespace Engine;

namespace Server {
namespace {

constexpr std::pair<ChartKind, const char*> kChartFiles[] = {{ChartKind::Basic, "basic"},
                                                             {ChartKind::Advance, "advance"},
                                                             {ChartKind::Extreme, "extreme"},
                                                             {ChartKind::EditBase, "editbase"}};

std::string TextOf(const std::filesystem::path& file) {
    return std::string(AsText(*Files::Read(file)));
}

// The result refers into `recordings`, so the parsed document must outlive its use.
const nlohmann::json& RecordingOf(const Song& song, const nlohmann::json& recordings) {
    for (const nlohmann::json& recording : recordings) {
        if (recording.at("id") == song.recording) return recording;
    }
    throw Error(
        fmt::format("song {} names the recording {}, which was not composed", song.id, song.recording));
}

// The file on disk is named by the recording, but the game asks by the song: song 7 with recording
// 12 is served as 7_bgm.encrypt from 12_bgm.encrypt. Size and digest are those of the stored,
// enciphered bytes.
Audio AudioOf(const Song& song, std::string_view part, const std::filesystem::path& served) {
    const auto file = served / fmt::format("playables/origin/{}_{}.encrypt", song.recording, part);
    const std::string content = TextOf(file);
    return {fmt::format("{}_{}.encrypt", song.id, part), file, content.size(), Secrets::Digest(content)};
}

/// The game folds what a player searches for into katakana, and compares the readings as they come.
std::string InKatakana(const std::string& reading) {
    std::u32string kana = Utf8::Decode(reading);
    for (char32_t& each : kana) {
        // Both scripts stand in the same order in Unicode, 0x60 apart, so か (U+304B) becomes カ
        // (U+30AB). Characters outside the range, such as katakana itself or the long vowel mark,
        // stay as they are.
        if (each >= U'ぁ' && each <= U'ゖ') each += U'ァ' - U'ぁ';
    }
    return Utf8::Encode(kana);
}

std::string ReadingOfArtist(const Master& master, const std::string& name) {
    const auto artist = std::ranges::find(master.artists, name, &Artist::name);
    if (artist == master.artists.end()) throw Error(fmt::format("the artist {} has no reading", name));
    return artist->reading;
}

void Describe(Song& song, const nlohmann::json& recording, const std::filesystem::path& served) {
    song.title = recording.at("title");
    song.reading = InKatakana(recording.at("reading"));
    song.artist = recording.at("artist");
    song.lengthMs = recording.at("durationMs");
    song.slowestBpm = recording.at("bpmMin");
    song.fastestBpm = recording.at("bpmMax");
    song.full = AudioOf(song, "bgm", served);
    song.preview = AudioOf(song, "preview", served);
}

void AddCharts(Master& master, const Song& song, const nlohmann::json& levels,
               const std::filesystem::path& served) {
    for (const auto& [kind, name] : kChartFiles) {
        const auto file = served / fmt::format("songs/{}/{}.txt", song.recording, name);
        const std::string id = OfficialChartId(song.id, kind);
        // The text is kept under the chart's id as it is parsed, because `Residents::TextOf` later
        // looks it up by that id.
        const std::optional<ChartNotes> notes = ChartNotes::Read(master.chartTexts[id] = TextOf(file));
        if (!notes) throw Error(file.string() + " is no chart");
        // A kind that `levels` does not mention gets level 0 and does not stop the load.
        master.charts.push_back({.id = id,
                                 .song = song.id,
                                 .kind = kind,
                                 .level = levels.value(name, 0),
                                 .stamina = master.stamina.CostOf(kind),
                                 .hasHolds = notes->hasHolds,
                                 .title = song.title,
                                 .authorName = "Zentile"});
    }
}

}  // namespace

// Song 10 with a kind numbered 2 gives 0000000a-0000-4000-8000-000000000002. The 8000 keeps these
// ids apart from those of residents' charts, whose mark has 9000 there.
std::string OfficialChartId(int song, ChartKind kind) {
    return fmt::format("{:08x}-0000-4000-8000-{:012}", song, static_cast<int>(kind));
}

void AddRecordings(Master& master, const std::filesystem::path& servedFolder) {
    const auto recordings = nlohmann::json::parse(TextOf(servedFolder / "songs/songs.json"));
    for (Song& song : master.songs) {
        const nlohmann::json& recording = RecordingOf(song, recordings);
        // This has to come first: it sets the artist by which the reading is found, and the title
        // that the charts copy.
        Describe(song, recording, servedFolder);
        song.artistReading = ReadingOfArtist(master, song.artist);
        AddCharts(master, song, recording.at("levels"), servedFolder);
    }
}

}  // namespace Server
