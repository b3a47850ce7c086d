/*
 * Reads animated values by their spelling and blends two of the same kind. The kind chosen in
 * `ReadAnimatedValue` decides which `Mixed` overload `Mix` calls later.
 */
#include "engine/motion/clip/AnimatedValue.h"

#include "engine/content/FieldValue.h"

namespace Engine {
namespace {

bool IsNumber(const Node& node) {
    return node.IsScalar() && ParseNumber<float>(node.Text());
}

float Mixed(float from, float to, float amount) {
    // An amount outside 0 to 1 is carried on beyond the ends: from 0 to 10, 1.2 gives 12.
    return std::lerp(from, to, amount);
}

Vector2 Mixed(Vector2 from, Vector2 to, float amount) {
    return {Mixed(from.x, to.x, amount), Mixed(from.y, to.y, amount)};
}

Color Mixed(Color from, Color to, float amount) {
    return {Mixed(from.r, to.r, amount), Mixed(from.g, to.g, amount), Mixed(from.b, to.b, amount),
            Mixed(from.a, to.a, amount)};
}

// Takes flags as well as assets: for a bool this exact match wins over the conversion to float.
template <class Discrete>
Discrete Mixed(const Discrete& from, const Discrete&, float) {
    return from;
}

}  // namespace

AnimatedValue ReadAnimatedValue(const FieldValue& value) {
    const Node& node = value.node;
    if (node.IsEmpty()) return std::shared_ptr<Asset>();
    if (node.IsList()) {
        if (!node.Items().empty() && IsNumber(node.Items().front())) return value.As<Vector2>();
        // A list that does not begin with a number is a colour, as is an empty one.
        return value.As<Color>();
    }
    if (IsNumber(node)) return value.As<float>();
    if (node.Text() == "true" || node.Text() == "false") return value.As<bool>();
    if (node.Text().starts_with('#')) return value.As<Color>();
    // Whatever matched nothing above is taken for an asset's path.
    return value.ToAsset();
}

AnimatedValue Mix(const AnimatedValue& from, const AnimatedValue& to, float amount) {
    return std::visit(
        [&]<class Kind>(const Kind& start) -> AnimatedValue {
            // Both values must be of one kind, otherwise `std::get` throws. `Curve::Read` ensures
            // this for its keys.
            return Mixed(start, std::get<Kind>(to), amount);
        },
        from);
}

std::string_view KindOf(const AnimatedValue& value) {
    // The order must follow the alternatives of `AnimatedValue`, whose index selects the word.
    static constexpr std::string_view kKinds[] = {"a number", "a vector", "a colour", "a flag", "an asset"};
    return kKinds[value.index()];
}

}  // namespace Engine
