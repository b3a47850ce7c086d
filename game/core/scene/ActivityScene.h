#pragma once

#include <optional>
#include <string>

#include "core/model/Accessibility.h"
#include "core/model/MusicSelectStyle.h"
#include "engine/base/EnumNames.h"

namespace Zentile {

enum class ActivityScene {
    None = 0,
    Entry = 1,
    Tutorial = 2,
    Home = 3,
    Play = 4,
    MultiPlay = 5,
    Edit = 6,
    Lab = 7,
    Jukebox = 8,
    MusicSelect = 9,
    JukeboxGet = 10,
    Store = 11,
    Purchase = 12,
    MusicPlayer = 13,
    Setting = 14,
    Menu = 15,
    Event = 16,
    AlbumMusicSelect = 17,
    HomePlus = 18,
};

/// The names of the scene files, for `CommonAttribute::GetStringValue`. `Play` is "Game".
std::span<const Engine::EnumName<ActivityScene>> StringValuesOf(ActivityScene);

/// The bundle that holds the scene; none for `Entry`, which ships with the game.
std::optional<std::string> BundleNameOf(ActivityScene scene);

/// The two presentations of the menus.
enum class ActivityMode { Normal = 0, Plus = 1 };

inline std::span<const Engine::EnumName<ActivityMode>> NamesOf(ActivityMode) {
    using enum ActivityMode;
    static constexpr Engine::EnumName<ActivityMode> kNames[] = {{Normal, "Normal"}, {Plus, "Plus"}};
    return kNames;
}

namespace EnumExtend {

/// The selection scene of that style. Throws `OutOfRangeError` for a number that is no style.
ActivityScene ToActivity(MusicSelectStyle style);

}  // namespace EnumExtend

namespace PlayCapabilitySupport {

/// What a song must allow to be played in that mode.
PlayCapability ToPlayCapability(ActivityMode mode);

}  // namespace PlayCapabilitySupport
}  // namespace Zentile
