#pragma once

#include "engine/stream/Stream.h"

namespace Engine {

/// The writing end of a stream, without replay. It ends when it is destroyed.
template <class T = Unit>
class Subject {
public:
    Subject() = default;
    /// For a member of a component, `Subject<> _onClick{*this};`: it ends with the component, so that those
    /// who wait on it are dropped even while a task still keeps the component's memory.
    explicit Subject(Lifetime& owner)
        : _tie(owner.WhenEnded([this, &owner] {
              _shared->absence = owner.StandsInFor();
              End();
          })) {}
    Subject(const Subject&) = delete;
    ~Subject() { End(); }

    void Emit(const T& value = {}) const { _shared->signal.Emit(&value); }

    void End() {
        const std::shared_ptr<Shared> shared = _shared;
        if (std::exchange(shared->hasEnded, true)) return;
        shared->signal.Emit(nullptr);
        shared->signal.Clear();
    }

    Stream<T> AsStream() const {
        return Stream<T>([shared = _shared](Observer<T> observer) {
            if (shared->absence && observer.absent) observer.absent(*shared->absence);
            if (shared->hasEnded) return Stream<T>().Observe(std::move(observer));
            return shared->signal.Connect([observer = std::move(observer)](const T* value) {
                value ? observer.next(*value) : observer.end();
            });
        });
    }

private:
    struct Shared {
        /// Carries a pointer to each value, and null for the stream's end.
        Signal<const T*> signal;
        bool hasEnded = false;
        std::shared_ptr<const Absence> absence;
    };

    std::shared_ptr<Shared> _shared = std::make_shared<Shared>();
    Subscription _tie;
};

}  // namespace Engine
