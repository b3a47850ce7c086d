#include "engine/testing/LoggedErrors.h"

#include <gtest/gtest.h>

#include <utility>

namespace Engine::Testing {

LoggedErrors::LoggedErrors() {
    _formerSink = Log::Redirect([this](Log::Level level, std::string_view message) {
        const std::lock_guard lock(_mutex);
        if (level == Log::Level::Error) _errors.emplace_back(message);
        if (level == Log::Level::Warning) _warnings.emplace_back(message);
    });
}

LoggedErrors::~LoggedErrors() {
    Log::Redirect(std::move(_formerSink));
    for (const std::string& error : _errors) ADD_FAILURE() << "logged: " << error;
    if (!testing::Test::HasFailure() && std::uncaught_exceptions() == 0) return;
    for (const std::string& warning : _warnings) fmt::print("warning in the log: {}\n", warning);
}

std::vector<std::string> LoggedErrors::Take() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_errors, {});
}

}  // namespace Engine::Testing
