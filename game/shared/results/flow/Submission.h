#pragma once

#include "engine/task/Waits.h"
#include "net/api/Reply.h"
#include "shared/playing/flow/PlayContext.h"
#include "shared/playing/flow/PlayOverlays.h"
#include "ui/failure/RepeatUntilGranted.h"
#include "ui/failure/ShowFailure.h"

/// The sending of a play's result, until the server has taken it. A match shows its results meanwhile.
namespace Zentile::Submission {

/// Waits for the whole of a play. When that fails as `Refused`, the player is told, the play is given up and
/// the home scene follows. The first two arguments belong to the flow, which must therefore await this task.
Engine::Task<> LeaveWhenRefused(const PlayContext& play, const PlayOverlays& overlays, Engine::Task<> flow);

/// Sends a command again each second for as long as the player is shown other things. Gives the first reply
/// that is a success, or that finds the player waiting for it. The loading popup does not tell that, since it
/// also opens while a vote is sent.
template <class T>
GameRequest::Reply<T> SendUnseen(PlayOverlays overlays, std::function<GameRequest::Reply<T>()> send) {
    constexpr double kSecondsBetweenTries = 1;
    while (true) {
        const Net::Response<T> reply = co_await send();
        if (reply.IsAccepted() || *overlays.isResultAwaited) co_return reply;
        co_await Engine::WaitSeconds(kSecondsBetweenTries);
    }
}

/// Tells of a failed try to the player, who waits under the loading popup.
inline Engine::Task<> ReportFailure(PlayOverlays overlays, std::string message) {
    overlays.loadingPopup->Close();
    co_await ShowFailure(overlays.errorMessagePopup, std::move(message));
    overlays.loadingPopup->Open();
}

/// Calls `send` until its reply is a success, however long the server cannot be reached. Fails as `Refused`
/// with the tenth clear refusal that the player is shown. `send` is not called once the scene has ended.
template <class Reward>
Engine::Task<Record<Reward>> Start(const PlayOverlays& overlays,
                                   std::function<GameRequest::Reply<Record<Reward>>()> send) {
    Engine::Task<Record<Reward>> submission =
        RepeatUntilAccepted([overlays, send = std::move(send)] { return SendUnseen(overlays, send); },
                            [overlays](const auto& reply) { return ReportFailure(overlays, reply.Message); });
    // A failure of the submission, such as maintenance, may end the flow before the flow comes to await it.
    submission.IgnoreFailure();
    return submission;
}

/// Waits for the submission under the loading popup. Fails when the server has taken the result but its reply
/// has no data.
template <class Reward>
Engine::Task<Record<Reward>> Await(const PlayOverlays& overlays, Engine::Task<Record<Reward>> submission) {
    *overlays.isResultAwaited = true;
    Record<Reward> rewards = co_await overlays.loadingPopup->During(std::move(submission));
    if (!rewards) throw Engine::Error("the reply to a result has no data");
    co_return rewards;
}

}  // namespace Zentile::Submission
