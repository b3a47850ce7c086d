#pragma once

#include "core/chart/PlayDifficulty.h"
#include "core/resident/SingletonMonoBehaviour.h"

namespace Zentile {

/// What was last chosen in the selection scenes, for as long as the game runs.
class PlaySelectCache final : public SingletonMonoBehaviour<PlaySelectCache> {
public:
    static int CurrentMusicId() { return Instance()->_music; }
    static PlayDifficulty CurrentDifficulty() { return Instance()->_difficulty; }
    static int CurrentAlbum() { return Instance()->_album; }

    static void SetCurrentMusicId(int music) { Instance()->_music = music; }
    static void SetCurrentDifficulty(PlayDifficulty difficulty) { Instance()->_difficulty = difficulty; }
    static void SetCurrentAlbum(int album) { Instance()->_album = album; }

private:
    int _music = 0;
    PlayDifficulty _difficulty = PlayDifficulty::Basic;
    int _album = 0;
};

}  // namespace Zentile
