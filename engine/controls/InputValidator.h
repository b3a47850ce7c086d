#pragma once

#include <string_view>
#include "engine/content/Asset.h"

namespace Engine {

/// A data asset that decides which characters an `InputField` takes from the player.
class InputValidator : public Asset {
public:
    /// Asked for each typed or pasted character, with the text as it stands and the place where it would go.
    virtual bool Accepts(std::u32string_view text, std::size_t caret, char32_t character) const = 0;
};

}  // namespace Engine
