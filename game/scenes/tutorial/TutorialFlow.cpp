/*
 * Runs the tutorial as one chain of coroutines, from the first talk to the change to the home
 * scene. The registered progress decides which parts still run, and each part registers its own
 * step, so a reopened scene resumes where the player stopped. Talks, play and popups are awaited
 * in turn and share the overlays for loading and errors. A play that cannot be held, or a device
 * without room, ends the chain early.
 */
#include "scenes/tutorial/TutorialFlow.h"

#include "assets/AssetLoader.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "engine/content/Registration.h"
#include "net/account/AccountFile.h"
#include "net/api/User.h"
#include "records/player/PlayerProperty.h"
#include "records/player/TutorialProgress.h"
#include "services/analytics/AdjustSupport.h"
#include "ui/ChangeScene.h"
#include "ui/failure/RefreshAfter.h"
#include "ui/failure/RepeatUntilGranted.h"
#include "ui/failure/ShowFailure.h"
#include "ui/popup/wait/DownloadSize.h"

namespace Zentile {
namespace {

using namespace Engine;
using Step = TutorialFlow::TutorialStep;

const Registration<TutorialFlow> registration;

// The comparison is strict and goes by number: at a progress of 200 the play (200 < 200) is
// skipped and the talk after it (200 < 400) runs. A progress of 300 gives the same answers as 200.
bool IsStillToDo(int step) {
    return TutorialProgress::Progress() < step;
}

}  // namespace

void TutorialFlow::Talk::Describe(Fields& fields) {
    fields.Required("script", script);
    fields.Optional("picture", picture);
}

// The overlays and the play describe their fields among this component's own.
void TutorialFlow::Describe(Fields& fields) {
    _overlays.Describe(fields);
    _play.Describe(fields);
    fields.Required("conversation", _conversation);
    fields.Required("nameInputPopup", _nameInputPopup);
    fields.Required("confirmPopup", _confirmPopup);
    fields.Required("downloadPopup", _downloadPopup);
    fields.Required("bundlePacket", _bundlePacket);
    fields.Required("playIntroduction", _playIntroduction);
    fields.Required("firstClear", _firstClear);
    fields.Required("firstFailed", _firstFailed);
    fields.Required("howToPlay", _howToPlay);
    fields.Required("encouragement", _encouragement);
    fields.Required("downloadConfirmMessage", _downloadConfirmMessage);
    fields.Required("shortageStorageMessage", _shortageStorageMessage);
    fields.Required("failedGetRecordsMessage", _failedGetRecordsMessage);
}

void TutorialFlow::Start() {
    // Wiring precedes `Run`, which may reach the play and needs its stage configured by then.
    _play.Wire(*this);
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    Run();
}

Task<> TutorialFlow::Run() {
    co_await _overlays.AbortOnError(RunParts());
}

Task<> TutorialFlow::RunParts() {
    if (IsStillToDo(Step::WelcomeMessage)) co_await Introduce();
    if (IsStillToDo(Step::FirstPlay)) {
        // The play has already told the player and rebooted, so nothing more may run here.
        if (!co_await Play()) co_return;
    }
    if (IsStillToDo(Step::HowToPlayMessage)) co_await ExplainPlay();
    if (IsStillToDo(Step::EnterName)) co_await AskForName();
    // There is no check here: a player at 500 skips all the parts above and comes straight to
    // this.
    co_await Finish();
}

Task<> TutorialFlow::Introduce() {
    co_await Say(_playIntroduction);
    co_await Register(std::make_shared<TutorialStage>(Step::WelcomeMessage));
}

Task<bool> TutorialFlow::Play() {
    if (!co_await _play.Run()) co_return false;
    // The step is registered before the talk, so a game killed during the talk does not ask for
    // the play again. The loading popup that `_play.Run` left open covers the registration and is
    // closed only after it.
    co_await Register(std::make_shared<TutorialPlayStage>(Step::FirstPlay, _play.Session()));
    _overlays.loadingPopup->Close();
    co_await Say(_play.Rating() >= ScoreRank::B ? _firstClear : _firstFailed);
    co_return true;
}

Task<> TutorialFlow::ExplainPlay() {
    co_await Say(_howToPlay);
    co_await Register(std::make_shared<TutorialStage>(Step::HowToPlayMessage));
}

/// The server alone judges the name.
Task<> TutorialFlow::AskForName() {
    while (true) {
        const std::string name = co_await _nameInputPopup->Open();
        // The player's property is refreshed with the request, so that the comparison below sees
        // the name the server holds.
        const auto response = co_await _overlays.loadingPopup->During(
            RefreshAfter(GameRequest::User::SetUserName(name), {PlayerProperty::Reset}));
        // The service may have taken the name although no reply came.
        if (response.IsSuccess() || PlayerProperty::Name() == name) break;
        co_await ShowFailure(_overlays.errorMessagePopup, response.Message);
    }
    co_await Say(_encouragement);
    co_await Register(std::make_shared<TutorialStage>(Step::EnterName));
}

Task<> TutorialFlow::Finish() {
    // `End` is registered ahead of the download, so a player turned away for lack of room already
    // has it.
    co_await Register(std::make_shared<TutorialEndStage>(Step::End));
    AdjustSupport::NotifyCompleteTutorial(Net::AccountFile::PlayerIdentifier());
    if (!co_await DownloadTheRest()) co_return co_await _overlays.Abort(TextOf(_shortageStorageMessage));
    co_await ChangeScene(nullptr, []() -> Task<> { return SystemContext::Forward(ActivityScene::Home); });
}

Task<bool> TutorialFlow::DownloadTheRest() {
    const Subscription loading = _overlays.loadingPopup->OpenWhileHeld();
    auto work = co_await Baskel::AssetLoader::PublishRenewalDownload(_bundlePacket->AssetBundles());
    // With nothing left to fetch, the player is not asked at all.
    if (work->Count() < 1) co_return true;

    _overlays.loadingPopup->Close();
    // The game cannot go on without the files, whatever the answer.
    co_await _confirmPopup->Open(DownloadSize::Tell(_downloadConfirmMessage, *work));
    // Room is checked anew before each try, because `Retry` replaces the work. Failures are
    // repeated without limit; only a lack of room ends the loop with false.
    while (DownloadSize::Fits(*work)) {
        _overlays.loadingPopup->Open();
        if (co_await _downloadPopup->Open(work)) co_return true;
        _overlays.loadingPopup->Close();
        co_await _overlays.errorMessagePopup->Open(TextOf(_failedGetRecordsMessage));
        work = work->Retry();
    }
    co_return false;
}

// `talk` is taken by value, so the coroutine's frame owns its script and picture while the
// conversation is open.
Task<> TutorialFlow::Say(Talk talk) {
    talk.picture->SetActive(true);
    co_await _conversation->Open(talk.script->Messages());
    talk.picture->SetActive(false);
}

// The stage is captured by value because the returned task outlives this call, and each try sends
// the same record. The player reads one fixed message, whatever the reply said.
Task<> TutorialFlow::Register(Record<ITutorialStage> stage) {
    return RepeatUntilAccepted([stage] { return TutorialProgress::Register(stage); },
                               [this](const auto&) {
                                   return ShowFailure(_overlays.errorMessagePopup,
                                                      TextOf(_overlays.serverNoResponseMessage));
                               });
}

}  // namespace Zentile
