#pragma once

#include <memory>
#include "engine/base/Bytes.h"
#include "engine/base/Result.h"
#include "engine/platform/Bitmap.h"

namespace Engine {

/// The pictures of an Ogg Theora file, from the first to the last. Other streams in the file are passed over.
class TheoraMovie {
public:
    /// Opens a movie, which then stands before its first frame.
    static Result<TheoraMovie> Open(Bytes file);
    TheoraMovie(TheoraMovie&&) noexcept;
    TheoraMovie& operator=(TheoraMovie&&) noexcept;
    ~TheoraMovie();

    double FrameSeconds() const;
    /// Goes to the next frame; false at the end, also that of a file which was cut off. A damaged frame
    /// repeats the one before.
    bool Advance();
    /// The picture of the current frame; black until one has been read whole.
    Bitmap Picture() const;

private:
    struct Decoder;
    explicit TheoraMovie(std::unique_ptr<Decoder> decoder);

    std::unique_ptr<Decoder> _decoder;
};

}  // namespace Engine
