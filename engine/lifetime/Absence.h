#pragma once

#include <string>

namespace Engine {

/// Tells why a handle has no target, where it never had one. What was destroyed has no such record: to call
/// or await that is harmless, whereas here it is a mistake in the wiring, which is logged as an error.
struct Absence {
    /// What is missing, in words for the log: "the object 'Canvas/Typo'".
    std::string subject;
    /// An optional field may be called through, though not awaited. What a look-up missed may be neither.
    bool isOptional = false;
};

}  // namespace Engine
