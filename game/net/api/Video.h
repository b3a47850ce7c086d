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

/// Asks which offers are open after the play of `session`, or before any play with the default id. Fails when
/// an offer is named twice.
Reply<AdvertiseServiceStatus> CheckVideoTerm(const SerializableGuid& session);

Reply<std::optional<AdvertiseSource>> GetAdList(AdvertiseMode mode);

/// Claims the stamina for a watched advert, and gives the points that were restored.
Reply<int> GetRecoveryStaminaBonus();
/// Claims more rewards for the finished play of `session`.
Reply<> GetRewardsBonus(const SerializableGuid& session);
/// Claims a free play of a chart, and gives its session.
Reply<SerializableGuid> GetFreePlayBonus(const std::string& fumen);

/// The address of the sample video, whatever the id.
Reply<VideoAddress> GetVideoURL(int id);

}  // namespace Zentile::GameRequest::Video
