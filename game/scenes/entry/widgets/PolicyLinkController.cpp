/*
 * Wires a fixed table of links to buttons. Row i of the table gives both the field name under
 * which button i is bound and the member of the service status that holds its address, so Describe
 * and Start must walk it by the same index. A click hands the address to the page popup, and does
 * nothing when there is no popup.
 */
#include "scenes/entry/widgets/PolicyLinkController.h"

#include "engine/content/Registration.h"
#include "net/NetworkService.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PolicyLinkController> registration;

// The address is a pointer to member: the table says which string to read, not what it holds.
struct Link {
    std::string_view button;
    std::string ServiceStatus::* address;
};

constexpr Link kLinks[] = {
    {"contentsPolicyButton", &ServiceStatus::ContentsPolicyLink},
    {"stonePolicyButton", &ServiceStatus::VirtualCoinPolicyLink},
    {"privacyPolicyButton", &ServiceStatus::PrivacyPolicyLink},
    {"fundSettlementPolicyButton", &ServiceStatus::FundamentalPolicyLink},
    {"specifiedCommercialTransactionPolicyButton", &ServiceStatus::SpecifiedlTransactionPolicyLink},
    {"adPolicyButton", &ServiceStatus::AdvertisePolicyLink},
    {"licenseButton", &ServiceStatus::LicenseLink},
    {"prohibitionPolicyButton", &ServiceStatus::ProhibitionLink},
    {"labPolicyButton", &ServiceStatus::ShareDataPolicyLink},
    {"advertisementServiceButton", &ServiceStatus::UseAdvertiseServiceLink},
};

}  // namespace

void PolicyLinkController::Describe(Fields& fields) {
    // A new link needs a row in the table and a larger array in the header. If the two differ, the
    // build stops before a loop can run past the table.
    static_assert(std::size(kLinks) == std::tuple_size_v<decltype(_buttons)>);
    fields.Optional("pagePopup", _pagePopup);
    for (std::size_t i = 0; i < _buttons.size(); ++i) fields.Optional(kLinks[i].button, _buttons[i]);
}

void PolicyLinkController::Start() {
    for (std::size_t i = 0; i < _buttons.size(); ++i) {
        // The address is read at the click, since the service status may come after the scene has started.
        _buttons[i]->OnClick().Subscribe(*this, [this, address = kLinks[i].address] {
            if (_pagePopup) _pagePopup->Open(NetworkService::Service().*address);
        });
    }
}

}  // namespace Zentile
