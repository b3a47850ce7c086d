#pragma once

#include "shared/playing/controls/PlayNextRequestTrigger.h"
#include "shared/playing/flow/PlayContext.h"
#include "shared/playing/flow/PlayOverlays.h"
#include "shared/results/effects/NewRecordEffect.h"
#include "shared/results/effects/PlayResultEffectController.h"
#include "shared/results/rewards/PlayGiftPopup.h"
#include "ui/popup/Popup.h"
#include "ui/popup/play/ReviewPopup.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// The steps of a play scene after its chart has ended, in their order. A step whose view is missing does
/// nothing.
class ResultSteps {
public:
    ResultSteps(const PlayContext& play, const PlayOverlays& overlays) : _play(play), _overlays(overlays) {}

    void Describe(Engine::Fields& fields);

    /// Sets the effects' volume, and offers a retry if the category allows one. The flow calls this at the
    /// scene's start.
    void Configure() const;

    /// Plays the effect for the result to its end. Returns false when the scene has no such effect.
    Engine::Task<bool> PlayEffect(
        std::optional<MatchingPlay::MultiPlayResult> multiResult = std::nullopt) const;
    /// Plays the effect for a new record, if the score beats the chart's best.
    void ShowNewRecord() const;
    /// Keeps the control area open, to the menu music, until the player asks to go on or to retry.
    Engine::Task<PlayNextRequestTrigger::Request> AskForNextStep() const;
    /// Refreshes the player and, after an `Arcade` play, shows what it has earned.
    Engine::Task<> ShowRewards(LevelProperty growth, BoxRewards rewards,
                               std::optional<BonusRewards> bonusRewards = std::nullopt) const;
    /// Asks for a review of the game, follows the answer and tells it to the server.
    Engine::Task<> AskForReview() const;

private:
    Engine::Task<> OpenSupportPage() const;

    const PlayContext& _play;
    const PlayOverlays& _overlays;
    Engine::Ref<PlayResultEffectController> _resultEffectControl;
    Engine::Ref<NewRecordEffect> _newRecordEffect;
    /// The popup with the next and retry buttons. It must have no focus stack: the back key would close it,
    /// and no request would ever come.
    Engine::Ref<Popup> _controlAreaPopup;
    Engine::Ref<PlayNextRequestTrigger> _playNextTrigger;
    Engine::Ref<PlayGiftPopup> _giftPopup;
    Engine::Ref<ReviewPopup> _reviewPopup;
    Engine::Ref<WebViewPopup> _webViewPopup;
};

}  // namespace Zentile
