/*
 * Maps two states of a panel onto two optional graphics and keeps no flag of its own, so the state
 * read back is that of the graphics.
 */
#include "scenes/editor/panels/PanelEditableStatusView.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<PanelEditableStatusView> registration;

}  // namespace

void PanelEditableStatusView::Describe(Engine::Fields& fields) {
    fields.Optional("invalidStatusView", _invalidStatusView);
    fields.Optional("pressedStatusView", _pressedStatusView);
}

void PanelEditableStatusView::SetIsEditable(bool isEditable) {
    // The graphic marks the opposite: it is on while the panel cannot be chosen.
    if (_invalidStatusView) _invalidStatusView->SetEnabled(!isEditable);
}

void PanelEditableStatusView::SetIsPressed(bool isPressed) {
    if (_pressedStatusView) _pressedStatusView->SetEnabled(isPressed);
}

}  // namespace Zentile
