/*
 * Keeps one remembered selection per activity mode in a map on the singleton. Recall fills a
 * mode's entry on first use and gives out a copy of it, checked against the current chart and
 * album records. A caller changes that copy with Choose or Follow and must hand it back to Keep,
 * or the change is lost.
 */
#include "records/player/PlaySelectCache.h"

#include "engine/content/Registration.h"
#include "records/player/PlayResultRecords.h"
#include "records/songs/FumenRecords.h"
#include "records/songs/MusicRecords.h"
#include "records/store/GachaRecords.h"

using namespace Engine;

namespace Zentile {

using IdentifiableExtend::IsValid;

namespace {

const Registration<PlaySelectCache> registration;

PlaySelectCache::Choice PlayedLast() {
    PlaySelectCache::Choice choice;
    if (const Record<PlayStageRecord> play = PlayResultRecords::LatestResult())
        choice.Choose(FumenRecords::Get(play->Fumen), nullptr, {});
    return choice;
}

}  // namespace

bool PlaySelectCache::Choice::Choose(const Record<FumenSpecification>& fumen, const Record<Music>& music,
                                     PlayDifficulty difficulty) {
    if (!IsValid(fumen) && !IsValid(music)) return false;
    IsForList = false;
    const int former = CurrentMusicId;
    // A valid chart decides everything: its own song and difficulty are taken and the other two
    // arguments go unread, so PlayedLast can pass null and an empty difficulty.
    if (IsValid(fumen)) {
        CurrentFumen = fumen;
        CurrentMusicId = fumen->Music;
        CurrentDifficulty = EnumExtend::ToDifficulty(fumen->Kind);
    } else {
        CurrentFumen = FumenSpecification::Default();
        CurrentMusicId = music->Identifier;
        CurrentDifficulty = difficulty;
    }
    // Runs only when the song really changed, so choosing another chart of the same song leaves
    // the album alone. With album 5 open and song 10 giving way to 12, the search gets song 12 and
    // album 5; no result closes the album.
    if (CurrentAlbum != 0 && CurrentMusicId != former) {
        const auto album = GachaRecords::Search(MusicRecords::Get(CurrentMusicId), CurrentAlbum);
        CurrentAlbum = album ? album->Identifier : 0;
    }
    return true;
}

bool PlaySelectCache::Choice::Follow(const Record<FumenSpecification>& fumen, const Record<Music>& music,
                                     PlayDifficulty difficulty) {
    if (Choose(fumen, music, difficulty)) return true;
    // CurrentMusicId stays, but a chart of the former difficulty would contradict the new one.
    if (difficulty != CurrentDifficulty) CurrentFumen = FumenSpecification::Default();
    CurrentDifficulty = difficulty;
    return false;
}

PlaySelectCache::Choice PlaySelectCache::Recall(ActivityMode mode) {
    std::map<ActivityMode, Choice>& choices = Instance()->_choices.Get();
    // The list of the Plus mode may have selected a song by itself, so the normal mode takes nothing from it.
    const auto normal = choices.find(ActivityMode::Normal);
    if (!choices.contains(mode)) choices[mode] = normal == choices.end() ? PlayedLast() : normal->second;
    // A copy, so the corrections below reach the map only if the caller keeps the choice.
    Choice choice = choices[mode];
    // The records may have been fetched anew since.
    if (const auto known = FumenRecords::Get(choice.CurrentFumen->Identifier)) choice.CurrentFumen = known;
    const Record<GachaSpecification> album = GachaRecords::Get(choice.CurrentAlbum);
    // An album that is gone or no longer playable counts as closed.
    if (!album || album->Accessibility != Accessibility::Playable) choice.CurrentAlbum = 0;
    return choice;
}

void PlaySelectCache::Keep(ActivityMode mode, Choice choice) {
    Instance()->_choices.Get()[mode] = std::move(choice);
}

}  // namespace Zentile
