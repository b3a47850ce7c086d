#pragma once

#include "core/util/OrderedMap.h"
#include "engine/canvas/Group.h"
#include "net/Policy.h"
#include "services/promotion/KestraneBanner.h"
#include "ui/effect/EffectSwitch.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/message/MessageDialogue.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// The policies that the player has yet to agree to, each with its revision.
using PendingPolicies = OrderedMap<Net::Policy, int>;

/// The part of the title that its sequence and an account transfer share, with the steps that both take. The
/// scene has no lock: `status` and whether `titleArea` takes touches are its only gates.
struct TitleScreen {
    /// The back key offers to quit only while the title is `Idle`.
    enum class Status { Idle = 0, Active = 1 };

    void Describe(Engine::Fields& fields);

    /// Lets the start label pulse and the title take touches, until the player taps to start.
    void Invite();
    void ShowBanner(bool visible) const { recommendBanner->SetVisible(visible); }

    /// Asks whether the player agrees to the policies, and stores the agreement. Once the player has agreed
    /// this answers true at once, since a transfer and the start that follows it need the same consent.
    Engine::Task<bool> AskForConsent(PendingPolicies policies);
    /// On a device that needs the player's permission for tracking, explains why and then has the device ask.
    Engine::Task<> AskToTrack() const;

    Engine::Ref<Engine::Button> nextButton;
    Engine::Ref<Engine::Group> titleArea;
    Engine::Ref<EffectSwitch> startLabelEffect;
    Engine::Ref<KestraneBanner> recommendBanner;
    Engine::Ref<MessageDialogue> policyPopup;
    Engine::Ref<MessagePopup> notifyTrackingTransparencyPopup;
    Engine::Ref<NowLoadingPopup> loadingPopup;
    Engine::Ref<MessagePopup> errorMessagePopup;
    /// The message for when the account's file could not be written.
    std::shared_ptr<SimpleMessage> failedSaveAccountMessage;
    Status status = Status::Idle;
    /// The tap that answers the last `Invite`. It counts however early it comes: the title invites it while
    /// it still asks the service.
    Engine::Task<> tap;
    /// Whether the player has agreed to the policies since the scene began.
    bool hasAgreed = false;

private:
    Engine::Task<> AwaitTap();
};

}  // namespace Zentile
