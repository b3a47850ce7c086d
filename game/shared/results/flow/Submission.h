#pragma once

#include "core/util/TaskExtend.h"
#include "net/api/Reply.h"
#include "shared/playing/flow/PlayOverlays.h"
#include "ui/FailureOf.h"
#include "ui/Guarded.h"

/// The sending of a play's result, until the server has taken it. A match shows its results meanwhile.
namespace Zentile::Submission {

/// Tells of a failed try, but only if the player is waiting for the submission under the loading popup.
inline Engine::Task<> ReportFailure(PlayOverlays overlays, std::string message) {
    if (!overlays.loadingPopup->IsOpened()) co_return;
    overlays.loadingPopup->Close();
    co_await ShowFailure(overlays.errorMessagePopup, std::move(message));
    overlays.loadingPopup->Open();
}

/// Calls `send` until its reply is a success, without limit. `send` is not called once the scene has ended.
template <class Reward>
Engine::Task<Record<Reward>> Start(const PlayOverlays& overlays,
                                   std::function<GameRequest::Reply<Record<Reward>>()> send) {
    using Response = Net::Response<Record<Reward>>;
    const auto report = [overlays](const Response& response) {
        return ReportFailure(overlays, response.Message);
    };
    Engine::Task<Record<Reward>> submission =
        TaskExtend::PromiseSucceessful(std::move(send), &Response::IsSuccess, &Response::Contents, report);
    // A failure of the submission, such as maintenance, may end the flow before the flow comes to await it.
    FailureOf(submission);
    return submission;
}

/// Waits for the submission under the loading popup. Fails when the server has taken the result but its reply
/// has no data.
template <class Reward>
Engine::Task<Record<Reward>> Await(const PlayOverlays& overlays, Engine::Task<Record<Reward>> submission) {
    Record<Reward> rewards = co_await overlays.loadingPopup->During(std::move(submission));
    if (!rewards) throw Engine::Error("the reply to a result has no data");
    co_return rewards;
}

}  // namespace Zentile::Submission
