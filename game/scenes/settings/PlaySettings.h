#pragma once

#include "records/player/PlayConfigProperty.h"

namespace Zentile {

/// A copy of what the settings can change in the `PlayConfigProperty`.
struct PlaySettings {
    static PlaySettings Stored();

    /// Puts the options into the property and saves it, on the server first. True also when only the refresh
    /// after a failure shows that the server has them. After false or an exception the property holds its
    /// former values again, and what the server has as soon as that is known. So no play uses what was never
    /// saved.
    static Engine::Task<bool> Save(PlaySettings options);

    bool operator==(const PlaySettings&) const = default;

    int drawOffsetLevel = 0;
    int judgeOffsetLevel = 0;
    int touchRangeLevel = 0;
    Visibility judgeErrors{};
    Visibility combo{};
    int marker = 0;
};

}  // namespace Zentile
