/*
 * Shows or hides marks by switching the object of a graphic on or off, and registers each final
 * mark type. The setters here go through `ShowGraphic`, which passes over an unset graphic, so a
 * combo mark without its icon ignores the call and `IsFullCombo` stays false.
 */
#include "ui/mark/SwitchMarks.h"

#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<FullComboMark> fullComboMark;
const Registration<HoldMarkerIcon> holdMarkerIcon;
const Registration<BreakMark> breakMark;
const Registration<LockMark> lockMark;
const Registration<FestivalMark> festivalMark;
const Registration<NewMark> newMark;
const Registration<LongNotesMark> longNotesMark;
}  // namespace

void FullComboMark::Describe(Fields& fields) {
    fields.Optional("icon", _icon);
}

void FullComboMark::SetFullCombo(bool fullCombo) {
    ShowGraphic(_icon, fullCombo);
}

void HoldMarkerIcon::Describe(Fields& fields) {
    fields.Beside("target", _target);
}

void HoldMarkerIcon::SetHasHoldMarker(bool hasHoldMarker) {
    ShowGraphic(_target, hasHoldMarker);
}

void BreakMark::Describe(Fields& fields) {
    fields.Required("mark", _mark);
}

void BreakMark::SetVisible(bool visible) {
    ShowGraphic(_mark, visible);
}

// The lock, festival, new and long notes marks share this field, so renaming it touches the
// templates of all four.
void IconMark::Describe(Fields& fields) {
    fields.Required("icon", _icon);
}

}  // namespace Zentile
