#pragma once

#include <fmt/core.h>

#include <functional>
#include <string_view>

/// The engine's log: one line a message on the standard error stream. Any thread may write. A line that
/// cannot be written is dropped.
namespace Engine::Log {

/// `Debug` is what only the search for a fault needs: a redirected log takes it, the standard error stream
/// does not.
enum class Level { Debug, Info, Warning, Error };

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
/// Whether it has been, so that a message of `Level::Debug` need not be made for nobody.
bool IsRedirected();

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
