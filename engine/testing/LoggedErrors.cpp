/*
 * Puts its own sink in the log's place and sorts what comes in: errors into one list, the rest
 * into another that keeps the newest 200. Take empties the list of errors, so the destructor
 * reports only those that no test has taken.
 */
#include "engine/testing/LoggedErrors.h"

#include <gtest/gtest.h>

#include <utility>

namespace Engine::Testing {

LoggedErrors::LoggedErrors() {
    _formerSink = Log::Redirect([this](Log::Level level, std::string_view message) {
        constexpr std::size_t kMostOthers = 200;
        const std::lock_guard lock(_mutex);
        if (level == Log::Level::Error) return void(_errors.emplace_back(message));
        _others.push_back(fmt::format("{}{}", level == Log::Level::Warning ? "warning: " : "", message));
        if (_others.size() > kMostOthers) _others.pop_front();
    });
}

LoggedErrors::~LoggedErrors() {
    // The former sink goes back first, since the present one refers to this object.
    Log::Redirect(std::move(_formerSink));
    for (const std::string& error : _errors) ADD_FAILURE() << "logged: " << error;
    if (!testing::Test::HasFailure() && std::uncaught_exceptions() == 0) return;
    for (const std::string& message : _others) fmt::print("[log] {}\n", message);
}

std::vector<std::string> LoggedErrors::Take() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_errors, {});
}

}  // namespace Engine::Testing
