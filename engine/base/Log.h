#pragma once

#include <fmt/core.h>

#include <functional>
#include <string_view>

/// The engine's log: one line a message on the standard error stream. Any thread may write.
namespace Engine::Log {

enum class Level { Info, Warning, Error };

void Write(Level level, std::string_view message);

template <class... Args>
void Info(fmt::format_string<Args...> pattern, Args&&... args) {
    Write(Level::Info, fmt::format(pattern, std::forward<Args>(args)...));
}

template <class... Args>
void Warning(fmt::format_string<Args...> pattern, Args&&... args) {
    Write(Level::Warning, fmt::format(pattern, std::forward<Args>(args)...));
}

template <class... Args>
void Error(fmt::format_string<Args...> pattern, Args&&... args) {
    Write(Level::Error, fmt::format(pattern, std::forward<Args>(args)...));
}

using Sink = std::function<void(Level, std::string_view)>;

/// Sends the messages to `sink` instead (to the standard error stream when it is empty); gives the former
/// one.
Sink Redirect(Sink sink);

/// Runs a callback of somebody else's and logs what it throws, so that the caller can serve the next one.
template <class Callback>
void Guarded(std::string_view what, Callback&& callback) {
    try {
        callback();
    } catch (const std::exception& error) {
        Error("{} failed: {}", what, error.what());
    }
}

}  // namespace Engine::Log
