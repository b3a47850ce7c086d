#pragma once

#include <theora/theoraenc.h>

#include <cstdint>
#include <span>
#include <string>

namespace Movie {

/// Makes an Ogg Theora file, without sound, of pictures of one size.
class TheoraWriter {
public:
    /// Throws unless both lengths are multiples of 16 pixels.
    TheoraWriter(int width, int height, int framesPerSecond);
    TheoraWriter(const TheoraWriter&) = delete;
    ~TheoraWriter();

    /// Appends a frame. Its pixels are 0xRRGGBB, row by row from the top.
    void Add(std::span<const std::uint32_t> pixels, bool isLast);

    /// The file's bytes, which are whole once the last frame has been added.
    const std::string& File() const { return _file; }

private:
    void WriteHeaders();
    void Write(ogg_packet& packet);

    int _width;
    int _height;
    th_enc_ctx* _encoder = nullptr;
    ogg_stream_state _stream{};
    std::string _file;
};

}  // namespace Movie
