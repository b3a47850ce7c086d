#pragma once

#include "engine/outside/Device.h"

namespace Engine {

/// The device as its operating system describes it.
class SystemDevice final : public Device {
public:
    /// `graphics` is the renderer's name, which only the window knows. A desktop may pose as a phone's
    /// `platform` towards a server that knows no other.
    explicit SystemDevice(std::string graphics = "headless", DevicePlatform platform = DevicePlatform::Other);

    const DeviceDescription& Description() const override { return _description; }
    Result<std::int64_t> FreeBytes(const std::filesystem::path& folder) const override;

private:
    DeviceDescription _description;
};

}  // namespace Engine
