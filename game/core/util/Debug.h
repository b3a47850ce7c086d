#pragma once

#include "engine/base/Log.h"

/// The game's own diagnostics, as a text or as a pattern with its arguments. A test that fails prints them;
/// the shipped game drops them unmade. What must be seen in the field goes to `Engine::Log` itself.
namespace Zentile::Debug {

struct Channel {
    void operator()(std::string_view message) const {
        if (Engine::Log::IsRedirected())
            Engine::Log::Write(Engine::Log::Level::Debug, fmt::format("{}{}", prefix, message));
    }
    template <class First, class... Rest>
    void operator()(fmt::format_string<First, Rest...> pattern, First&& first, Rest&&... rest) const {
        if (Engine::Log::IsRedirected())
            (*this)(fmt::format(pattern, std::forward<First>(first), std::forward<Rest>(rest)...));
    }

    std::string_view prefix;
};

inline constexpr Channel Log{""};
inline constexpr Channel LogWarning{"warning: "};
inline constexpr Channel LogError{"error: "};
inline constexpr Channel LogAssertion{"assertion: "};

}  // namespace Zentile::Debug
