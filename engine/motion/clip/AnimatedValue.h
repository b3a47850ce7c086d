#pragma once

#include <memory>
#include <string_view>
#include <variant>

#include "engine/base/Color.h"
#include "engine/base/Vector2.h"
#include "engine/content/Asset.h"

namespace Engine {

struct FieldValue;

/// What a curve gives and a property takes.
using AnimatedValue = std::variant<float, Vector2, Color, bool, std::shared_ptr<Asset>>;

/// Tells the kind from the spelling: `0.5`, `[0, 40]`, `$jade` or `[$jade, 0.5]`, `true`, an asset's path or
/// `~`.
AnimatedValue ReadAnimatedValue(const FieldValue& value);

/// Part of the way between two values of one kind. Flags and assets cannot be mixed and stay `from`.
AnimatedValue Mix(const AnimatedValue& from, const AnimatedValue& to, float amount);

/// The value's kind in words, for messages: "a number", "a colour" and so on.
std::string_view KindOf(const AnimatedValue& value);

}  // namespace Engine
