#pragma once

#include <string>
#include <vector>

#include "core/model/Accessibility.h"
#include "core/model/DifficultyElements.h"
#include "core/model/GenreCategory.h"
#include "core/model/Record.h"
#include "core/util/RangeValue.h"
#include "engine/time/DateTime.h"

namespace Zentile {

enum class SoundSourceKind { Download = 0, Streaming = 1 };

/// A song.
struct Music {
    int Identifier = 0;
    std::string Name;
    std::string NameKana;  ///< The reading, by which songs are sorted and searched.
    std::string Artist;
    std::string ArtistKana;
    std::vector<GenreCategory> Categories;
    DifficultyElements<ContentAccessibility> FumenAccessibility;
    Accessibility MusicAccessibility{};                   ///< Whether the song may be played at all.
    Zentile::EditAccessibility EditAccessibility{};       ///< In the `Normal` mode.
    Zentile::EditAccessibility EditStoreAccessibility{};  ///< In the `Plus` mode.
    Engine::DateTime AcquiredDate;                        ///< When it became playable for this player.
    Visibility Disable{};  ///< `Invisible` keeps it out of all lists and searches.
    Zentile::PlayCapability PlayCapability{};
    Engine::DateTime OpenDate;
    Engine::DateTime CloseDate;
    std::string JacketPath;
    std::string PreviewJacketPath;  ///< The small jacket.
    std::string DisplayOrientedArtist;
    std::string DisplayOrientedTitle;
    std::string SoundPath;
    std::string PreviewSoundPath;
    SoundSourceKind SoundSourceMethod{};
    std::string Copyright;
    RangeValue Bpm;
    Visibility ExternalAdvertiseService{};  ///< The link to an outside music service.

    static Record<Music> Default() { return DefaultRecord<Music>(); }
};

/// A missing or default song is neither playable nor downloadable.
namespace MusicSupport {

bool IsPlayable(const Record<Music>& music, PlayCapability capability);

/// Whether its audio is kept on the device, as that of songs from the store is.
bool IsDownloadable(const Record<Music>& music);
RecordList<Music> Downloadables(RecordList<Music> musics);

/// By reading; songs with equal readings keep their order.
RecordList<Music> SortByName(RecordList<Music> musics);

}  // namespace MusicSupport
}  // namespace Zentile
