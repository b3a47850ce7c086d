#pragma once

#include <map>

#include "engine/stream/ReactiveValue.h"
#include "engine/task/Semaphore.h"
#include "scenes/select/model/ListSnapshot.h"
#include "scenes/select/model/MusicFilter.h"
#include "scenes/select/model/MusicSorter.h"

namespace Zentile {

/// The model of the list scene: the songs on offer, their filtered and sorted list in each play category, and
/// the chosen song, difficulty and chart. A `MusicFilter` and a `MusicSorter` stand beside it.
///
/// New candidates, rules or a new order have the lists rebuilt on a worker. The setters publish inside the
/// call, and listeners may call them again, so publications nest and repeat; the last one tells what holds.
/// Where there is no song or chart it is the default record, never null.
class MusicSelector final : public Engine::Component {
public:
    /// A category's songs, and the place of the selected one.
    struct Archive {
        /// The selected song's position in `Collections`. None is selected when it lies outside the list.
        int Index = -1;
        RecordList<Music> Collections;

        Record<Music> Current() const;
    };

    const RecordList<Music>& Candidates() const { return _candidates; }
    /// Sets the songs on offer. Once the selector has started, this begins a rebuild of the lists.
    void SetCandidates(RecordList<Music> candidates);

    /// The play category whose list is shown. Each category keeps its own selected song.
    MusicPlayCategory CurrentPlayCategory() const { return _musicPlayCategory; }
    void SetCurrentPlayCategory(MusicPlayCategory category);
    const Archive& CurrentCandidateMusics() const;

    Record<Music> CurrentMusic() const { return CurrentCandidateMusics().Current(); }
    /// Selects the song. One that is not valid is ignored; one that is not listed clears the selection.
    void SetCurrentMusic(const Record<Music>& music);

    PlayDifficulty CurrentDifficulty() const { return _currentDifficulty.Get(); }
    void SetCurrentDifficulty(PlayDifficulty difficulty);

    Record<FumenSpecification> CurrentFumen() const { return _currentFumen; }
    /// Selects the chart with its song and difficulty. A chart whose song is not listed is ignored.
    void SetCurrentFumen(Record<FumenSpecification> fumen);

    /// Whether the current song passes the filter's rules.
    bool IsFilterAccessibility() const;
    /// What a rebuild that began now would work on. The records are read once for each set of candidates,
    /// since plays, bookmarks and festival entries are made in other scenes.
    ListSnapshot TakeSnapshot();

    Engine::Stream<RecordList<Music>> OnChangeMusicCandidates() const {
        return _onChangeMusicCandidates.AsStream();
    }
    Engine::Stream<Archive> OnChangeMusicList() const { return _onChangeMusicList.AsStream(); }
    Engine::Stream<Record<Music>> OnChangePlayMusic() const { return _onChangePlayMusic.AsStream(); }
    /// Emits the difficulty at subscription, then each change.
    Engine::Stream<PlayDifficulty> OnChangePlayDifficulty() const { return _currentDifficulty.Values(); }
    Engine::Stream<Record<FumenSpecification>> OnChangePlayFumen() const {
        return _onChangePlayFumen.AsStream();
    }
    /// These emit before and after each rebuild. The end follows what the rebuild publishes, and also comes
    /// when it has failed.
    Engine::Stream<> OnBeginConstructMusicList() const { return _onBeginConstructMusicList.AsStream(); }
    Engine::Stream<> OnEndConstructMusicList() const { return _onEndConstructMusicList.AsStream(); }

private:
    /// What a publication finds out while it renews the archives.
    struct Renewal {
        Record<FumenSpecification> restoredFumen = FumenSpecification::Default();
        bool isSelectionChanged = false;
        bool isCurrentListChanged = false;
    };

    void AddNeeded(Engine::Object& object) override;
    void Start() override;
    /// The selector starts before its views, so that it answers a new difficulty before they do.
    int StartOrder() const override { return -1; }

    Engine::Task<> Rebuild();
    void PublishLists();
    void RenewArchive(MusicPlayCategory category, RecordList<Music> songs, Renewal& renewal);
    int RestorePrevious(const RecordList<Music>& songs, Renewal& renewal) const;
    void PublishSelection(Record<FumenSpecification> fumen);
    void SetFumenAside();

    void PublishList() const { _onChangeMusicList.Emit(Archive(CurrentCandidateMusics())); }
    void PublishMusic() const { _onChangePlayMusic.Emit(CurrentMusic()); }
    void PublishFumen() const { _onChangePlayFumen.Emit(CurrentFumen()); }

    Engine::Ref<MusicSorter> _sorter;
    Engine::Ref<MusicFilter> _filter;
    MusicPlayCategory _musicPlayCategory = MusicPlayCategory::Arcade;
    std::map<MusicPlayCategory, Archive> _musicArchives;
    RecordList<Music> _candidates;
    /// The facts of the candidates; null until their first rebuild.
    std::shared_ptr<const std::vector<SongFacts>> _facts;
    Record<FumenSpecification> _currentFumen = FumenSpecification::Default();
    /// The chart before the last change, by which a selection that was filtered away comes back.
    Record<FumenSpecification> _previousFumen = FumenSpecification::Default();
    Engine::ReactiveValue<PlayDifficulty> _currentDifficulty{*this, PlayDifficulty::Basic};
    SortedLists _sorted;
    /// Rebuilds run one at a time, in the order in which they were asked for.
    Engine::Semaphore _rebuilding{1};

    Engine::Subject<Archive> _onChangeMusicList{*this};
    Engine::Subject<RecordList<Music>> _onChangeMusicCandidates{*this};
    Engine::Subject<Record<FumenSpecification>> _onChangePlayFumen{*this};
    Engine::Subject<Record<Music>> _onChangePlayMusic{*this};
    Engine::Subject<> _onBeginConstructMusicList{*this};
    Engine::Subject<> _onEndConstructMusicList{*this};
};

}  // namespace Zentile
