#pragma once

#include "core/model/MusicPlayerSpecification.h"
#include "records/RecordCache.h"

namespace Zentile {

/// What the music player offers, and the player's favourites, which only the device keeps.
class MusicPlayerRecords final : public SingletonMonoBehaviour<MusicPlayerRecords> {
public:
    static const RecordList<MusicPlayerSpecification>& Albums() { return Instance()->_albums; }
    static Record<SoundSpecification> GetSound(int id) { return FirstWithId(Instance()->_sounds, id); }

    /// The favourites, oldest first.
    static const RecordList<SoundSpecification>& PlayList() { return Instance()->_playList.Get(); }
    /// Emits the favourites after each `Register` and `Remove`, whether or not it changed anything.
    static Engine::Stream<RecordList<SoundSpecification>> OnChangePlayList() {
        return Instance()->_playList.OnChange();
    }
    /// These add a favourite or take one out, and store the list. They tell tracks apart by their records,
    /// not their ids. False, with the favourites as they were, when the list could not be stored.
    static bool Register(const Record<SoundSpecification>& sound);
    static bool Remove(Record<SoundSpecification> sound);

    /// Refreshes the albums and tracks, and finds the stored favourites among the new tracks. Unlike other
    /// caches, this one offers nothing after a failure; the favourites stay.
    static Engine::Task<bool> Reset();

private:
    void ReadPlayList();
    bool Commit(RecordList<SoundSpecification> playList);

    RecordList<MusicPlayerSpecification> _albums;
    RecordList<SoundSpecification> _sounds;
    PublishedList<Record<SoundSpecification>> _playList;
};

}  // namespace Zentile
