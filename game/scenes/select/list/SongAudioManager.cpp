/*
 * Runs the downloads and removals that the popup requests, and keeps the popup's two lists in line
 * with the audio on the device. Both paths end in `Changed`, which first tells the subscribers and
 * then sorts the songs into the lists again.
 */
#include "scenes/select/list/SongAudioManager.h"

#include "audio/songs/SoundAssetPool.h"
#include "audio/songs/SoundDownloadWork.h"
#include "engine/content/Registration.h"
#include "records/songs/MusicRecords.h"
#include "ui/failure/RunUnderLock.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<SongAudioManager> registration;

}  // namespace

void SongAudioManager::Describe(Fields& fields) {
    fields.Optional("musicManagePopup", _musicManagePopup);
    _download.Describe(fields);
}

void SongAudioManager::Start() {
    _musicManagePopup->OnRequestDownloadSources().Subscribe(
        *this, [this](const RecordList<Music>& musics) { return Download(musics); });
    _musicManagePopup->OnRequestRemoveSources().Subscribe(
        *this, [this](const RecordList<Music>& musics) { Remove(musics); });
}

void SongAudioManager::RefreshLists() const {
    if (!_musicManagePopup) return;
    RecordList<Music> present;
    RecordList<Music> absent;
    // Sorting comes before the split, so both lists stay in name order: of A, B and C with only B
    // downloaded, `present` gets B and `absent` gets A and C.
    std::ranges::partition_copy(MusicSupport::SortByName(MusicSupport::Downloadables(MusicRecords::Musics())),
                                std::back_inserter(present), std::back_inserter(absent),
                                SoundAssetPool::IsDownloaded);
    _musicManagePopup->SetDownloadableContents(std::move(absent));
    _musicManagePopup->SetRemovableContents(std::move(present));
}

Task<> SongAudioManager::Download(RecordList<Music> musics) {
    return RebootOnServerError(_download.errorMessagePopup, ConfirmAndDownload(std::move(musics)));
}

Task<> SongAudioManager::ConfirmAndDownload(RecordList<Music> musics) {
    const auto work = std::make_shared<SoundDownloadWork>(std::move(musics));
    // With nothing to fetch it ends before the player is asked.
    if (work->Count() == 0) co_return;
    // Any other outcome emits nothing and leaves the lists as they are.
    if (co_await _download.Run(work) == ConfirmedDownload::Outcome::Succeeded) Changed();
}

void SongAudioManager::Remove(const RecordList<Music>& musics) const {
    if (musics.empty()) return;
    for (const Record<Music>& music : musics) SoundAssetPool::Remove(music);
    // Called once after the loop, so a batch of removals emits once.
    Changed();
}

void SongAudioManager::Changed() const {
    _onChange.Emit();
    RefreshLists();
}

}  // namespace Zentile
