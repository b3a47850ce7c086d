#pragma once

#include <string>

namespace Zentile {

/// The addresses and switches that the server hands out at start-up. By default all are empty and off.
struct ServiceStatus {
    /// The name of the server's environment.
    std::string FrontServer;
    /// The address to which commands go.
    std::string ServiceEntryPoint;
    /// The address from which bundles come.
    std::string ExternalContentServer;
    /// The game's page in the platform's store.
    std::string PlatformStoreLink;
    /// Whether the advert network may be started.
    bool IsAdmobServiceValid = false;

    std::string ContentsPolicyLink;
    std::string PrivacyPolicyLink;
    std::string VirtualCoinPolicyLink;
    std::string FundamentalPolicyLink;
    std::string SpecifiedlTransactionPolicyLink;
    std::string LicenseLink;
    std::string ProhibitionLink;
    std::string AdvertisePolicyLink;
    std::string ShareDataPolicyLink;

    /// The support form, to be opened with "?player_id=" and the player's id.
    std::string SupportEntryPoint;
    std::string OfficialCorporateLink;
    std::string UseAdvertiseServiceLink;
    /// The outside music service that song screens link to.
    std::string AdvertiseMusicServiceLink;

    bool operator==(const ServiceStatus&) const = default;
};

}  // namespace Zentile
