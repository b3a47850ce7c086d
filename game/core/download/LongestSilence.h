#pragma once

namespace Baskel {

/// The seconds for which a server may send no byte of a song or a bundle. Then the download has failed, since
/// the player may be waiting behind a closed shutter. One that only is slow may take far longer as a whole.
inline constexpr int kLongestSilence = 40;

}  // namespace Baskel
