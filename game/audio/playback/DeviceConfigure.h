#pragma once

#include <array>

#include "engine/base/EnumNames.h"

namespace Engine {
class Fields;
}

namespace Tonwel {

enum class ShareMode { Share, Exclusive };
std::span<const Engine::EnumName<ShareMode>> NamesOf(ShareMode);

/// The side on which a device channel sounds, which decides how panning affects it.
enum class OutputDeviceRole { None, Left, Right };
std::span<const Engine::EnumName<OutputDeviceRole>> NamesOf(OutputDeviceRole);

/// What the audio engine asks of the device.
struct DeviceConfigure {
    using Roles = std::array<OutputDeviceRole, 32>;

    /// The side on which that device channel sounds; `None` for an index outside 0 to 31.
    OutputDeviceRole GetChannleRole(int deviceChannel) const;

    void Describe(Engine::Fields& fields);

    int DeviceChannelCount = 2;
    ShareMode Mode = ShareMode::Share;
    int SamplingRate = 44'100;
    Roles OutputDeviceRoles{OutputDeviceRole::Left,  OutputDeviceRole::Right, OutputDeviceRole::Left,
                            OutputDeviceRole::Right, OutputDeviceRole::Left,  OutputDeviceRole::Right,
                            OutputDeviceRole::Left,  OutputDeviceRole::Right};
};

}  // namespace Tonwel
