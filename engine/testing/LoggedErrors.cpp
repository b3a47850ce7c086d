#include "engine/testing/LoggedErrors.h"

#include <gtest/gtest.h>

#include <utility>

namespace Engine::Testing {

LoggedErrors::LoggedErrors() {
    _formerSink = Log::Redirect([this](Log::Level level, std::string_view message) {
        const std::lock_guard lock(_mutex);
        if (level == Log::Level::Error) _errors.emplace_back(message);
    });
}

LoggedErrors::~LoggedErrors() {
    Log::Redirect(std::move(_formerSink));
    for (const std::string& error : _errors) ADD_FAILURE() << "logged: " << error;
}

std::vector<std::string> LoggedErrors::Take() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_errors, {});
}

}  // namespace Engine::Testing
