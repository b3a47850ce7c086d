/*
 * Holds one device configuration per system and picks the one for the system being compiled for.
 */
#include "audio/playback/DeviceConfigureTable.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Tonwel {
namespace {

const Registration<DeviceConfigureTable> registration;

}  // namespace

// The choice is made by the preprocessor, not at run time. The pointer leads into this asset, so a
// caller that lets go of the table must copy the configuration first, as the engine does.
const DeviceConfigure* DeviceConfigureTable::CurrentConfigure() const {
#if defined(__ANDROID__)
    return &AndroidConfigure;
#elif defined(__ENVIRONMENT_IPHONE_OS_VERSION_MIN_REQUIRED__)
    return &iOSConfigure;
#elif defined(_WIN32)
    return &WindowsConfigure;
#else
    return nullptr;
#endif
}

void DeviceConfigureTable::Describe(Fields& fields) {
    fields.Optional("androidConfigure", AndroidConfigure);
    fields.Optional("iosConfigure", iOSConfigure);
    fields.Optional("windowsConfigure", WindowsConfigure);
}

}  // namespace Tonwel
