#pragma once

#include "engine/lifetime/Services.h"
#include "engine/task/Task.h"

namespace Engine {

/// The outside network that supplies adverts; a service. This class is a build without one. A platform or a
/// test provides a subclass.
class AdvertNetwork {
public:
    static AdvertNetwork& Current() { return Services::State<AdvertNetwork>(); }

    virtual ~AdvertNetwork() = default;

    /// Once, before any advert is asked for.
    virtual Task<> Start() { return {}; }
};

}  // namespace Engine
