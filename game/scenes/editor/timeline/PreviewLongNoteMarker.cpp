/*
 * Lays a hold's parts out from the marker's left edge, so that lead-in, held span and tail follow
 * one another without a gap.
 */
#include "scenes/editor/timeline/PreviewLongNoteMarker.h"

#include "engine/content/Registration.h"
#include "scenes/editor/timeline/PlaceAcross.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PreviewLongNoteMarker> registration;

}  // namespace

void PreviewLongNoteMarker::Describe(Fields& fields) {
    fields.Optional("startJudgePoint", _startJudgePoint);
    fields.Optional("stopJudgePoint", _stopJudgePoint);
    fields.Optional("holdArea", _holdArea);
    fields.Optional("frontArea", _frontArea);
    fields.Optional("backArea", _backArea);
    fields.Optional("anchoredPoint", _anchoredPoint);
    fields.Optional("judgePointBreadth", _judgePointBreadth);
}

void PreviewLongNoteMarker::Configure(float frontStride, float backStride, float duration,
                                      float judgePointBreadth) {
    // With strides of 20, a duration of 100 and a breadth of 10, the stop is at 120 and the marker
    // is 140 wide.
    const float stop = frontStride + duration;
    const float halfBreadth = judgePointBreadth / 2;
    GetObject().Get<Rect>()->SetSize(Axis::Horizontal, stop + backStride);
    PlaceAcross(_frontArea, 0, frontStride);
    PlaceAcross(_holdArea, frontStride, duration);
    PlaceAcross(_backArea, stop, backStride);
    // Each judge point gets half the breadth and lies outside the held span: 15 to 20 and 120 to
    // 125 in that example.
    PlaceAcross(_startJudgePoint, frontStride - halfBreadth, halfBreadth);
    PlaceAcross(_stopJudgePoint, stop, halfBreadth);
}

}  // namespace Zentile
