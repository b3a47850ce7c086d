/*
 * Pauses the session at a loss of focus or sound, and carries a loss during the count-in over to
 * the song's start.
 */
#include "shared/playing/flow/AttendedSong.h"

#include "audio/playback/TonwelEngine.h"
#include "engine/app/Application.h"

namespace Zentile {

using namespace Engine;

void AttendedSong::Wire(Lifetime& flow) {
    _hasFocus = Application::Current().HasFocus();
    Application::Current().OnFocus().Subscribe(flow, [this](bool hasFocus) {
        _hasFocus = hasFocus;
        if (!hasFocus) Interrupt();
    });
    Tonwel::TonwelEngine::OnChangeAudioDevice().Subscribe(flow, [this](bool isPresent) {
        if (!isPresent) Interrupt();
    });
}

Task<> AttendedSong::CountInAndPlay(Ref<PlayStartPopup> countIn) {
    _wasInterrupted = false;
    co_await countIn->Open();
    // GiveUp may have come during the count.
    if (_isGivenUp) co_return;
    _stage.Session()->Play();
    // Interrupt finds no running song during the count and leaves only its flag. That flag also
    // tells of a focus lost and regained, which _hasFocus no longer shows.
    if (!_hasFocus || _wasInterrupted) PauseIfPlaying();
}

void AttendedSong::Interrupt() {
    _wasInterrupted = true;
    PauseIfPlaying();
}

void AttendedSong::PauseIfPlaying() const {
    if (_stage.Session()->IsPlaying()) _stage.Session()->Pause();
}

void AttendedSong::GiveUp() {
    _isGivenUp = true;
    PauseIfPlaying();
}

}  // namespace Zentile
