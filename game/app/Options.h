#pragma once

#include <filesystem>
#include <span>
#include <string>

#include "engine/base/Result.h"
#include "shared/playing/PlayOptions.h"

namespace Zentile {

/// The command line.
struct Options {
    static const std::string_view kUsage;

    /// `words` are the arguments without the program's name.
    static Engine::Result<Options> Parse(std::span<const std::string_view> words);

    /// The options with which the running game was started.
    static Options& Current() { return Engine::Services::State<Options>(); }

    /// Where all games and their local service keep their files. The tour has a folder of its own: it plays,
    /// buys and publishes, which must not become the player's doing.
    std::filesystem::path DataFolder() const;
    /// Where this player's game keeps its files.
    std::filesystem::path GameFolder() const {
        return player.empty() ? DataFolder() / "game" : PlayersFolder() / player;
    }
    /// Where the further players' games keep theirs, each in a folder of its own.
    std::filesystem::path PlayersFolder() const { return DataFolder() / "players"; }
    std::filesystem::path ServiceFolder() const { return DataFolder() / "service"; }

    PlayOptions play;
    /// The shortcut leads into a random match on this song, in place of a play of the sample song.
    std::optional<int> matchSong;
    std::filesystem::path configurationFile;
    /// The data folder that the command line names; empty when it names none.
    std::filesystem::path namedDataFolder;
    std::filesystem::path pictureFolder;
    /// The name of a further player of the same service; empty for the first.
    std::string player;
    bool opensMatchingTest = false;
    bool startsLocalService = true;
    /// Whether there is to be no window, so that a tour takes the player's place.
    bool isOffScreen = false;
    bool wantsHelp = false;
    std::string launchUrl;
};

}  // namespace Zentile
