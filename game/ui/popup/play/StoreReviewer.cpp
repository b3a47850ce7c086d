/*
 * Runs the store's review prompt in two steps, a request and then a launch, which is tried only if
 * the request succeeded. An error that the store reports in either step is logged and turned into
 * false, so callers need not handle the reason.
 */
#include "ui/popup/play/StoreReviewer.h"

#include "engine/content/Registration.h"
#include "engine/outside/StoreReview.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<StoreReviewer> registration;
}

void StoreReviewer::OnRuntimeMethodLoad() {
    Object::Create("StoreReviewer").Add<StoreReviewer>();
}

Task<bool> StoreReviewer::RequestReview() {
    co_await InProcessHome();
    if (const Result<> requested = co_await StoreReview::Current().Request(); !requested) {
        Debug::Log("StoreReviewer Request Error: {}", requested.Why().message);
        co_return false;
    }
    if (const Result<> launched = co_await StoreReview::Current().Launch(); !launched) {
        Debug::Log("StoreReviewer StartFlow Error: {}", launched.Why().message);
        co_return false;
    }
    co_return true;
}

}  // namespace Zentile
