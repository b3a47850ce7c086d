/*
 * Turns the fields of a timeline into sorted lists that a player can walk through. Describe reads
 * the timeline's own markers and its tracks, then ListEvents flattens both into one list of clips
 * and one of events, and last comes the duration, which is checked against them. The lists hold
 * plain pointers to markers and clips that the timeline owns, and an event names its clip by
 * index.
 */
#include "engine/motion/timeline/Timeline.h"

#include <algorithm>

#include "engine/base/TypeName.h"
#include "engine/content/AssetFormat.h"
#include "engine/content/Registration.h"
#include "engine/motion/clip/Words.h"

namespace Engine {
namespace {

const AssetFormat format{".timeline", AssetFormat::FromFields<Timeline>};

/// Reads a marker or clip that is written `{ClassName: {fields}}`.
template <class Base>
std::shared_ptr<Base> ReadRegistered(const FieldValue& value) {
    if (value.node.Entries().size() != 1) value.node.Fail("needs exactly one class name with its fields");
    const Node& entry = value.node.Entries().front();
    const RegisteredClass* registered = RegisteredClass::Find(entry.Key());
    const auto made = std::dynamic_pointer_cast<Base>(
        registered && registered->makeAsset ? registered->makeAsset() : nullptr);
    if (!made) entry.Fail("is no kind of " + TypeName(typeid(Base)));
    value.Inner(entry).Into(*made);
    return made;
}

std::shared_ptr<TimelineMarker> ReadMarker(const FieldValue& value) {
    if (value.node.IsScalar()) return std::make_shared<SignalEmitter>(value.node.Text());
    return ReadRegistered<TimelineMarker>(value);
}

}  // namespace

void Timeline::Describe(Fields& fields) {
    _ownMarkers = ReadMarkers(fields);
    fields.Optional("tracks", _tracks);
    ListEvents();

    // ContentEnd looks at the last of the sorted events, so ListEvents has to run first.
    _duration = ContentEnd();
    fields.Optional("duration", _duration);
    // Keys are kept in single precision.
    if (!(_duration >= ContentEnd() - 1e-5))
        fields.Fail("duration", "ends before the last marker, clip or key");
    // A written 0.1 lies a hair below a key kept as 0.1f, about 0.1000000015. The tolerance lets
    // it pass, and this raises it to the key.
    _duration = std::max(_duration, ContentEnd());
}

void Timeline::Track::Describe(Fields& fields) {
    markers = ReadMarkers(fields);
    if (const auto table = fields.Find("clips")) {
        for (const Node& entry : table->node.Entries()) clips.push_back(ReadClip(table->Inner(entry)));
    }
    curves = AnimationClip::Read(fields);
    if (curves) fields.Optional("target", target);
}

Timeline::Markers Timeline::ReadMarkers(Fields& fields) {
    const auto table = fields.Find("markers");
    if (!table) return {};
    Markers markers;
    for (const Node& entry : table->node.Entries()) {
        Words key(entry.Key(), entry);
        const double time = key.TakeSeconds<double>();
        key.ExpectEnd();
        // An entry holds a list of markers or a single one, which is treated as a list of one. All
        // of them get the entry's time.
        for (const Node& node : entry.IsList() ? std::span(entry.Items()) : std::span(&entry, 1)) {
            markers.emplace_back(ReadMarker(table->Inner(node)))->_time = time;
        }
    }
    return markers;
}

std::shared_ptr<TimelineClip> Timeline::ReadClip(const FieldValue& entry) {
    const auto clip = ReadRegistered<TimelineClip>(entry);
    Words key(entry.node.Key(), entry.node);
    clip->_start = key.TakeSeconds<double>();
    key.Expect("to");
    clip->_end = key.TakeSeconds<double>();
    key.ExpectEnd();
    // A clip without length would make ClipTime::Progress divide by zero.
    if (clip->_end <= clip->_start) entry.node.Fail("must end after its start");
    return clip;
}

void Timeline::ListEvents() {
    const auto add = [this](const Markers& markers) {
        for (const auto& marker : markers)
            _events.push_back({marker->Time(), Event::Kind::Marker, 0, marker.get()});
    };
    add(_ownMarkers);
    for (const Track& track : _tracks) {
        add(track.markers);
        for (const auto& clip : track.clips) _clips.push_back(clip.get());
    }
    // Events store places in this list, so it must have its final order before they are made.
    std::ranges::stable_sort(_clips, {}, &TimelineClip::Start);
    for (std::size_t clip = 0; clip < _clips.size(); ++clip) {
        _events.push_back({_clips[clip]->Start(), Event::Kind::ClipStart, clip});
        _events.push_back({_clips[clip]->End(), Event::Kind::ClipEnd, clip});
    }
    // With a clip from 0 to 2, a marker at 2 and a clip from 2 to 4, the first clip ends, the
    // marker happens, then the second clip starts. Full ties keep the order in which they were
    // added.
    std::ranges::stable_sort(_events, {},
                             [](const Event& event) { return std::pair(event.time, event.kind); });
}

double Timeline::ContentEnd() const {
    double end = _events.empty() ? 0 : _events.back().time;
    for (const Track& track : _tracks) end = std::max<double>(end, track.curves ? track.curves->End() : 0);
    return end;
}

}  // namespace Engine
