#pragma once

#include "core/model/player/LevelProperty.h"
#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"

namespace Zentile {

/// The level and the experience in a `PlayGiftPopup`: a gauge, or in its place the note that nothing grows.
class ExperienceGauge {
public:
    void Describe(Engine::Fields& fields);

    /// Shows the level of `status`, and its gauge filled to the experience of `status`.
    void ShowGrowing(LevelProperty status);
    /// Shows the level without a gauge.
    void ShowLimited(LevelProperty status);
    /// Moves the gauge to that many points of experience within the shown level.
    void Fill(float experience);
    bool IsFull() const { return _experience->Value() >= _experience->Maximum(); }

private:
    void Show(LevelProperty status, int span, bool isGrowing);

    Engine::Ref<Engine::Text> _level;
    Engine::Ref<Engine::Text> _currentExperience;
    Engine::Ref<Engine::Text> _targetExperience;
    Engine::Ref<Engine::Group> _experienceArea;
    Engine::Ref<Engine::Group> _limittedExperienceArea;
    Engine::Ref<Engine::Slider> _experience;
};

}  // namespace Zentile
