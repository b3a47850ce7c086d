/*
 * Awaits a whole play flow and, when it ends as refused, gives the play up with a message.
 */
#include "shared/results/flow/Submission.h"

#include "engine/content/Resources.h"
#include "shared/playing/flow/PlayExits.h"
#include "ui/failure/FailureOf.h"

namespace Zentile {

using namespace Engine;

Task<> Submission::LeaveWhenRefused(const PlayContext& play, const PlayOverlays& overlays, Task<> flow) {
    const std::optional<TaskFailure> refusal = co_await FailureOf<Refused>(std::move(flow));
    if (!refusal) co_return;
    // The server's own words go to the log, while the player is shown a fixed text from the
    // resources.
    Log::Warning("The server refuses the play's result: {}", refusal->Message);
    co_await PlayExits::GiveUp(play, overlays,
                               TextOf(Resources::Get<SimpleMessage>("Play/Messages/RefusedResult.asset")));
}

}  // namespace Zentile
