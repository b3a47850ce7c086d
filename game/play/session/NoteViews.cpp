/*
 * Keeps the objects on the panels in step with the schedule and the judgements. `Begin` must come
 * first, since markers and effects are placed and dressed from what it stores. From then on
 * `Rebuild` makes and removes markers as time passes, and `Show` answers single judgements; the
 * other calls mend the markers after an edit or a seek. They share the map `_markers`, whose order
 * is also the order in which the markers overlap.
 */
#include "play/session/NoteViews.h"

#include <tuple>

#include "core/view/TransformSupport.h"
#include "engine/content/Fields.h"

using namespace Engine;

namespace Zentile {
namespace {

/// How much earlier than its animation begins a marker is made, in ms.
constexpr std::int64_t kAppearOffset = 30;

std::optional<JudgeResult> ResultOf(const JudgedPlayPoint* point) {
    return point ? std::optional(point->Result) : std::nullopt;
}

}  // namespace

bool NoteViews::Depth::operator()(const INote& a, const INote& b) const {
    // False sorts before true, so holds come first and lie lowest. The identifier keeps notes of
    // one kind and position apart, which would otherwise count as one key.
    return std::tuple(!a.IsLong(), a.Position, a.Identifier) <
           std::tuple(!b.IsLong(), b.Position, b.Identifier);
}

void NoteViews::Describe(Fields& fields) {
    fields.Optional("markerArea", _markerArea);
    fields.Optional("effectArea", _effectArea);
    fields.Optional("markerPrefab", _markerPrefab);
    fields.Optional("holdMarkerPrefab", _holdMarkerPrefab);
    fields.Optional("judgeEffectPrefab", _judgeEffectPrefab);
}

void NoteViews::Begin(IPlayCoordinateSystem& conductor, Ref<LaneInputConsole> console,
                      std::shared_ptr<const IMarkerAsset> skin) {
    DestroyMarkersIf([](const INote&, const Marker&) { return true; });
    for (const Ref<JudgeEffectView>& effect : _effects) effect->GetObject().Destroy();
    _conductor = conductor;
    _console = console;
    _skin = std::move(skin);
}

void NoteViews::Rebuild(const NoteSchedule& schedule, const JudgedRecords& records, std::int64_t position) {
    const std::int64_t first = position - _conductor->BackStride();
    // With strides of 300 back and 500 front, a draw position of 1000 covers the notes from 700 to
    // 1530.
    const std::int64_t last = position + _conductor->FrontStride() + kAppearOffset;
    const auto isWanted = [&](const INote& note) {
        const std::int64_t time = note.Position.MillisecondTime();
        return time >= first && time <= last && !records.Find(note.Identifier, 0);
    };
    // Being unshowable is not enough: a marker whose note is still wanted would be made again just
    // below. A hold with a judged head is no longer wanted, and lasts as long as its view can be
    // shown.
    DestroyMarkersIf(
        [&](const INote& note, const Marker& marker) { return !marker.IsShowable() && !isWanted(note); });
    for (const INote& note : schedule.Between(first, last)) {
        if (_markers.size() == kMostMarkers) break;
        if (!_markers.contains(note) && isWanted(note)) Create(note);
    }
}

void NoteViews::Show(const JudgedPlayPoint& point) {
    EffectOn(point.Lane)->Show(point.Result.Judgement);
    const auto entry =
        std::ranges::find(_markers, point.Note, [](const auto& each) { return each.first.Identifier; });
    if (entry == _markers.end()) return;
    // A hold's marker stays after its head is judged, since the tail still needs it; `Rebuild`
    // removes it later.
    if (const Ref<HoldMarkerView>& hold = entry->second.hold) {
        (point.PointIndex == 0 ? hold->Head : hold->Tail) = point.Result;
    } else {
        entry->second.object->Destroy();
        _markers.erase(entry);
    }
}

void NoteViews::DropNotesMissingFrom(const NoteSchedule& schedule) {
    DestroyMarkersIf([&](const INote& note, const Marker&) { return !schedule.Contains(note); });
}

void NoteViews::Follow(const JudgedRecords& records) {
    for (const auto& [note, marker] : _markers) {
        if (!marker.hold) continue;
        marker.hold->Head = ResultOf(records.Find(note.Identifier, 0));
        marker.hold->Tail = ResultOf(records.Find(note.Identifier, 1));
    }
}

void NoteViews::ShowHeld(const NoteSchedule& schedule, const JudgedRecords& records, std::int64_t position) {
    // A hold may have begun long ago, hence the search from 0. One from 1000 to 4000 with a judged
    // head and an open tail is made at 2500, where `Rebuild` would pass it over because of that
    // head.
    for (const INote& note : schedule.Between(0, position)) {
        const bool isOpen = note.IsLong() && note.End().MillisecondTime() > position &&
                            records.Find(note.Identifier, 0) && !records.Find(note.Identifier, 1);
        if (isOpen && !_markers.contains(note) && _markers.size() < kMostMarkers) Create(note);
    }
    Follow(records);
}

void NoteViews::Create(const INote& note) {
    const Prefab& prefab = note.IsLong() ? _holdMarkerPrefab : _markerPrefab;
    if (!prefab || !_markerArea) return;
    Object& object = Place(prefab, *_markerArea, note.Lane,
                           fmt::format("{}{}", note.IsLong() ? "Hold No. " : "Marker No.", note.Identifier));
    const auto entry = _markers.emplace(note, Marker{object}).first;
    // The new marker takes the sibling index of the next one in `Depth` order and so slips in
    // beneath it. With a tap shown, a hold made later still goes below.
    if (const auto above = std::next(entry); above != _markers.end()) {
        object.SetSiblingIndex(above->second.object->SiblingIndex());
    }
    if (const auto tap = note.AsShort()) entry->second.tap = Dress(object, *tap);
    if (const auto hold = note.AsLong()) entry->second.hold = Dress(object, *hold);
}

// A new object has its first update in the next frame. Refreshed here, it is right in the frame of a seek
// too.

MarkerView& NoteViews::Dress(Object& object, const ShortNote& note) const {
    MarkerView& view = object.GetOrAdd<MarkerView>();
    view.Conductor = _conductor;
    view.Timing = note.Position.MillisecondTime();
    view.SetAnimation(_skin->Marker());
    view.Refresh();
    return view;
}

HoldMarkerView& NoteViews::Dress(Object& object, const LongNote& note) const {
    const PanelCoordinate lane = LaneEnumExtend::Position(note.Lane);
    const PanelCoordinate chip = LaneEnumExtend::Position(note.Chip);
    // Columns and rows from the note's panel to its chip, with y turned round: from (0, 0) to (2,
    // 1) gives (2, -1).
    const Vector2 panelsAway{static_cast<float>(chip.x - lane.x), static_cast<float>(lane.y - chip.y)};

    HoldMarkerView& view = object.GetOrAdd<HoldMarkerView>();
    view.SetConductor(_conductor);
    view.SetTiming(note.Position.MillisecondTime());
    view.Stride = note.Duration.MillisecondTime();
    view.SetAnimation(_skin->Marker());
    view.SetDirection((*_console)[note.Lane].Size() * panelsAway);
    view.Refresh();
    return view;
}

Ref<JudgeEffectView> NoteViews::EffectOn(Lane lane) {
    // A reference into the array, so the effect made at a panel's first judgement is kept and
    // played again at later ones.
    Ref<JudgeEffectView>& effect = _effects[LaneEnumExtend::Index(lane)];
    if (effect || !_judgeEffectPrefab || !_effectArea) return effect;
    effect = Place(_judgeEffectPrefab, *_effectArea, lane, fmt::format("Judge Effect {}", *NameOf(lane)))
                 .GetOrAdd<JudgeEffectView>();
    effect->SetAnimation(_skin->JudgeEffect());
    return effect;
}

Object& NoteViews::Place(const Prefab& prefab, Object& area, Lane lane, std::string name) const {
    Object& object = prefab.Instantiate(area);
    object.SetName(std::move(name));
    Rect& rect = object.GetOrAdd<Rect>();
    const Box panel = (*_console)[lane];
    TransformSupport::SetHorizontalShape(rect, panel.Width());
    TransformSupport::SetVerticalShape(rect, panel.Height());
    // The pivot goes to the same relative point of the panel, so a template with its pivot off
    // centre covers the panel too.
    rect.SetWorldPosition(panel.At(rect.Pivot()));
    return object;
}

void NoteViews::DestroyMarkersIf(const std::function<bool(const INote&, const Marker&)>& isOver) {
    std::erase_if(_markers, [&](const auto& entry) {
        if (!isOver(entry.first, entry.second)) return false;
        entry.second.object->Destroy();
        return true;
    });
}

}  // namespace Zentile
