/*
 * Spreads a match's bonus state over its child views. The rarity goes to the grade gauge and the
 * cubes, the count decides which cubes show, and the progress moves the slider, if there is one.
 */
#include "shared/results/match/MultiPlayBonusStatusView.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

const Engine::Registration<MultiPlayBonusStatusView> registration;

}  // namespace

void MultiPlayBonusStatusView::Describe(Engine::Fields& fields) {
    fields.Optional("progressGauge", _progressGauge);
    fields.Optional("items", _items);
    fields.Optional("gradeGauge", _gradeGauge);
}

void MultiPlayBonusStatusView::SetRarity(MatchingPlay::BonusRarity rarity) {
    _rarity = rarity;
    _gradeGauge->SetRarity(rarity);
    for (const auto& cube : _items) cube->SetRarity(rarity);
}

void MultiPlayBonusStatusView::SetAcquisitionCount(int count) {
    _acquisitionCount = count;
    // With five cubes and a count of 3, indices 0 to 2 show and 3 and 4 hide.
    for (int index = 0; index < std::ssize(_items); ++index) _items[index]->SetVisible(index < count);
}

void MultiPlayBonusStatusView::SetProgress(float progress) {
    _progress = progress;
    if (!_progressGauge) return;
    _progressGauge->SetRange(0, 1);
    _progressGauge->SetValue(progress);
}

}  // namespace Zentile
