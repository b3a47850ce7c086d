#pragma once

#include <string>

#include "composer/sound/Stereo.h"

namespace Composer {

/// The bytes of an Ogg Vorbis file that decodes to exactly as many frames.
std::string EncodeVorbis(const Stereo& sound);

}  // namespace Composer
