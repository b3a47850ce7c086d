#pragma once

#include <fmt/core.h>

#include <string_view>

/// The game's own diagnostics, as a text or as a pattern with its arguments. The shipped game drops them all;
/// what must be seen in the field goes to `Engine::Log`.
namespace Zentile::Debug {

inline void Log(std::string_view) {}
inline void LogWarning(std::string_view) {}
inline void LogError(std::string_view) {}
inline void LogAssertion(std::string_view) {}

template <class First, class... Rest>
void Log(fmt::format_string<First, Rest...>, First&&, Rest&&...) {}
template <class First, class... Rest>
void LogWarning(fmt::format_string<First, Rest...>, First&&, Rest&&...) {}
template <class First, class... Rest>
void LogError(fmt::format_string<First, Rest...>, First&&, Rest&&...) {}
template <class First, class... Rest>
void LogAssertion(fmt::format_string<First, Rest...>, First&&, Rest&&...) {}

}  // namespace Zentile::Debug
