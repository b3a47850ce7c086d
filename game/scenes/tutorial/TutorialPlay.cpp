#include "scenes/tutorial/TutorialPlay.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/text/InternalErrorCode.h"
#include "core/util/Debug.h"
#include "core/util/TaskExtend.h"
#include "engine/app/Application.h"
#include "engine/content/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/task/Waits.h"
#include "net/api/Stage.h"
#include "records/player/PlayConfigProperty.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MarkerAssets.h"
#include "records/songs/MusicRecords.h"
#include "shared/playing/flow/PlaySettings.h"
#include "ui/AudioRouteChangeReceiver.h"
#include "ui/Guarded.h"

namespace Zentile {
namespace {

using namespace Engine;
namespace Stage = GameRequest::Stage;

constexpr float kStageFadeSeconds = 0.3f;

/// Sends a command until it brings its data. `failure` gets the message of each reply that does not.
template <class Send, class Failure>
auto Insist(Send send, Failure failure) {
    return TaskExtend::PromiseSucceessful(
        std::move(send), [](const auto& response) { return response.HasData; },
        [](const auto& response) { return response.Contents; },
        [failure](const auto& response) { return failure(response.Message); });
}

}  // namespace

void TutorialPlay::Describe(Fields& fields) {
    fields.Required("sessionPlayer", _sessionPlayer);
    fields.Optional("graphView", _graphView);
    fields.Optional("fumenStatusView", _fumenStatusView);
    fields.Required("markerCache", _markerCache);
    fields.Optional("stage", _stage);
    fields.Required("startPopup", _startPopup);
    fields.Required("restartEffectPopup", _restartEffectPopup);
    fields.Required("restartPopup", _restartPopup);
    fields.Required("interruptionPlayMessage", _interruptionPlayMessage);
    fields.Required("failedLoadMusic", _failedLoadMusic);
    fields.Required("internalErrorTable", _internalErrorTable);
}

void TutorialPlay::Watch(Lifetime& flow) {
    Application::Current().OnFocus().Subscribe(flow, [this](bool hasFocus) {
        if (!hasFocus && _sessionPlayer->IsPlaying()) _sessionPlayer->Pause();
    });
    _sessionPlayer->OnPause().Subscribe(flow, [this] { return OfferPauseMenu(); });
    _graph.Follow(flow, _sessionPlayer, _graphView);
    AudioRouteChangeReceiver::OnInterruptedAudio().Subscribe(flow, [this] { return TellOfInterruption(); });
}

Task<std::optional<TutorialPlay::Outcome>> TutorialPlay::Run() {
    BackSoundEngine::Stop();
    const Record<Music> music = MusicRecords::Get(kMusic);
    if (!music) co_return co_await Abort(TextOf(_failedLoadMusic));
    const Record<FumenSpecification> fumen = FumenRecords::GetOfficialFumen(kMusic, PlayDifficulty::Basic);
    const Chart chart = co_await FumenDataRecords::Load(fumen);
    if (!chart) {
        co_return co_await Abort(
            *ErrorTableSupport::Convert(_internalErrorTable, InternalErrorCode::FailedLoadSequence));
    }
    _graph.Show(*chart);

    const SerializableGuid session = co_await OpenSession(fumen);
    if (_fumenStatusView) co_await _fumenStatusView->Reset(music, fumen);
    if (!co_await Load(music, chart)) co_return co_await Abort(TextOf(_failedLoadMusic));
    co_await PlayToEnd();

    const Outcome outcome{session, _sessionPlayer->PlayResult()};
    BackSoundEngine::Play(BackgroundSound::MainTheme);
    co_await Submit(fumen, outcome);
    co_return outcome;
}

Task<SerializableGuid> TutorialPlay::OpenSession(Record<FumenSpecification> fumen) const {
    return Insist(
        [fumen] {
            return Stage::StartStage(fumen->Music, fumen->Identifier, GameRequest::PlayEntryMode::Tutorial);
        },
        [this](const std::string& message) { return ShowFailure(_errorMessagePopup, message); });
}

Task<bool> TutorialPlay::Load(Record<Music> music, Chart chart) const {
    if (!_sessionPlayer) co_return false;
    ApplyPlaySettings(*_sessionPlayer, *_sessionPlayer);
    const auto skin = co_await _markerCache->LoadAsync(MarkerAssets::GetMarker(PlayConfigProperty::Marker()));
    if (!skin || music->SoundSourceMethod != SoundSourceKind::Streaming) co_return false;
    const auto song = co_await SoundAssetPool::LoadSource(music, SoundSourceKind::Streaming);
    Debug::Log("Open Streaming Channel ({})", music->Name);
    if (!song || !_sessionPlayer) co_return false;
    _sessionPlayer->SetAsset(PlayAsset(song, std::move(chart), skin));
    co_return true;
}

Task<> TutorialPlay::PlayToEnd() const {
    _sessionPlayer->ShowStartPositionSuggest();
    co_await FadeStage(1);
    co_await _startPopup->Open();
    _sessionPlayer->Play();
    co_await WaitUntil([session = _sessionPlayer] { return session->IsOnEndPosition(); });
    FadeStage(0);
}

Task<> TutorialPlay::Submit(Record<FumenSpecification> fumen, Outcome outcome) const {
    const std::vector<JudgedPlayPoint> judgements = _sessionPlayer->JudgedPlayPoints();
    const auto send = [&] {
        _loadingPopup->Open();
        return Stage::Result(outcome.session, *fumen, outcome.result, judgements);
    };
    const auto tell = [this](const std::string& message) {
        _loadingPopup->Close();
        return ShowFailure(_errorMessagePopup, message);
    };
    const auto reward = co_await Insist(send, tell);
    PlayResultRecords::Register(MakeRecord<PlayStageRecord>({.Session = outcome.session,
                                                             .Fumen = fumen->Identifier,
                                                             .Music = fumen->Music,
                                                             .Result = outcome.result,
                                                             .PlayDate = reward->PlayDate,
                                                             .Judgements = judgements}));
}

Task<std::optional<TutorialPlay::Outcome>> TutorialPlay::Abort(std::string message) const {
    co_await ShowThenReboot(_errorMessagePopup, std::move(message));
    co_return std::nullopt;
}

/// The tutorial has no scene to go back to, so leaving the play leads to the title.
Task<> TutorialPlay::OfferPauseMenu() const {
    if (_sessionPlayer->IsOnEndPosition()) co_return;
    if (co_await _restartPopup->Open(MusicPlayCategory::Arcade) != RestartPopupResponse::Continue)
        co_return co_await SystemContext::Reboot();
    co_await _restartEffectPopup->Open();
    _sessionPlayer->Play();
}

Task<> TutorialPlay::TellOfInterruption() const {
    if (_sessionPlayer->IsOnEndPosition()) co_return;
    co_await ShowThenReboot(_errorMessagePopup, TextOf(_interruptionPlayMessage));
}

Task<> TutorialPlay::FadeStage(float alpha) const {
    if (!_stage) co_return;
    _stage->SetTakesTouches(alpha > 0);
    co_await Tween::Fade(*_stage, alpha, kStageFadeSeconds).Finished();
}

}  // namespace Zentile
