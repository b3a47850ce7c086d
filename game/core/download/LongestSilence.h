#pragma once

namespace Baskel {

/// The seconds for which a server may send no byte of a song or a bundle. Then that try has failed, since the
/// player may be waiting behind a closed shutter: a song is given up at once, a bundle after five such tries.
/// A download that only is slow may take far longer as a whole.
inline constexpr int kLongestSilence = 40;

}  // namespace Baskel
