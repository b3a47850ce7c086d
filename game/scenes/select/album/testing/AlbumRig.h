#pragma once

#include "scenes/select/album/MusicListPopup.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The rig with the album scene's ways in and its parts by name.
class AlbumRig : public SceneRig {
public:
    static constexpr int kFirstLight = 1;
    static constexpr int kNeonTramline = 3;
    static constexpr int kKazaguruma = 4;
    /// The id of a song that a new player has not unlocked.
    static constexpr int kPocketComet = 5;

    using SceneRig::SceneRig;

    static Record<FumenSpecification> ChartOf(int song, PlayDifficulty difficulty = PlayDifficulty::Basic);
    static MusicSelectModel& Model() { return Find<MusicSelectModel>(); }
    static MusicListPopup& Songs() { return Find<MusicListPopup>(); }

    /// Enters the scene as a player who has seen its tutorials.
    void Enter(Request::AlbumSelectCommand command = {});
    /// Enters at that song's official chart, and opens the play-mode popup.
    void OpenPlayModes(int song, PlayDifficulty difficulty = PlayDifficulty::Basic);

    /// The commands since the last call, without those that scenes and lists send by themselves.
    std::vector<std::string> TakeCommands();
};

}  // namespace Zentile::Testing
