#pragma once

#include <string>
#include "engine/lifetime/Services.h"

namespace Engine {

/// The device's own game network; a service. This class is a device without one.
class GameService {
public:
    static GameService& Current() { return Services::State<GameService>(); }

    virtual ~GameService() = default;

    /// The id of the user who is signed in to that network; empty when nobody is.
    virtual std::string UserId() const { return {}; }
};

}  // namespace Engine
