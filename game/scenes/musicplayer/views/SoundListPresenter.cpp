/*
 * Connects the rows on the screen with the player, the downloader and the opened tracks. The
 * model's tracks are kept in `_displayed`, whose indexes are the row numbers that the handlers
 * work with. A tap goes through `Choose` to `Play`, which replaces the playlist and starts the
 * track; the player's announcement then comes back through `OnChangeSound` and sets the selection
 * and the lights. Which row is selected is not stored here but worked out from the player by
 * `PlayedRow`.
 */
#include "scenes/musicplayer/views/SoundListPresenter.h"

#include <unordered_set>

#include "core/scene/LockGuard.h"
#include "engine/content/Registration.h"
#include "scenes/musicplayer/views/MusicPlayerPanel.h"

namespace Zentile {
namespace {

using namespace Engine;
using IdentifiableExtend::IsValid;

const Registration<SoundListPresenter> registration;

// Compares identifiers and passes over null entries, but `wanted` itself must not be null.
int IndexOf(const SoundTracks& tracks, const SoundTrack& wanted) {
    const auto isWanted = [&](const SoundTrack& track) {
        return track && track->Identifier == wanted->Identifier;
    };
    const auto found = std::ranges::find_if(tracks, isWanted);
    return found == tracks.end() ? -1 : static_cast<int>(found - tracks.begin());
}

// The order does not count: a playlist of 3, 1 matches stored tracks 1, 3, while 1, 3 against 1,
// 2, 3 already fails on the size. Two empty lists match.
bool HoldSameTracks(const SoundTracks& playlist, const SoundTracks& stored) {
    const std::unordered_set<SoundTrack> set(stored.begin(), stored.end());
    return playlist.size() == stored.size() &&
           std::ranges::all_of(playlist, [&](const SoundTrack& track) { return set.contains(track); });
}

}  // namespace

void SoundListPresenter::Describe(Fields& fields) {
    fields.Required("soundtrackPlayer", _soundtrackPlayer);
    fields.Required("playerStatus", _playerStatus);
    fields.Required("model", _model);
    fields.Required("downloader", _downloader);
    fields.Optional("fullDownloadButton", _fullDownloadButton);
    fields.Required("list", _list);
    fields.Optional("emptyNotice", _emptyNotice);
    fields.Required("transnferPopup", _transnferPopup);
    fields.Required("mutex", _mutex);
    fields.Required("succeededDownloadMessage", _succeededDownloadMessage);
    _download.Describe(fields);
}

void SoundListPresenter::Start() {
    _list->OnCreateItem().Subscribe(*this,
                                    [this](const ScrollableSelectableList::Item& row) { FillRow(row); });
    _list->OnChangeSelect().Subscribe(*this, [this](int index) { Choose(index); });
    _fullDownloadButton->OnActiveClick().Filter(LockGuard::WhileUnlocked(_mutex)).Subscribe(*this, [this] {
        return DownloadAll();
    });
    // An album may be open already when the server's answer comes.
    _playerStatus->OnChangeValidation().Subscribe(*this, [this] { OfferDownload(); });
    _soundtrackPlayer->OnChangeSound().Subscribe(*this, [this] {
        // While another list plays this is no row, and takes back the one that a tap has selected.
        _list->SetSelected(PlayedRow());
        LightPlayedRow();
    });
}

void SoundListPresenter::Follow() {
    // Held in a member, unlike the subscriptions of `Start`, so that `StopFollowing` can end it
    // while the component lives on.
    _following =
        _model->OnChangeOpenedSounds().Subscribe([this](SoundTracks tracks) { Refresh(std::move(tracks)); });
}

SoundTrack SoundListPresenter::TrackAt(int index) const {
    return index >= 0 && index < std::ssize(_displayed) ? _displayed[index] : nullptr;
}

SoundTracks SoundListPresenter::Stored() const {
    SoundTracks stored = _displayed;
    // `Check` is true for a track that is still to be downloaded. The erasing works on a copy,
    // since `_displayed` must keep a place for each row.
    std::erase_if(stored,
                  [&](const SoundTrack& track) { return !IsValid(track) || _downloader->Check(track); });
    return stored;
}

int SoundListPresenter::PlayedRow() const {
    const SoundTrack played = _soundtrackPlayer->Played();
    // The playlist is compared with the stored tracks because `Play` hands over just those. With
    // rows 1, 2, 3 of which 2 is not stored, a playlist of 1, 3 matches, and the current track 3
    // gives index 2, its place among all the rows.
    return played && HoldSameTracks(_soundtrackPlayer->Playlist(), Stored()) ? IndexOf(_displayed, played)
                                                                             : -1;
}

void SoundListPresenter::Refresh(SoundTracks tracks) {
    _displayed = std::move(tracks);
    // The selection comes first, since `SetCount` scrolls to it. The old one belonged to other tracks.
    _list->SetSelected(PlayedRow());
    _list->SetCount(static_cast<int>(_displayed.size()));
    _emptyNotice->SetActive(_displayed.empty());
    OfferDownload();
}

void SoundListPresenter::FillRow(const ScrollableSelectableList::Item& row) {
    const SoundTrack track = TrackAt(row.index);
    const Ref<MusicPlayerPanel> panel = row.item->Get<MusicPlayerPanel>();
    if (!track || !panel) return;
    panel->SetTitle(track->DisplayOrientedTitle);
    panel->SetIsDonwnloaded(!_downloader->Check(track));
    panel->SetIsPlayed(track == _soundtrackPlayer->Played());
}

void SoundListPresenter::LightPlayedRow() {
    for (const auto& [index, row] : _list->Items()) {
        // `TrackAt` gives null outside the list and `Played` gives null without a current track.
        // Without the test for validity the two nulls would be equal and light a row.
        if (const Ref<MusicPlayerPanel> panel = row->Get<MusicPlayerPanel>())
            panel->SetIsPlayed(IsValid(TrackAt(index)) && TrackAt(index) == _soundtrackPlayer->Played());
    }
}

void SoundListPresenter::OfferDownload() {
    const auto isMissing = [&](const SoundTrack& track) { return _downloader->Check(track); };
    // For an empty list `any_of` is false, so the button is off then too.
    _fullDownloadButton->SetState(_playerStatus->IsValid() && std::ranges::any_of(_displayed, isMissing));
}

void SoundListPresenter::Choose(int index) {
    // A negative index means that nothing is selected, which is also what this method itself sets
    // when it refuses a tap.
    if (index < 0) return;
    const SoundTrack track = TrackAt(index);
    // Access is asked for valid tracks only. An invalid one goes on to the test below, which puts
    // the selection back instead of opening the popup.
    if (IsValid(track) && !_playerStatus->IsValid()) {
        _list->SetSelected(-1);
        // Who taps before the server has answered may well have access, and must not be sent to the shop.
        if (_playerStatus->IsKnown()) _transnferPopup->Open();
        return;
    }
    const SoundTrack played = _soundtrackPlayer->Played();
    // Selecting the current track again leaves the playlist and the player alone.
    if (played && track && played->Identifier == track->Identifier) return;
    // The tap has lit a row that cannot play.
    if (!IsValid(track) || _downloader->Check(track)) return _list->SetSelected(PlayedRow());
    Play(track);
}

void SoundListPresenter::Play(const SoundTrack& track) {
    // The playlist must be set first, since the position counts in the play order and not in the
    // rows. If the order is 3, 1, 2, track 1 is at position 1 although its row may be the first.
    _soundtrackPlayer->SetPlaylist(Stored());
    const int position = IndexOf(_soundtrackPlayer->PlayOrderQueue(), track);
    if (position >= 0) _soundtrackPlayer->SetPlayedIndex(position);
}

Task<> SoundListPresenter::DownloadAll() {
    using enum ConfirmedDownload::Outcome;
    // The lock lives until the coroutine ends, so it also covers the message and the start of the
    // music.
    const MutexLock lock = co_await LockGuard::Lock(_mutex);
    const auto work = _downloader->Publish(_displayed);
    if (work->Count() < 1) co_return;
    const ConfirmedDownload::Outcome outcome = co_await _download.Run(work);
    // Other outcomes than `NotRun` reach the refresh at the end, so that the marks and the button
    // agree with what the downloader reports by then.
    if (outcome == NotRun) co_return;
    if (outcome == Succeeded) {
        _fullDownloadButton->SetState(false);
        co_await _download.messagePopup->Open(TextOf(_succeededDownloadMessage));
        _soundtrackPlayer->SetPlaylist(Stored());
        // Position 0 is the head of the play order, which need not be the first row when the order
        // is shuffled.
        _soundtrackPlayer->SetPlayedIndex(0);
    }
    // The rows stay, since the player may tap one as soon as the message has gone.
    for (const auto& row : _list->Items()) FillRow(row);
    _list->SetSelected(PlayedRow());
    OfferDownload();
}

}  // namespace Zentile
