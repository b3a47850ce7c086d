/*
 * Maps scenes to their file and bundle names, and song-selection styles and menu modes to a scene
 * or a play capability. Bundle names are built from the table of file names, so a change to a file
 * name there changes the bundle that is asked for.
 */
#include "core/scene/ActivityScene.h"

#include "core/util/CommonAttribute.h"
#include "engine/base/Errors.h"
#include "engine/base/Strings.h"

namespace Zentile {

std::span<const Engine::EnumName<ActivityScene>> StringValuesOf(ActivityScene) {
    using enum ActivityScene;
    // `None` has no row, so it has no name and, through that, no bundle.
    static constexpr Engine::EnumName<ActivityScene> kSceneNames[] = {
        {Entry, "Entry"},
        {Tutorial, "Tutorial"},
        {Home, "Home"},
        {Play, "Game"},
        {MultiPlay, "GameMulti"},
        {Edit, "Edit"},
        {Lab, "Lab"},
        {Jukebox, "Jukebox"},
        {MusicSelect, "MusicSelect"},
        {JukeboxGet, "JukeboxGet"},
        {Store, "Store"},
        {Purchase, "Purchase"},
        {MusicPlayer, "MusicPlayer"},
        {Setting, "Setting"},
        {Menu, "Menu"},
        {Event, "Event"},
        {AlbumMusicSelect, "AlbumMusicSelect"},
        {HomePlus, "HomePlus"},
    };
    return kSceneNames;
}

std::optional<std::string> BundleNameOf(ActivityScene scene) {
    const auto name = CommonAttribute::GetStringValue(scene);
    if (!name || scene == ActivityScene::Entry) return std::nullopt;
    // The file name counts, not the enumerator: `Play` is "Game" and gives "scene_game".
    return "scene_" + Engine::ToLower(*name);
}

ActivityScene EnumExtend::ToActivity(MusicSelectStyle style) {
    switch (style) {
        case MusicSelectStyle::CasualSelect: return ActivityScene::AlbumMusicSelect;
        case MusicSelectStyle::ListSelect: return ActivityScene::MusicSelect;
    }
    throw Engine::OutOfRangeError("no such style of song selection");
}

PlayCapability PlayCapabilitySupport::ToPlayCapability(ActivityMode mode) {
    switch (mode) {
        case ActivityMode::Normal: return PlayCapability::Arcade;
        case ActivityMode::Plus: return PlayCapability::Unlimited;
    }
    // A number that is no mode gives `None` here, where `ToActivity` throws.
    return PlayCapability::None;
}

}  // namespace Zentile
