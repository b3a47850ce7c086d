#pragma once

#include <filesystem>

#include "engine/app/Configuration.h"
#include "engine/stream/Subject.h"
#include "engine/time/Clock.h"

namespace Engine {

struct ApplicationSettings {
    std::string version;
    std::filesystem::path resourceFolder;
    /// The persistent and the private folder are made inside it.
    std::filesystem::path dataFolder;
    Configuration configuration;
};

/// The running game: it owns every scene and service, and runs the frame. There is one at a time.
class Application {
public:
    /// The clock must outlive it.
    Application(ApplicationSettings settings, const Clock& clock);
    Application(const Application&) = delete;
    /// Raises the quit event, then ends the scenes, the tasks of the process and the services, in this order.
    ~Application();

    /// Throws `InvalidOperationError` when there is none.
    static Application& Current();

    /// One frame, at the time that the clock shows.
    void RunFrame();

    const std::string& Version() const { return _settings.version; }
    /// For downloads, caches and saved records.
    std::filesystem::path PersistentFolder() const { return _settings.dataFolder / "files"; }
    /// For the account; only its owner may enter it.
    std::filesystem::path PrivateFolder() const { return _settings.dataFolder / "private"; }

    /// Asks the loop to end after this frame.
    void Quit() { _isQuitting = true; }
    bool IsQuitting() const { return _isQuitting; }

    /// Handlers run in the order in which they subscribed. True is focus gained, and paused.
    Stream<bool> OnFocus() const { return _onFocus.AsStream(); }
    Stream<bool> OnPause() const { return _onPause.AsStream(); }
    Stream<> OnLowMemory() const { return _onLowMemory.AsStream(); }
    Stream<> OnQuit() const { return _onQuit.AsStream(); }

    /// Raised for the platform's events.
    void RaiseFocus(bool hasFocus) const { _onFocus.Emit(hasFocus); }
    void RaisePause(bool isPaused) const { _onPause.Emit(isPaused); }
    void RaiseLowMemory() const { _onLowMemory.Emit(); }

private:
    void MakeDataFolders() const;

    ApplicationSettings _settings;
    bool _isQuitting = false;
    Subject<bool> _onFocus;
    Subject<bool> _onPause;
    Subject<> _onLowMemory;
    Subject<> _onQuit;
};

}  // namespace Engine
