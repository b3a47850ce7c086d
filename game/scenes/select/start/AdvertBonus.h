#pragma once

#include "scenes/select/start/PlayEntryParts.h"

namespace Zentile::AdvertBonus {

/// Asks whether the player will watch an advert for the bonus, and plays one while the scene's music is
/// silent. True when it has earned its reward; the loading popup is then open, for the claim. A failure has
/// been shown.
Engine::Task<bool> Earn(PlayEntryParts& parts, AdvertOccasion occasion, Record<Music> taken);

}  // namespace Zentile::AdvertBonus
