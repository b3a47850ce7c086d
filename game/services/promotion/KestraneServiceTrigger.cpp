/*
 * Attaches the advert's listener exactly when cross-promotion can serve it, whether the service
 * was set up before or after this component started.
 */
#include "services/promotion/KestraneServiceTrigger.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "services/promotion/EngineKestraneListener.h"
#include "services/promotion/KestraneService.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<KestraneServiceTrigger> registration;
}

void KestraneServiceTrigger::Describe(Fields& fields) {
    fields.Required("advertise", _advertise);
    fields.Optional("kind", _kind);
}

void KestraneServiceTrigger::Start() {
    // The signal comes once, so a late starter would miss it. The extra first value makes the
    // check happen at once, and the filter drops it while the service is not ready.
    KestraneService::OnPrepared()
        .StartWith({})
        .Filter([] { return KestraneService::IsAvailable(); })
        .Subscribe(*this, [this] { AttachListener(); });
}

void KestraneServiceTrigger::AttachListener() {
    Debug::Log("[Kestrane Service Trigger] Initialize {0}({1})", _advertise, NameOf(_kind).value_or(""));
    GetObject().Add<EngineKestraneListener>(_kind, _advertise);
}

}  // namespace Zentile
