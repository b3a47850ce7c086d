/*
 * Gathers what a play needs and hands it to the flow, which runs the play and reports when the
 * player wants to leave. At the start it silences the background music, puts the player's settings
 * into the session and then begins loading. Loading and waiting for the leave run side by side, so
 * a player can go home before the chart has arrived.
 */
#include "scenes/playfield/PlayFieldEntrance.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"
#include "engine/content/Registration.h"
#include "records/player/PlayConfigProperty.h"
#include "records/songs/FumenDataRecords.h"
#include "records/songs/MarkerAssets.h"
#include "records/songs/MusicRecords.h"
#include "scenes/playfield/PlayFieldOptions.h"
#include "ui/ChangeScene.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PlayFieldEntrance> registration;

// Prefers the downloaded song and streams it if there is none or it cannot be read. The result may
// still be null, which the flow turns into a failure.
Task<std::shared_ptr<Tonwel::ITonwelWaveform>> LoadSong(Record<Music> song) {
    if (SoundAssetPool::IsDownloaded(song)) {
        if (auto stored = co_await SoundAssetPool::LoadSource(song, SoundSourceKind::Download))
            co_return stored;
        // The file is damaged. Without it, the next start downloads the song again.
        SoundAssetPool::Remove(song);
    }
    co_return co_await SoundAssetPool::LoadSource(song, SoundSourceKind::Streaming);
}

Task<> GoHome() {
    return SystemContext::Back(Request::HomeCommand{});
}

}  // namespace

void PlayFieldEntrance::Describe(Fields& fields) {
    fields.Beside("flow", _flow);
    fields.Beside("skins", _skins);
    fields.Required("session", _session);
    fields.Required("unreachableChart", _unreachableChart);
}

void PlayFieldEntrance::Start() {
    BackSoundEngine::Stop();
    ApplySettings();
    const auto command = SystemContext::CurrentCommand().Arguments<Request::PlayCommand>();
    // A command that names no chart gets the default one.
    Begin(command.Fumen ? command.Fumen : FumenSpecification::Default());
    LeaveWhenAsked();
}

void PlayFieldEntrance::ApplySettings() {
    _session->SetVolume(SoundVolumeProperty::BackgroundVolume());
    _session->SetJudgeOffset(PlayConfigProperty::JudgeOffset());
    _session->DrawOffset = PlayConfigProperty::DrawOffset();
    _session->SetPanelColliderPadding(PlayConfigProperty::TouchExpansion());
}

// A chart that fails to load does not stop this method. The failure travels inside the request,
// and the flow tells the player about it. The song is passed as a function, so it is loaded only
// after the flow has accepted the chart and the skin.
Task<> PlayFieldEntrance::Begin(Record<FumenSpecification> fumen) {
    const Record<Music> known = MusicRecords::Get(fumen->Music);
    const Record<Music> song = known ? known : Music::Default();
    PlayFieldRequest request{.title = song->Name,
                             .artist = song->Artist,
                             .difficulty = EnumExtend::ToDifficulty(fumen->Kind),
                             .loadSong = [song] { return LoadSong(song); },
                             .isAuto = PlayFieldOptions::Current().isAuto};
    request.chart = co_await LoadChart(fumen);
    request.skin = co_await _skins->LoadAsync(MarkerAssets::GetMarker(PlayConfigProperty::Marker()));
    co_await _flow->Begin(std::move(request));
}

Task<Result<FumenData>> PlayFieldEntrance::LoadChart(Record<FumenSpecification> fumen) {
    const FumenDataRecords::Chart chart = co_await FumenDataRecords::Load(fumen);
    if (!chart) co_return Failure{_unreachableChart};
    co_return *chart;
}

Task<> PlayFieldEntrance::LeaveWhenAsked() {
    // Only the first wish to leave counts, so pressing again during the change of scene does not
    // start another.
    co_await _flow->OnLeave().First();
    co_await ChangeScene(nullptr, GoHome);
}

}  // namespace Zentile
