#pragma once

#include <coroutine>
#include <iterator>
#include <optional>
#include <utility>

namespace Engine {

/// The result of a function that gives its values with `co_yield`, each only when it is asked for. It can be
/// walked once. What the function throws comes out of `begin` or of the step.
template <class T>
class [[nodiscard]] Generator {
public:
    struct promise_type {
        Generator get_return_object() { return Generator(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        std::suspend_always yield_value(T next) {
            value = std::move(next);
            return {};
        }
        void return_void() {}
        void unhandled_exception() { throw; }

        std::optional<T> value;
    };
    using Handle = std::coroutine_handle<promise_type>;

    struct Iterator {
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        const T& operator*() const { return *handle.promise().value; }
        Iterator& operator++() {
            handle.resume();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return handle.done(); }

        Handle handle;
    };

    Generator(Generator&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
    ~Generator() {
        if (_handle) _handle.destroy();
    }

    Iterator begin() { return ++Iterator{_handle}; }
    std::default_sentinel_t end() const { return {}; }

private:
    explicit Generator(Handle handle) : _handle(handle) {}

    Handle _handle;
};

}  // namespace Engine
