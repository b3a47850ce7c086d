#pragma once

#include <map>

#include "engine/content/Prefab.h"
#include "play/input/LaneInputConsole.h"
#include "play/judge/JudgedRecords.h"
#include "play/session/MarkerAssetPacket.h"
#include "play/session/NoteSchedule.h"
#include "play/views/HoldMarkerView.h"
#include "play/views/JudgeEffectView.h"

namespace Zentile {

/// The objects that a play puts on its panels: a marker for each note that is near, and one judge effect for
/// each panel. Where a template or its area is missing, that kind is not shown.
class NoteViews {
public:
    /// Many times what a playable chart shows at once. A stranger's chart may heap thousands of notes on one
    /// instant: they are all judged, but making a marker for each would stall the game for seconds.
    static constexpr std::size_t kMostMarkers = 256;

    /// Reads its templates and areas from the fields of the component that owns it.
    void Describe(Engine::Fields& fields);

    /// Destroys all objects. Those to come follow this conductor, lie on this console's panels and wear this
    /// skin.
    void Begin(IPlayCoordinateSystem& conductor, Engine::Ref<LaneInputConsole> console,
               std::shared_ptr<const IMarkerAsset> skin);

    /// Destroys the markers that are over, and makes those of the unjudged notes around a draw position in
    /// ms.
    void Rebuild(const NoteSchedule& schedule, const JudgedRecords& records, std::int64_t position);
    /// Plays the effect on the point's panel, and takes a tap's marker away or moves a hold's on.
    void Show(const JudgedPlayPoint& point);

    /// Destroys the markers of notes that the schedule no longer has. Called after the chart was edited.
    void DropNotesMissingFrom(const NoteSchedule& schedule);
    /// Gives the hold markers their judgements anew. Called after judgements were taken back or brought in.
    void Follow(const JudgedRecords& records);
    /// Makes the markers of the holds that are being held at a position in ms. Called after judgements were
    /// brought in, so that the player sees which panels to take up again.
    void ShowHeld(const NoteSchedule& schedule, const JudgedRecords& records, std::int64_t position);

private:
    /// The order in which markers lie over each other, whenever each was made: holds below taps, then by
    /// time.
    struct Depth {
        bool operator()(const INote& a, const INote& b) const;
    };

    /// The marker of one note. Of `tap` and `hold`, one is set.
    struct Marker {
        Engine::Ref<Engine::Object> object;
        Engine::Ref<MarkerView> tap;
        Engine::Ref<HoldMarkerView> hold;

        bool IsShowable() const { return tap ? tap->IsShowable() : hold && hold->IsShowable(); }
    };

    void Create(const INote& note);
    MarkerView& Dress(Engine::Object& object, const ShortNote& note) const;
    HoldMarkerView& Dress(Engine::Object& object, const LongNote& note) const;
    Engine::Ref<JudgeEffectView> EffectOn(Lane lane);
    Engine::Object& Place(const Engine::Prefab& prefab, Engine::Object& area, Lane lane,
                          std::string name) const;
    void DestroyMarkersIf(const std::function<bool(const INote&, const Marker&)>& isOver);

    Engine::Ref<Engine::Object> _markerArea;
    Engine::Ref<Engine::Object> _effectArea;
    Engine::Prefab _markerPrefab;
    Engine::Prefab _holdMarkerPrefab;
    Engine::Prefab _judgeEffectPrefab;

    Engine::Ref<IPlayCoordinateSystem> _conductor;
    Engine::Ref<LaneInputConsole> _console;
    std::shared_ptr<const IMarkerAsset> _skin;

    std::map<INote, Marker, Depth> _markers;
    std::array<Engine::Ref<JudgeEffectView>, kLaneCount> _effects;
};

}  // namespace Zentile
