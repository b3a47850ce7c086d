#pragma once

#include <string>
#include "engine/platform/Bitmap.h"
#include "engine/stream/Stream.h"

namespace Engine {

/// Plays one movie at a time; a service. A `VideoScreen` shows it.
class VideoPlayer {
public:
    virtual ~VideoPlayer() = default;

    /// By absolute path or web address, in place of the one before. It starts as soon as it can play. False
    /// when it is refused at once; a download that turns out to be no movie just never can play.
    virtual bool Open(std::string location) = 0;
    virtual bool CanPlay() const = 0;
    /// True from its end until the next `Open` or `Stop`.
    virtual bool IsFinished() const = 0;
    virtual void Stop() = 0;

    /// Each new picture.
    virtual Stream<Bitmap> OnPicture() const = 0;
};

}  // namespace Engine
