#pragma once

#include "core/chart/PlayDifficulty.h"
#include "core/resident/SingletonMonoBehaviour.h"

namespace Zentile {

/// What was last chosen in the selection scenes, for as long as the game runs.
class PlaySelectCache final : public SingletonMonoBehaviour<PlaySelectCache> {
public:
    static int CurrentMusicId() { return Instance()->_music; }
    /// The id of the song's chart; empty while it has none.
    static const std::string& CurrentFumenId() { return Instance()->_fumen; }
    static PlayDifficulty CurrentDifficulty() { return Instance()->_difficulty; }
    static int CurrentAlbum() { return Instance()->_album; }

    static void SetCurrentMusicId(int music) { Instance()->_music = music; }
    static void SetCurrentFumenId(std::string fumen) { Instance()->_fumen = std::move(fumen); }
    static void SetCurrentDifficulty(PlayDifficulty difficulty) { Instance()->_difficulty = difficulty; }
    static void SetCurrentAlbum(int album) { Instance()->_album = album; }

private:
    int _music = 0;
    std::string _fumen;
    PlayDifficulty _difficulty = PlayDifficulty::Basic;
    int _album = 0;
};

}  // namespace Zentile
