/*
 * Keeps interrupted plays both in memory and as one file each, named after the session id. `Start`
 * fills the memory from the files; after that, look-ups use only the memory, while `Save`,
 * `Remove` and `Clear` change both. Sessions without a valid id are kept out in `Start` and
 * `Save`, so looking one up finds nothing.
 */
#include "records/local/PlaySessionCache.h"

#include "core/util/Parser.h"
#include "engine/content/Registration.h"
#include "records/local/CacheAssets.h"
#include "records/local/RecordFile.h"

namespace Zentile {
namespace {

using namespace Engine;
using Cache = PlaySessionCache::Cache;

const Registration<PlaySessionCache> registration;

// The keys must match those in `Read`, or plays that are already stored can no longer be resumed.
JsonObject Write(const Cache& play) {
    return {{"session", play.Session.ToString()},
            {"music", play.Music},
            {"fumen", play.Fumen},
            {"playback_time", play.PlaybackPosition},
            {"judgements", JudgedPlayPointSupport::ToDictionaries(play.Judgements)}};
}

// The values are matched to the fields of `Cache` by position, so their order must follow the
// declaration.
Cache Read(Parser file) {
    return {file.Guid("session"), file.Int("music"), file.OptionalText("fumen"), file.Long("playback_time"),
            file.Objects("judgements", JudgedPlayPointSupport::ToJudgedPlayPoint)};
}

}  // namespace

void PlaySessionCache::Describe(Fields& fields) {
    fields.Optional("localPath", _localPath);
}

void PlaySessionCache::Start() {
    _records.clear();
    for (const std::string& name : CacheAssets::Get(_localPath)) {
        RecordFile::ReadObject(PathOf(name), [this](Parser file) {
            // A play without a valid session is skipped, but its file stays until `Clear`.
            if (Cache play = Read(file); play.Session.IsValid()) _records.push_back(std::move(play));
        });
    }
}

void PlaySessionCache::Save(const SerializableGuid& session, int music, const std::string& fumenId,
                            std::int64_t playbackTime, std::span<const JudgedPlayPoint> judgements) {
    if (!session.IsValid()) return;
    PlaySessionCache& self = *Instance();
    Cache play{session, music, fumenId, playbackTime, {judgements.begin(), judgements.end()}};
    RecordFile::Save(self.PathOf(session.ToString()), Write(play));
    // Looked up so that a second save of a session replaces the first, which leaves at most one
    // record for each.
    Cache* held = self.Find(session);
    (held ? *held : self._records.emplace_back()) = std::move(play);
}

bool PlaySessionCache::Contains(const SerializableGuid& session) {
    return Instance()->Find(session) != nullptr;
}

// Returns a copy, which later saves and removals do not affect.
Cache PlaySessionCache::Get(const SerializableGuid& session) {
    const Cache* held = Instance()->Find(session);
    return held ? *held : Cache{};
}

void PlaySessionCache::Remove(const SerializableGuid& session) {
    if (!session.IsValid()) return;
    PlaySessionCache& self = *Instance();
    // The file goes first: if deleting it throws, the play is still in memory and the two agree.
    CacheAssets::Remove(self.PathOf(session.ToString()));
    std::erase_if(self._records, [&](const Cache& play) { return play.Session == session; });
}

void PlaySessionCache::Clear() {
    PlaySessionCache& self = *Instance();
    // Goes by the files and not by `_records`, which lacks those that could not be read. The names
    // are collected before the first deletion.
    for (const std::string& name : CacheAssets::Get(self._localPath)) CacheAssets::Remove(self.PathOf(name));
    self._records.clear();
}

std::string PlaySessionCache::PathOf(std::string_view fileName) const {
    return fmt::format("{}/{}", _localPath, fileName);
}

// The pointer leads into `_records` and is valid only until a play is added or erased.
Cache* PlaySessionCache::Find(const SerializableGuid& session) {
    const auto found = std::ranges::find(_records, session, &Cache::Session);
    return found == _records.end() ? nullptr : &*found;
}

}  // namespace Zentile
