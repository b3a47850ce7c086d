#pragma once

#include <algorithm>
#include <string_view>

namespace Zentile::GameRequest {

/// Whether a command pays for something, gives something or makes something. It must then count once, however
/// often it is sent for lack of an answer.
constexpr bool IsAct(std::string_view command) {
    constexpr std::string_view kActs[] = {
        "billing.BuyzBlockPack",        "gacha.Exec",
        "gacha.UsePickupGachaTicket",   "lab.UploadSeq",
        "mission.ReceiveMissionReward", "present.ReceivePresent",
        "stage.UseSkipTicket",          "user.ExchangeItem",
        "user.RecoveryStamina",         "user.SetLoginBonus",
        "video.GetChanceTimeBonus",
    };
    return std::ranges::find(kActs, command) != std::end(kActs);
}

}  // namespace Zentile::GameRequest
