/*
 * Turns a click into opening the button's link, in the device's browser or in a bound popup. The
 * data supplies mode, link and popup, and a click passes through the base button before OpenLink
 * picks the target.
 */
#include "scenes/entry/widgets/LinkerButton.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/outside/UrlOpener.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<LinkerButton> registration;
}

std::span<const EnumName<LinkerButton::Mode>> NamesOf(LinkerButton::Mode) {
    using enum LinkerButton::Mode;
    static constexpr EnumName<LinkerButton::Mode> kNames[] = {{Internal, "Internal"}, {External, "External"}};
    return kNames;
}

void LinkerButton::Describe(Fields& fields) {
    Button::Describe(fields);
    fields.Optional("mode", _mode);
    fields.Optional("link", _link);
    fields.Optional("pagePopup", _pagePopup);
}

void LinkerButton::Clicked() {
    Button::Clicked();
    OpenLink();
}

void LinkerButton::OpenLink() {
    if (_mode == Mode::External) {
        UrlOpener::Current().Open(_link);
    } else if (_mode != Mode::Internal) {
        // Only a number outside the two named modes gets here.
        Debug::LogWarning("{0} is not supported.", static_cast<int>(_mode));
    } else if (_pagePopup) {
        _pagePopup->Open(_link);
    } else {
        // The default mode needs a bound popup. Without one the click leaves a warning and opens
        // nothing.
        Debug::LogWarning("{} has no WebView browzer", GetObject().Name());
    }
}

}  // namespace Zentile
