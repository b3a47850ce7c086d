#pragma once

namespace Engine {

/// A service.
class Vibrator {
public:
    virtual ~Vibrator() = default;

    virtual void Pulse(int milliseconds) = 0;
};

}  // namespace Engine
