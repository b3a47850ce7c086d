#pragma once

#include "engine/lifetime/Services.h"

namespace Engine {

/// Makes the device vibrate; a service. This class is a device that cannot vibrate.
class Vibrator {
public:
    static Vibrator& Current() { return Services::State<Vibrator>(); }

    virtual ~Vibrator() = default;

    virtual void Pulse(int /*milliseconds*/) {}
};

}  // namespace Engine
