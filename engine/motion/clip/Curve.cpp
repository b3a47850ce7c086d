/*
 * Reads curves from fields and evaluates them at a time. `Read` guarantees what `At` depends on:
 * at least one key, times that strictly rise and values of a single kind.
 */
#include "engine/motion/clip/Curve.h"

#include <algorithm>

#include "engine/content/FieldValue.h"
#include "engine/motion/clip/Words.h"

namespace Engine {
namespace {

Curve::Key ReadKey(const FieldValue& entry, Ease usualEase) {
    Words words(entry.node.Key(), entry.node);
    // The time must be taken first, as the words after it name the ease.
    Curve::Key key{words.TakeSeconds<float>(), ReadAnimatedValue(entry), usualEase};
    if (words.Skip("Step")) {
        // No ease means a step: `At` holds the former value until this key's time.
        key.ease.reset();
    } else if (!words.IsAtEnd()) {
        key.ease = ParseEnum<Ease>(words.Take("an ease"));
        if (!key.ease) entry.node.Fail("names an unknown ease");
    }
    words.ExpectEnd();
    return key;
}

/// One number may stand for both parts of a vector, as it does in a field.
void WidenAmongVectors(std::vector<Curve::Key>& keys) {
    // Without any vector, numbers stay numbers. In `{0: 1, 0.2: [2, 3]}` the first key becomes (1,
    // 1).
    if (std::ranges::none_of(keys,
                             [](const auto& key) { return std::holds_alternative<Vector2>(key.value); }))
        return;
    for (Curve::Key& key : keys) {
        if (const float* number = std::get_if<float>(&key.value)) key.value = Vector2{*number, *number};
    }
}

}  // namespace

Curve Curve::Read(const FieldValue& value, Ease usualEase) {
    if (!value.node.IsMap()) return Curve(ReadAnimatedValue(value));

    Curve curve;
    for (const Node& entry : value.node.Entries()) {
        Key key = ReadKey(value.Inner(entry), usualEase);
        // Equal times are refused as well, which keeps the division in `At` from dividing by zero.
        if (!curve._keys.empty() && key.time <= curve.End())
            entry.Fail("is not later than the key before it");
        curve._keys.push_back(std::move(key));
    }
    if (curve._keys.empty()) value.node.Fail("has no keys");

    // Has to precede the comparison of kinds, which would otherwise reject numbers among vectors.
    WidenAmongVectors(curve._keys);
    const AnimatedValue& first = curve._keys.front().value;
    for (const Key& key : curve._keys) {
        if (key.value.index() == first.index()) continue;
        value.node.Fail(fmt::format("mixes {} with {}", KindOf(first), KindOf(key.value)));
    }
    return curve;
}

AnimatedValue Curve::At(float time) const {
    // Finds the first key later than `time`, so at a key's exact time that key is already `last`.
    // With keys at 0, 0.2 and 0.5, time 0.2 lies at the start of the way to 0.5.
    const auto next = std::ranges::upper_bound(_keys, time, {}, &Key::time);
    if (next == _keys.begin()) return next->value;
    const Key& last = next[-1];
    if (next == _keys.end() || !next->ease) return last.value;
    // The ease belongs to the key ahead. At 0.35 between keys at 0.2 and 0.5 it is given 0.15 /
    // 0.3, or half the way.
    return Mix(last.value, next->value,
               EaseFunction::Apply(*next->ease, (time - last.time) / (next->time - last.time)));
}

}  // namespace Engine
