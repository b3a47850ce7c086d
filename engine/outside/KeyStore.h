#pragma once

#include <optional>
#include <string>
#include "engine/lifetime/Services.h"

namespace Engine {

/// The device's key chain, where an earlier installation may have left an account; a service. This class is
/// an empty one.
class KeyStore {
public:
    static KeyStore& Current() { return Services::State<KeyStore>(); }

    virtual ~KeyStore() = default;

    virtual std::optional<std::string> Get(std::string_view /*key*/) const { return std::nullopt; }
};

}  // namespace Engine
