#pragma once

#include "scenes/musicplayer/views/TrackListPopup.h"

namespace Zentile {

/// Holds the list of the favourites. Its tab opens and closes it, and the back key closes it too.
class MusicPlayerPlaylistPopup final : public TrackListPopup<> {
public:
    Engine::Task<bool> Open() override { return ShowTracks(); }
};

}  // namespace Zentile
