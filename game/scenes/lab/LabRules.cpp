/*
 * Filters the song and draft records down to what the Lab may offer. The list functions copy a
 * record list, erase the entries that fail the predicates and return the rest. Nothing is kept
 * between calls, so a result holds only for the records and mode of that moment.
 */
#include "scenes/lab/LabRules.h"

#include "core/scene/SystemContext.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"

namespace Zentile::LabRules {

bool IsListed(const Record<Music>& music) {
    return IdentifiableExtend::IsValid(music) && music->Disable == Visibility::Visible;
}

bool IsPlayableNow(const Record<Music>& music) {
    return MusicSupport::IsPlayable(music,
                                    PlayCapabilitySupport::ToPlayCapability(SystemContext::CurrentMode()));
}

bool IsEditable(const Music& music, ActivityMode mode) {
    const auto access = mode == ActivityMode::Plus ? music.EditStoreAccessibility : music.EditAccessibility;
    return EnumExtend::ToAccessibility(access) == Accessibility::Playable;
}

RecordList<Music> SongsForNewChart() {
    RecordList<Music> songs = MusicRecords::Musics();
    std::erase_if(songs, [](const Record<Music>& song) {
        // The order matters: IsListed rejects records that are not valid, so the dereference for
        // IsEditable is reached only with a real song.
        return !IsListed(song) || !IsPlayableNow(song) || !IsEditable(*song, SystemContext::CurrentMode());
    });
    return MusicSupport::SortByName(std::move(songs));
}

RecordList<Music> SongsToSearch() {
    RecordList<Music> songs = MusicRecords::PlayableMusics();
    std::erase_if(songs, std::not_fn(IsPlayableNow));
    return MusicSupport::SortByName(std::move(songs));
}

RecordList<IncompleteEditFumen> UsableDrafts() {
    RecordList<IncompleteEditFumen> drafts = FumenRecords::Temporaries();
    std::erase_if(drafts, [](const auto& draft) { return !IsListed(MusicRecords::Get(draft->Music)); });
    return drafts;
}

Record<IncompleteEditFumen> FindUsableDraft(const SerializableGuid& id) {
    // Searching the filtered list means that a draft whose song is not listed gives null, even if
    // its id exists.
    const RecordList<IncompleteEditFumen> drafts = UsableDrafts();
    const auto found = std::ranges::find(drafts, id, &IncompleteEditFumen::Identifier);
    return found == drafts.end() ? nullptr : *found;
}

}  // namespace Zentile::LabRules
