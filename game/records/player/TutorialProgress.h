#pragma once

#include "records/RecordCache.h"
#include "records/local/OfPlayer.h"
#include "records/player/TutorialStage.h"

namespace Zentile {

/// The steps of the tutorial that the server has accepted. Nothing of them is stored on the device, so a game
/// that was killed goes on from the server's list.
class TutorialProgress final : public SingletonMonoBehaviour<TutorialProgress> {
public:
    /// The highest step's number, or 0 before the first.
    static int Progress();
    /// Whether the highest step is an end step. Of several with that number the first counts.
    static bool IsDone();
    /// The first step with that number.
    static Record<ITutorialStage> Get(int step);
    /// The numbers of all steps in ascending order, repeated ones too.
    static std::vector<int> Steps();

    /// Replaces the steps by the server's. A server that names no list leaves them as they are.
    static Engine::Task<bool> Reset();
    /// Adds the step once the server has accepted it, and changes nothing when it has not.
    static GameRequest::Reply<> Register(Record<ITutorialStage> stage);

private:
    /// The accepted steps: in the server's order, then in the order of registration.
    OfPlayer<RecordList<ITutorialStage>> _stages;
};

}  // namespace Zentile
