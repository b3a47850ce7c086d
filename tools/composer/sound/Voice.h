#pragma once

#include "composer/score/Instrument.h"
#include "composer/sound/Stereo.h"

namespace Composer {

/// The sound of one note that is held for `heldFrames`, until it has died away.
Stereo PlayNote(const Instrument& instrument, int pitch, size_t heldFrames);

}  // namespace Composer
