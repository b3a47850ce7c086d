/*
 * Turns requests for songs into one load at a time and plays each loaded preview from its
 * beginning. Request only fills _reservedCommand; Update moves it to _currentCommand and starts
 * Prepare once the former task is cleared. Prepare reads _controlRequest after the load, so a Stop
 * in between lets the waveform reach the channel but not play.
 */
#include "ui/preview/PreviewClipPlayer.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "ui/AudioRouteChangeReceiver.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<PreviewClipPlayer> registration;

using Mode = PreviewClipPlayer::Mode;

std::string_view NameOf(Mode mode) {
    return mode == Mode::Download ? "Download" : "Streaming";
}

SoundSourceKind SourceOf(Mode mode) {
    return mode == Mode::Download ? SoundSourceKind::Download : SoundSourceKind::Streaming;
}

}  // namespace

void PreviewClipPlayer::Wake() {
    _channel->SetMode(Tonwel::SamplingMode::Loop);
}

void PreviewClipPlayer::Start() {
    AudioRouteChangeReceiver::OnChangeAudioRoute().Subscribe(*this, [this](bool isPlugged) {
        // Plugging the headphones in again does not resume the preview.
        if (!isPlugged) Stop();
    });
}

bool PreviewClipPlayer::Request(Record<Music> music, bool strictlyStreaming) {
    if (!IdentifiableExtend::IsValid(music)) return false;
    if (WillPlay(music)) {
        // The cursor has come back, so the song that it passed must not take over.
        _reservedCommand.reset();
        return false;
    }

    const Mode mode =
        strictlyStreaming || !SoundAssetPool::IsDownloaded(music) ? Mode::Streaming : Mode::Download;
    Debug::Log("[Sound Preview] Push {}({}) {}", music->Name, music->Identifier, NameOf(mode));
    _reservedCommand = CommandRequest{std::move(music), mode};
    _controlRequest = ControlRequest::Play;
    return true;
}

void PreviewClipPlayer::Stop() {
    // This holds until the next Request sets Play, so it also silences a song that waits behind
    // the load.
    if (_prepareWork) _controlRequest = ControlRequest::Stop;
    _channel->Pause();
}

bool PreviewClipPlayer::WillPlay(const Record<Music>& music) const {
    const bool isLoading = IsBuffering() && _controlRequest == ControlRequest::Play;
    // A stopped load does not count, so the same song can be requested again while it is still
    // loading.
    return _currentCommand && IdentifiableExtend::IsEqual(_currentCommand->music, music) &&
           (isLoading || IsPlaying());
}

void PreviewClipPlayer::Update() {
    if (_prepareWork) {
        // A finished task is cleared in one update and the waiting song is taken up in a later
        // one.
        if (!_prepareWork->IsPending()) _prepareWork.reset();
    } else if (_reservedCommand) {
        // The command stays after its load has ended, so that WillPlay can recognise the song that
        // is playing.
        _currentCommand = std::exchange(_reservedCommand, std::nullopt);
        _prepareWork = Prepare(*_currentCommand);
    }
}

Task<bool> PreviewClipPlayer::Prepare(CommandRequest command) {
    Debug::Log("[Sound Preview] Process {} ({})", command.music->Identifier, NameOf(command.mode));
    const SoundAssetPool::Waveform waveform =
        co_await SoundAssetPool::LoadPreview(command.music, SourceOf(command.mode));
    _channel->SetWaveform(waveform);
    if (_controlRequest != ControlRequest::Play) co_return true;

    if (waveform) {
        _channel->Seek(0);
        _channel->Play();
    } else {
        // The channel may still be playing the song before this one.
        _channel->Pause();
        _onFailedPlayback.Emit(command.music);
    }
    co_return true;
}

}  // namespace Zentile
