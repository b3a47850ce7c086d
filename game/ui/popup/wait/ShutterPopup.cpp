/*
 * Counts holds, so that overlapping holders share one shutter.
 */
#include "ui/popup/wait/ShutterPopup.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ShutterPopup> registration;
}

Task<Unit> ShutterPopup::Open() {
    // Only the first hold shows it; later ones wait for the same end.
    return _counter++ == 0 ? Show() : OnEnd().First();
}

void ShutterPopup::Close() {
    // A release without a hold must not take the count below zero.
    if (_counter < 1 || --_counter > 0) return;
    PopupFrame::Close();
    _onBeginClose.Emit();
}

Subscription ShutterPopup::OpenWhileHeld() {
    Open();
    return Subscription([shutter = Ref(*this)] {
        if (shutter) shutter->Close();
    });
}

}  // namespace Zentile
