#pragma once

#include <optional>
#include <string>

#include "core/model/store/AdvertiseSource.h"
#include "core/util/SerializableGuid.h"
#include "net/api/Reply.h"

/// Bonuses for watching an advert.
namespace Zentile::GameRequest::Video {

/// Which offers are open.
struct AdvertiseServiceStatus {
    bool IsValidRecovery = false;
    bool IsValidPromoteReward = false;
    bool IsValidFreePlay = false;
};

struct VideoAddress {
    std::string signedManifesto;
    std::string token;
};

/// After the play of `session`, or with the default id before any. Fails when an offer is named twice.
Reply<AdvertiseServiceStatus> CheckVideoTerm(const SerializableGuid& session);

Reply<std::optional<AdvertiseSource>> GetAdList(AdvertiseMode mode);

/// Gives the stamina that was restored.
Reply<int> GetRecoveryStaminaBonus();
/// More rewards for the finished play of `session`.
Reply<> GetRewardsBonus(const SerializableGuid& session);
/// Gives the session of the free play.
Reply<SerializableGuid> GetFreePlayBonus(const std::string& fumen);

/// Always the sample video, whatever the id.
Reply<VideoAddress> GetVideoURL(int id);

}  // namespace Zentile::GameRequest::Video
