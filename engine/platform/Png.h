#pragma once

#include <map>
#include <string>

#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/platform/Bitmap.h"

/// PNG files. Their pixels have straight alpha. Any thread may call these.
namespace Engine::Png {

struct Header {
    int width = 0;
    int height = 0;
    /// The plain text chunks, by key.
    std::map<std::string, std::string> texts;
};

/// Checks that every chunk is there and sound, without unpacking a pixel.
Result<Header> Inspect(ByteView file);

Result<Bitmap> Decode(ByteView file);

enum class Channels { Rgb, Rgba };

/// Writes the picture as a file with eight bits a channel.
Bytes Encode(const Bitmap& picture, Channels channels, const std::map<std::string, std::string>& texts = {});
/// As `Encode` without alpha, in a fraction of the time and into a larger file: for pictures of the screen.
Bytes EncodeQuickly(const Bitmap& picture);

}  // namespace Engine::Png
