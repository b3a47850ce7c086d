#pragma once

#include <deque>
#include <map>

#include "audio/playback/TonwelWaveform.h"
#include "engine/task/CompletionSource.h"

namespace Zentile {

/// The waveforms of the songs loaded last, by music id, and the loads under way. What leaves it is disposed.
class WaveformCache {
public:
    using Waveform = std::shared_ptr<Tonwel::TonwelWaveform>;

    explicit WaveformCache(std::size_t capacity) : _capacity(capacity) {}

    /// The cached waveform, or the result of the load under way, or else that of `load`, which must not fail.
    /// Null is not cached. Room is made in the order of loading, not of use.
    Engine::Task<Waveform> Get(int music, std::function<Engine::Task<Waveform>()> load);

    /// Disposes a song's cached waveform, so that the next `Get` loads it anew.
    void Drop(int music);
    /// Disposes all cached waveforms. Loads under way are not touched.
    void Clear();

private:
    struct Entry {
        int music;
        Waveform waveform;
    };

    void Add(Entry entry);

    std::size_t _capacity;
    /// The cached waveforms, the oldest first.
    std::deque<Entry> _history;
    std::map<int, Engine::Task<Waveform>> _completions;
};

}  // namespace Zentile
