#pragma once

#include "core/model/MusicPlayerSpecification.h"

namespace Zentile {

/// A track of the music player. Null stands for an id that the records lack.
using SoundTrack = Record<SoundSpecification>;
using SoundTracks = RecordList<SoundSpecification>;

}  // namespace Zentile
