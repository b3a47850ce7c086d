/*
 * Remembers whether a panel is lit and shows it through the fade of its highlight.
 */
#include "play/input/LanePanelView.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<LanePanelView> registration;

}  // namespace

void LanePanelView::Describe(Fields& fields) {
    fields.Required("lane", Lane);
    fields.Optional("graphic", _graphic);
}

void LanePanelView::SetBlink(bool blink) {
    _isBlink = blink;
    // The highlight is optional; without one the state is still kept.
    if (_graphic) _graphic->SetFadeAlpha(blink ? 1 : 0);
}

}  // namespace Zentile
