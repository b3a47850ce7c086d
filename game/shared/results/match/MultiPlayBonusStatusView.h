#pragma once

#include "shared/results/match/PlayBonusCube.h"
#include "shared/results/match/PlayBonusRankGauge.h"

namespace Zentile {

/// The bonuses of a match so far: a cube for each, their rarity, and the way to the next one.
class MultiPlayBonusStatusView final : public Engine::Component {
public:
    MatchingPlay::BonusRarity Rarity() const { return _rarity; }
    void SetRarity(MatchingPlay::BonusRarity rarity);

    int AcquisitionCount() const { return _acquisitionCount; }
    /// Shows the first `count` cubes, or all of them when the view has fewer.
    void SetAcquisitionCount(int count);

    /// The progress towards the next bonus, from 0 to 1.
    float Progress() const { return _progress; }
    void SetProgress(float progress);

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Slider> _progressGauge;
    std::vector<Engine::Ref<PlayBonusCube>> _items;
    Engine::Ref<PlayBonusRankGauge> _gradeGauge;
    MatchingPlay::BonusRarity _rarity{};
    int _acquisitionCount = 0;
    float _progress = 0;
};

}  // namespace Zentile
