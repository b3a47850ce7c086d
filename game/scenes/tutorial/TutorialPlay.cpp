/*
 * Plays the tutorial's song in a fixed order: find the chart, open a session on the server, load,
 * count in, play, and send the result. Each step fills or reads the shared `_play` context, so the
 * order cannot be changed freely. Beside that sequence, the handlers subscribed in `Wire` answer a
 * pause or an interruption and may end the play with a reboot.
 */
#include "scenes/tutorial/TutorialPlay.h"

#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/text/InternalErrorCode.h"
#include "engine/content/Fields.h"
#include "engine/motion/Tween.h"
#include "net/api/Stage.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/failure/RepeatUntilGranted.h"
#include "ui/failure/ShowFailure.h"

namespace Zentile {
namespace {

using namespace Engine;
namespace Stage = GameRequest::Stage;

constexpr float kScreenFadeSeconds = 0.3f;

}  // namespace

void TutorialPlay::Describe(Fields& fields) {
    _stage.Describe(fields);
    fields.Optional("screen", _screen);
    fields.Required("startPopup", _startPopup);
    fields.Required("restartEffectPopup", _restartEffectPopup);
    fields.Required("restartPopup", _restartPopup);
    fields.Required("interruptionPlayMessage", _interruptionPlayMessage);
    fields.Required("missingSongMessage", _missingSongMessage);
}

void TutorialPlay::Wire(Lifetime& flow) {
    _stage.Configure(flow);
    _stage.FollowWithGraph(flow);
    // The handlers run beside `Run`, not within it. Each first asks `CanGoOn`, so an event that
    // comes when no song can go on does nothing.
    _stage.Session()->OnPause().Subscribe(flow, [this] { return OfferPauseMenu(); });
    _song.Wire(flow);
    AudioRouteChangeReceiver::OnInterruptedAudio().Subscribe(flow, [this] { return TellOfInterruption(); });
}

Task<bool> TutorialPlay::Run() {
    BackSoundEngine::Stop();
    if (!co_await FindChart()) co_return false;
    // The session is kept in the context because `Submit` sends it and the flow registers it with
    // the step.
    _play.session = co_await OpenSession();
    if (!co_await _stage.CheckSession()) co_return false;
    co_await _stage.ShowSong();
    if (!co_await _stage.Load()) co_return false;
    co_await PlayToEnd();

    BackSoundEngine::Play(BackgroundSound::MainTheme);
    co_await Submit();
    co_return true;
}

/// Finding the chart comes first, so that no session is opened for a chart that is not to be had.
Task<bool> TutorialPlay::FindChart() {
    _play.music = MusicRecords::Get(kMusic);
    _play.fumen = FumenRecords::GetOfficialFumen(kMusic, PlayDifficulty::Basic);
    // The song is tested before its chart is loaded, so a missing song gets its own message.
    if (!_play.music) {
        co_await _overlays.Abort(TextOf(_missingSongMessage));
        co_return false;
    }
    if (co_await FumenDataRecords::Load(_play.fumen)) co_return true;
    co_await _overlays.Abort(
        *ErrorTableSupport::Convert(_overlays.internalErrorTable, InternalErrorCode::FailedLoadSequence));
    co_return false;
}

// A refusal is shown and the request sent again, so the task ends with a session only once the
// server has granted one.
Task<SerializableGuid> TutorialPlay::OpenSession() const {
    return RepeatUntilGranted(
        [fumen = _play.fumen] {
            return Stage::StartStage(fumen->Music, fumen->Identifier, GameRequest::PlayEntryMode::Tutorial);
        },
        [this](const auto& reply) { return ShowFailure(_overlays.errorMessagePopup, reply.Message); });
}

Task<> TutorialPlay::PlayToEnd() {
    _stage.Session()->ShowStartPositionSuggest();
    // The fade in is awaited, so the count-in starts on a fully visible screen. The fade out below
    // is not, so the result is sent while the screen is still fading.
    co_await FadeScreen(1);
    co_await _song.CountInAndPlay(_startPopup);
    co_await _stage.PlayToEnd();
    FadeScreen(0);
}

// Each try opens the loading popup and each failure closes it, so that the message is not covered.
// After the accepted try it stays open, and the flow closes it later.
Task<> TutorialPlay::Submit() const {
    const auto send = [this] {
        _overlays.loadingPopup->Open();
        return Stage::Result(_play.session, *_play.fumen, _play.playResult, _play.judgements);
    };
    const auto tell = [this](const auto& reply) {
        _overlays.loadingPopup->Close();
        return ShowFailure(_overlays.errorMessagePopup, reply.Message);
    };
    const auto reward = co_await RepeatUntilGranted(send, tell);
    _play.Register(reward->PlayDate);
}

/// The tutorial has no scene to go back to, so leaving the play leads to the title.
Task<> TutorialPlay::OfferPauseMenu() {
    if (!_song.CanGoOn()) co_return;
    const RestartPopupResponse choice = co_await _restartPopup->Open(MusicPlayCategory::Arcade);
    // Any answer but `Continue` gives up the play; its step is still unregistered, so the next
    // start plays it again.
    if (choice != RestartPopupResponse::Continue) co_return co_await SystemContext::Reboot();
    co_await _song.CountInAndPlay(_restartEffectPopup);
}

Task<> TutorialPlay::TellOfInterruption() {
    if (!_song.CanGoOn()) co_return;
    // The song is given up before the message opens, so it does not play on behind it.
    _song.GiveUp();
    co_await _overlays.Abort(TextOf(_interruptionPlayMessage));
}

Task<> TutorialPlay::FadeScreen(float alpha) const {
    if (!_screen) co_return;
    // Touches are switched before the tween: a fade in takes them from its first frame, and a fade
    // out refuses them at once, not 0.3 seconds later.
    _screen->SetTakesTouches(alpha > 0);
    co_await Tween::Fade(*_screen, alpha, kScreenFadeSeconds).Finished();
}

}  // namespace Zentile
