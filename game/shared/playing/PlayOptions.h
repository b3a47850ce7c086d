#pragma once

#include <optional>

#include "core/chart/PlayDifficulty.h"
#include "engine/lifetime/Services.h"

namespace Zentile {

/// What the command line asks of the play scenes: the shortcut for those who work on them, and a partner for
/// a match.
struct PlayOptions {
    static constexpr int kSampleSong = 1;

    static PlayOptions& Current() { return Engine::Services::State<PlayOptions>(); }

    /// The difficulty of the sample song's chart to which the game's start leads straight, once; none for a
    /// usual start.
    std::optional<PlayDifficulty> shortcut;
    /// Whether the judge plays every chart by itself.
    bool isAuto = false;
};

}  // namespace Zentile
