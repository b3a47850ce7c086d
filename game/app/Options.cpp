/*
 * Turns the words of the command line into `Options`, and works out the data folder from them.
 * `Parse` walks the words once and gives each to `Take`, which changes the options in place and
 * draws a value from the same walk when it needs one. A bad word throws `ArgumentError`, which
 * ends the walk and becomes the `Failure` that `Parse` returns.
 */
#include "app/Options.h"

#include "engine/base/Strings.h"
#include "engine/setup/Installation.h"

namespace Zentile {
namespace {

using namespace Engine;

// Only the chart's own name is lowered, so the word has to be in lower case: "basic" is found,
// "Basic" is not.
PlayDifficulty DifficultyNamed(std::string_view word) {
    for (const auto& [difficulty, name] : NamesOf(PlayDifficulty{})) {
        if (ToLower(name) == word) return difficulty;
    }
    throw ArgumentError(fmt::format("'{}' is no chart", word));
}

int SongNumbered(std::string_view word) {
    if (const std::optional<int> song = ParseNumber<int>(word)) return *song;
    throw ArgumentError(fmt::format("'{}' is no number of a song", word));
}

/// Checks a player's name, which becomes the name of a folder.
std::string PlayerNamed(std::string_view word) {
    // `GameFolder` appends the name to the players' folder, so ".." or a slash would lead out of
    // it.
    if (word.empty() || word.starts_with('.') || word.find('/') != word.npos)
        throw ArgumentError(fmt::format("'{}' is no name for a player", word));
    return std::string(word);
}

// Calling `value` moves the walk of `Parse` on by a word, so it is called once, and only for
// options that take a value.
void Take(Options& options, std::string_view word, const std::function<std::string_view()>& value) {
    PlayOptions& play = options.play;
    if (word == "--chart") {
        play.shortcut = DifficultyNamed(value());
    } else if (word == "--auto") {
        // This resets the other play options but keeps a chart named before. "--chart extreme
        // --auto" stays on extreme, "--auto" alone gives basic, and a "--chart" that follows
        // replaces it.
        play = {.shortcut = play.shortcut.value_or(PlayDifficulty::Basic), .isAuto = true};
    } else if (word == "--match") {
        options.matchSong = SongNumbered(value());
        // A match is reached through the shortcut, so one has to be set. Basic gives way to a
        // "--chart" on either side of this option.
        play.shortcut = play.shortcut.value_or(PlayDifficulty::Basic);
    } else if (word == "--player") {
        options.player = PlayerNamed(value());
    } else if (word == "--matching-test") {
        options.opensMatchingTest = true;
    } else if (word == "--config") {
        options.configurationFile = value();
    } else if (word == "--data") {
        options.namedDataFolder = value();
    } else if (word == "--pictures") {
        options.pictureFolder = value();
    } else if (word == "--no-service") {
        options.startsLocalService = false;
    } else if (word == "--off-screen") {
        options.isOffScreen = true;
    } else if (word == "--help") {
        options.wantsHelp = true;
    } else if (word.find("://") != word.npos) {
        // An address that follows an option such as "--config" is taken as its value and does not
        // get here.
        options.launchUrl = word;
    } else {
        throw ArgumentError(fmt::format("'{}' is no option", word));
    }
}

}  // namespace

const std::string_view Options::kUsage = R"(usage: ./play [OPTION...] [URL]

  --chart basic|advance|extreme  go straight to that chart of the sample song
  --auto                         let the judge play by itself, as the player "auto" unless --player names one
  --match SONG                   go straight into a random match on that song (a new player has 1 to 4)
  --player NAME                  be a further player, with files of its own, on the same local service
  --matching-test                open the screen for trying the hub by hand, in place of the game
  --off-screen                   tap through the game without a window, as happens where there is no display
  --pictures FOLDER              where such a run leaves its pictures (build/release/pictures/tour)
  --data FOLDER                  where the game and the local service keep their files (local/data, or
                                 local/data/tour off-screen without --auto)
  --config FILE                  keys and servers (local/config.yaml)
  --no-service                   do not start the local service
  URL                            the address that the ID service shows after a login, for the game that waits for it
)";

// Worked out at each call, since `isOffScreen` may still change after parsing when there is no
// display. A named folder is used as it is, without "tour".
std::filesystem::path Options::DataFolder() const {
    if (!namedDataFolder.empty()) return namedDataFolder;
    const std::filesystem::path folder = Installation::Local() / "data";
    // What the judge plays by itself is nobody's record, and a partner needs the service of the player's
    // game.
    return isOffScreen && !play.isAuto ? folder / "tour" : folder;
}

// The judge's name is filled in after the walk, so that "--player" counts whether it comes before
// or after "--auto".
Result<Options> Options::Parse(std::span<const std::string_view> words) try {
    Options options{.configurationFile = Installation::ConfigurationFile(),
                    .pictureFolder = Installation::Programs().parent_path() / "pictures/tour"};
    for (auto next = words.begin(); next != words.end();) {
        const std::string_view word = *next++;
        // The callback shares `next` with the loop: in "--player ann --auto" it takes "ann", and
        // the loop goes on at "--auto".
        Take(options, word, [&] {
            if (next == words.end()) throw ArgumentError(fmt::format("{} needs a value", word));
            return *next++;
        });
    }
    // A perfect play by the judge must not become the record of somebody who plays by hand.
    if (options.play.isAuto && options.player.empty()) options.player = "auto";
    return options;
} catch (const ArgumentError& error) {
    return Failure{error.what()};
}

}  // namespace Zentile
