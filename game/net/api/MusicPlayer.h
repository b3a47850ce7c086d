#pragma once

#include <string>

#include "core/model/MusicPlayerSpecification.h"
#include "net/api/Reply.h"

/// Listening to songs outside a play.
namespace Zentile::GameRequest::Music {

struct MusicPlayerInfo {
    RecordList<MusicPlayerSpecification> albums;
    /// The tracks, album by album: a song of two albums is here twice.
    RecordList<SoundSpecification> tracks;
};

struct MusicPlayerStatus {
    MusicPlayerStatusCode status{};
    int days = 0;  ///< The days left until the access ends.
};

/// The preview of a song, or all of it.
enum class SoundKind { Preview = 1, Session = 2 };

struct StreamAddress {
    std::string signedManiURL;
    std::string token;
};

Reply<MusicPlayerInfo> GetMusicPlayerInfo();
Reply<MusicPlayerStatus> CheckMusicPlayerStatus();
Reply<StreamAddress> GetMusicURL(int music, SoundKind kind);

}  // namespace Zentile::GameRequest::Music
