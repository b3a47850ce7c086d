/*
 * Places children one after another along one axis and aligns them across it. A child's length is
 * its own where it has one, else what its content prefers or an equal share. Measuring and placing
 * use the same two helpers, so a line fitted to its content gives its children the lengths that
 * `PreferredLength` counted.
 */
#include "engine/canvas/layout/LinearLayout.h"

#include "engine/canvas/layout/ContentFit.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<HorizontalLayout> horizontal;
const Registration<VerticalLayout> vertical;

/// The length that a child has of its own; none for a flexible child.
std::optional<float> OwnLength(const Rect& child, Axis axis) {
    const ContentFit* fit = child.GetObject().Peek<ContentFit>();
    // Asked before the stretch test, so a stretching child with a fitted length on this axis is
    // not flexible.
    if (const auto fitted = fit ? fit->FittedLength(axis) : std::nullopt) return fitted;
    if (child.Stretches(axis)) return std::nullopt;
    return Along(axis, child.SizeOffset());
}

float WantedLength(const Rect& child, Axis axis) {
    if (const auto own = OwnLength(child, axis)) return *own;
    const Measurable* content = child.GetObject().Peek<Measurable>();
    return content ? content->PreferredLength(axis) : 0;
}

}  // namespace

void LinearLayout::Describe(Fields& fields) {
    ChildLayout::Describe(fields);
    fields.Optional("spacing", _spacing);
}

float LinearLayout::PreferredLength(Axis axis) const {
    const std::vector<Rect*> children = Children();
    // Starting one gap below zero cancels the gap added before the first child: lengths 80 and 100
    // with spacing 4 give -4 + 84 + 104 = 184. Without children only the padding is left.
    float length = axis == _direction && !children.empty() ? -_spacing : 0;
    for (const Rect* child : children) {
        const float wanted = WantedLength(*child, axis);
        length = axis == _direction ? length + _spacing + wanted : std::max(length, wanted);
    }
    return length + Along(axis, Padding().Total());
}

void LinearLayout::LineUp(Axis axis) const {
    const std::vector<Rect*> children = Children();
    const Box inside = Inside();
    const ContentFit* fit = GetObject().Peek<ContentFit>();
    const bool isFitted = fit && fit->Fits(axis);
    // `WantedLength` always gives a number, so a fitted line has no flexible child.
    const auto lengthOf = [&](const Rect& child) {
        return isFitted ? WantedLength(child, axis) : OwnLength(child, axis);
    };

    float taken = -_spacing;
    int flexible = 0;
    for (const Rect* child : children) {
        const auto own = lengthOf(*child);
        taken += _spacing + own.value_or(0);
        flexible += !own;
    }
    // With an inside of 550, spacing 10, one child of 100 and two flexible ones, `taken` is 120
    // and the share 430 / 2 = 215. The clamp gives flexible children of an overfull line no length
    // instead of a negative one.
    const float share = flexible > 0 ? std::max(0.0f, Along(axis, inside.Size()) - taken) / flexible : 0;

    float offset = OffsetFor(axis, inside, taken + share * flexible);
    for (Rect* child : children) {
        const float length = lengthOf(*child).value_or(share);
        Put(*child, axis, inside, offset, length);
        offset += length + _spacing;
    }
}

void LinearLayout::AlignAcross(Axis axis) const {
    const Box inside = Inside();
    for (Rect* child : Children()) {
        const float length = OwnLength(*child, axis).value_or(Along(axis, inside.Size()));
        Put(*child, axis, inside, OffsetFor(axis, inside, length), length);
    }
}

}  // namespace Engine
