#pragma once

#include <string>
#include <string_view>

namespace Zentile {

/// Small texts kept on the device, by a path such as "Play/Config". A service: the record caches' store,
/// for the folders below them. Main thread only.
class LocalStore {
public:
    virtual ~LocalStore() = default;

    /// Replaces the text in one step. False when it could not be written; the old text is then still there.
    virtual bool Save(std::string_view path, std::string_view text) = 0;
    /// The text at that path; empty when there is none or it cannot be read.
    virtual std::string Load(std::string_view path) = 0;
};

}  // namespace Zentile
