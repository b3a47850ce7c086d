#pragma once

#include "core/model/Accessibility.h"
#include "scenes/select/start/PlayModeOptionPopup.h"

namespace Zentile {

/// What decides the ways to play that the list scene offers for its selection.
struct PlayOffer {
    bool hasChart = false;
    MusicPlayCategory category = MusicPlayCategory::Arcade;
    /// Of the selected song at the selected difficulty.
    ContentAccessibility accessibility = ContentAccessibility::Lock;
    /// The server grants a play after an advert.
    bool isFreePlayOffered = false;
    bool passesFilter = true;

    /// None, without a chart and in a category that is not known, leaves the popup as it is.
    std::optional<PlayModeOptionPopup::ActiveMode> Mode() const;
};

}  // namespace Zentile
