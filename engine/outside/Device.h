#pragma once

#include <cstdint>
#include <filesystem>
#include <string>

#include "engine/base/Result.h"

namespace Engine {

enum class DevicePlatform { Other = -1, IPhone = 1, Android = 2 };

/// What a device says about itself. Nothing here changes while the program runs.
struct DeviceDescription {
    std::string model;
    std::string system;  ///< The operating system with its version.
    std::string processor;
    std::string graphics = "headless";  ///< The name of what draws the picture.
    int systemMegabytes = 0;
    int graphicsMegabytes = 0;  ///< The graphics memory; 0 when the driver does not tell.
    DevicePlatform platform = DevicePlatform::Other;
};

/// The machine that the program runs on; a service. The version and the data folders are the `Application`'s.
class Device {
public:
    /// The device that was provided, else a `SystemDevice`, which poses as the setting "device.platform"
    /// says.
    static Device& Current();

    virtual ~Device() = default;

    virtual const DeviceDescription& Description() const = 0;
    /// The bytes that this program may still write on the volume of `folder`, which need not exist yet.
    virtual Result<std::int64_t> FreeBytes(const std::filesystem::path& folder) const = 0;
};

}  // namespace Engine
