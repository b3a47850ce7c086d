#pragma once

#include "core/model/store/BonusRarity.h"
#include "ui/effect/VisibleStatusControl.h"
#include "ui/graphic/ColorModiferSetControl.h"

namespace Zentile {

/// The sign of one bonus that a match has gained.
class PlayBonusCube final : public Engine::Component {
public:
    MatchingPlay::BonusRarity Rarity() const { return _rarity; }
    /// Colours the cube with the preset whose index is the rarity's number.
    void SetRarity(MatchingPlay::BonusRarity rarity);

    bool IsVisible() const { return _statusControl && _statusControl->IsVisible(); }
    void SetVisible(bool isVisible) { _statusControl->SetVisible(isVisible); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<VisibleStatusControl> _statusControl;
    Engine::Ref<ColorModiferSetControl> _colorControl;
    MatchingPlay::BonusRarity _rarity{};
};

}  // namespace Zentile
