/*
 * Holds the tutorial steps as stage objects and works out the progress from them on each call.
 * Reset turns the server's entries into stages, while Register sends one stage and appends it on
 * acceptance, so the list is not sorted by number.
 */
#include "records/player/TutorialProgress.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "net/api/Tutorial.h"

using namespace Engine;

namespace Zentile {
namespace {

namespace Tutorial = GameRequest::Tutorial;

const Registration<TutorialProgress> registration;

Record<ITutorialStage> StageOf(const Tutorial::Step& entry) {
    switch (static_cast<StagePropertyCategory>(entry.kind)) {
        case StagePropertyCategory::End: return std::make_shared<TutorialEndStage>(entry.step);
        case StagePropertyCategory::PlayResult:
            return std::make_shared<TutorialPlayStage>(entry.step, SerializableGuid(entry.value));
        case StagePropertyCategory::None: break;
        // An unknown kind is logged and then becomes a plain step, so its number still counts
        // towards the progress.
        default: Debug::LogAssertion("{0} is not supported in tutorial", entry.kind);
    }
    return std::make_shared<TutorialStage>(entry.step);
}

}  // namespace

int TutorialProgress::Progress() {
    const std::vector<int> steps = Steps();
    // Steps 3, 1, 3 sort to 1, 3, 3, which gives 3.
    return steps.empty() ? 0 : steps.back();
}

bool TutorialProgress::IsDone() {
    // Without steps this looks for number 0, and finding none means not done.
    const Record<ITutorialStage> highest = Get(Progress());
    return highest && highest->Category() == StagePropertyCategory::End;
}

Record<ITutorialStage> TutorialProgress::Get(int step) {
    return FirstOf(Instance()->_stages.Get(),
                   [step](const ITutorialStage& stage) { return stage.Stage() == step; });
}

std::vector<int> TutorialProgress::Steps() {
    std::vector<int> steps;
    for (const Record<ITutorialStage>& stage : Instance()->_stages.Get()) steps.push_back(stage->Stage());
    std::ranges::sort(steps);
    return steps;
}

Task<bool> TutorialProgress::Reset() {
    return Refresh(Tutorial::GetSteps(), [](const std::optional<std::vector<Tutorial::Step>>& entries) {
        // Returning here is not the same as an empty list, which does clear the steps.
        if (!entries) return;
        RecordList<ITutorialStage> stages;
        std::ranges::transform(*entries, std::back_inserter(stages), StageOf);
        Instance()->_stages.Get() = std::move(stages);
    });
}

GameRequest::Reply<> TutorialProgress::Register(Record<ITutorialStage> stage) {
    co_await InProcessHome();
    const Net::Response<> response =
        co_await Tutorial::SetStep(stage->Stage(), static_cast<int>(stage->Category()), stage->Values());
    // The stage is moved from only here, after the request has read its number, kind and text.
    if (response.IsAccepted()) Instance()->_stages.Get().push_back(std::move(stage));
    co_return response;
}

}  // namespace Zentile
