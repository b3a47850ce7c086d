/*
 * Sends each message to the sink if one is set, otherwise to the standard error stream. One mutex
 * guards the sink and the writing, so lines of different threads do not mix.
 */
#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>
#include <string>
#include <utility>

namespace Engine::Log {
namespace {

std::mutex mutex;
Sink redirection;

std::string_view Prefix(Level level) {
    switch (level) {
        case Level::Debug:
        case Level::Info: return "";
        case Level::Warning: return "warning: ";
        case Level::Error: return "error: ";
    }
    return "";
}

}  // namespace

void Write(Level level, std::string_view message) {
    const std::lock_guard lock(mutex);
    // The sink runs with the mutex held, which is not recursive: a sink must not call back into
    // this log.
    if (redirection) return redirection(level, message);
    if (level == Level::Debug) return;
    // The line goes out in a single `fwrite`, its level's prefix and line break included.
    const std::string line = fmt::format("{}{}\n", Prefix(level), message);
    // The terminal may be gone, and `fmt::print` would throw.
    std::fwrite(line.data(), 1, line.size(), stderr);
}

Sink Redirect(Sink sink) {
    const std::lock_guard lock(mutex);
    return std::exchange(redirection, std::move(sink));
}

bool IsRedirected() {
    const std::lock_guard lock(mutex);
    return redirection != nullptr;
}

}  // namespace Engine::Log
