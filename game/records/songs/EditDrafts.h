#pragma once

#include <memory>
#include <optional>
#include <string>

#include "core/util/SerializableGuid.h"
#include "records/RecordCache.h"

namespace Zentile {

class FumenData;

/// A chart that its maker has not finished.
struct IncompleteEditFumen {
    SerializableGuid Identifier;
    int Music = 0;
    std::shared_ptr<const FumenData> Sequence;
    /// The id of the chart on which it is based.
    std::optional<std::string> CitedFumen;
};

/// The editor's drafts: a file for each and an index of them. The device holds the only copy.
class EditDrafts {
public:
    const PublishedList<Record<IncompleteEditFumen>>& List() const { return _drafts; }

    /// Takes the drafts that the index names, without publishing them. An index that is missing or
    /// unreadable is rebuilt from the files. A draft that cannot be read is passed over, and its file left
    /// alone.
    void Load();

    /// Adds the draft, or replaces the one of its id. False when it could not be stored: the drafts are
    /// then as before, in this run and the next.
    bool Save(IncompleteEditFumen draft);
    /// Deletes a draft. False when there is no such draft.
    bool Delete(const SerializableGuid& id);

private:
    void Publish(RecordList<IncompleteEditFumen> drafts);
    /// The drafts, loaded first if they never were: an index written without them would lose the drafts of
    /// earlier runs.
    RecordList<IncompleteEditFumen> Loaded();

    PublishedList<Record<IncompleteEditFumen>> _drafts;
    bool _hasLoaded = false;
};

}  // namespace Zentile
