#pragma once

#include "core/model/DifficultyElements.h"
#include "core/model/FumenSpecification.h"
#include "core/model/Music.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// Leafs through the songs that the player owns, with a button for each official chart of the one shown.
class SongCard final : public Engine::Component {
public:
    Engine::Stream<Record<FumenSpecification>> OnChoose() const { return _onChoose.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    void Leaf(int step);
    void ShowChart(Engine::Button& button, PlayDifficulty difficulty) const;
    Record<Music> Song() const;
    Record<FumenSpecification> Chart(PlayDifficulty difficulty) const;

    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;
    Engine::Ref<Engine::Button> _previous;
    Engine::Ref<Engine::Button> _next;
    DifficultyElements<Engine::Ref<Engine::Button>> _charts;
    /// With the chart's level.
    DifficultyElements<std::string> _chartFormats;
    Engine::Subject<Record<FumenSpecification>> _onChoose{*this};
};

}  // namespace Zentile
