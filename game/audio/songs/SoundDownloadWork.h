#pragma once

#include <optional>

#include "core/download/IDownloadWork.h"
#include "core/model/Music.h"
#include "engine/task/CompletionSource.h"

namespace Zentile {

/// Downloads the audio of some songs, one after the other.
class SoundDownloadWork final : public Baskel::IDownloadWork {
public:
    /// Without a list the work has nothing to do, and every run succeeds at once.
    explicit SoundDownloadWork(std::optional<RecordList<Music>> candidates)
        : _candidates(std::move(candidates)) {}

    int Count() const override { return _candidates ? static_cast<int>(_candidates->size()) : 0; }
    std::int64_t Size() const override;

    /// Downloads the songs, once: a call during the run gets its outcome, a later one false. It stops with
    /// false at a song that is not valid. A transfer or storage error is thrown to the first caller; the
    /// others get false.
    Engine::Task<bool> Run(Engine::ProgressSink progress = {},
                           Engine::CancelToken cancellation = {}) override;
    bool IsDone() const override { return _outcome && !_outcome->IsPending(); }

    /// A new work over all the same songs.
    std::shared_ptr<IDownloadWork> Retry() override {
        return std::make_shared<SoundDownloadWork>(_candidates);
    }

private:
    Engine::Task<bool> DownloadAll(Engine::ProgressSink progress, Engine::CancelToken cancellation);

    std::optional<RecordList<Music>> _candidates;
    /// The outcome of the run, pending while it lasts; none before it.
    std::optional<Engine::CompletionSource<bool>> _outcome;
};

}  // namespace Zentile
