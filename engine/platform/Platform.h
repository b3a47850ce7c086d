#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Box.h"
#include "engine/base/Result.h"
#include "engine/platform/AudioDevice.h"
#include "engine/platform/PlatformEvent.h"

namespace Engine {

class Clock;
class Renderer;

/// The one door to the device: screen, input and sound output. Main thread only.
class Platform {
public:
    virtual ~Platform() = default;

    /// False when the screen exists in memory only.
    virtual bool HasWindow() const = 0;
    /// The screen's width and height in pixels.
    virtual Vector2 ScreenSize() const = 0;
    /// Seconds between two pictures of the display.
    virtual double RefreshPeriod() const = 0;
    /// Without a window the renderer is made at the first call, so that runs which draw nothing pay nothing.
    virtual Renderer& GetRenderer() = 0;

    /// Lets time pass until the clock reads `realSeconds`, stamping each event within about a millisecond of
    /// its arrival, or at the end while the window is minimised. Without a window nothing can arrive, and it
    /// returns at once.
    virtual void WaitUntil(double realSeconds) = 0;
    /// Everything that has arrived since the last call, in order of arrival.
    virtual std::vector<PlatformEvent> TakeEvents() = 0;
    /// Adds an event as if the device had sent it; one stamped in the future arrives then. Without a window,
    /// a `ResizeEvent` resizes the screen at once.
    virtual void Inject(PlatformEvent event) = 0;

    /// Shows the keyboard and lets text events through. `field`, in screen pixels, places the candidate list.
    /// Called again before the stop, it only tells the field's new place.
    virtual void StartTextInput(Box field) = 0;
    /// Kana that are unfinished then do not arrive as text later.
    virtual void StopTextInput() = 0;
    virtual std::string Clipboard() const = 0;
    virtual void SetClipboard(std::string_view text) = 0;

    virtual void SetNeverSleep(bool neverSleep) = 0;

    /// Asks the desktop to show the window, and to point at it until it has the focus. Returns at once.
    virtual void CallForAttention() = 0;

    /// Opens the default output; it fails where there is none. The device must go before the next is opened,
    /// and before the platform does. After an interruption another thread may call this one function, though
    /// never two at once.
    virtual Result<std::unique_ptr<AudioDevice>> OpenAudio(AudioDeviceFormat wanted,
                                                           AudioDevicePull pull) = 0;
};

struct PlatformSettings {
    enum class Screen {
        /// A window where there is a display, else off-screen.
        Automatic,
        OffScreen,
    };

    Screen screen = Screen::Automatic;
    std::string title;
    /// The off-screen size in pixels. A window has this shape, as large as fits the desktop.
    Vector2 size{1080, 1920};
    /// Whether the window opens to the right of the desktop's middle, so that it hides no game that is there.
    bool opensAside = false;
};

/// Whether there is a display, on which `OpenPlatform` opens a window. Ask only while no platform is open.
bool HasDisplay();

/// The platform of this device. `clock` stamps its events and must outlive it.
std::unique_ptr<Platform> OpenPlatform(const Clock& clock, const PlatformSettings& settings);

}  // namespace Engine
