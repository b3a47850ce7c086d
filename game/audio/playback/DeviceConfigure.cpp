/*
 * Describes the settings asked of the audio device and the names by which its enumerations are
 * written in content.
 */
#include "audio/playback/DeviceConfigure.h"

#include "engine/content/Fields.h"

using namespace Engine;

namespace Tonwel {

// The argument only selects the overload by its type. The names are static, so the returned span
// stays valid.
std::span<const EnumName<ShareMode>> NamesOf(ShareMode) {
    using enum ShareMode;
    static constexpr EnumName<ShareMode> kNames[] = {{Share, "Share"}, {Exclusive, "Exclusive"}};
    return kNames;
}

std::span<const EnumName<OutputDeviceRole>> NamesOf(OutputDeviceRole) {
    using enum OutputDeviceRole;
    static constexpr EnumName<OutputDeviceRole> kNames[] = {{None, "None"}, {Left, "Left"}, {Right, "Right"}};
    return kNames;
}

// The configured channel count plays no part: with the default of 2 channels, channel 5 still
// gives Right. Of the default roles only the first eight have a side.
OutputDeviceRole DeviceConfigure::GetChannleRole(int deviceChannel) const {
    const bool exists = deviceChannel >= 0 && deviceChannel < std::ssize(OutputDeviceRoles);
    return exists ? OutputDeviceRoles[deviceChannel] : OutputDeviceRole::None;
}

void DeviceConfigure::Describe(Fields& fields) {
    fields.Optional("deviceChannelCount", DeviceChannelCount);
    fields.Optional("requestedShareMode", Mode);
    fields.Optional("requestedSamplingRate", SamplingRate);
    // One field for each role, from deviceChannel0 to deviceChannel31.
    for (int device = 0; device < std::ssize(OutputDeviceRoles); ++device) {
        fields.Optional(fmt::format("deviceChannel{}", device), OutputDeviceRoles[device]);
    }
}

}  // namespace Tonwel
