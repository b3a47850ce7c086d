#pragma once

#include <string>
#include <vector>

#include "core/scene/ActivityScene.h"
#include "engine/base/Box.h"

namespace Zentile::Shaker {

/// Something that a finger can reach and that answers to it.
struct Target {
    /// The scene and the path of its object. The rows of one list share a name.
    std::string name;
    /// What is to be seen of it, in screen pixels.
    Engine::Box area;
    /// A point of the area that nothing covers.
    Engine::Vector2 point;
    bool takesPress = false;
    bool takesDrag = false;
    bool takesText = false;
};

/// What the player has before them at one moment.
struct View {
    static View Now();

    /// Whether nothing holds the scene's lock, and no popup is open.
    bool IsFree() const { return !isLocked && popup.empty(); }
    /// The scene, its popup and its lock in words: "Store, locked, under Overlays/Error".
    std::string Situation() const;

    ActivityScene scene{};
    /// The path of the popup that has the focus; empty when none has.
    std::string popup;
    bool isLocked = false;
    /// The targets from front to back, without the controls that are not interactable.
    std::vector<Target> targets;
};

}  // namespace Zentile::Shaker
