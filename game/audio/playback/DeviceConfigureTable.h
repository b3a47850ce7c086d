#pragma once

#include "audio/playback/DeviceConfigure.h"
#include "engine/content/Asset.h"

namespace Tonwel {

/// A data asset: the device configuration for each system.
class DeviceConfigureTable final : public Engine::Asset {
public:
    /// The configuration of the system which the game was built for; null on any other than these three.
    const DeviceConfigure* CurrentConfigure() const;

    void Describe(Engine::Fields& fields) override;

    DeviceConfigure AndroidConfigure;
    DeviceConfigure iOSConfigure;
    DeviceConfigure WindowsConfigure;
};

}  // namespace Tonwel
