#pragma once

#include "play/chart/FumenData.h"
#include "scenes/editor/EditSceneFlow.h"
#include "startup/testing/SceneRig.h"

namespace Zentile::Testing {

/// The rig with the editor's ways in and its parts by name. Every chart is one of song 1.
class EditorRig : public SceneRig {
public:
    using SceneRig::SceneRig;

    static Record<FumenSpecification> SpecificationOf(FumenKind kind);
    /// Begins a new chart from the song's template.
    void OpenNew();
    /// Stores the chart as a new draft, and opens that.
    void OpenDraft(FumenData chart, std::optional<std::string> cited = {});
    FumenData Load(FumenKind kind);

    static const EditableFumenData& Chart() { return *Find<EditSceneFlow>().Chart(); }
    static SessionPlayer& Song() { return Find<SessionPlayer>(); }
    static PreviewSequenceView& Timeline() { return Find<PreviewSequenceView>(); }
    static std::string Panel(int lane) { return "Canvas/Field/Panels/Lane" + std::to_string(lane); }
    /// Where a time lies on the timeline at present, on the screen.
    static Engine::Vector2 PlaceOf(Sector time);

    /// Moves the song there, and lets the timeline follow.
    void SeekTo(Sector time);
};

}  // namespace Zentile::Testing
