#pragma once

#include <map>

#include "core/model/FumenSpecification.h"
#include "engine/stream/ReactiveValue.h"
#include "records/songs/EditDrafts.h"

namespace Zentile {

/// What is known of charts apart from their notes: the server's master list, mirrored on the device; the
/// charts that the player has bookmarked in the Lab; and the editor's drafts. Look-ups search the master list
/// first.
class FumenRecords final : public SingletonMonoBehaviour<FumenRecords> {
public:
    using List = RecordList<FumenSpecification>;

    /// All known charts: the master list, then the bookmarks.
    static List Fumens();
    static Record<FumenSpecification> Get(std::string_view fumen);
    /// A song's charts without its `EditBase` chart.
    static List GetMusicFumens(int music);
    static Record<FumenSpecification> GetOfficialFumen(int music, PlayDifficulty difficulty);
    /// The `EditBase` chart, from which the charts that players make take their tempos.
    static Record<FumenSpecification> GetEditSource(int music);

    /// The bookmarks; none until they have first been fetched.
    static const std::optional<List>& MyList() { return Instance()->_myList.Get(); }
    /// Emits the bookmarks as they stand at once, then each new list.
    static Engine::Stream<std::optional<List>> OnChangeMyList() { return Instance()->_myList.Values(); }

    /// Refreshes the master list, then the bookmarks, then reads the drafts. What was done before a failure
    /// stays.
    static Engine::Task<bool> Reset();
    /// Refreshes the bookmarks alone.
    static Engine::Task<bool> Reload();

    static const RecordList<IncompleteEditFumen>& Temporaries() { return Instance()->_drafts.List().Get(); }
    /// Emits all drafts after each save and deletion.
    static Engine::Stream<RecordList<IncompleteEditFumen>> OnChangeIncompletes() {
        return Instance()->_drafts.List().OnChange();
    }
    /// Saves a draft as `EditDrafts::Save` does. The task is done when the call returns.
    static Engine::Task<bool> SaveTemporary(SerializableGuid id, int music,
                                            std::shared_ptr<const FumenData> fumen,
                                            std::optional<std::string> cited);
    static bool DeleteTemporary(const SerializableGuid& id) { return Instance()->_drafts.Delete(id); }

private:
    void Start() override;
    void ReplaceMaster(const List& fumens);
    static List ChartsOf(int music);

    List _master;
    // Song lists ask for several charts in each row, and sort by them.
    std::map<std::string, Record<FumenSpecification>, std::less<>> _masterById;
    std::map<int, List> _masterByMusic;
    Engine::ReactiveValue<std::optional<List>> _myList;
    EditDrafts _drafts;
};

}  // namespace Zentile
