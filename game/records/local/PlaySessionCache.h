#pragma once

#include <span>

#include "core/chart/JudgedPlayPoint.h"
#include "core/resident/SingletonMonoBehaviour.h"
#include "core/util/SerializableGuid.h"

namespace Zentile {

/// The plays that were cut short, so that their sessions can be resumed where they stopped. Each is one file
/// of the `CacheAssets` store, and all are read when the resident instance starts.
class PlaySessionCache final : public SingletonMonoBehaviour<PlaySessionCache> {
public:
    struct Cache {
        SerializableGuid Session;
        int Music = 0;
        std::optional<std::string> Fumen;
        /// Where in the song the play stopped, in ms.
        std::int64_t PlaybackPosition = 0;
        /// The points that were judged before that position, in the order of their judging.
        std::vector<JudgedPlayPoint> Judgements;
    };

    /// Replaces what is kept of the session. If its file cannot be written, the play is kept for this run.
    /// An id that is not valid names no play, here and in `Remove`.
    static void Save(const SerializableGuid& session, int music, const std::string& fumenId,
                     std::int64_t playbackTime, std::span<const JudgedPlayPoint> judgements);
    static bool Contains(const SerializableGuid& session);
    /// What is kept of the session; an empty record when nothing is.
    static Cache Get(const SerializableGuid& session);
    static void Remove(const SerializableGuid& session);
    /// Forgets all plays and deletes their files, also those that could not be read.
    static void Clear();

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    std::string PathOf(std::string_view fileName) const;
    Cache* Find(const SerializableGuid& session);

    std::string _localPath = "Play/Cache/AbortPlay";
    std::vector<Cache> _records;
};

}  // namespace Zentile
