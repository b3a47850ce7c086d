/*
 * Draws a level together with its experience, either as a growing gauge or as the note for a level
 * that doesn't grow. Both forms go through Show, which sets the slider's range; Fill and IsFull
 * then work within that range.
 */
#include "shared/results/rewards/ExperienceGauge.h"

#include "core/view/CanvasGroupExtension.h"
#include "engine/content/Fields.h"
#include "records/player/PlayerLevelRecords.h"
#include "shared/results/rewards/CountLabel.h"

namespace Zentile {

using namespace Engine;

void ExperienceGauge::Describe(Fields& fields) {
    fields.Optional("level", _level);
    fields.Optional("currentExperience", _currentExperience);
    fields.Optional("targetExperience", _targetExperience);
    fields.Optional("experienceArea", _experienceArea);
    fields.Optional("limittedExperienceArea", _limittedExperienceArea);
    fields.Required("experience", _experience);
}

void ExperienceGauge::ShowGrowing(LevelProperty status) {
    Show(status, PlayerLevelRecords::Get(status.Level), true);
}

void ExperienceGauge::ShowLimited(LevelProperty status) {
    // The span of 1 merely gives the slider a range, since the experience area is hidden in this
    // form.
    Show(status, 1, false);
}

void ExperienceGauge::Show(LevelProperty status, int span, bool isGrowing) {
    WriteCount(_level, status.Level);
    _experience->SetRange(0, static_cast<float>(span));
    _experience->SetValue(static_cast<float>(status.Experience));
    // The number is read back from the slider, so label and gauge agree.
    WriteCount(_currentExperience, static_cast<int>(_experience->Value()));
    WriteCount(_targetExperience, span);
    CanvasGroupExtension::SetVisible(_experienceArea, isGrowing);
    CanvasGroupExtension::SetVisible(_limittedExperienceArea, !isGrowing);
}

void ExperienceGauge::Fill(float experience) {
    // Fractions are cut off: 149.8 reads 149.
    WriteCount(_currentExperience, static_cast<int>(experience));
    _experience->SetValue(experience);
}

}  // namespace Zentile
