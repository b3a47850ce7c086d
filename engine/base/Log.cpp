#include "engine/base/Log.h"

#include <mutex>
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
    if (redirection) return redirection(level, message);
    if (level != Level::Debug) fmt::print(stderr, "{}{}\n", Prefix(level), message);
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
