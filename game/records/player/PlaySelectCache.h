#pragma once

#include <map>

#include "core/chart/PlayDifficulty.h"
#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "core/resident/SingletonMonoBehaviour.h"
#include "core/scene/ActivityScene.h"
#include "records/local/OfPlayer.h"

namespace Zentile {

/// The one memory of what the player has chosen in the selection scenes. It lasts for as long as the game
/// runs, and each mode has its own. Both scenes show it whenever they are entered, and write each change.
class PlaySelectCache final : public SingletonMonoBehaviour<PlaySelectCache> {
public:
    struct Choice {
        /// The default record while the song has no chart.
        Record<FumenSpecification> CurrentFumen = FumenSpecification::Default();
        /// 0 for no song.
        int CurrentMusicId = 0;
        PlayDifficulty CurrentDifficulty = PlayDifficulty::Basic;
        /// The id of the open album; 0 while none is open.
        int CurrentAlbum = 0;
        /// Whether the song above is remembered only for the list, since the album scene shows none as
        /// chosen.
        bool IsForList = false;

        /// Chooses the chart with its song and difficulty, or else the song. Without either, nothing changes
        /// and this gives false. With another song, an open album that does not hold it gives way to one that
        /// does.
        bool Choose(const Record<FumenSpecification>& fumen, const Record<Music>& music,
                    PlayDifficulty difficulty);
        /// Takes over what a scene shows as chosen. When that is no song, this gives false, and the former
        /// one stays remembered, with its chart if the difficulty is the same.
        bool Follow(const Record<FumenSpecification>& fumen, const Record<Music>& music,
                    PlayDifficulty difficulty);
    };

    /// What was chosen last in the mode. The normal mode begins with the chart that was played last, and the
    /// Plus mode with the normal mode's choice, or else with that chart too.
    static Choice Recall(ActivityMode mode);
    static void Keep(ActivityMode mode, Choice choice);

private:
    OfPlayer<std::map<ActivityMode, Choice>> _choices;
};

}  // namespace Zentile
