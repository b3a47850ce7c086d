#pragma once

#include <string>
#include <vector>

#include "core/model/GenreCategory.h"
#include "core/model/Record.h"

namespace Zentile {

/// Whether the player may use the music player.
enum class MusicPlayerStatusCode { NotPlayable = 0, Playable = 1 };

/// An album of the music player.
struct MusicPlayerSpecification {
    int Identifier = 0;
    std::string Title;
    std::string TitleKana;
    std::string DisplayOrientedTitle;
    std::string JacketPath;
    std::string SmallJacketPath;
    std::vector<int> MusicList;  ///< The ids of its tracks, in their order.

    static Record<MusicPlayerSpecification> Default() { return DefaultRecord<MusicPlayerSpecification>(); }
};

/// A track of the music player.
struct SoundSpecification {
    int Identifier = 0;
    std::string Title;
    std::string TitleKana;
    std::string Artists;
    std::string ArtistsKana;
    std::string DataPath;  ///< The path of the track's audio.
    GenreCategory Genre{};
    std::string DisplayOrientedArtist;
    std::string DisplayOrientedTitle;

    static Record<SoundSpecification> Default() { return DefaultRecord<SoundSpecification>(); }
};

}  // namespace Zentile
