#pragma once

#include "core/model/Accessibility.h"
#include "scenes/select/start/PlayModeOptionPopup.h"

namespace Zentile {

/// What decides the ways to play that a selection scene offers for its chart.
struct PlayOffer {
    bool hasChart = false;
    MusicPlayCategory category = MusicPlayCategory::Arcade;
    /// Of the selected song at the selected difficulty.
    ContentAccessibility accessibility = ContentAccessibility::Lock;
    /// The server grants a play after an advert.
    bool isFreePlayOffered = false;
    /// The list's filter lets the song through. It counts only without a chart.
    bool passesFilter = true;
    bool isStreamed = true;

    /// None, without a chart and in a category that is not known, leaves the popup as it is.
    std::optional<PlayModeOptionPopup::ActiveMode> Mode() const;
};

}  // namespace Zentile
