/*
 * Reads the instruments first, since each score is read against them, then the songs, menu music
 * and effects. The catalogue is built in memory before any sound is made, so two songs with one id
 * stop the run before it writes anything. Each score then gets its own task, which mixes, encodes
 * and writes that score's files. The tasks share the scores read-only.
 */
#include "composer/Compose.h"

#include <fmt/format.h>

#include <algorithm>
#include <fstream>
#include <future>
#include <nlohmann/json.hpp>

#include "composer/chart/ChartText.h"
#include "composer/chart/Layout.h"
#include "composer/sound/Mixdown.h"
#include "composer/sound/Vorbis.h"

namespace Composer {
namespace {

using Path = std::filesystem::path;

// Paired by index with kDifficulties and with a song's levels, so all three must keep one order.
// The names serve as chart file names and as keys in the catalogue.
constexpr std::array<std::string_view, kDifficulties.size()> kChartNames{"basic", "advance", "extreme"};

void Write(const Path& path, std::string_view bytes) {
    create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    // The flush brings out a failure that buffering would hide until the file closes; a file that
    // did not open fails here too.
    if (!(file << bytes << std::flush)) throw std::runtime_error("cannot write " + path.string());
}

std::vector<Score> ReadScores(const Path& folder, Purpose purpose, const Instruments& instruments) {
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".yaml") files.push_back(entry);
    }
    // A directory is listed in no fixed order; sorting makes the order of the scores the same on
    // every run.
    std::ranges::sort(files);
    std::vector<Score> scores;
    for (const Path& file : files) scores.push_back(ReadScore(YamlNode::Load(file), purpose, instruments));
    return scores;
}

void WriteSong(const Score& song, const Path& folder) {
    for (size_t i = 0; i < kDifficulties.size(); ++i) {
        Write(folder / fmt::format("{}.txt", kChartNames[i]),
              ChartText(song, LayOut(PickSteps(song, kDifficulties[i]))));
    }
    // Without notes this chart holds just the tempos, bars, beats and end.
    Write(folder / "editbase.txt", ChartText(song, {}));
    // Mixed once, because the track and the preview are both cut from this sound.
    const Stereo sound = MixDown(song);
    Write(folder / "bgm.ogg", EncodeVorbis(sound));
    Write(folder / "track.ogg", EncodeVorbis(CutTrack(song, sound)));
    Write(folder / "preview.ogg", EncodeVorbis(CutPreview(song, sound)));
}

void WriteSound(const Score& score, const Path& output) {
    if (score.purpose == Purpose::Song) return WriteSong(score, output / "songs" / std::to_string(score.id));
    const Path folder = output / "resources/Audio" / (score.purpose == Purpose::Menu ? "Music" : "Effects");
    Write(folder / (score.name + ".ogg"), EncodeVorbis(MixDown(score)));
}

nlohmann::ordered_json Describe(const Score& song) {
    // Needs at least one bar, as minmax has no result for an empty range.
    const auto [slowest, fastest] = std::ranges::minmax(song.bars, {}, &Bar::bpm);
    nlohmann::ordered_json levels;
    for (size_t i = 0; i < kChartNames.size(); ++i) levels[kChartNames[i]] = song.levels[i];
    return {{"id", song.id},
            {"title", song.title},
            {"reading", song.reading},
            {"artist", song.artist},
            {"bpmMin", slowest.bpm},
            {"bpmMax", fastest.bpm},
            {"durationMs", song.EndTick() * 1000 / kTicksPerSecond},
            {"levels", levels}};
}

std::string Catalogue(const std::vector<Score>& songs) {
    // Ordered by id, which also becomes the order of the catalogue. The pointers lead into
    // `songs`, which must stay unchanged meanwhile.
    std::map<int, const Score*> byId;
    for (const Score& song : songs) {
        const auto [entry, isNew] = byId.emplace(song.id, &song);
        if (!isNew) throw ScoreError(fmt::format("{} has the id of {}", song.name, entry->second->name));
    }
    auto catalogue = nlohmann::ordered_json::array();
    for (const auto& [id, song] : byId) catalogue.push_back(Describe(*song));
    return catalogue.dump(2) + '\n';
}

}  // namespace

void Compose(const Path& music, const Path& output) {
    const Instruments instruments = ReadInstruments(YamlNode::Load(music / "instruments.yaml"));
    const auto songs = ReadScores(music / "songs", Purpose::Song, instruments);
    const auto menus = ReadScores(music / "menu", Purpose::Menu, instruments);
    const auto effects = ReadScores(music / "effects", Purpose::Effect, instruments);
    const std::string catalogue = Catalogue(songs);

    std::vector<std::future<void>> jobs;
    for (const auto* scores : {&songs, &menus, &effects}) {
        for (const Score& score : *scores) {
            // The score goes by reference, as its vector outlives the job: the futures are
            // destroyed first, and each waits for its task even when an exception leaves this
            // function.
            jobs.push_back(std::async(std::launch::async, WriteSound, std::cref(score), output));
        }
    }
    // A job's exception is thrown again here, which keeps the catalogue from being written after a
    // failure.
    for (auto& job : jobs) job.get();
    Write(output / "songs/songs.json", catalogue);
}

}  // namespace Composer
