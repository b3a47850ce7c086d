#include "server/master/Recordings.h"

#include <fmt/core.h>

#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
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

const nlohmann::json& RecordingOf(const Song& song, const nlohmann::json& recordings) {
    for (const nlohmann::json& recording : recordings) {
        if (recording.at("id") == song.recording) return recording;
    }
    throw Error(
        fmt::format("song {} names the recording {}, which was not composed", song.id, song.recording));
}

Audio AudioOf(const Song& song, std::string_view part, const std::filesystem::path& served) {
    const auto file = served / fmt::format("playables/origin/{}_{}.encrypt", song.recording, part);
    const std::string content = TextOf(file);
    return {fmt::format("{}_{}.encrypt", song.id, part), file, content.size(), Secrets::Digest(content)};
}

void Describe(Song& song, const nlohmann::json& recording, const std::filesystem::path& served) {
    song.title = recording.at("title");
    song.reading = recording.at("reading");
    song.artist = recording.at("artist");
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
        const std::optional<ChartNotes> notes = ChartNotes::Read(master.chartTexts[id] = TextOf(file));
        if (!notes) throw Error(file.string() + " is no chart");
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

std::string OfficialChartId(int song, ChartKind kind) {
    return fmt::format("{:08x}-0000-4000-8000-{:012}", song, static_cast<int>(kind));
}

void AddRecordings(Master& master, const std::filesystem::path& servedFolder) {
    const auto recordings = nlohmann::json::parse(TextOf(servedFolder / "songs/songs.json"));
    for (Song& song : master.songs) {
        const nlohmann::json& recording = RecordingOf(song, recordings);
        Describe(song, recording, servedFolder);
        AddCharts(master, song, recording.at("levels"), servedFolder);
    }
}

}  // namespace Server
