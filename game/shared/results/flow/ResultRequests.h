#pragma once

#include "services/adverts/AdvertiseMoviePopup.h"
#include "services/adverts/ChanceTimeBonusPopup.h"
#include "services/adverts/ChanceTimeRequest.h"
#include "shared/playing/flow/PlayContext.h"
#include "shared/playing/flow/PlayOverlays.h"
#include "shared/results/EditFumenLevelVotePopup.h"
#include "shared/results/PlayResultShare.h"
#include "shared/results/rewards/PlayGiftPopup.h"

namespace Zentile {

/// What the player may ask for on a result screen, apart from going on: to mark a player's chart as a
/// favourite, to vote on its level, to double the rewards by watching an advert, and to share the result.
class ResultRequests {
public:
    ResultRequests(const PlayContext& play, const PlayOverlays& overlays)
        : _play(play), _overlays(overlays) {}

    void Describe(Engine::Fields& fields);

    /// Wires the buttons; the flow calls this at the scene's start. An official chart has neither favourite
    /// nor vote, and their buttons are hidden.
    void Wire(Engine::Lifetime& flow);
    /// Lights the favourite button if the chart is not a favourite yet. The flow calls this while the scene
    /// loads.
    Engine::Task<> LoadFavoriteState() const;
    /// Offers the advert bonus if the server does. It never does before it has taken the play's result, so
    /// the flow calls this after the submission.
    Engine::Task<> LoadAdvertOffer() const;
    /// Loads the marker skin's banner and wires the share button. The flow calls this after the chart's end.
    Engine::Task<> PrepareSharing(Engine::Lifetime& flow) const;

private:
    bool IsOfficial() const { return EnumExtend::IsOfficial(_play.fumen->Kind); }

    Engine::Task<> MarkFavorite() const;
    Engine::Task<> VoteLevel() const;
    Engine::Task<> OfferAdvertBonus() const;
    /// Shows the advert, and returns true when it was watched to its reward. The loading popup is then still
    /// open.
    Engine::Task<bool> ShowAdvert() const;
    Engine::Task<> ClaimAdvertBonus() const;
    Engine::Task<> Share(std::shared_ptr<Engine::Sprite> banner) const;

    const PlayContext& _play;
    const PlayOverlays& _overlays;
    /// The favourite button, whose state is true while the chart can still be made a favourite.
    Engine::Ref<ButtonStateSwitch> _favoriteButton;
    Engine::Ref<Engine::Button> _voteLevelButton;
    Engine::Ref<EditFumenLevelVotePopup> _editLevelPopup;
    std::shared_ptr<SimpleMessage> _succeededVoteMessage;
    Engine::Ref<ChanceTimeRequest> _chanceRewardRequest;
    Engine::Ref<ChanceTimeBonusPopup> _chanceTimeConfirmPopup;
    Engine::Ref<AdvertiseMoviePopup> _moviePopup;
    Engine::Ref<MessagePopup> _confirmRetryProcessPopup;
    Engine::Ref<PlayGiftPopup> _giftPopup;
    std::shared_ptr<SimpleMessage> _movieSuccessMessage;
    std::shared_ptr<SimpleMessage> _movieFailedMessage;
    Engine::Ref<Engine::Button> _shareResultButton;
    Engine::Ref<PlayResultShare> _resultShareConnector;
};

}  // namespace Zentile
