/*
 * Stores unfinished charts on the device, each in its own file, with an index that says which ones
 * exist. The list is read on first need; Save and Delete then work on a copy of it, write to the
 * device and publish the copy. The order of the writes matters, since loading tolerates an index
 * entry without a file but does not look for files that a readable index leaves out.
 */
#include "records/songs/EditDrafts.h"

#include "play/chart/FumenData.h"
#include "play/chart/FumenSerializer.h"
#include "play/chart/PlayablePart.h"
#include "records/local/CacheAssets.h"
#include "records/local/RecordFile.h"

using namespace Engine;

namespace Zentile {
namespace {

using Drafts = RecordList<IncompleteEditFumen>;

constexpr std::string_view kFolder = "Edits/Edit";
constexpr std::string_view kIndexPath = "Edits/Edit/Uncompleted";

std::string PathOf(const SerializableGuid& id) {
    return fmt::format("{}/{}", kFolder, id.ToString());
}

/// Two spellings of one id share a file, so they are one draft.
Drafts::iterator Find(Drafts& drafts, const SerializableGuid& id) {
    return std::ranges::find(drafts, id.ToString(),
                             [](const auto& draft) { return draft->Identifier.ToString(); });
}

bool SaveIndex(const Drafts& drafts) {
    JsonObject index;
    // The keys count up from 0, as the size is read before the entry goes in.
    for (const auto& draft : drafts) index.Put(std::to_string(index.size()), draft->Identifier.ToString());
    return RecordFile::Save(kIndexPath, index);
}

JsonObject WriteDraft(const IncompleteEditFumen& draft) {
    return {
        {"fumen_id", draft.Identifier.ToString()},
        {"music_id", draft.Music},
        {"fumen", FumenSerializer::Serialize(*draft.Sequence)},
        {"cited", draft.CitedFumen},
    };
}

Record<IncompleteEditFumen> ReadDraft(const SerializableGuid& id, Parser file) {
    // A differing id inside the file is only logged: the draft goes by the id it was looked up
    // under.
    if (const std::string own = file.Text("fumen_id"); own != id.Value())
        Debug::LogAssertion(
            fmt::format("{0}は{1}一致しないため、異なるデータの可能性があります", own, id.ToString()));
    return MakeRecord<IncompleteEditFumen>({
        .Identifier = id,
        .Music = file.Int("music_id"),
        .Sequence = std::make_shared<const FumenData>(PlayablePart(FumenData(file.RequiredText("fumen")))),
        .CitedFumen = file.OptionalText("cited"),
    });
}

using Ids = std::vector<SerializableGuid>;

std::optional<Ids> IdsInIndex() {
    // Stays empty when no index could be read, which Load must tell apart from an index that lists
    // nothing.
    std::optional<Ids> listed;
    RecordFile::ReadObject(kIndexPath, [&](const JsonObject& index) {
        Ids ids;
        for (const auto& [number, text] : index) ids.emplace_back(Parser::ParseElement<std::string>(text));
        // Set only after every id has been parsed, so a half-read index does not pass for a whole
        // one.
        listed = std::move(ids);
    });
    return listed;
}

Ids IdsOfFiles() {
    Ids ids;
    for (const std::string& name : CacheAssets::Get(kFolder)) {
        // Only a name that comes back unchanged as an id is a draft's file; other names in the
        // folder are passed over.
        if (const SerializableGuid id(name); id.ToString() == name) ids.push_back(id);
    }
    return ids;
}

Drafts ReadDrafts(const Ids& ids) {
    Drafts drafts;
    for (const SerializableGuid& id : ids) {
        // An id listed twice gives one draft, at its first place.
        if (Find(drafts, id) != drafts.end()) continue;
        RecordFile::ReadObject(PathOf(id), [&](Parser file) { drafts.push_back(ReadDraft(id, file)); });
    }
    return drafts;
}

}  // namespace

void EditDrafts::Load() {
    _hasLoaded = true;
    const std::optional<Ids> listed = IdsInIndex();
    _drafts.Replace(ReadDrafts(listed ? *listed : IdsOfFiles()));
    // Writes the rebuilt index back, so that the next load finds one. With no drafts there is
    // nothing to record.
    if (!listed && !_drafts.Get().empty()) SaveIndex(_drafts.Get());
}

bool EditDrafts::Save(IncompleteEditFumen draft) {
    // The changes go into a copy, so a failed write leaves the list in memory untouched.
    Drafts drafts = Loaded();
    const Record<IncompleteEditFumen> saved = MakeRecord(std::move(draft));
    const auto former = Find(drafts, saved->Identifier);
    (former != drafts.end() ? *former : drafts.emplace_back()) = saved;

    // The index goes first: an entry without a file is passed over, but a file without an entry is lost.
    if (!SaveIndex(drafts) || !RecordFile::Save(PathOf(saved->Identifier), WriteDraft(*saved))) return false;
    Publish(std::move(drafts));
    return true;
}

bool EditDrafts::Delete(const SerializableGuid& id) {
    Drafts drafts = Loaded();
    const auto found = Find(drafts, id);
    if (found == drafts.end()) return false;

    // The file goes before the index: if the index then cannot be written, its leftover entry has
    // no file and is passed over at the next load.
    CacheAssets::Remove(PathOf(id));
    drafts.erase(found);
    SaveIndex(drafts);
    Publish(std::move(drafts));
    return true;
}

void EditDrafts::Publish(Drafts drafts) {
    _drafts.Replace(std::move(drafts));
    _drafts.Publish();
}

Drafts EditDrafts::Loaded() {
    if (!_hasLoaded) Load();
    return _drafts.Get();
}

}  // namespace Zentile
