#pragma once

#include "core/model/Music.h"
#include "core/model/store/GachaSpecification.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// Replaces the game's songs by that many made-up ones, with the ids from 1, three charts each, and titles
/// that are too long for a row and end in "夢 0001", "夢 0002" and so on. The player gets that many plays on
/// them, which stay through a later call without plays.
void StockLibrary(SceneRig& rig, int songs, int plays, SoundSourceKind source = SoundSourceKind::Streaming);

/// Replaces the albums by one with a long name that holds every song, and gives it.
Record<GachaSpecification> OfferOneAlbum(SceneRig& rig);

}  // namespace Zentile::Testing
