/*
 * Ties nine buttons to nine links of the service's status through one table, so that describing
 * the fields and subscribing to the buttons are loops over the same rows.
 */
#include <array>

#include "engine/content/Registration.h"
#include "net/NetworkService.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

using namespace Engine;

namespace {

/// The page of the terms: each button opens one of the policies that the service names.
class MenuPolicy final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Required("webViewPopup", _webViewPopup);
        for (Policy& policy : _policies) fields.Required(policy.field, policy.button);
    }

private:
    struct Policy {
        std::string_view field;
        std::string ServiceStatus::* link;
        Ref<Button> button = nullptr;
    };

    void Start() override {
        for (const Policy& policy : _policies) {
            // The lambda copies the member pointer, not the link, so the address is looked up in
            // the service's status at the press and not at the start.
            policy.button->OnClick().Subscribe(
                *this, [this, link = policy.link] { _webViewPopup->Open(NetworkService::Service().*link); });
        }
    }

    Ref<WebViewPopup> _webViewPopup;
    // The first text of a row is the field name that must supply its button. The size has to match
    // the rows: a spare entry would hold an empty name and a null link pointer.
    std::array<Policy, 9> _policies{{
        {"contents", &ServiceStatus::ContentsPolicyLink},
        {"privacy", &ServiceStatus::PrivacyPolicyLink},
        {"virtualCoin", &ServiceStatus::VirtualCoinPolicyLink},
        {"fundamental", &ServiceStatus::FundamentalPolicyLink},
        {"transaction", &ServiceStatus::SpecifiedlTransactionPolicyLink},
        {"prohibition", &ServiceStatus::ProhibitionLink},
        {"advertise", &ServiceStatus::AdvertisePolicyLink},
        {"shareData", &ServiceStatus::ShareDataPolicyLink},
        {"license", &ServiceStatus::LicenseLink},
    }};
};

const Registration<MenuPolicy> registration;

}  // namespace

}  // namespace Zentile
