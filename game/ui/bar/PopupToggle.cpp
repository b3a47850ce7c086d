/*
 * Merges a button's presses and clicks into one stream, and judges a click by the popup's state at
 * the press as well as at the click.
 */
#include "ui/bar/PopupToggle.h"

namespace Zentile {

using namespace Engine;

namespace {

enum class Gesture { Press, Click };

}  // namespace

Stream<PopupToggle> TogglesOf(const Ref<Button>& button, Ref<PopupFrameBase> popup) {
    const Stream<Gesture> gestures = Merge(button->OnPointerDown().Map([] { return Gesture::Press; }),
                                           button->OnClick().Map([] { return Gesture::Click; }));
    return gestures.Through<PopupToggle>([popup, wasOpen = false](Gesture gesture, const auto& emit) mutable {
        // A popup that is null counts as closed, so its clicks mean `Open`.
        const bool isOpen = popup && popup->IsOpen();
        if (gesture == Gesture::Press) {
            wasOpen = isOpen;
        } else {
            emit(wasOpen || isOpen ? PopupToggle::Close : PopupToggle::Open);
        }
    });
}

}  // namespace Zentile
