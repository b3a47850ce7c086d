/*
 * Draws a hold as a marker, a line and a chip that is drawn in along it. Timing, Stride, direction
 * and the results in Head and Tail are set from outside; Refresh derives the stage from them and
 * the conductor, switches the pieces, then poses them. SetDirection fixes the full length that
 * both stages scale.
 */
#include "play/views/HoldMarkerView.h"

#include <algorithm>
#include <numbers>

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<HoldMarkerView> registration;

// A whole of zero or less gives 0, so a hold without length never divides by zero.
float Ratio(std::int64_t part, std::int64_t whole) {
    return whole <= 0 ? 0 : std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.0f, 1.0f);
}

}  // namespace

void HoldMarkerView::Describe(Fields& fields) {
    fields.Optional("content", _content);
    fields.Optional("lineArea", _lineArea);
    fields.Optional("suggestView", _suggestView);
    fields.Optional("dwormView", _dwormView);
    fields.Optional("effectView", _effectView);
    fields.Optional("lineView", _lineView);
    fields.Optional("chipView", _chipView);
    fields.Optional("markerView", _markerView);
}

void HoldMarkerView::SetConductor(Ref<IPlayCoordinateSystem> conductor) {
    _markerView->Conductor = _conductor = conductor;
}

void HoldMarkerView::SetTiming(std::int64_t timing) {
    _markerView->Timing = _timing = timing;
}

void HoldMarkerView::SetAnimation(std::shared_ptr<AnimatorController> controller) {
    _markerView->SetAnimation(std::move(controller));
}

void HoldMarkerView::SetDirection(Vector2 direction) {
    const float scale = _lineArea ? _lineArea->WorldScale().y : 0;
    // World distance is turned into the line's own units; a missing area or zero scale gives no
    // length.
    _distance = scale == 0 ? 0 : direction.Length() / scale;
    SetLineLeft(1);
    if (!_content || direction == Vector2{}) return;
    // An unrotated line points up: (0, 1) gives 0 degrees and (1, 0) gives -90.
    _content->SetWorldRotation(std::atan2(-direction.x, direction.y) * 180 / std::numbers::pi_v<float>);
}

bool HoldMarkerView::IsShowable() const {
    if (Head) return !Tail;
    return _conductor && _timing + Stride >= _conductor->CurrentDrawPosition() && Age() >= -0.5;
}

void HoldMarkerView::Refresh() {
    const Stage stage = PresentStage();
    _lineView->SetShowable(stage != Stage::Hidden);
    _chipView->SetShowable(stage != Stage::Hidden);
    _suggestView->SetShowable(stage == Stage::Approaching);
    _dwormView->SetShowable(stage == Stage::Held);
    _effectView->SetShowable(stage == Stage::Held);
    _markerView->Refresh();
    // Posing comes after the switching, because a piece coming into view is rewound to 0.
    if (stage == Stage::Approaching) ShowApproach();
    if (stage == Stage::Held) ShowHolding();
}

HoldMarkerView::Stage HoldMarkerView::PresentStage() const {
    if (!_conductor) return Stage::Hidden;
    // A head without a valid result falls through to the age check, so it is never drawn as held.
    if (JudgeResultSupport::IsValid(Head))
        return JudgeResultSupport::IsValid(Tail) ? Stage::Hidden : Stage::Held;
    const double age = Age();
    return age >= 0 && age <= 1 ? Stage::Approaching : Stage::Hidden;
}

void HoldMarkerView::ShowApproach() {
    // Time since the marker's life began: with a stride of 516 and a note at 1000, position 542
    // gives 58.
    const std::int64_t shownFor = _conductor->CurrentPosition() + _conductor->FrontStride() - _timing;
    _suggestView->Seek(static_cast<float>(Age()));
    _chipView->SetScale(Ratio(shownFor, AppearChipDuration) * 0.5f);
    SetLineLeft(1);
}

void HoldMarkerView::ShowHolding() {
    const std::int64_t now = _conductor->CurrentPosition();
    const std::int64_t end = _timing + Stride;
    _chipView->SetScale(Ratio(now - Head->JudgePosition, ExpandChipDuration) * 0.5f + 0.5f);
    // Measured from the actual press, so the line starts full even when that was late: pressed at
    // 1100 with the end at 2000, 1550 leaves 450 / 900 = 0.5.
    SetLineLeft(Ratio(end - now, end - Head->JudgePosition));
}

void HoldMarkerView::SetLineLeft(float fraction) {
    if (_lineArea) _lineArea->SetSize(Axis::Vertical, _distance * fraction);
}

}  // namespace Zentile
