/*
 * Joins two optional buttons into one stream of requests that a single flag gates.
 */
#include "services/adverts/ChanceTimeRequest.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<ChanceTimeRequest> registration;
}

void ChanceTimeRequest::Describe(Fields& fields) {
    fields.Optional("requestButton", _requestButton);
    fields.Optional("requestSwitchButton", _requestSwitchButton);
    fields.Optional("contents", _contents);
    fields.Optional("isActive", _isActive);
}

void ChanceTimeRequest::Wake() {
    if (_requestButton) _requestButton->OnClick().Subscribe(*this, [this] { Request(); });
    if (_requestSwitchButton) _requestSwitchButton->OnActiveClick().Subscribe(*this, [this] { Request(); });
    // Applies the template's flag at once, so that contents and switch agree with it before the
    // scene's first call.
    SetActive(_isActive);
}

void ChanceTimeRequest::SetActive(bool active) {
    for (const Ref<Object>& content : _contents) content->SetActive(active);
    if (_requestSwitchButton) _requestSwitchButton->SetState(active);
    _isActive = active;
}

void ChanceTimeRequest::Request() {
    // `SetActive` leaves the plain button alone, so its presses are dropped here while no offer
    // stands.
    if (_isActive) _onRequest.Emit();
}

}  // namespace Zentile
