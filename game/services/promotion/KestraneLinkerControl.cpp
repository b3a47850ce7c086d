/*
 * Links a button and its badge to a recommend advert. Messages from the listener supply the
 * advert's name, whether to offer the button, and the unread count, while a click opens the list
 * after a short delay. The idle flag ties the two sides together: it drops when the list starts to
 * open and returns when the list closes, with or without an error, and OpenList does nothing in
 * between.
 */
#include "services/promotion/KestraneLinkerControl.h"

#include "core/util/Debug.h"
#include "engine/base/Strings.h"
#include "engine/content/Registration.h"
#include "engine/stream/TimeOperators.h"
#include "services/promotion/EngineKestraneListener.h"
#include "services/promotion/KestraneServiceTrigger.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<KestraneLinkerControl> registration;

/// The button's sound and animation get this long before the plug-in takes the screen.
constexpr double kSecondsFromClickToList = 0.5;

}  // namespace

void KestraneLinkerControl::Describe(Fields& fields) {
    fields.Optional("button", _button);
    fields.Optional("badgeMark", _badgeMark);
}

void KestraneLinkerControl::AddNeeded(Object& object) {
    // GetOrAdd keeps a trigger that is already on the object, so this component and others can ask
    // for the same one.
    object.GetOrAdd<KestraneServiceTrigger>();
}

void KestraneLinkerControl::Wake() {
    // The object may have no such button either, so later uses of _button test it for null.
    if (!_button) _button = GetObject().Get<ButtonStateSwitch>();
}

void KestraneLinkerControl::Start() {
    if (_button) {
        DelaySeconds(_button->OnActiveClick(), kSecondsFromClickToList).Subscribe(*this, [this] {
            OpenList();
        });
        // The button starts in its off state, and the badge below starts hidden, until messages
        // report a visible advert and a count.
        _button->SetState(false);
    }
    OnCurrentAdUnreadCount(0);
}

void KestraneLinkerControl::OpenList() const {
    // The test runs after the delay, not at the click, so a list that began to open during that
    // half second stops this one. An empty label means that no advert has been announced yet.
    if (!_isIdle || _advertiseLabel.empty()) return;
    if (const auto ad = EngineKestrane::GetAd<EngineKestrane::Recommend>(_advertiseLabel))
        EngineKestrane::Open(ad);
}

bool KestraneLinkerControl::Receive(std::string_view method, std::string_view argument) {
    if (method == "OnCurrentAdStart") {
        OnCurrentAdStart(argument);
    } else if (method == "OnCurrentAdVisible") {
        OnCurrentAdVisible(EngineKestraneListener::IsSet(argument));
    } else if (method == "OnCurrentAdUnreadCount") {
        // A text that is not a number counts as 0, which hides the badge.
        OnCurrentAdUnreadCount(ParseNumber<int>(argument).value_or(0));
    } else if (method == "OnCurrentAdOpen") {
        OnCurrentAdOpen();
    } else if (method == "OnCurrentAdOpened") {
        OnCurrentAdOpened();
    } else if (method == "OnCurrentAdClosed") {
        OnCurrentAdClosed();
    } else if (method == "OnCurrentAdClosedWithError") {
        OnCurrentAdClosedWithError(argument);
    } else {
        return false;
    }
    return true;
}

void KestraneLinkerControl::OnCurrentAdStart(std::string_view name) {
    Debug::Log("[Kestrane Linker Control] Start advertise {}", name);
    // A newly announced advert has no list open, so clicks are accepted from here.
    _isIdle = true;
    _advertiseLabel = name;
}

void KestraneLinkerControl::OnCurrentAdVisible(bool isVisible) {
    Debug::Log("[Kestrane Linker Control] Change visible state");
    if (_button) _button->SetState(isVisible);
}

void KestraneLinkerControl::OnCurrentAdUnreadCount(int count) {
    Debug::Log("[Kestrane Linker Control] Change unread count.");
    // The badge shows no number, just whether something is unread: 3 turns it on and 0 turns it
    // off.
    if (_badgeMark) _badgeMark->GetObject().SetActive(count > 0);
}

void KestraneLinkerControl::OnCurrentAdOpen() {
    Debug::Log("[Kestrane Linker Control] Open");
    // Cleared at the start of opening, before the list is reported as opened, so that a second
    // click in that gap does not open it again.
    _isIdle = false;
}

void KestraneLinkerControl::OnCurrentAdOpened() {
    Debug::Log("[Kestrane Linker Control] Opened");
}

void KestraneLinkerControl::OnCurrentAdClosed() {
    Debug::Log("[Kestrane Linker Control] Closed");
    _isIdle = true;
}

void KestraneLinkerControl::OnCurrentAdClosedWithError(std::string_view error) {
    Debug::Log("[Kestrane Linker Control] Closed with error ({})", error);
    // A failed close must free the button as well; otherwise OpenList would go on ignoring clicks
    // until the advert was announced again or a later close was reported.
    _isIdle = true;
}

}  // namespace Zentile
