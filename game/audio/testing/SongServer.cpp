/*
 * Encodes one tone as the track and one as the preview, serves these same bytes for each added
 * song, and points the pool's host and catalogue at them.
 */
#include "audio/testing/SongServer.h"

#include "audio/songs/SoundAssetPool.h"
#include "core/storage/StorageCipher.h"
#include "engine/sound/testing/TestSounds.h"

using namespace Engine;
using namespace Engine::Testing;

namespace Zentile::Testing {
namespace {

const std::string kFolder = "/playables/origin";

Bytes SongFile(double seconds) {
    return StorageCipher::Configured().Encipher(EncodeVorbis(Tone(seconds)));
}

}  // namespace

SongServer::SongServer()
    : _track(SongFile(0.2)), _preview(SongFile(0.1)), _server([](const auto&) { return Reply{404}; }) {
    SoundAssetPool::SetHost(_server.Url(kFolder));
}

Record<Music> SongServer::Add(int music) {
    _replies[fmt::format("{}/{}_bgm.encrypt", kFolder, music)] = {.body = _track};
    _replies[fmt::format("{}/{}_preview.encrypt", kFolder, music)] = {.body = _preview};
    Publish();

    _songs.push_back(music);
    std::map<int, ResourceSpecification> catalog;
    // Reload replaces the whole catalogue, so songs added earlier must be listed again. A song
    // added twice still gives one record.
    for (const int id : _songs) {
        catalog[id] = {
            .Identifier = id, .PlayableSize = std::ssize(_track), .PreviewSize = std::ssize(_preview)};
    }
    SoundAssetPool::Reload(catalog);
    return MakeRecord<Music>({.Identifier = music});
}

void SongServer::Change(const std::string& file, const std::function<void(Reply&)>& change) {
    // The file must belong to a song already added, since `at` throws for an unknown name.
    change(_replies.at(kFolder + "/" + file));
    Publish();
}

void SongServer::Publish() {
    // The handler holds its own copy of the map, so a changed reply counts only once it is
    // published.
    _server.Answer([replies = _replies](const ReceivedRequest& request) {
        return replies.contains(request.path) ? replies.at(request.path) : Reply{404};
    });
}

}  // namespace Zentile::Testing
