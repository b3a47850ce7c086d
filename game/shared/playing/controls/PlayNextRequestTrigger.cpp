/*
 * Merges the clicks of two buttons into one stream of requests, and shows or hides the retry
 * button through the active state of its object.
 */
#include "shared/playing/controls/PlayNextRequestTrigger.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<PlayNextRequestTrigger> registration;
}

void PlayNextRequestTrigger::Describe(Fields& fields) {
    fields.Optional("nextButton", _nextButton);
    fields.Optional("retryButton", _retryButton);
}

void PlayNextRequestTrigger::Start() {
    _retryButton->OnClick().Subscribe(*this, [this] { _onRequested.Emit(Request::Retry); });
    _nextButton->OnClick().Subscribe(*this, [this] { _onRequested.Emit(Request::Next); });
}

// Without a retry button this does nothing, and IsRetryable stays false.
void PlayNextRequestTrigger::SetRetryable(bool isRetryable) {
    if (_retryButton) _retryButton->GetObject().SetActive(isRetryable);
}

}  // namespace Zentile
