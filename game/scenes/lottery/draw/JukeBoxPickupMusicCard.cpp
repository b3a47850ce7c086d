/*
 * Binds the parts of a list row, and keeps the row's difficulty while switching its picture to the
 * matching icon.
 */
#include "scenes/lottery/draw/JukeBoxPickupMusicCard.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<JukeBoxPickupMusicCard> registration;
}

void JukeBoxPickupMusicCard::Describe(Fields& fields) {
    fields.Optional("titleLabel", _titleLabel);
    fields.Optional("artistLabel", _artistLabel);
    fields.Optional("jacket", _jacket);
    fields.Optional("diffImage", _diffImage);
    fields.Optional("bscIcon", _icons.Basic);
    fields.Optional("advIcon", _icons.Advance);
    fields.Optional("extIcon", _icons.Extreme);
    fields.Beside("panelButton", _panelButton);
}

void JukeBoxPickupMusicCard::SetDiffIcon(PlayDifficulty difficulty) {
    // Stored before the icon is looked up, so DiffIcon returns the number given even when the
    // picture does not change.
    _diffIcon = difficulty;
    if (const auto icon = _icons[difficulty]) _diffImage->SetSprite(icon);
}

}  // namespace Zentile
