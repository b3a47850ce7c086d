/*
 * Each way out ends in a scene change, and the two that involve the server ask it first. Retry
 * needs a new session before it reloads the scene, and GiveUp needs the play cancelled before it
 * goes home. The remaining functions read the play or the current mode, choose a command and leave
 * at once. BackAfterResult decides between the home scene and BackToSelection.
 */
#include "shared/playing/flow/PlayExits.h"

#include "core/scene/SystemContext.h"
#include "net/api/Stage.h"
#include "records/local/PlaySessionCache.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/local/UserOptionContext.h"
#include "ui/ChangeScene.h"
#include "ui/ForwardIfUnlocked.h"
#include "ui/OpenPlay.h"
#include "ui/failure/MessageFor.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile::PlayExits {

using namespace Engine;

namespace {

// The lambda holds its own copy of the command. BackTo is no coroutine, so its parameter is gone
// once it has returned the task.
Task<> BackTo(TransitionCommand command) {
    return ChangeScene(nullptr, [command]() -> Task<> { return SystemContext::Back(command); });
}

}  // namespace

Task<bool> Retry(const PlayContext& play, const PlayOverlays& overlays) {
    const auto started = co_await overlays.loadingPopup->During(OpenPlay(GameRequest::Stage::StartStage(
        play.music->Identifier, play.fumen->Identifier, GameRequest::EntryModeOf(play.playMode))));
    if (!started.IsSuccess()) {
        co_await ShowFailure(overlays.errorMessagePopup,
                             MessageFor(started, overlays.serverNoResponseMessage));
        co_return false;
    }
    // Chart and category carry over from the finished play, but the session is the one just
    // opened.
    Request::PlayCommand again{
        .Fumen = play.fumen, .Session = started.Contents, .PlayCategory = play.playMode};
    // Below a play that was resumed from the title lies no selection, and a repeat does not change that.
    again.IsResume = SystemContext::CurrentCommand().Arguments<Request::PlayCommand>().IsResume;
    co_await ChangeScene(nullptr, [again]() -> Task<> { return SystemContext::Reload(again); });
    co_return true;
}

Task<> GiveUp(const PlayContext& play, const PlayOverlays& overlays, std::string message) {
    co_await overlays.errorMessagePopup->Open(std::move(message));
    const Net::Response<> cancelled = co_await GameRequest::Stage::Cancel(play.session);
    if (!cancelled.IsSuccess()) co_return co_await overlays.Abort(cancelled.Message);
    // The cached play goes only after the server has confirmed the cancellation. If that fails,
    // Abort takes over and the entry stays.
    PlaySessionCache::Remove(play.session);
    co_await GoHome();
}

Task<> GoHome() {
    return ForwardIfUnlocked(nullptr, Request::HomeCommand{});
}

Task<> BackToSelection(const PlayContext& play) {
    return BackTo(
        UserOptionContext::Publish(SystemContext::CurrentMode(), play.fumen, nullptr, PlayDifficulty::Basic));
}

Task<> BackAfterResult(const PlayContext& play) {
    // The Plus mode has a home of its own, which has no such tip.
    const bool isPlus = SystemContext::CurrentMode() == ActivityMode::Plus;
    if (isPlus || SceneTutorialRecords::IsRead(SceneTutorial::HomeSecond)) return BackToSelection(play);
    return BackTo(Request::HomeCommand{});
}

}  // namespace Zentile::PlayExits
