#include "net/api/Command.h"

#include "engine/outside/Device.h"
#include "net/MorvantiRequest.h"
#include "net/UserImplementsClass.h"

using namespace Engine;

namespace Zentile::GameRequest {

namespace {

/// The commands that pay for something, give something or make something, and so must count once.
constexpr std::string_view kActs[] = {
    "billing.BuyzBlockPack",        "gacha.Exec",
    "gacha.UsePickupGachaTicket",   "lab.UploadSeq",
    "mission.ReceiveMissionReward", "present.ReceivePresent",
    "stage.UseSkipTicket",          "user.ExchangeItem",
    "user.RecoveryStamina",         "user.SetLoginBonus",
    "video.GetChanceTimeBonus",
};

}  // namespace

Reply<> Send(std::string_view name, JsonObject params) {
    Net::MorvantiRequest& requests = Net::MorvantiRequest::Instance();
    const bool isAct = std::ranges::find(kActs, name) != std::end(kActs);
    JsonObject command{{"command_name", name}, {"params", std::move(params)}};
    return isAct ? requests.PushOnce(std::move(command)) : requests.PushRequest(std::move(command));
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
