#pragma once

#include "core/model/FumenSpecification.h"
#include "records/songs/MarkerAssetCache.h"
#include "scenes/playfield/PlayFieldFlow.h"

namespace Zentile {

/// Joins the play field to the rest of the game: fetches the chart that the `PlayCommand` names with its song
/// and the player's skin, applies the player's settings, and leads home afterwards.
class PlayFieldEntrance final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    int StartOrder() const override { return Engine::kFlowStartOrder; }

    void ApplySettings();
    Engine::Task<> Begin(Record<FumenSpecification> fumen);
    Engine::Task<Engine::Result<FumenData>> LoadChart(Record<FumenSpecification> fumen);
    Engine::Task<> LeaveWhenAsked();

    Engine::Ref<PlayFieldFlow> _flow;
    Engine::Ref<MarkerAssetCache> _skins;
    Engine::Ref<SessionPlayer> _session;
    std::string _unreachableChart;
};

}  // namespace Zentile
