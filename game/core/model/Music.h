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
    Accessibility MusicAccessibility{};  ///< Whether the song may be played at all.
    /// Whether charts may be made for it in the `Normal` mode.
    Zentile::EditAccessibility EditAccessibility{};
    /// Whether charts may be made for it in the `Plus` mode.
    Zentile::EditAccessibility EditStoreAccessibility{};
    Engine::DateTime AcquiredDate;  ///< When it became playable for this player.
    Visibility Disable{};           ///< `Invisible` keeps it out of all lists and searches.
    Zentile::PlayCapability PlayCapability{};
    Engine::DateTime OpenDate;
    Engine::DateTime CloseDate;
    std::string JacketPath;
    std::string PreviewJacketPath;  ///< The asset path of the small jacket.
    std::string DisplayOrientedArtist;
    std::string DisplayOrientedTitle;
    std::string SoundPath;
    std::string PreviewSoundPath;
    SoundSourceKind SoundSourceMethod{};
    std::string Copyright;
    RangeValue Bpm;
    Visibility ExternalAdvertiseService{};  ///< Whether the link to an outside music service is shown.

    static Record<Music> Default() { return DefaultRecord<Music>(); }
};

/// Whether the song may be played in that category. A missing or default song is neither playable nor
/// downloadable.
namespace MusicSupport {

bool IsPlayable(const Record<Music>& music, PlayCapability capability);

/// Whether the song's audio is kept on the device, as that of songs from the store is.
bool IsDownloadable(const Record<Music>& music);
RecordList<Music> Downloadables(RecordList<Music> musics);

/// The songs sorted by their reading; those with equal readings keep their order.
RecordList<Music> SortByName(RecordList<Music> musics);

}  // namespace MusicSupport
}  // namespace Zentile
