#pragma once

#include <vector>

#include "engine/lifetime/Services.h"
#include "engine/object/Ref.h"

namespace Engine {

/// The Ts that have something to do in the next motion step, in the order in which they were roused. One that
/// rests is in no list and so costs nothing.
///
/// A T has `bool Advance(float seconds)`, which answers whether it still moves, and a flag `_isRoused`.
template <class T>
class Movers {
public:
    static void Rouse(T& mover) {
        if (Joins(mover)) Services::State<Movers>()._roused.emplace_back(mover);
    }

    /// Whatever is roused meanwhile has its first turn in the next step.
    static void AdvanceAll(float seconds) {
        auto& [roused, due] = Services::State<Movers>();
        due.swap(roused);
        for (Ref<T>& entry : due) {
            T* mover = entry.Get();
            if (!mover) continue;
            mover->_isRoused = false;
            Log::Guarded("A motion", [&] {
                if (mover->Advance(seconds) && Joins(*mover)) roused.push_back(std::move(entry));
            });
        }
        due.clear();
    }

private:
    /// Marks the mover as roused; false when it is already, or has ended.
    static bool Joins(T& mover) { return !mover.HasEnded() && !std::exchange(mover._isRoused, true); }

    std::vector<Ref<T>> _roused;
    /// Those of the step under way. The two lists change places, so that a frame allocates nothing.
    std::vector<Ref<T>> _due;
};

}  // namespace Engine
