#pragma once

#include "core/chart/PlayDifficulty.h"
#include "engine/canvas/Graphic.h"

namespace Zentile {

/// Shows the one of three graphics that belongs to a difficulty ("Ui/Marks/Difficulty.template").
class DifficultyIcon final : public Engine::Component {
public:
    PlayDifficulty Difficulty() const { return _difficulty; }
    /// Shows the difficulty's graphic. A number that is no difficulty hides all three.
    void SetDifficulty(PlayDifficulty difficulty);

    void Describe(Engine::Fields& fields) override;

private:
    void Enabled() override { SetDifficulty(_difficulty); }

    PlayDifficulty _difficulty = PlayDifficulty::Basic;
    Engine::Ref<Engine::Graphic> _basic;
    Engine::Ref<Engine::Graphic> _advance;
    Engine::Ref<Engine::Graphic> _extreme;
};

}  // namespace Zentile
