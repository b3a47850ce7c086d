#pragma once

#include "core/scene/TransitionCommand.h"
#include "scenes/select/model/MusicSelector.h"

namespace Zentile {

/// What the list scene selects when it is entered: the command's chart, else its song, else what was chosen
/// last, else the chart that was played last.
class InitialListChoice {
public:
    /// Reads the `PlaySelectCache` now. Construct this before the selector selects anything, which overwrites
    /// the cache.
    explicit InitialListChoice(Request::MusicSelectCommand command);

    /// Whether the player has just won the chart and the list's filter hides it, which must then go.
    bool IsWonButHidden(const MusicSelector& selector) const;

    /// Makes the selection. Call it once the selector's lists are built and its category is set. Returns
    /// false when the list does not show the song, and so keeps what it has selected by itself.
    bool ApplyTo(MusicSelector& selector) const;

private:
    int Choose(MusicSelector& selector) const;

    Request::MusicSelectCommand _command;
    int _cachedMusic;
    std::string _cachedFumen;
    PlayDifficulty _cachedDifficulty;
};

}  // namespace Zentile
