#include "net/api/Command.h"

#include "engine/outside/Device.h"
#include "net/MorvantiRequest.h"
#include "net/UserImplementsClass.h"

using namespace Engine;

namespace Zentile::GameRequest {

Reply<> Send(std::string_view name, JsonObject params) {
    return Net::MorvantiRequest::Instance().PushRequest(
        {{"command_name", name}, {"params", std::move(params)}});
}

JsonArray IdList(const std::string& key, std::span<const int> identifiers) {
    return ArrayOf(identifiers, [&](int id) { return JsonObject{{key, id}}; });
}

Json PlatformParam() {
    return Net::UserImplementsClass::Instance().GetPlatform();
}

Json OsVersionParam() {
    return Device::Current().Description().system;
}

}  // namespace Zentile::GameRequest
