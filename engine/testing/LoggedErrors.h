#pragma once

#include <deque>
#include <mutex>
#include <string>
#include <vector>

#include "engine/base/Log.h"

namespace Engine::Testing {

/// Silences the log while it lives and collects its errors. One that is left at its end fails the test, and
/// a test that has failed prints the last of all other messages.
class LoggedErrors {
public:
    LoggedErrors();
    LoggedErrors(const LoggedErrors&) = delete;
    ~LoggedErrors();

    /// The errors logged since the last call.
    std::vector<std::string> Take();

private:
    std::mutex _mutex;
    std::vector<std::string> _errors;
    std::deque<std::string> _others;
    Log::Sink _formerSink;
};

}  // namespace Engine::Testing
