#pragma once

#include <optional>
#include <vector>

#include "engine/motion/Ease.h"
#include "engine/motion/clip/AnimatedValue.h"

namespace Engine {

/// A value over time. Before its first key and after its last it stands still.
class Curve {
public:
    struct Key {
        float time = 0;
        AnimatedValue value;
        /// The ease of the way to this key; none when the value steps at the key.
        std::optional<Ease> ease;
    };

    explicit Curve(AnimatedValue constant) : _keys{{0, std::move(constant)}} {}

    /// One value, or keys in rising order: `{0: 0.94, 0.2 CubicOut: 1, 0.5 Step: 0}`. A key that names no
    /// ease gets `usualEase`.
    static Curve Read(const FieldValue& value, Ease usualEase = Ease::Linear);

    AnimatedValue At(float time) const;

    const std::vector<Key>& Keys() const { return _keys; }
    bool IsConstant() const { return _keys.size() == 1; }
    float End() const { return _keys.back().time; }

private:
    Curve() = default;

    std::vector<Key> _keys;
};

}  // namespace Engine
