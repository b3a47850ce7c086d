#pragma once

#include "core/scene/TransitionCommand.h"
#include "scenes/select/model/MusicSelector.h"

namespace Zentile {

/// What the list scene selects when it is entered: the command's chart, else its song, else the song that was
/// chosen last, else the chart that was played last.
class InitialListChoice {
public:
    /// Reads the `PlaySelectCache` now. Construct this before the selector selects anything, which overwrites
    /// the cache.
    explicit InitialListChoice(Request::MusicSelectCommand command);

    /// Makes the selection. Call it once the selector's lists are built and its category is set.
    void ApplyTo(MusicSelector& selector) const;

private:
    Request::MusicSelectCommand _command;
    int _cachedMusic;
    PlayDifficulty _cachedDifficulty;
};

}  // namespace Zentile
