/*
 * Sizes a rect to the `Measurable` on the same object, one axis at a time, within limits that
 * `FittedLength` applies and `Most` may tighten by the canvas's height.
 */
#include "engine/canvas/layout/ContentFit.h"

#include "engine/canvas/Canvas.h"
#include "engine/content/Registration.h"

namespace Engine {
namespace {

const Registration<ContentFit> registration;

}  // namespace

void ContentFit::Describe(Fields& fields) {
    fields.Optional("width", _fitsWidth);
    fields.Optional("height", _fitsHeight);
    fields.Optional("minWidth", _least.x);
    fields.Optional("minHeight", _least.y);
    fields.Optional("maxWidth", _most.x);
    fields.Optional("maxHeight", _most.y);
    fields.Optional("spareHeight", _spareHeight);
    if (!_fitsWidth && !_fitsHeight) fields.Fail("height", "or 'width' must be true");
}

std::optional<float> ContentFit::FittedLength(Axis axis) const {
    const Measurable* content = GetObject().Peek<Measurable>();
    if (!content || !Fits(axis)) return std::nullopt;
    // The minimum wins over the maximum: a preferred 300 with at most 200 and at least 250 gives
    // 250.
    return std::max(Along(axis, _least), std::min(content->PreferredLength(axis), Most(axis)));
}

float ContentFit::Most(Axis axis) const {
    const float most = Along(axis, _most);
    if (axis == Axis::Horizontal || !_spareHeight) return most;
    const Ref<Canvas> canvas = GetObject().GetUpwards<Canvas>();
    // A canvas 1080 high with 200 to spare allows 880, or less if 'maxHeight' is lower.
    return canvas ? std::min(most, canvas->GetObject().Get<Rect>()->Size().y - *_spareHeight) : most;
}

void ContentFit::Apply(Axis axis) {
    if (const auto length = FittedLength(axis)) GetRect().SetSize(axis, *length);
}

}  // namespace Engine
