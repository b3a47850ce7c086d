#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/sound/pcm/Pcm.h"
#include "engine/task/Cancellation.h"

namespace Engine {

/// Decodes a whole Ogg Vorbis file, on any thread. Padding after the last page is ignored. A file with a
/// damaged or missing page fails: a song with a gap would no longer fit its chart. What a file that was cut
/// out of another one still holds from before the cut is dropped; up to the end of its first page, which is a
/// second at most, such a file can still sound 23 ms late. The comments LOOPSTART and LOOPLENGTH or LOOPEND,
/// in frames, give the loop. Cancelling ends it soon, as a failure.
Result<Pcm> DecodeVorbis(ByteView file, const CancelToken& token = {});

}  // namespace Engine
