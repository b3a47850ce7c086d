#include "scenes/select/list/SongAudioManager.h"

#include "audio/songs/SoundAssetPool.h"
#include "audio/songs/SoundDownloadWork.h"
#include "engine/content/Registration.h"
#include "engine/locale/Formatter.h"
#include "records/local/CacheAssets.h"
#include "records/songs/MusicRecords.h"
#include "ui/Guarded.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<SongAudioManager> registration;

constexpr double kBytesPerMegabyte = 1'000'000;

}  // namespace

void SongAudioManager::Describe(Fields& fields) {
    fields.Optional("musicManagePopup", _musicManagePopup);
    fields.Required("messageDialoguePopup", _messageDialoguePopup);
    fields.Required("downloadPopup", _downloadPopup);
    fields.Required("messagePopup", _messagePopup);
    fields.Required("errorMessagePopup", _errorMessagePopup);
    fields.Required("downloadConfirmMessage", _downloadConfirmMessage);
    fields.Required("shortageStorageMessage", _shortageStorageMessage);
    fields.Required("failedDownloadMessage", _failedDownloadMessage);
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
    std::ranges::partition_copy(MusicSupport::SortByName(MusicSupport::Downloadables(MusicRecords::Musics())),
                                std::back_inserter(present), std::back_inserter(absent),
                                SoundAssetPool::IsDownloaded);
    _musicManagePopup->SetDownloadableContents(std::move(absent));
    _musicManagePopup->SetRemovableContents(std::move(present));
}

Task<> SongAudioManager::Download(RecordList<Music> musics) {
    return RebootOnServerError(_errorMessagePopup, ConfirmAndDownload(std::move(musics)));
}

Task<> SongAudioManager::ConfirmAndDownload(RecordList<Music> musics) {
    const auto work = std::make_shared<SoundDownloadWork>(std::move(musics));
    if (work->Count() == 0) co_return;

    const std::int64_t size = work->Size();
    const std::string question = Formatter::Format(TextOf(_downloadConfirmMessage), size / kBytesPerMegabyte);
    if (!co_await _messageDialoguePopup->Open(question)) co_return;

    if (size > CacheAssets::GetAvailableStorage()) {
        co_await ShowThenReboot(_messagePopup, TextOf(_shortageStorageMessage));
    } else if (co_await _downloadPopup->Open(work)) {
        Changed();
    } else {
        co_await _errorMessagePopup->Open(TextOf(_failedDownloadMessage));
    }
}

void SongAudioManager::Remove(const RecordList<Music>& musics) const {
    if (musics.empty()) return;
    for (const Record<Music>& music : musics) SoundAssetPool::Remove(music);
    Changed();
}

void SongAudioManager::Changed() const {
    _onChange.Emit();
    RefreshLists();
}

}  // namespace Zentile
