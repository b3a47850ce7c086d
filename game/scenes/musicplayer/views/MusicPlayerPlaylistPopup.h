#pragma once

#include "scenes/musicplayer/views/TrackListPopup.h"

namespace Zentile {

/// Holds the list of the favourites. Its tab opens and closes it, and so does the back key close it.
class MusicPlayerPlaylistPopup final : public TrackListPopup<> {
public:
    Engine::Task<bool> Open() override { return Show(); }
};

}  // namespace Zentile
