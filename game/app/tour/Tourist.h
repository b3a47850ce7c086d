#pragma once

#include <filesystem>
#include <functional>

#include "core/scene/ActivityScene.h"
#include "engine/input/Hand.h"
#include "engine/object/Scenes.h"

namespace Zentile::Tour {

/// The player of the tour: it touches, waits for what should follow, and takes pictures. Each wait fails when
/// its patience ends.
class Tourist {
public:
    /// Removes the pictures of an earlier tour. Without a folder the tourist takes no pictures.
    explicit Tourist(std::filesystem::path pictureFolder);

    /// Makes the gestures, and gives any popup the time to open or close.
    Engine::Task<> Do(Engine::Hand hand) const;
    Engine::Task<> Tap(Engine::Spot spot) const;
    /// Waits for a label that reads just so, and taps it.
    Engine::Task<> TapLabel(std::string text) const;
    /// Taps, and waits until that scene has been entered.
    Engine::Task<> TapInto(Engine::Spot spot, ActivityScene scene) const;
    /// Waits for the condition. `expectation` completes the failure's sentence "the tour expected ...".
    Engine::Task<> Until(std::function<bool()> condition, std::string expectation) const;
    /// Waits until no request and no worker has been busy for as long as a popup takes to open or close. So a
    /// slow machine or service delays the tour, but does not make it tap too early.
    Engine::Task<> Settle() const;

    /// Waits until neither the shutter nor the loading popup of the scene's "Overlays" is in the way.
    Engine::Task<> UntilNothingLoads() const;

    /// Saves the screen as "<number>-<stop>.png", numbered in the order of the tour.
    void Shoot(std::string_view stop);

private:
    std::filesystem::path _pictureFolder;
    int _picturesTaken = 0;
};

/// Fails the tour unless `holds` is true. `expectation` completes the sentence "the tour expected ...".
void Expect(bool holds, std::string_view expectation);

/// The name of the scene's member of `ActivityScene`.
std::string_view SceneName(ActivityScene scene);
/// Whether the game has finished entering that scene.
bool IsIn(ActivityScene scene);
/// Whether the popup at that path of the present scene has finished opening, and is not closing yet.
bool IsOpen(std::string_view popup);

/// The name of the popup that has the focus of the present scene's "Overlays"; empty when none has.
std::string Focused();
/// The frontmost label of the present scene that reads exactly `text` and is not hidden; null when there is
/// no such label.
Engine::Ref<Engine::Object> Labelled(std::string_view text);

/// The component on the object at that path of the present scene.
template <class T>
Engine::Ref<T> At(std::string_view path) {
    return Engine::Scenes::FindObject(path)->Get<T>();
}

}  // namespace Zentile::Tour
