#pragma once

#include <atomic>
#include <memory>
#include <thread>
#include <utility>

namespace Engine {

/// A value that one thread replaces while the audio thread reads it. The reader never waits, allocates or
/// frees: it is the writer who waits for a reading under way, at most the mixing of one block, and who then
/// frees the old value. One writer and one reader at a time.
template <class T>
class Handover {
public:
    /// For the writer: what it published last.
    const T& Latest() const { return *_owned; }

    /// Once this returns, the reader has let go of the former value.
    void Publish(T value) {
        const auto former = std::exchange(_owned, std::make_unique<const T>(std::move(value)));
        _published = _owned.get();
        const unsigned reading = _crossings;
        while (reading % 2 == 1 && _crossings == reading) std::this_thread::yield();
    }

    /// Publishes a copy of the latest value after `change` has worked on it.
    template <class Change>
    void Edit(Change&& change) {
        T value = Latest();
        change(value);
        Publish(std::move(value));
    }

    /// For the audio thread. The value is good until `use` returns.
    template <class Use>
    void Read(Use&& use) noexcept {
        ++_crossings;
        use(*_published);
        ++_crossings;
    }

private:
    std::unique_ptr<const T> _owned = std::make_unique<const T>();
    std::atomic<const T*> _published = _owned.get();
    /// Counts the reader's entries and exits, so it is odd during a reading.
    std::atomic<unsigned> _crossings = 0;
};

}  // namespace Engine
