#pragma once

#include "engine/motion/clip/AnimationClip.h"
#include "engine/motion/timeline/Binding.h"
#include "engine/motion/timeline/TimelineClip.h"
#include "engine/motion/timeline/TimelineMarker.h"

namespace Engine {

/// A ".timeline" file: markers, clips and curves along one time axis. The format is told in engine/README.md.
class Timeline final : public Asset {
public:
    using Markers = std::vector<std::shared_ptr<TimelineMarker>>;

    struct Track {
        Markers markers;
        std::vector<std::shared_ptr<TimelineClip>> clips;
        std::optional<AnimationClip> curves;
        /// Where the curves' paths begin; unless it is set, at the player's object.
        Binding target;

        void Describe(Fields& fields);
    };

    /// Something that happens when playback reaches its time.
    struct Event {
        /// Events of one and the same time happen in this order.
        enum class Kind { ClipEnd, Marker, ClipStart };

        double time;
        Kind kind;
        /// For a clip's edge, its place in `Clips()`.
        std::size_t clip = 0;
        const TimelineMarker* marker = nullptr;
    };

    /// The timeline's length in seconds.
    double Duration() const { return _duration; }
    /// The markers that belong to the timeline itself and to none of its tracks.
    const Markers& OwnMarkers() const { return _ownMarkers; }
    const std::vector<Track>& Tracks() const { return _tracks; }

    /// The clips of all tracks, in the order of their starts.
    const std::vector<const TimelineClip*>& Clips() const { return _clips; }
    /// The markers and the clips' edges, in the order in which they happen.
    const std::vector<Event>& Events() const { return _events; }

    void Describe(Fields& fields) override;

private:
    static Markers ReadMarkers(Fields& fields);
    static std::shared_ptr<TimelineClip> ReadClip(const FieldValue& entry);

    void ListEvents();
    double ContentEnd() const;

    double _duration = 0;
    Markers _ownMarkers;
    std::vector<Track> _tracks;
    std::vector<const TimelineClip*> _clips;
    std::vector<Event> _events;
};

}  // namespace Engine
