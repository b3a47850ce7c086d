/*
 * Get answers from the history, else from a load under way, else by a load of its own, whose
 * waveform Add stores after disposing the oldest entries for room.
 */
#include "audio/songs/WaveformCache.h"

#include <algorithm>

#include "core/util/Debug.h"

using namespace Engine;

namespace Zentile {

Task<WaveformCache::Waveform> WaveformCache::Get(int music, std::function<Task<Waveform>()> load) {
    co_await InProcessHome();
    const auto cached = std::ranges::find(_history, music, &Entry::music);
    if (cached != _history.end()) co_return cached->waveform;
    if (_completions.contains(music)) co_return co_await _completions.at(music);

    const CompletionSource<Waveform> completion;
    _completions.emplace(music, completion.GetTask());
    const Waveform waveform = co_await load();
    if (waveform) Add({music, waveform});
    // The waveform is stored and the load struck off before the outcome is told, so whoever asks
    // next finds the waveform or, after a null, starts a new load.
    _completions.erase(music);
    completion.Complete(waveform);
    co_return waveform;
}

void WaveformCache::Drop(int music) {
    std::erase_if(_history, [&](const Entry& entry) {
        if (entry.music == music) entry.waveform->Dispose();
        return entry.music == music;
    });
}

void WaveformCache::Clear() {
    for (const Entry& entry : std::exchange(_history, {})) entry.waveform->Dispose();
}

void WaveformCache::Add(Entry entry) {
    // With room for 2, loading songs 1, 2 and 3 disposes 1, even if it was asked for just before.
    for (; _history.size() >= _capacity; _history.pop_front()) {
        Debug::Log("[Sound Asset Pool] Pop preview cache ({0})", _history.front().music);
        _history.front().waveform->Dispose();
    }
    _history.push_back(std::move(entry));
}

}  // namespace Zentile
