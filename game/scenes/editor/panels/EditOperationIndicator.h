#pragma once

#include "core/chart/Lane.h"
#include "scenes/editor/panels/LaneEditStatusEffect.h"

namespace Zentile {

/// The effects of the sixteen panels.
class EditOperationIndicator final : public Engine::Component {
public:
    /// Does nothing for a lane without an effect.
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
