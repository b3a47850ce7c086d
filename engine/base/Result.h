#pragma once

#include <string>
#include <type_traits>
#include <utility>
#include <variant>

#include "engine/base/Errors.h"

namespace Engine {

/// Why something could not be done, in words fit for the log.
struct Failure {
    std::string message;
};

/// A value, or the failure that took its place. `Result<>` carries no value: `return {};` is its success.
template <class T = std::monostate>
class [[nodiscard]] Result {
public:
    Result()
        requires std::is_same_v<T, std::monostate>
    = default;
    Result(Failure failure) : _outcome(std::in_place_index<1>, std::move(failure)) {}

    template <class U = T>
        requires std::is_convertible_v<U, T> && (!std::is_same_v<std::remove_cvref_t<U>, Failure>)
    Result(U&& value) : _outcome(std::in_place_index<0>, std::forward<U>(value)) {}

    explicit operator bool() const { return _outcome.index() == 0; }

    /// Throws the failure as an `Error`, if there is one: `Files::Write(path, bytes).OrThrow();`.
    void OrThrow() const {
        if (!*this) throw Error(Why().message);
    }

    /// The value. Throws as `OrThrow` does when there is none.
    T& operator*() & {
        OrThrow();
        return std::get<0>(_outcome);
    }
    const T& operator*() const& {
        OrThrow();
        return std::get<0>(_outcome);
    }
    T operator*() && { return std::move(**this); }
    T* operator->() { return &**this; }
    const T* operator->() const { return &**this; }

    /// The failure. Only a failed result may be asked for it.
    const Failure& Why() const { return std::get<1>(_outcome); }

private:
    std::variant<T, Failure> _outcome;
};

}  // namespace Engine
