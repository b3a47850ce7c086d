#pragma once

#include <string>
#include <vector>

#include "core/model/Record.h"
#include "core/util/Parser.h"
#include "engine/time/DateTime.h"

namespace Zentile::Festival {

/// A festival of any kind: an event that the server announces for a time.
struct Content {
    enum class Kind { None = 0, FumenCreate = 1 };
    enum class Status { HoldBefore = 0, Holding = 1, HoldAfter = 2 };

    int Identifier = 0;
    Kind FestivalKind{};
    std::string Title;
    std::string Comments;
    std::string BannerPath;
    Status HoldStatus{};
    Engine::DateTime BeginDateTime;
    Engine::DateTime EndDateTime;

    /// Reads one element of `GetFestivalList`. One that is no object gives the kind `None`.
    static Record<Content> Read(Parser entry);

    /// Whether the festival is on, by the server's word; the dates play no part.
    bool IsHolding() const { return HoldStatus == Status::Holding; }
};

/// A festival for which players make charts.
struct FumenCreateContent {
    Record<Content> Common;  ///< What it shares with festivals of any kind; never null.
    std::vector<int> TargetMusics;
    bool IsEntry = false;  ///< Whether the player has entered the festival.

    int Identifier() const { return Common->Identifier; }

    /// Takes the details from one element of `FumenCreateGetDetails`. Throws when that is no object, or has
    /// anything but an array under "music_list".
    void SetDetails(Parser detail);
};

}  // namespace Zentile::Festival
