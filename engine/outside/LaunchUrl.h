#pragma once

#include <string>

namespace Engine {

/// The address with which the program was last started or called to the front; a service.
class LaunchUrl {
public:
    virtual ~LaunchUrl() = default;

    /// Empty when there is none. Cheap enough to ask in every frame.
    virtual std::string Get() = 0;
    virtual void Clear() = 0;
};

}  // namespace Engine
