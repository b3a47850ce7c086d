#pragma once

#include "core/model/FumenSpecification.h"
#include "core/model/MarkerData.h"
#include "core/model/Music.h"
#include "core/model/player/LevelProperty.h"
#include "core/model/player/PlayStageRecord.h"
#include "core/scene/TransitionCommand.h"
#include "play/chart/FumenData.h"
#include "play/session/MarkerAssetPacket.h"

namespace Zentile {

/// What the steps and handlers of a play scene know of its play.
///
/// The flow of such a scene is put together from this and the classes beside it, which it holds as members
/// and lets read their fields from its own:
///
///     PlayContext _play;
///     PlayOverlays _overlays;
///     PlayStage _stage{_play, _overlays};
///     ResultSteps _result{_play, _overlays};        // these two are in "shared/results/flow"
///     ResultRequests _requests{_play, _overlays};
///
/// Their tasks use the flow's memory, so the flow awaits them.
struct PlayContext {
    /// Takes the arguments of the scene's command. Without a chart it picks the first downloaded song, if
    /// any.
    void Begin(Record<FumenSpecification> chart, SerializableGuid playSession, MusicPlayCategory category);
    /// Adds the finished play to the player's records, with the date that came with its rewards.
    void Register(Engine::DateTime playDate) const;

    // `Begin` sets these from the scene's command.
    Record<FumenSpecification> fumen = FumenSpecification::Default();
    Record<Music> music = Music::Default();
    SerializableGuid session;
    MusicPlayCategory playMode = MusicPlayCategory::Arcade;

    // `PlayStage::Load` sets these.
    Record<MarkerData> marker;
    std::shared_ptr<IMarkerAsset> markerAsset;
    std::shared_ptr<const FumenData> sequence;

    // `PlayStage::PlayToEnd` sets these.
    PlayResult playResult;
    std::vector<JudgedPlayPoint> judgements;
    /// The chart's best play before this one, if there is any.
    Record<PlayStageRecord> bestResult;
    /// The player's level and experience before this play's rewards.
    LevelProperty levelBefore;
};

}  // namespace Zentile
