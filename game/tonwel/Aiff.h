#pragma once

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/sound/pcm/Pcm.h"

namespace TonwelPlugin {

/// Decodes an AIFF file with integer samples of up to 32 bits, or an AIFF-C file that holds such samples
/// uncompressed in either byte order. The instrument's sustain loop gives the loop.
Engine::Result<Engine::Pcm> DecodeAiff(Engine::ByteView file);

}  // namespace TonwelPlugin
