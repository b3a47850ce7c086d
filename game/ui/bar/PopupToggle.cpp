#include "ui/bar/PopupToggle.h"

namespace Zentile {

using namespace Engine;

namespace {

enum class Gesture { Press, Click };

}  // namespace

Stream<PopupToggle> TogglesOf(const Ref<Button>& button, std::function<bool()> isOpen) {
    const Stream<Gesture> gestures = Merge(button->OnPointerDown().Map([] { return Gesture::Press; }),
                                           button->OnClick().Map([] { return Gesture::Click; }));
    return gestures.Through<PopupToggle>(
        [isOpen, wasOpen = false](Gesture gesture, const auto& emit) mutable {
            if (gesture == Gesture::Press) {
                wasOpen = isOpen();
            } else {
                emit(wasOpen || isOpen() ? PopupToggle::Close : PopupToggle::Open);
            }
        });
}

}  // namespace Zentile
