#pragma once

#include "net/api/Stage.h"
#include "scenes/multiplay/live/LiveMatch.h"
#include "scenes/multiplay/result/MultiPlayResultEffectController.h"
#include "scenes/multiplay/room/RoomWait.h"
#include "shared/playing/controls/PlayStartPopup.h"
#include "shared/playing/flow/PlayStage.h"
#include "shared/results/flow/ResultRequests.h"
#include "shared/results/flow/ResultSteps.h"
#include "ui/mode/ActivityModeHolder.h"

namespace Zentile {

/// The scene of a match, entered with a `MultiPlayCommand` once a seat has been reserved on the hub: the wait
/// in the room, the song, the own result, that of the match, and the rewards.
///
/// A match has no pause. When the player cannot go on before it is decided, the play is stored so that the
/// title can offer to resume it alone, and the game reboots. A finished song stays stored until the server
/// has taken its result. The hub is left however the scene ends.
class MultiPlayFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    using Reward = Record<GameRequest::Stage::MultiPlayReward>;

    enum class Stall { AudioInterruption, Other };

    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override { Run(); }

    Engine::Task<> Run();
    void Wire();
    /// Answers the hub's failures, and stays silent about any that follow a stall.
    Engine::Task<> Guard(Engine::Task<> match);
    Engine::Task<> OnStalled(Stall stall);

    Engine::Task<> PlayMatch();
    Engine::Task<bool> Load();
    Engine::Task<> PlaySong();
    Engine::Task<MatchingPlay::MultiPlayResult> AwaitMatchResult();
    /// As soon as the server has taken the play, forgets what is stored of it, and offers the advert bonus
    /// beside the results.
    Engine::Task<> FollowUp(Engine::Task<Reward> submission) const;
    Engine::Task<> ShowResults(MatchingPlay::MultiPlayResult matchResult);
    Engine::Task<> CollectRewards(Engine::Task<Reward> submission);
    Engine::Task<> Leave(PlayNextRequestTrigger::Request next);

    PlayContext _play;
    PlayOverlays _overlays;
    PlayStage _stage{_play, _overlays};
    ResultSteps _result{_play, _overlays};
    ResultRequests _requests{_play, _overlays};
    RoomWait _room;
    LiveMatch _live;

    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<PlayStartPopup> _startPopup;
    /// The mark that shows while the others are waited for, before the song and after it.
    Engine::Ref<Engine::Object> _waitingMark;
    Engine::Ref<MultiPlayResultEffectController> _multiResultEffectControl;
    Engine::Ref<Popup> _invalidOperationPopup;
    std::shared_ptr<ErrorTable> _multiPlayErrorTable;
    std::shared_ptr<SimpleMessage> _interruptionPlayMessage;

    /// Whether the match has failed already. The player is told only of the first failure.
    bool _hasFailed = false;
};

}  // namespace Zentile
