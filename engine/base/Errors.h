#pragma once

#include <exception>
#include <stdexcept>
#include <string>

/// The kinds of error that callers can tell apart. They are thrown for misuse and for failures that must end
/// a whole sequence; what a file, a device or the network may well do is returned as a `Result`.
namespace Engine {

struct Error : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// clang-format off
struct ArgumentError : Error { using Error::Error; };
struct MissingArgumentError : ArgumentError { using ArgumentError::ArgumentError; };
struct OutOfRangeError : ArgumentError { using ArgumentError::ArgumentError; };
struct InvalidOperationError : Error { using Error::Error; };
struct NotSupportedError : Error { using Error::Error; };
struct FormatError : Error { using Error::Error; };
struct OverflowError : Error { using Error::Error; };
struct MissingKeyError : Error { using Error::Error; };
struct FileLoadError : Error { using Error::Error; };
struct TimeoutError : Error { using Error::Error; };
// clang-format on

/// Ends a wait whose token was cancelled. It is never logged.
struct Cancelled : Error {
    Cancelled() : Error("cancelled") {}
};

}  // namespace Engine
