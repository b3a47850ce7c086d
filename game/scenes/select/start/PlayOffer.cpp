#include "scenes/select/start/PlayOffer.h"

namespace Zentile {

std::optional<PlayModeOptionPopup::ActiveMode> PlayOffer::Mode() const {
    using enum PlayModeOptionPopup::ActiveMode;
    const bool isWon = EnumExtend::Contains(accessibility, ContentAccessibility::GachaUnlock);
    const bool isBought = EnumExtend::Contains(accessibility, ContentAccessibility::StoreUnlock);
    switch (category) {
        case MusicPlayCategory::Unlimited: return hasChart && isBought ? SinglePlayable : Locked;
        case MusicPlayCategory::Arcade:
            if (!hasChart) return !isWon && !passesFilter ? Promoted : Locked;
            // The play scene would take the stamina and then fail: an arcade play can only stream its song.
            if (!isStreamed) return Locked;
            if (isWon) return Playable;
            return isFreePlayOffered ? Advertise : Promoted;
    }
    return hasChart ? std::optional(Locked) : std::nullopt;
}

}  // namespace Zentile
