#pragma once

#include "engine/stream/Stream.h"

namespace Engine {

/// What a subject shares with its subscriptions. It does not name the type of the values, so that the
/// compiler makes it once and not for each type.
struct SubjectState {
    /// Carries a pointer to each value, and null for the stream's end.
    Signal<const void*> signal;
    bool hasEnded = false;
    std::shared_ptr<const Absence> absence;
};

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
        const std::shared_ptr<SubjectState> shared = _shared;
        if (std::exchange(shared->hasEnded, true)) return;
        shared->signal.Emit(nullptr);
        shared->signal.Clear();
    }

    Stream<T> AsStream() const {
        return Stream<T>([shared = _shared](Observer<T> observer) {
            if (shared->absence && observer.absent) observer.absent(*shared->absence);
            if (shared->hasEnded) return Stream<T>().Observe(std::move(observer));
            return shared->signal.Connect([observer = std::move(observer)](const void* value) {
                if (value) {
                    observer.next(*static_cast<const T*>(value));
                } else {
                    observer.end();
                }
            });
        });
    }

private:
    std::shared_ptr<SubjectState> _shared = std::make_shared<SubjectState>();
    Subscription _tie;
};

}  // namespace Engine
