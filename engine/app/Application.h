#pragma once

#include <filesystem>

#include "engine/platform/Platform.h"
#include "engine/setup/Configuration.h"
#include "engine/stream/Subject.h"
#include "engine/time/Clock.h"

namespace Engine {

/// When the game counts as being in the background, where it stands still.
enum class Background {
    /// The game stands still as soon as it loses the focus, as on a phone.
    WhenUnfocused,
    /// The game goes on beside other windows, and stands still only while its own is hidden.
    WhenHidden,
};

struct ApplicationSettings {
    std::string version;
    std::filesystem::path resourceFolder;
    /// The folder inside which the persistent and the private folder are made.
    std::filesystem::path dataFolder;
    Configuration configuration;
    PlatformSettings platform;
    Background background = Background::WhenUnfocused;
};

/// The running game: it owns every scene and service, and runs the frame. There is one at a time.
class Application {
public:
    /// The clock must outlive it.
    Application(ApplicationSettings settings, const Clock& clock);
    Application(const Application&) = delete;
    /// Raises the quit event, then ends the scenes, the tasks of the process and the services, in this order.
    ~Application();

    /// The running application. Throws `InvalidOperationError` when there is none.
    static Application& Current();

    /// Runs frames at the pace of the display until it is asked to quit. It needs a window.
    void Run();
    /// Runs one frame, at the time that the clock shows. In the background it only listens for the way back.
    void RunFrame();

    /// The fingers, keys and text that arrived since the frame before, in order and with their own times.
    std::span<const PlatformEvent> InputEvents() const { return _inputEvents; }

    const std::string& Version() const { return _settings.version; }
    /// The folder for downloads, caches and saved records.
    std::filesystem::path PersistentFolder() const { return _settings.dataFolder / "files"; }
    /// The folder for the account; only its owner may enter it.
    std::filesystem::path PrivateFolder() const { return _settings.dataFolder / "private"; }

    /// Asks the loop to end after this frame. It then raises the loss of focus and the pause while the scenes
    /// still live, as closing the window does.
    void Quit() { _isQuitting = true; }
    bool IsQuitting() const { return _isQuitting; }
    /// Emits when the player closes the window, which quits unless a handler calls `StayOpen`.
    Stream<> OnClose() const { return _onClose.AsStream(); }
    /// Keeps the game open, and asks the desktop to show its window, which may be out of sight.
    void StayOpen();

    /// Whether the window has the focus and can be seen: for whoever comes too late to hear `OnFocus`.
    bool HasFocus() const { return _hasFocus; }

    /// The events of the application's life. Handlers run in the order in which they subscribed. `OnFocus`
    /// gives true when the focus is gained, and `OnPause` when the game is paused. After a sleep of the
    /// machine a window that has the focus loses and regains it.
    Stream<bool> OnFocus() const { return _onFocus.AsStream(); }
    Stream<bool> OnPause() const { return _onPause.AsStream(); }
    Stream<> OnLowMemory() const { return _onLowMemory.AsStream(); }
    Stream<> OnQuit() const { return _onQuit.AsStream(); }

    /// These only tell the handlers; to act as the device does, inject a `LifeEvent` into the `Platform`.
    void RaiseFocus(bool hasFocus) const { _onFocus.Emit(hasFocus); }
    void RaisePause(bool isPaused) const { _onPause.Emit(isPaused); }
    void RaiseLowMemory() const { _onLowMemory.Emit(); }

private:
    void PrepareDataFolders() const;
    void TakePlatformEvents();
    void TakeLifeEvent(LifeEvent event, double time);
    bool HasSlept();
    void Handle(AudioDeviceEvent event);
    void Handle(LifeEvent event);
    void FollowWindow();
    void RepaintIfFrozen() const;
    void MakePicture();

    ApplicationSettings _settings;
    bool _isQuitting = false;
    bool _windowHasFocus = true;
    bool _isWindowHidden = false;
    /// The focus and the pause as the handlers were last told them.
    bool _hasFocus = true;
    bool _isPaused = false;
    /// How long the machine had slept when this was last looked at.
    double _sleptSeconds;
    std::vector<PlatformEvent> _inputEvents;
    Subject<bool> _onFocus;
    Subject<bool> _onPause;
    Subject<> _onLowMemory;
    Subject<> _onClose;
    Subject<> _onQuit;
};

}  // namespace Engine
