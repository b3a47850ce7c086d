/*
 * Keeps the music player's albums and tracks, and the favourites, which are stored as bare track
 * ids. `Register` and `Remove` change a copy of the favourites and pass it to `Commit`, which
 * writes the file. `Reset` takes over the new tracks first and then looks the stored ids up among
 * them, so the favourites point at current records.
 */
#include "records/songs/MusicPlayerRecords.h"

#include "engine/content/Registration.h"
#include "net/api/MusicPlayer.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MusicPlayerRecords> registration;

constexpr std::string_view kFavoritesPath = "MusicPlayer/Data/Favorites";

}  // namespace

bool MusicPlayerRecords::Register(const Record<SoundSpecification>& sound) {
    RecordList<SoundSpecification> playList = PlayList();
    if (sound && std::ranges::count(playList, sound) == 0) playList.push_back(sound);
    return Instance()->Commit(std::move(playList));
}

bool MusicPlayerRecords::Remove(Record<SoundSpecification> sound) {
    RecordList<SoundSpecification> playList = PlayList();
    if (const auto found = std::ranges::find(playList, sound); found != playList.end()) playList.erase(found);
    return Instance()->Commit(std::move(playList));
}

Task<bool> MusicPlayerRecords::Reset() {
    co_await InProcessHome();
    auto response = co_await GameRequest::Music::GetMusicPlayerInfo();
    MusicPlayerRecords& self = *Instance();
    self._albums = std::move(response.Contents.albums);
    self._sounds = std::move(response.Contents.tracks);
    if (response.HasData) self.ReadPlayList();
    co_return response.HasData;
}

void MusicPlayerRecords::ReadPlayList() {
    RecordFile::ReadArray(kFavoritesPath, [this](auto entries) {
        auto playList =
            Parser::Objects(entries, [](Parser entry) { return GetSound(entry.Int("music_id")); });
        // An id that no track has gives null and is dropped. If nothing remains, the favourites
        // already held are kept.
        std::erase(playList, nullptr);
        if (!playList.empty()) _playList.Replace(std::move(playList));
    });
}

bool MusicPlayerRecords::Commit(RecordList<SoundSpecification> playList) {
    const auto write = [](const SoundSpecification& sound) {
        return JsonObject{{"music_id", sound.Identifier}};
    };
    const bool isStored = RecordFile::Save(kFavoritesPath, RecordFile::ArrayOf(playList, write));
    // The new list is taken over only once it is stored, so memory does not run ahead of the file.
    // Listeners are told in either case.
    if (isStored) _playList.Replace(std::move(playList));
    _playList.Publish();
    return isStored;
}

}  // namespace Zentile
