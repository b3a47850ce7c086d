#pragma once

#include <string>

#include "engine/base/Result.h"
#include "engine/lifetime/Services.h"
#include "engine/stream/Stream.h"

namespace Engine {

/// Messages that a server sends to the device through its maker's push service; a service. This class is a
/// device without one: it has no token and no message ever comes. A platform or a test provides a subclass.
class PushMessaging {
public:
    static PushMessaging& Current() { return Services::State<PushMessaging>(); }

    virtual ~PushMessaging() = default;

    /// Checks, and if it can repairs, what the service needs on the device.
    virtual Task<Result<>> CheckDependencies() { co_return Failure{"this device has no push service"}; }

    /// The address of this installation, each time it is issued anew. It is a secret: never log it.
    virtual Stream<std::string> OnToken() const { return {}; }
    virtual Stream<std::string> OnMessage() const { return {}; }
};

}  // namespace Engine
