/*
 * Joins the control panel to the player in both directions. An announced track opens the panel and
 * fills its labels, the player's time moves the seek bar, and the bar's value writes the position
 * label; clicks and drags go back to the player as commands. `_state` keeps the two directions
 * apart during a drag. The length and the play state are polled in `Update`, so the play button
 * follows the player whatever started or stopped it.
 */
#include "scenes/musicplayer/views/SoundPlayPresenter.h"

#include "engine/content/Registration.h"
#include "records/songs/MusicPlayerRecords.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SoundPlayPresenter> registration;

float WholeSeconds(int milliseconds) {
    // Integer division cuts the rest off: 61999 ms become 61 s.
    const int seconds = milliseconds / 1000;
    return static_cast<float>(seconds);
}

std::string MinutesAndSeconds(float seconds) {
    const int whole = static_cast<int>(seconds);
    // 125 s give "2:05". Hours are not split off, so 3725 s give "62:05".
    return fmt::format("{}:{:02}", whole / 60, whole % 60);
}

}  // namespace

void SoundPlayPresenter::Describe(Fields& fields) {
    fields.Required("soundtrackPlayer", _soundtrackPlayer);
    fields.Required("titleLabel", _titleLabel);
    fields.Required("artistLabel", _artistLabel);
    fields.Optional("seekbar", _seekbar);
    fields.Optional("positionLabel", _positionLabel);
    fields.Optional("advanceButton", _advanceButton);
    fields.Optional("backButton", _backButton);
    fields.Required("playToggle", _playToggle);
    fields.Required("mylistToggle", _mylistToggle);
    fields.Required("controlPanel", _controlPanel);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("failedSaveMessage", _failedSaveMessage);
}

void SoundPlayPresenter::Start() {
    _soundtrackPlayer->OnChangeSound().Subscribe(*this,
                                                 [this](const SoundTrack& track) { ShowTrack(track); });
    MusicPlayerRecords::OnChangePlayList().Subscribe(*this, [this] { ShowWhetherFavorite(); });
    WireButtons();
    if (_seekbar) WireSeekBar();
}

void SoundPlayPresenter::Update() {
    const float duration = WholeSeconds(_soundtrackPlayer->GetDuration());
    // Both sides are whole seconds, so comparing the floats exactly is sound. The range stays as
    // it is during a drag, and the first idle frame catches up.
    if (_state == State::Idle && _seekbar && _seekbar->Maximum() != duration) {
        _seekbar->SetRange(0, duration);
        // The label also shows the maximum, which can change while the bar's value does not.
        ShowPosition();
    }
    _playToggle->SetState(_soundtrackPlayer->IsPlaying());
}

void SoundPlayPresenter::WireButtons() {
    _advanceButton->OnClick().Subscribe(*this, [this] { _soundtrackPlayer->Advance(); });
    _backButton->OnClick().Subscribe(*this, [this] { _soundtrackPlayer->Back(); });
    _playToggle->OnClick().Subscribe(*this, [this] {
        if (_soundtrackPlayer->IsPlaying()) {
            _soundtrackPlayer->Pause();
        } else {
            _soundtrackPlayer->Play();
        }
    });
    _mylistToggle->OnClick().Subscribe(
        *this, [this](const TwoFacedButton::Click& click) { return MarkAsFavorite(click.state); });
}

void SoundPlayPresenter::WireSeekBar() {
    // With an empty range `Update` sees a difference as soon as a track has a length of a second
    // or more.
    _seekbar->SetRange(0, 0);
    _seekbar->Values().Subscribe(*this, [this] { ShowPosition(); });
    _soundtrackPlayer->OnChangeTime().Subscribe(*this, [this](int position) {
        if (_state == State::Idle) _seekbar->SetValue(WholeSeconds(position));
    });
    // A press seeks at once, even if no drag follows.
    _seekbar->OnPointerDown().Subscribe(*this, [this] { SeekToHandle(); });
    _seekbar->OnBeginDrag().Subscribe(*this, [this] { _state = State::Active; });
    _seekbar->OnEndDrag().Subscribe(*this, [this] {
        // The seek reads the handle while the state is still `Active`, so the music cannot move it
        // before it has been read.
        SeekToHandle();
        _state = State::Idle;
    });
}

void SoundPlayPresenter::ShowTrack(const SoundTrack& track) {
    _controlPanel->Open();
    _titleLabel->SetText(track->DisplayOrientedTitle);
    _artistLabel->SetText(track->DisplayOrientedArtist);
    ShowWhetherFavorite();
}

void SoundPlayPresenter::ShowWhetherFavorite() {
    // The state is the reverse of being a favourite: a count of 0 gives true, which offers to add
    // the track.
    _mylistToggle->SetState(std::ranges::count(MusicPlayerRecords::PlayList(), _soundtrackPlayer->Played()) ==
                            0);
}

void SoundPlayPresenter::ShowPosition() {
    _positionLabel->SetText(MinutesAndSeconds(_seekbar->Value()) + "/" +
                            MinutesAndSeconds(_seekbar->Maximum()));
}

void SoundPlayPresenter::SeekToHandle() {
    // The bar counts seconds and the player milliseconds: 75.0 becomes 75000.
    _soundtrackPlayer->SetCurrentPosition(static_cast<int>(_seekbar->Value()) * 1000);
}

Task<> SoundPlayPresenter::MarkAsFavorite(bool isFavorite) {
    const SoundTrack played = _soundtrackPlayer->Played();
    if (!played) co_return;
    // True adds the track and false removes it. On success nothing is shown from here; the button
    // is set again when `OnChangePlayList` emits. Only a failed change opens the message.
    if (isFavorite ? MusicPlayerRecords::Register(played) : MusicPlayerRecords::Remove(played)) co_return;
    co_await _errorMessagePopup->Open(TextOf(_failedSaveMessage));
}

}  // namespace Zentile
