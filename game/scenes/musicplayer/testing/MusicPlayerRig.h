#pragma once

#include "scenes/musicplayer/MusicPlayerModel.h"
#include "scenes/musicplayer/tracks/SoundTrackPlayer.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The rig, with the steps that most uses of the music player begin with.
class MusicPlayerRig : public SceneRig {
public:
    using SceneRig::SceneRig;

    void Enter() { Open(Request::MusicPlayerCommand{}); }
    /// Asks for all tracks of the open album, and agrees. The message about the outcome is left open.
    void DownloadAll() {
        TapLabel("すべてダウンロード");
        TapLabel("はい");
    }
    /// Opens the album and downloads it, after which its first track plays.
    void PlayAlbum(std::string_view title) {
        TapLabel(title);
        DownloadAll();
        TapLabel("OK");
    }

    static SoundTrackPlayer& Player() { return Find<SoundTrackPlayer>(); }
};

}  // namespace Zentile::Testing
