/*
 * Sizes a tap's marker from its two strides and puts the judge point where they meet.
 */
#include "scenes/editor/timeline/PreviewNoteMarker.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PreviewNoteMarker> registration;

}  // namespace

void PreviewNoteMarker::Describe(Fields& fields) {
    fields.Required("judgePointView", _judgePointView);
    fields.Optional("judgePointBreadth", _judgePointBreadth);
    fields.Optional("frontStride", _frontStride);
    fields.Optional("backStride", _backStride);
}

void PreviewNoteMarker::Configure(float frontStride, float backStride, float judgePointBreadth) {
    // The values are kept because `Enabled` lays the marker out again from them.
    _frontStride = frontStride;
    _backStride = backStride;
    _judgePointBreadth = judgePointBreadth;

    const float width = frontStride + backStride;
    // Strides of 30 and 10 give 0.75. Without any width the point goes to the left edge, which
    // avoids a division by zero.
    const float judgePoint = width > 0 ? frontStride / width : 0;
    GetObject().Get<Rect>()->SetSize(Axis::Horizontal, width);
    _judgePointView->SetAnchors({judgePoint, 0}, {judgePoint, 1});
    _judgePointView->SetSize(Axis::Horizontal, judgePointBreadth);
}

}  // namespace Zentile
