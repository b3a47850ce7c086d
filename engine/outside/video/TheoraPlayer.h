#pragma once

#include <optional>
#include "engine/outside/video/TheoraMovie.h"
#include "engine/outside/video/VideoPlayer.h"

namespace Engine {

/// Plays the pictures of Ogg Theora movies, without their sound, in game time. One from the web is downloaded
/// whole before it can play.
class TheoraPlayer final : public VideoPlayer {
public:
    bool Open(std::string location) override;
    bool CanPlay() const override { return _movie || _isFinished; }
    bool IsFinished() const override { return _isFinished; }
    void Stop() override;

private:
    Task<> Download(std::string url, CancelToken token);
    bool Begin(Result<Bytes> file);
    void CatchUp();

    std::optional<TheoraMovie> _movie;
    /// The game time, in seconds, at which the next frame is due.
    double _nextFrameAt = 0;
    bool _isFinished = false;
    CancelSource _download;
    Subscription _frames;
};

}  // namespace Engine
