#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>

#include "engine/base/Log.h"
#include "engine/lifetime/Subscription.h"

namespace Engine {

/// A list of callbacks that may change, or end, while it is being called. They are called in the order in
/// which they were connected; one connected during a call misses it, one removed gets nothing more, one that
/// throws is logged. Game code uses `Subject`, which is built on this.
template <class... Args>
class Signal {
public:
    using Callback = std::function<void(Args...)>;

    Signal() = default;
    Signal(Signal&&) = default;
    ~Signal() { Clear(); }

    Subscription Connect(Callback callback) {
        if (!_list) _list = std::make_shared<List>();
        const std::uint64_t id = _list->nextId++;
        _list->callbacks.emplace(id, std::make_shared<Callback>(std::move(callback)));
        return Subscription([weak = std::weak_ptr(_list), id] {
            // Taken out before it is destroyed, since what it captured may disconnect others.
            if (const auto list = weak.lock()) auto removed = list->callbacks.extract(id);
        });
    }

    void Emit(Args... args) const {
        const std::shared_ptr<List> list = _list;
        if (!list) return;
        const std::uint64_t end = list->nextId;
        for (auto next = list->callbacks.begin(); next != list->callbacks.end() && next->first < end;) {
            const auto [id, callback] = *next;
            Log::Guarded("A subscriber", [&] { (*callback)(args...); });
            next = list->callbacks.upper_bound(id);
        }
    }

    void Clear() {
        if (const auto list = std::exchange(_list, nullptr))
            auto removed = std::exchange(list->callbacks, {});
    }

private:
    struct List {
        std::map<std::uint64_t, std::shared_ptr<Callback>> callbacks;
        std::uint64_t nextId = 0;
    };

    std::shared_ptr<List> _list;
};

}  // namespace Engine
