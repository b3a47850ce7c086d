/*
 * Keeps the song lists of two play categories and moves the selected song, difficulty and chart
 * along with them. A change of candidates, filter or order runs `Rebuild`, which sorts a snapshot
 * on a worker and stores the result in `_sorted`; a change of difficulty only runs `PublishLists`
 * over that stored result. `PublishLists` renews both archives before it emits, so listeners find
 * both up to date. Setters also store a song or chart before they emit, since listeners read it
 * back during the emit.
 */
#include "scenes/select/model/MusicSelector.h"

#include "core/util/Debug.h"
#include "engine/base/Log.h"
#include "engine/content/Registration.h"
#include "engine/task/Workers.h"
#include "scenes/select/model/Positions.h"

namespace Zentile {

using namespace Engine;
using IdentifiableExtend::IsValid;

namespace {

const Registration<MusicSelector> registration;

// Keeps the songs whose accessibility at that difficulty contains `StoreUnlock`. It filters its
// own copy, so `_sorted` stays whole for later publications.
RecordList<Music> OnlyPurchased(RecordList<Music> songs, PlayDifficulty difficulty) {
    std::erase_if(songs, [difficulty](const Record<Music>& song) {
        return !EnumExtend::Contains(song->FumenAccessibility[difficulty], ContentAccessibility::StoreUnlock);
    });
    return songs;
}

}  // namespace

Record<Music> MusicSelector::Archive::Current() const {
    return Positions::At(Collections, Index);
}

void MusicSelector::AddNeeded(Object& object) {
    _filter = object.GetOrAdd<MusicFilter>();
    _sorter = object.GetOrAdd<MusicSorter>();
}

void MusicSelector::Start() {
    Merge(OnChangeMusicCandidates().WithoutValues(), _sorter->OnChangeState().WithoutValues(),
          _filter->OnChangeState())
        .Subscribe(*this, [this] { return Rebuild(); });
    OnChangePlayDifficulty().Subscribe(*this, [this] { PublishLists(); });
}

const MusicSelector::Archive& MusicSelector::CurrentCandidateMusics() const {
    static const Archive kNone;
    const auto found = _musicArchives.find(_musicPlayCategory);
    return found == _musicArchives.end() ? kNone : found->second;
}

bool MusicSelector::IsFilterAccessibility() const {
    switch (_musicPlayCategory) {
        case MusicPlayCategory::Arcade: return !_filter->IsFiltered(CurrentMusic(), PlayCapability::Arcade);
        case MusicPlayCategory::Unlimited:
            return !_filter->IsFiltered(CurrentMusic(), PlayCapability::Unlimited);
    }
    Debug::LogAssertion("invalid PlayCategory!!");
    return false;
}

void MusicSelector::SetCandidates(RecordList<Music> candidates) {
    _candidates = candidates;
    // The emit below can start a rebuild inside this call, and its snapshot would otherwise reuse
    // the facts of the former songs.
    _facts = nullptr;
    _onChangeMusicCandidates.Emit(candidates);
}

void MusicSelector::SetCurrentPlayCategory(MusicPlayCategory category) {
    if (category == _musicPlayCategory) return;
    const int formerSong = CurrentMusic()->Identifier;
    _musicPlayCategory = category;
    if (CurrentMusic()->Identifier == formerSong) return PublishList();

    // The former chart is forgotten too, so `RestorePrevious` cannot bring back a song that was
    // chosen in the other category.
    _previousFumen = _currentFumen = FumenSpecification::Default();
    PublishList();
    PublishMusic();
    PublishFumen();
}

void MusicSelector::SetCurrentMusic(const Record<Music>& music) {
    if (!_musicArchives.contains(_musicPlayCategory) || !IsValid(music)) return;
    Archive& archive = _musicArchives.at(_musicPlayCategory);
    const int position = Positions::Of(archive.Collections, music);
    if (position == archive.Index) return;

    archive.Index = position;
    SetFumenAside();
    PublishMusic();
    PublishFumen();
}

void MusicSelector::SetCurrentDifficulty(PlayDifficulty difficulty) {
    if (difficulty == CurrentDifficulty()) return;
    SetFumenAside();
    _currentDifficulty.Set(difficulty);
    PublishFumen();
}

void MusicSelector::SetCurrentFumen(Record<FumenSpecification> fumen) {
    if (!fumen || fumen == _currentFumen) return;
    const bool isOtherSong = fumen->Music != CurrentMusic()->Identifier;
    if (isOtherSong) {
        const int position = Positions::Of(CurrentCandidateMusics().Collections, fumen->Music);
        // Leaves before anything is stored, so a refused chart changes neither song nor
        // difficulty. Past this line the archive exists, as the song was found in it.
        if (position < 0) return;
        _musicArchives.at(_musicPlayCategory).Index = position;
    }
    _previousFumen = std::exchange(_currentFumen, fumen);
    // Emits at once and may renew the lists for the new difficulty, so song and chart must be in
    // place already.
    _currentDifficulty.Set(EnumExtend::ToDifficulty(fumen->Kind));
    if (isOtherSong) PublishMusic();
    PublishFumen();
}

void MusicSelector::SetFumenAside() {
    // Only a valid chart is kept, so two changes in a row, say of song and then of difficulty,
    // still leave the last real chart to come back to.
    if (IsValid(_currentFumen)) _previousFumen = _currentFumen;
    _currentFumen = FumenSpecification::Default();
}

ListSnapshot MusicSelector::TakeSnapshot() {
    if (!_facts) _facts = std::make_shared<const std::vector<SongFacts>>(SongFacts::Gather(_candidates));
    return {_facts, _filter->Rules(), _sorter->Rule()};
}

Task<> MusicSelector::Rebuild() {
    _onBeginConstructMusicList.Emit();
    try {
        // The snapshot is taken before the wait for a turn: it reads main-thread records and fixes
        // the state this rebuild was asked for.
        auto build = [snapshot = TakeSnapshot()] { return snapshot.Build(); };
        // Held until the end of the try block, so the next rebuild cannot overwrite `_sorted`
        // before this one has published.
        const Subscription turn = co_await _rebuilding.Acquire();
        _sorted = co_await Workers::Run(std::move(build));
        PublishLists();
    } catch (const std::exception& error) {
        Log::Error("The song lists cannot be rebuilt: {}", error.what());
    }
    _onEndConstructMusicList.Emit();
}

void MusicSelector::PublishLists() {
    const PlayDifficulty difficulty = CurrentDifficulty();
    Renewal renewal;
    RenewArchive(MusicPlayCategory::Arcade, _sorted.sortedArchadeBuffer[difficulty], renewal);
    RenewArchive(MusicPlayCategory::Unlimited,
                 OnlyPurchased(_sorted.sortedUnlimitedBuffer[difficulty], difficulty), renewal);
    if (!renewal.isCurrentListChanged) return;
    if (renewal.isSelectionChanged) PublishSelection(renewal.restoredFumen);
    PublishList();
}

/// The selection follows its song into the new list. Where it cannot, `Arcade` is left without one and
/// `Unlimited` takes its first song.
void MusicSelector::RenewArchive(MusicPlayCategory category, RecordList<Music> songs, Renewal& renewal) {
    const auto [entry, isNew] = _musicArchives.try_emplace(category);
    Archive& archive = entry->second;
    if (!isNew && archive.Collections == songs) return;

    const bool isArcade = category == MusicPlayCategory::Arcade;
    const bool isCurrent = category == _musicPlayCategory;
    const Record<Music> selected = archive.Current();
    int index =
        isArcade && !IsValid(selected) ? RestorePrevious(songs, renewal) : Positions::Of(songs, selected);
    if (index < 0) {
        // Say the selected song stood at 4 and is filtered out: `Arcade` gets -1 and no song,
        // `Unlimited` gets 0. In an empty list 0 lies outside too and yields the default song.
        index = isArcade ? -1 : 0;
        renewal.isSelectionChanged |= isCurrent;
    }
    archive = {index, std::move(songs)};
    renewal.isCurrentListChanged |= isCurrent;
}

int MusicSelector::RestorePrevious(const RecordList<Music>& songs, Renewal& renewal) const {
    const int index = IsValid(_previousFumen) ? Positions::Of(songs, _previousFumen->Music) : -1;
    if (index >= 0) {
        renewal.restoredFumen = _previousFumen;
        renewal.isSelectionChanged = true;
    }
    return index;
}

void MusicSelector::PublishSelection(Record<FumenSpecification> fumen) {
    // The `Arcade` list restores its chart while `Unlimited` is shown too, where another song may be
    // selected.
    if (fumen->Music != CurrentMusic()->Identifier) fumen = FumenSpecification::Default();
    // Repeated rebuilds without the song compare default with default and leave `_previousFumen`
    // alone. In `Arcade`, chart 12 is filtered away and set aside, a second rebuild keeps it, and
    // once its song is listed again `RestorePrevious` finds it.
    if (_currentFumen->Identifier != fumen->Identifier) _previousFumen = _currentFumen;
    _currentFumen = std::move(fumen);
    PublishMusic();
    PublishFumen();
}

}  // namespace Zentile
