/*
 * Follows the target by reading its world corners in each frame, and copies its padded size only
 * along the axes asked for.
 */
#include "ui/motion/TransformTracker.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<TransformTracker> registration;
}

void TransformTracker::Describe(Fields& fields) {
    fields.Optional("targetTransform", _targetTransform);
    fields.Optional("anchor", _anchor);
    fields.Optional("syncHeight", _syncHeight);
    fields.Optional("syncWidth", _syncWidth);
    fields.Optional("padding", _padding);
}

void TransformTracker::Update() {
    if (!_targetTransform) return;
    Rect& self = *GetObject().Get<Rect>();
    const auto [bottomLeft, topLeft, topRight, bottomRight] = _targetTransform->WorldCorners();
    // The diagonal is scaled on each axis by itself: from (100, 300) to (300, 200), an anchor of
    // (0.5, 0.25) gives (200, 275).
    self.SetWorldPosition(topLeft + (bottomRight - topLeft) * _anchor);

    const Vector2 size = _targetTransform->Size() + _padding;
    if (_syncHeight) self.SetSize(Axis::Vertical, size.y);
    if (_syncWidth) self.SetSize(Axis::Horizontal, size.x);
}

}  // namespace Zentile
