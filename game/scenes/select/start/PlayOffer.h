#pragma once

#include "core/model/Accessibility.h"
#include "scenes/select/start/PlayModeOptionPopup.h"

namespace Zentile {

/// What decides the ways to play that a selection scene offers for its chart.
struct PlayOffer {
    bool hasChart = false;
    MusicPlayCategory category = MusicPlayCategory::Arcade;
    /// How the selected song is unlocked at the selected difficulty.
    ContentAccessibility accessibility = ContentAccessibility::Lock;
    /// Whether the server grants a play after an advert.
    bool isFreePlayOffered = false;
    /// Whether the list's filter lets the song through. It counts only without a chart.
    bool passesFilter = true;
    bool isStreamed = true;

    /// The mode for the play-mode popup. It is none, which leaves the popup as it is, when there is no chart
    /// and the category is not known.
    std::optional<PlayModeOptionPopup::ActiveMode> Mode() const;
};

}  // namespace Zentile
