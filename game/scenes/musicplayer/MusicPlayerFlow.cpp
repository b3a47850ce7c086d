/*
 * Runs the music player's screen: it lists the albums, puts the tracks of a chosen album or of the
 * favourites into the model, and opens the popup that goes with them. The two tabs exclude each
 * other, and deselecting one closes its popup, so control often passes through the tabs' handlers
 * instead of direct calls. Access is checked with the server while the albums are already listed.
 * The shared mutex guards the changes of scene, and the back key is ignored while it is locked.
 */
#include "scenes/musicplayer/MusicPlayerFlow.h"

#include "core/scene/LockGuard.h"
#include "core/scene/SystemContext.h"
#include "core/sound/BackSoundEngine.h"
#include "core/sound/SoundVolumeProperty.h"
#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "net/api/MusicPlayer.h"
#include "records/RefreshLater.h"
#include "records/player/PlayerProperty.h"
#include "records/songs/MusicPlayerRecords.h"
#include "shared/albums/MusicSelectAlbumCard.h"
#include "ui/ChangeScene.h"
#include "ui/failure/RunUnderLock.h"
#include "ui/failure/ShowFailure.h"
#include "ui/focus/PhysicalInpuDispatcher.h"
#include "ui/picture/BundleImage.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<MusicPlayerFlow> registration;

}  // namespace

void MusicPlayerFlow::Describe(Fields& fields) {
    fields.Required("mutex", _mutex);
    fields.Required("modeHolder", _modeHolder);
    fields.Optional("focusHierarchy", _focusHierarchy);
    fields.Required("albumList", _albumList);
    fields.Required("albumPopup", _albumPopup);
    fields.Required("playlistPopup", _playlistPopup);
    fields.Required("model", _model);
    fields.Optional("columnTab", _columnTab);
    fields.Optional("playlistTab", _playlistTab);
    fields.Required("expirationDateLabel", _expirationDateLabel);
    fields.Optional("chooseHint", _chooseHint);
    fields.Required("soundTrackPlayer", _soundTrackPlayer);
    fields.Required("playerStatus", _playerStatus);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("daysMessage", _daysMessage);
}

void MusicPlayerFlow::Start() {
    // The scene before may have brought the menu music back while it closed.
    BackSoundEngine::Stop();
    _modeHolder->SetCurrentMode(SystemContext::CurrentMode());
    // Subscribed before `ListAlbums` sets the count, so that the cards created for it are filled.
    _albumList->OnCreateItem().Subscribe(*this,
                                         [this](const SelectableList::Item& panel) { FillAlbumCard(panel); });
    WireTabs();
    WireBackKey();
    _soundTrackPlayer->SetVolume(SoundVolumeProperty::MusicPlayerVolume());
    ListAlbums();
    RebootOnServerError(_errorMessagePopup, CheckAccess());
}

// Choosing one tab clears the other. Selecting the favourites runs `OpenFavorites`, which
// deselects the column tab, and that tab's handler closes the album popup. Selecting the column
// tab deselects the favourites, whose handler closes their popup.
void MusicPlayerFlow::WireTabs() {
    _playlistTab->OnChangeState().Subscribe(*this, [this](bool isSelected) {
        if (!isSelected) return _playlistPopup->Close();
        OpenFavorites();
    });
    MusicPlayerRecords::OnChangePlayList().Subscribe(*this, [this](const SoundTracks& favorites) {
        // A change of the favourites replaces the shown tracks just while their tab is selected;
        // otherwise it would overwrite the tracks of an open album.
        if (_playlistTab && _playlistTab->IsSelected()) _model->SetDisplayedTracks(favorites);
    });
    _columnTab->OnChangeState().Subscribe(*this, [this](bool isSelected) {
        if (isSelected) {
            _playlistTab->SetSelected(false);
        } else {
            _albumPopup->Close();
        }
    });
}

void MusicPlayerFlow::WireBackKey() {
    // Without a focus hierarchy the back key is not wired at all. `PauseOrLeave` relies on this
    // and uses the hierarchy without a test.
    if (!_focusHierarchy) return;
    // Evaluated at each press, not once here: the screen must be active, no popup or other focus
    // may claim the key, and no change of scene may be under way.
    const auto isOurs = [this] {
        return GetObject().IsActiveInHierarchy() && _focusHierarchy->LeavesBackToScene() &&
               LockGuard::IsUnlocked(_mutex);
    };
    PhysicalInpuDispatcher::GetBackTrigger().Filter(isOurs).Subscribe(*this,
                                                                      [this] { return PauseOrLeave(); });
}

void MusicPlayerFlow::ListAlbums() {
    // Filled before the count is set, because `FillAlbumCard` looks its album up here by the
    // panel's index.
    _displayed = MusicPlayerRecords::Albums();
    Debug::Log("[Music Player Flow] current list count {0}", _displayed.size());
    // This leaves no album selected. One that were selected from here would report a tap, and open.
    _albumList->SetCount(static_cast<int>(_displayed.size()));
}

Task<> MusicPlayerFlow::CheckAccess() {
    const auto reply = co_await GameRequest::Music::CheckMusicPlayerStatus();
    // The check uses up a ticket when the player's time has run out, also when its reply is lost.
    if (PlayerProperty::Count(ItemAbility::MusicPlayerTicket) > 0) RefreshNowOrLater({PlayerProperty::Reset});
    if (!reply.IsSuccess()) {
        // The message is awaited first, so the player has seen the reason before the scene changes
        // to the home screen. The status and the remaining days are then left as they were.
        co_await ShowFailure(_errorMessagePopup, reply.Message);
        co_return co_await ChangeScene(
            _mutex, []() -> Task<> { return SystemContext::Forward(ActivityScene::Home); });
    }
    _playerStatus->SetStatus(reply.Contents.status);
    _expirationDateLabel->SetText(Formatter::Format(TextOf(_daysMessage), reply.Contents.days));
}

void MusicPlayerFlow::FillAlbumCard(const SelectableList::Item& panel) {
    // `at` throws for an index beyond the list. The record is copied into the handler below, so a
    // card opens the album it was filled with even if `_displayed` is assigned anew.
    const Album album = _displayed.at(panel.index);
    const Ref<MusicSelectAlbumCard> card = panel.item->GetObject().Get<MusicSelectAlbumCard>();
    if (!album || !card) return;
    card->SetComment(album->DisplayOrientedTitle);
    card->OnSelect().Subscribe(*this, [this, album] { return OpenAlbum(album); });
    BundleImage::Show(card->JacketImage(), album->JacketPath);
}

void MusicPlayerFlow::ListTracks(SoundTracks tracks) {
    _chooseHint->SetActive(false);
    _model->SetDisplayedTracks(std::move(tracks));
}

Task<> MusicPlayerFlow::OpenAlbum(Album album) {
    SoundTracks tracks;
    for (const int id : album->MusicList) tracks.push_back(MusicPlayerRecords::GetSound(id));
    Debug::Log("[Music Player] TargetAlbum({0}) Count: {1}", album->Title, tracks.size());
    // The tracks are in the model before the popup opens, in the order of the album's own list.
    ListTracks(std::move(tracks));
    co_await _albumPopup->Open(album);
}

Task<> MusicPlayerFlow::OpenFavorites() {
    // Comes first, because deselecting the column tab closes an album popup that may still be
    // open.
    _columnTab->SetSelected(false);
    ListTracks(MusicPlayerRecords::PlayList());
    co_await _playlistPopup->Open();
    // When the back key has closed it, the albums are in view again, and the tabs must say so.
    if (!_playlistPopup->IsOpened()) _columnTab->SetSelected(true);
}

// Back has two stages: while a track plays, the press pauses it and the scene stays; with nothing
// playing, it leaves for the scene before.
Task<> MusicPlayerFlow::PauseOrLeave() {
    if (_soundTrackPlayer->IsPlaying()) {
        _focusHierarchy->HoldBack();
        co_return _soundTrackPlayer->Pause();
    }
    co_await ChangeScene(_mutex, []() -> Task<> { return SystemContext::Back(); });
}

}  // namespace Zentile
