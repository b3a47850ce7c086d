/*
 * Adds up the catalogue sizes of a list of songs and has the pool fetch them in turn, while a kept
 * outcome lets calls made during the run wait for the first.
 */
#include "audio/songs/SoundDownloadWork.h"

#include "audio/songs/SoundAssetPool.h"
#include "audio/songs/WholeProgress.h"

using namespace Engine;

namespace Zentile {

std::int64_t SoundDownloadWork::Size() const {
    if (!_candidates) return 0;
    std::int64_t size = 0;
    for (const Record<Music>& music : *_candidates) size += SoundAssetPool::GetSize(music);
    return size;
}

Task<bool> SoundDownloadWork::Run(ProgressSink progress, CancelToken cancellation) {
    co_await InProcessHome();
    if (!_candidates) co_return true;
    if (IsDone()) co_return false;
    if (_outcome) co_return co_await _outcome->GetTask();

    // The run holds the work itself, so a caller may let go of it while songs are still being
    // fetched.
    const auto keptAlive = shared_from_this();
    _outcome.emplace();
    try {
        const bool succeeded = co_await DownloadAll(progress, cancellation);
        _outcome->Complete(succeeded);
        co_return succeeded;
    } catch (...) {
        _outcome->Complete(false);
        throw;
    }
}

Task<bool> SoundDownloadWork::DownloadAll(ProgressSink progress, CancelToken cancellation) {
    WholeProgress whole(progress, Size());
    for (const Record<Music>& music : *_candidates) {
        // With songs of 300 and 100 bytes, half of the second gives (300 + 50) / 400 = 0.875.
        const ProgressSink part = whole.NextPart(SoundAssetPool::GetSize(music));
        if (!co_await SoundAssetPool::Download(music, part, cancellation)) co_return false;
    }
    // A whole of no bytes has reported 0 until now, so the end must be told here.
    if (progress) progress(1);
    co_return true;
}

}  // namespace Zentile
