#pragma once

#include <string>

namespace Engine {

/// The device's own game network; a service.
class GameService {
public:
    virtual ~GameService() = default;

    /// Of the user who is signed in there; empty when nobody is.
    virtual std::string UserId() const = 0;
};

}  // namespace Engine
