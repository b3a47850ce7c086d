/*
 * Carries the steps of the title that the start and a transfer have in common: the invitation to
 * tap, the question for consent and the one for tracking. `Invite` opens the title and keeps the
 * waiting tap in `tap`, which the sequence awaits later. The tap itself closes the title again.
 */
#include "scenes/entry/TitleScreen.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Fields.h"
#include "net/account/PolicyAgreeFile.h"
#include "services/analytics/AdjustSupport.h"

namespace Zentile {
namespace {

using namespace Engine;
using Net::PolicyAgreeFile;

void StoreAgreement(const PendingPolicies& policies) {
    PolicyAgreeFile::Revisions revisions;
    for (std::size_t i = 0; i < revisions.size(); ++i) {
        // The slots follow the order of the enum from `Contents` on, so slot 0 is `Contents` and
        // slot 1 the policy after it.
        const auto policy = static_cast<Net::Policy>(static_cast<int>(Net::Policy::Contents) + i);
        const int* agreed = policies.Find(policy);
        // The file is written as a whole, so a policy that was not asked about keeps its stored
        // revision. With only the second one pending at revision 3, slot 1 becomes 3 and the
        // others stay.
        revisions[i] = agreed ? *agreed : PolicyAgreeFile::Get(policy);
    }
    // The worst that follows is that the next start asks again.
    if (const Result<> saved = PolicyAgreeFile::Reset(revisions); !saved)
        Log::Warning("The consent cannot be saved: {}", saved.Why().message);
}

}  // namespace

void TitleScreen::Describe(Fields& fields) {
    fields.Required("nextButton", nextButton);
    fields.Required("titleArea", titleArea);
    fields.Optional("startLabelEffect", startLabelEffect);
    fields.Optional("recommendBanner", recommendBanner);
    fields.Required("policyPopup", policyPopup);
    fields.Required("notifyTrackingTransparencyPopup", notifyTrackingTransparencyPopup);
    fields.Required("loadingPopup", loadingPopup);
    fields.Required("errorMessagePopup", errorMessagePopup);
    fields.Required("failedSaveAccountMessage", failedSaveAccountMessage);
}

void TitleScreen::Invite() {
    status = Status::Idle;
    if (startLabelEffect) startLabelEffect->SetActive(true);
    CanvasGroupExtension::SetInteractable(titleArea, true);
    // The new task replaces the one from the last invitation, so await `tap` only after this call.
    tap = AwaitTap();
}

Task<> TitleScreen::AwaitTap() {
    co_await nextButton->OnClick().First();
    // From here on the back key no longer offers to quit, and the title area takes no touches
    // until the next `Invite`.
    status = Status::Active;
    if (startLabelEffect) startLabelEffect->SetActive(false);
    CanvasGroupExtension::SetInteractable(titleArea, false);
    ShowBanner(false);
}

Task<bool> TitleScreen::AskForConsent(PendingPolicies policies) {
    // A refusal is not remembered, so the next call opens the popup again.
    if (!hasAgreed) {
        hasAgreed = co_await policyPopup->Open();
        if (hasAgreed) StoreAgreement(policies);
    }
    co_return hasAgreed;
}

Task<> TitleScreen::AskToTrack() const {
    if (!AdjustSupport::IsRequiredAuthorization()) co_return;
    co_await notifyTrackingTransparencyPopup->Open();
    AdjustSupport::RequestPermission();
}

}  // namespace Zentile
