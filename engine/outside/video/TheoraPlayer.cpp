/*
 * Opens a movie from a file or a download and emits its pictures as game time passes. Both ways
 * end in `Begin`, which starts a per-frame subscription to `CatchUp`; `Stop` undoes all of it and
 * comes first in `Open`, so that an earlier download or movie cannot interfere.
 */
#include "engine/outside/video/TheoraPlayer.h"

#include "engine/base/Files.h"
#include "engine/outside/UrlOpener.h"
#include "engine/outside/web/Fetch.h"
#include "engine/stream/FramePoint.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

constexpr double kTimeoutSeconds = 60;
constexpr std::size_t kLargestMovie = 128 << 20;

Result<Bytes> ReadMovieFile(const std::filesystem::path& path) {
    // The place is named by a server: a device or a pipe would never come to an end.
    std::error_code error;
    if (!path.is_absolute() || std::filesystem::file_size(path, error) > kLargestMovie || error) {
        return Failure{"it is neither a web address nor a file of a size that can be played"};
    }
    return Files::Read(path);
}

}  // namespace

bool TheoraPlayer::Open(std::string location) {
    Stop();
    if (!IsWebAddress(location)) return Begin(ReadMovieFile(location));
    Download(std::move(location), _download.Token());
    return true;
}

void TheoraPlayer::Stop() {
    // Leaves a fresh source behind, whose token the next download can use.
    std::exchange(_download, {}).Cancel();
    _frames.End();
    _movie.reset();
    _isFinished = false;
}

Task<> TheoraPlayer::Download(std::string url, CancelToken token) {
    co_await InProcessHome();
    HttpResponse response = co_await Fetch(
        {.url = url, .timeoutSeconds = kTimeoutSeconds, .maxReplySize = kLargestMovie}, {}, token);
    Begin(response.IsOk() ? Result<Bytes>(std::move(response.body)) : Failure{response.Describe()});
}

bool TheoraPlayer::Begin(Result<Bytes> file) {
    Result<TheoraMovie> movie = file ? TheoraMovie::Open(*std::move(file)) : file.Why();
    if (!movie) {
        Log::Warning("A movie cannot be played: {}", movie.Why().message);
        return false;
    }
    _movie = *std::move(movie);
    _nextFrameAt = Time::Game();
    _frames = EveryFrame().Subscribe([this] { CatchUp(); });
    return true;
}

void TheoraPlayer::CatchUp() {
    const auto isDue = [this] { return Time::HasPassed(_nextFrameAt, Time::Game()); };
    if (!isDue()) return;
    // Late frames are decoded but not shown: with 0.04 s a frame, due at 1.00 and now 1.10, three
    // are read, the last is emitted and the next is due at 1.12.
    for (; isDue(); _nextFrameAt += _movie->FrameSeconds()) {
        if (_movie->Advance()) continue;
        Stop();
        // Set after `Stop`, which clears it.
        _isFinished = true;
        return;
    }
    _onPicture.Emit(_movie->Picture());
}

}  // namespace Engine
