#pragma once

#include <optional>
#include <string>

#include "engine/crypto/Crypto.h"

namespace Zentile {

/// A name together with the form under which it is stored, which gives nothing away.
struct Obfuscated {
    /// The SHA-1 of the name in lower-case hexadecimal; none for an empty name.
    std::optional<std::string> Content() const {
        if (Original.empty()) return std::nullopt;
        return Engine::ToHex(Engine::Crypto::Sha1(Engine::AsBytes(Original)));
    }

    std::string Original;
};

}  // namespace Zentile
