#pragma once

#include "scenes/play/PlayInterruptions.h"
#include "shared/results/flow/ResultRequests.h"
#include "shared/results/flow/ResultSteps.h"
#include "shared/results/missions/MissionResultPopup.h"
#include "ui/mode/ActivityModeHolder.h"

namespace Zentile {

/// The flow of the scene `Play`: one play, from its `PlayCommand` to its rewards and the way out. The command
/// must carry a session from `Stage::StartStage`. The steps that a match takes too are in
/// "shared/playing/flow" and "shared/results/flow", which read their fields from this component's.
class PlayFlow final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    using NextStep = PlayNextRequestTrigger::Request;
    using Rewards = Record<GameRequest::Stage::PlayReward>;

    int StartOrder() const override { return Engine::kFlowStartOrder; }
    void Start() override { Run(); }

    Engine::Task<> Run();
    void ReadCommand();
    Engine::Task<> PlayThrough();

    /// These two steps prepare the play. Each answers false when the scene has been left instead.
    Engine::Task<bool> Load();
    Engine::Task<bool> GoToStartPosition();

    Engine::Task<Rewards> Submit();
    /// Opens the session anew. The server gives the same one if it is still open.
    Engine::Task<> Reopen();
    Engine::Task<NextStep> ShowResult(Rewards rewards);
    Engine::Task<> HandOutRewards(Rewards rewards);
    Engine::Task<> Leave(NextStep next);

    PlayContext _play;
    PlayOverlays _overlays;
    PlayStage _stage{_play, _overlays};
    PlayInterruptions _interruptions{_play, _overlays, _stage};
    ResultSteps _result{_play, _overlays};
    ResultRequests _requests{_play, _overlays};

    Engine::Ref<ActivityModeHolder> _modeHolder;
    Engine::Ref<PlayStartPopup> _startPopup;
    Engine::Ref<MissionResultPopup> _missionPopup;
    std::shared_ptr<SimpleMessage> _invaildSessionMessage;

    /// Whether the play resumes an interrupted one. It then ends at home, since no selection lies below it.
    bool _suspended = false;
};

}  // namespace Zentile
