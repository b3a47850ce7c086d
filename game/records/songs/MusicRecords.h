#pragma once

#include <unordered_map>

#include "core/model/Music.h"
#include "records/RecordCache.h"

namespace Zentile {

/// Every song that the server knows, in its order, mirrored on the device.
class MusicRecords final : public SingletonMonoBehaviour<MusicRecords> {
public:
    static const RecordList<Music>& Musics() { return Instance()->_musics; }
    /// The songs that are listed and unlocked.
    static RecordList<Music> PlayableMusics();
    static Record<Music> Get(int id);
    /// The songs with these ids, in their order, without those that are unknown or not valid.
    static RecordList<Music> GetAll(const std::vector<int>& ids);

    static Engine::Task<bool> Reset();

private:
    void Start() override;
    void Replace(RecordList<Music> musics);

    RecordList<Music> _musics;
    /// The songs by their ids. Of two songs with one id, it holds the first.
    std::unordered_map<int, Record<Music>> _byId;
};

}  // namespace Zentile
