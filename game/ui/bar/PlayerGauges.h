#pragma once

#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"

namespace Zentile::PlayerGauges {

/// Fills the gauge, and writes "value/capacity".
void ShowAmount(Engine::Slider& gauge, Engine::Text& count, int value, int capacity);

/// Shows the player's experience within the level. At the highest level the gauge is full, and
/// `capacityLabel` takes the place of the count.
void ShowExperience(Engine::Slider& gauge, Engine::Text& count,
                    const Engine::Ref<Engine::Group>& capacityLabel);

}  // namespace Zentile::PlayerGauges
