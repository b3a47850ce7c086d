/*
 * Supplies the device service: the one already provided, else a SystemDevice made on the first
 * call and kept for later ones.
 */
#include "engine/outside/Device.h"

#include "engine/base/Strings.h"
#include "engine/lifetime/Services.h"
#include "engine/outside/SystemDevice.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Renderer.h"
#include "engine/setup/Configuration.h"

namespace Engine {

Device& Device::Current() {
    if (Device* provided = Services::Find<Device>()) return *provided;

    Platform* window = Services::Find<Platform>();
    // A setting of "2" poses as Android; one that does not parse gives Other.
    const auto posed = ParseNumber<int>(Configuration::Current().Text("device.platform"));
    return Services::Provide<Device>(
        std::make_shared<SystemDevice>(window ? window->GetRenderer().Name() : "headless",
                                       posed ? static_cast<DevicePlatform>(*posed) : DevicePlatform::Other));
}

}  // namespace Engine
