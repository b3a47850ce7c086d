#pragma once

#include <string>
#include "engine/platform/Bitmap.h"
#include "engine/stream/Subject.h"

namespace Engine {

/// Plays one movie at a time, for a `VideoScreen` to show; a service. Unless another is provided it is a
/// `TheoraPlayer`.
class VideoPlayer {
public:
    static VideoPlayer& Current();

    virtual ~VideoPlayer() = default;

    /// Opens the movie at an absolute path or a web address, in place of the one before. It starts as soon as
    /// it can play. False when it is refused at once; a download that fails or is no movie just never can
    /// play.
    virtual bool Open(std::string location) = 0;
    virtual bool CanPlay() const = 0;
    /// True from the movie's end until the next `Open` or `Stop`.
    virtual bool IsFinished() const = 0;
    virtual void Stop() = 0;

    /// Emits each new picture of the movie.
    Stream<Bitmap> OnPicture() const { return _onPicture.AsStream(); }

protected:
    Subject<Bitmap> _onPicture;
};

}  // namespace Engine
