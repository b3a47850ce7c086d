#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// The device's key chain, where an earlier installation may have left an account; a service.
class KeyStore {
public:
    virtual ~KeyStore() = default;

    virtual std::optional<std::string> Get(std::string_view key) const = 0;
};

}  // namespace Engine
