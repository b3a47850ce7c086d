#pragma once

#include "core/chart/Lane.h"
#include "scenes/editor/panels/LaneEditStatusEffect.h"

namespace Zentile {

/// Holds the `LaneEditStatusEffect` of each of the sixteen panels.
class EditOperationIndicator final : public Engine::Component {
public:
    /// Flashes the lane's panel; `status` tells whether the edit was taken. A lane without an effect is
    /// ignored.
    void Play(Lane lane, bool status);

    void Describe(Engine::Fields& fields) override;

private:
    struct Element {
        Zentile::Lane Lane{};
        Engine::Ref<LaneEditStatusEffect> Effect;

        void Describe(Engine::Fields& fields);
    };

    std::vector<Element> _editStatusEffects;
};

}  // namespace Zentile
