/*
 * Switches three graphics so that only the one of the current difficulty shows, both when the
 * component is enabled and at each `SetDifficulty`.
 */
#include "ui/mark/DifficultyIcon.h"

#include "core/util/Debug.h"
#include "engine/content/Registration.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<DifficultyIcon> registration;
}  // namespace

void DifficultyIcon::Describe(Fields& fields) {
    fields.Optional("difficulty", _difficulty);
    fields.Required("basic", _basic);
    fields.Required("advance", _advance);
    fields.Required("extreme", _extreme);
}

void DifficultyIcon::SetDifficulty(PlayDifficulty difficulty) {
    using enum PlayDifficulty;
    _difficulty = difficulty;
    ShowGraphic(_basic, difficulty == Basic);
    ShowGraphic(_advance, difficulty == Advance);
    ShowGraphic(_extreme, difficulty == Extreme);
    // The test relies on `Basic` being the lowest value and `Extreme` the highest. A bad number
    // stays stored, so each enabling warns again.
    if (difficulty < Basic || difficulty > Extreme)
        Debug::LogWarning("{} is not supported", static_cast<int>(difficulty));
}

}  // namespace Zentile
