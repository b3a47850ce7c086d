// The only file that knows SDL. A port to another system starts, and should end, here.

#include <SDL.h>
#include <SDL_syswm.h>

#ifdef SDL_VIDEO_DRIVER_X11_XINPUT2
#include <X11/extensions/XInput2.h>
#endif

#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
#endif

#include <algorithm>
#include <chrono>
#include <cmath>
#include <map>
#include <thread>
#include <utility>

#include "engine/base/Log.h"
#include "engine/base/Owned.h"
#include "engine/platform/ForeignClock.h"
#include "engine/platform/Platform.h"
#include "engine/platform/Renderer.h"
#include "engine/time/Clock.h"

namespace Engine {
namespace {

constexpr double kPumpSeconds = 0.001;
/// A clock advanced in many steps falls short of their sum by less than this.
constexpr double kClockRounding = 1e-7;
constexpr int kUsualRefreshRate = 60;
/// The share of the desktop's height and width that the window may take; the rest is left for its frame.
constexpr float kDesktopShare = 0.92f;
constexpr int kSmallestWindow = 240;

Failure LastFailure(std::string_view what) {
    return {fmt::format("{}: {}", what, SDL_GetError())};
}

template <class T>
T* Required(T* made, std::string_view what) {
    if (!made) throw Error(LastFailure(what).message);
    return made;
}

/// Graphics drivers keep some memory from their start and are unloaded without freeing it. The leak checker
/// overlooks what is allocated while one of these exists.
#if __has_feature(address_sanitizer)
using DriverStart = __lsan::ScopedDisabler;
#else
struct DriverStart {};
#endif

/// Keeps one of SDL's parts started.
class Subsystem {
public:
    explicit Subsystem(Uint32 flag) : _flag(SDL_InitSubSystem(flag) == 0 ? flag : 0) {}
    Subsystem(const Subsystem&) = delete;
    ~Subsystem() { SDL_QuitSubSystem(_flag); }

    explicit operator bool() const { return _flag != 0; }

private:
    Uint32 _flag;
};

// Drawing

class SdlTexture final : public Texture {
public:
    SdlTexture(const std::shared_ptr<SDL_Renderer>& renderer, int access, int width, int height)
        : _renderer(renderer),
          _texture(Required(SDL_CreateTexture(renderer.get(), SDL_PIXELFORMAT_RGBA32, access, width, height),
                            "No texture")),
          _width(width),
          _height(height) {
        SDL_SetTextureScaleMode(_texture, SDL_ScaleModeLinear);
        _wantsStraightAlpha = SDL_SetTextureBlendMode(_texture, PremultipliedBlending()) != 0;
        if (_wantsStraightAlpha) SDL_SetTextureBlendMode(_texture, SDL_BLENDMODE_BLEND);
    }
    ~SdlTexture() override {
        if (Handle()) SDL_DestroyTexture(_texture);
    }

    void Write(int column, int row, const Bitmap& premultiplied) override {
        if (!Handle()) return;
        const SDL_Rect area{column, row, premultiplied.width, premultiplied.height};
        std::vector<Pixel> straight;
        if (_wantsStraightAlpha)
            std::ranges::transform(premultiplied.pixels, std::back_inserter(straight), Straight);
        const auto& pixels = _wantsStraightAlpha ? straight : premultiplied.pixels;
        SDL_UpdateTexture(_texture, &area, pixels.data(), area.w * sizeof(Pixel));
    }

    /// A renderer takes its textures with it.
    SDL_Texture* Handle() const { return _renderer.expired() ? nullptr : _texture; }
    SDL_Point Size() const { return {_width, _height}; }

    static SDL_BlendMode PremultipliedBlending() {
        return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                          SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                          SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    }

private:
    std::weak_ptr<SDL_Renderer> _renderer;
    SDL_Texture* _texture;
    int _width;
    int _height;
    bool _wantsStraightAlpha = false;
};

class SdlRenderer final : public Renderer {
public:
    explicit SdlRenderer(SDL_Window* window) : _renderer(Open(window), SDL_DestroyRenderer) {
        // The software fall-back cannot blend premultiplied colours.
        _isSoftware = SDL_SetRenderDrawBlendMode(Handle(), SdlTexture::PremultipliedBlending()) != 0;
        if (_isSoftware) SDL_SetRenderDrawBlendMode(Handle(), SDL_BLENDMODE_BLEND);
        // A driver finishes starting at its first draw.
        SDL_RenderFillRect(Handle(), nullptr);
        SDL_RenderFlush(Handle());
    }

    /// From now on "the screen" is a texture of this size.
    void KeepScreenInMemory(Vector2 size) {
        _screenInMemory = MakeTarget(static_cast<int>(size.x), static_cast<int>(size.y));
        SetTarget(_target);
    }

    SDL_Point TargetSize() const {
        if (const SdlTexture* target = ActualTarget()) return target->Size();
        SDL_Point size{};
        SDL_GetRendererOutputSize(Handle(), &size.x, &size.y);
        return size;
    }

    std::string Name() const override {
        SDL_RendererInfo info{};
        return SDL_GetRendererInfo(Handle(), &info) == 0 ? info.name : "";
    }

    std::unique_ptr<Texture> MakeTexture(int width, int height) override {
        return std::make_unique<SdlTexture>(_renderer, SDL_TEXTUREACCESS_STATIC, width, height);
    }

    std::unique_ptr<Texture> MakeTarget(int width, int height) override {
        return std::make_unique<SdlTexture>(_renderer, SDL_TEXTUREACCESS_TARGET, width, height);
    }

    Texture* SetTarget(Texture* target) override {
        Texture* former = std::exchange(_target, target);
        SDL_SetRenderTarget(Handle(), HandleOf(ActualTarget()));
        return former;
    }

    void Clear(Color color) override {
        const Pixel pixel = Premultiplied(color);
        SDL_SetRenderDrawColor(Handle(), pixel.r, pixel.g, pixel.b, pixel.a);
        SDL_RenderClear(Handle());
    }

    void Draw(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
              std::optional<Box> clip) override {
        const auto height = static_cast<float>(TargetSize().y);
        const SDL_Rect area = clip ? TopDown(*clip, height) : SDL_Rect{};
        if (clip && SDL_RectEmpty(&area)) return;
        SDL_RenderSetClipRect(Handle(), clip ? &area : nullptr);

        _vertices.clear();
        for (const Vertex& vertex : vertices) {
            const auto [position, color, uv] = _isSoftware ? ForSoftware(vertex) : vertex;
            _vertices.push_back(
                {{position.x, height - position.y}, {color.r, color.g, color.b, color.a}, {uv.x, uv.y}});
        }
        SDL_RenderGeometry(Handle(), HandleOf(texture), _vertices.data(), static_cast<int>(_vertices.size()),
                           indices.data(), static_cast<int>(indices.size()));
    }

    Bitmap ReadPixels() override {
        const SDL_Point size = TargetSize();
        Bitmap picture(size.x, size.y);
        if (SDL_RenderReadPixels(Handle(), nullptr, SDL_PIXELFORMAT_RGBA32, picture.pixels.data(),
                                 size.x * sizeof(Pixel)) != 0) {
            throw Error(LastFailure("The picture cannot be read").message);
        }
        return picture;
    }

    void Present() override {
        if (!_screenInMemory) SDL_RenderPresent(Handle());
    }

    static SDL_Rect TopDown(Box box, float height) {
        const auto whole = [](float value) {
            return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
        };
        const int left = whole(box.min.x);
        const int top = whole(height - box.max.y);
        return {left, top, whole(box.max.x) - left, whole(height - box.min.y) - top};
    }

private:
    static SDL_Renderer* Open(SDL_Window* window) {
        // No vertical sync: while a frame waited for it, nobody would be stamping touches.
        SDL_Renderer* renderer =
            SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE);
        return renderer ? renderer
                        : Required(SDL_CreateRenderer(window, -1, SDL_RENDERER_SOFTWARE), "No renderer");
    }

    /// The vertex on whole pixels, or it would leave seams between neighbours, and with straight alpha. Added
    /// light has no straight form; a veil of its colour comes nearest.
    static Vertex ForSoftware(Vertex vertex) {
        auto [position, color, uv] = vertex;
        color.a = std::max({color.r, color.g, color.b, color.a});
        return {{std::round(position.x), std::round(position.y)}, Straight(color), uv};
    }

    static SDL_Texture* HandleOf(const Texture* texture) {
        return texture ? static_cast<const SdlTexture*>(texture)->Handle() : nullptr;
    }

    SDL_Renderer* Handle() const { return _renderer.get(); }
    const SdlTexture* ActualTarget() const {
        return static_cast<const SdlTexture*>(_target ? _target : _screenInMemory.get());
    }

    std::shared_ptr<SDL_Renderer> _renderer;
    bool _isSoftware = false;
    std::unique_ptr<Texture> _screenInMemory;
    Texture* _target = nullptr;
    std::vector<SDL_Vertex> _vertices;
};

/// A window and what draws in it.
struct Display {
    Display(const std::string& title, SDL_Point size, Uint32 flags)
        : window(Required(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                           size.x, size.y, flags),
                          "No window")),
          renderer(window.get()) {}

    Owned<SDL_Window, SDL_DestroyWindow> window;
    SdlRenderer renderer;
};

// Sound

class SdlAudioDevice final : public AudioDevice {
public:
    explicit SdlAudioDevice(AudioDevicePull pull) : _pull(std::move(pull)) {}
    ~SdlAudioDevice() override {
        if (_id) SDL_CloseAudioDevice(_id);
    }

    bool Open(AudioDeviceFormat wanted) {
        const SDL_AudioSpec asked{.freq = wanted.sampleRate,
                                  .format = AUDIO_F32SYS,
                                  .channels = static_cast<Uint8>(wanted.channels),
                                  .samples = static_cast<Uint16>(wanted.blockFrames),
                                  .callback = Fill,
                                  .userdata = this};
        SDL_AudioSpec obtained{};
        _id = SDL_OpenAudioDevice(nullptr, 0, &asked, &obtained, SDL_AUDIO_ALLOW_SAMPLES_CHANGE);
        _format = {obtained.freq, obtained.channels, obtained.samples};
        return _id != 0;
    }

    AudioDeviceFormat Format() const override { return _format; }
    /// SDL tells nothing of the system's own buffers; a block is pulled while the one before it plays.
    double LatencySeconds() const override {
        return static_cast<double>(_format.blockFrames) / _format.sampleRate;
    }
    void SetRunning(bool running) override { SDL_PauseAudioDevice(_id, !running); }

private:
    static void Fill(void* device, Uint8* block, int byteCount) {
        static_cast<SdlAudioDevice*>(device)->_pull(
            {reinterpret_cast<float*>(block), byteCount / sizeof(float)});
    }

    AudioDevicePull _pull;
    SDL_AudioDeviceID _id = 0;
    AudioDeviceFormat _format;
};

// Input

using Translation = std::optional<PlatformEvent::Detail>;

std::optional<KeyEvent::Key> KeyOf(const SDL_Keysym& key) {
    using enum KeyEvent::Key;
    if (key.mod & (KMOD_CTRL | KMOD_GUI)) {
        switch (key.sym) {
            case SDLK_a: return SelectAll;
            case SDLK_c: return Copy;
            case SDLK_x: return Cut;
            case SDLK_v: return Paste;
        }
    }
    switch (key.sym) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK: return Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Enter;
        case SDLK_BACKSPACE: return Backspace;
        case SDLK_DELETE: return Delete;
        case SDLK_LEFT: return Left;
        case SDLK_RIGHT: return Right;
        case SDLK_UP: return Up;
        case SDLK_DOWN: return Down;
        case SDLK_HOME: return Home;
        case SDLK_END: return End;
        default: return std::nullopt;
    }
}

Translation GridKeyOf(const SDL_KeyboardEvent& event) {
    // clang-format off
    static constexpr SDL_Scancode kGrid[] = {
        SDL_SCANCODE_1, SDL_SCANCODE_2, SDL_SCANCODE_3, SDL_SCANCODE_4,
        SDL_SCANCODE_Q, SDL_SCANCODE_W, SDL_SCANCODE_E, SDL_SCANCODE_R,
        SDL_SCANCODE_A, SDL_SCANCODE_S, SDL_SCANCODE_D, SDL_SCANCODE_F,
        SDL_SCANCODE_Z, SDL_SCANCODE_X, SDL_SCANCODE_C, SDL_SCANCODE_V};
    // clang-format on
    const auto key = std::ranges::find(kGrid, event.keysym.scancode);
    if (key == std::end(kGrid) || event.repeat) return std::nullopt;
    const int index = static_cast<int>(key - kGrid);
    return GridKeyEvent{index / 4, index % 4, event.state == SDL_PRESSED};
}

/// Turns SDL's events into ours, whose positions are in pixels and count from the bottom.
class EventTranslator {
public:
    Vector2 screenSize;
    /// Mouse positions come in these units, which on a dense display are several pixels.
    Vector2 windowSize{1, 1};

    Translation Translate(const SDL_Event& event) {
        using enum FingerEvent::Phase;
        switch (event.type) {
            case SDL_FINGERDOWN: return Finger(Down, event.tfinger);
            case SDL_FINGERMOTION: return Finger(Move, event.tfinger);
            case SDL_FINGERUP: return Finger(Up, event.tfinger);
            case SDL_MOUSEBUTTONDOWN: return Button(Down, event.button);
            case SDL_MOUSEBUTTONUP: return Button(Up, event.button);
            case SDL_MOUSEMOTION: return Motion(event.motion);
            case SDL_MOUSEWHEEL: return WheelEvent{_mouse, {event.wheel.preciseX, event.wheel.preciseY}};
            case SDL_KEYDOWN: return Key(event.key);
            case SDL_KEYUP: return GridKeyOf(event.key);
            case SDL_TEXTINPUT: return Typed(event.text.text);
            case SDL_TEXTEDITING: return Composed(event.edit.text);
            case SDL_TEXTEDITING_EXT: return ComposedAtLength(event.editExt);
            case SDL_WINDOWEVENT: return Window(event.window);
            case SDL_APP_WILLENTERBACKGROUND: return LifeEvent::Hidden;
            case SDL_APP_DIDENTERFOREGROUND: return LifeEvent::Shown;
            case SDL_APP_LOWMEMORY: return LifeEvent::LowMemory;
            case SDL_APP_TERMINATING:
            case SDL_QUIT: return LifeEvent::Quit;
            case SDL_AUDIODEVICEADDED:
            case SDL_AUDIODEVICEREMOVED: return Audio(event.adevice);
            default: return std::nullopt;
        }
    }

    void ForgetComposition() { _composing = false; }

private:
    Vector2 OnScreen(float across, float down) const { return screenSize * Vector2{across, 1 - down}; }

    FingerEvent Mouse(FingerEvent::Phase phase, int x, int y) {
        _mouse = OnScreen((x + 0.5f) / windowSize.x, (y + 0.5f) / windowSize.y);
        return {phase, FingerEvent::kMouse, _mouse};
    }

    Translation Finger(FingerEvent::Phase phase, const SDL_TouchFingerEvent& event) const {
        // A laptop's touch pad reports fingers too, but not where on the screen they are.
        if (SDL_GetTouchDeviceType(event.touchId) != SDL_TOUCH_DEVICE_DIRECT) return std::nullopt;
        return FingerEvent{phase, event.fingerId, OnScreen(event.x, event.y)};
    }

    Translation Button(FingerEvent::Phase phase, const SDL_MouseButtonEvent& event) {
        if (event.button != SDL_BUTTON_LEFT) return std::nullopt;
        return Mouse(phase, event.x, event.y);
    }

    Translation Motion(const SDL_MouseMotionEvent& event) {
        const FingerEvent moved = Mouse(FingerEvent::Phase::Move, event.x, event.y);
        return event.state & SDL_BUTTON_LMASK ? Translation(moved) : std::nullopt;
    }

    /// While kana are unfinished the keys belong to the input method: Escape cancels them and no more.
    Translation Key(const SDL_KeyboardEvent& event) const {
        const auto key = KeyOf(event.keysym);
        if (!key) return GridKeyOf(event);
        if (_composing || (event.repeat && key == KeyEvent::Key::Back)) return std::nullopt;
        return KeyEvent{*key, (event.keysym.mod & KMOD_SHIFT) != 0};
    }

    TextEvent Typed(std::string text) {
        _composing = false;
        return {std::move(text)};
    }

    CompositionEvent Composed(std::string text) {
        _composing = !text.empty();
        return {std::move(text)};
    }

    CompositionEvent ComposedAtLength(const SDL_TextEditingExtEvent& event) {
        const Owned<char, SDL_free> text(event.text);
        return Composed(text ? text.get() : "");
    }

    Translation Window(const SDL_WindowEvent& event) const {
        switch (event.event) {
            case SDL_WINDOWEVENT_FOCUS_LOST: return LifeEvent::FocusLost;
            case SDL_WINDOWEVENT_FOCUS_GAINED: return LifeEvent::FocusGained;
            case SDL_WINDOWEVENT_MINIMIZED: return LifeEvent::Hidden;
            case SDL_WINDOWEVENT_MAXIMIZED:
            case SDL_WINDOWEVENT_RESTORED: return LifeEvent::Shown;
            case SDL_WINDOWEVENT_EXPOSED: return LifeEvent::Uncovered;
            case SDL_WINDOWEVENT_SIZE_CHANGED: return ResizeEvent{screenSize};
            default: return std::nullopt;
        }
    }

    /// A removed device is named by its id when it was open, else by 0.
    static Translation Audio(const SDL_AudioDeviceEvent& event) {
        if (event.iscapture) return std::nullopt;
        if (event.type == SDL_AUDIODEVICEADDED) return AudioDeviceEvent::Added;
        return event.which != 0 ? AudioDeviceEvent::Lost : AudioDeviceEvent::Removed;
    }

    Vector2 _mouse;
    bool _composing = false;
};

// Stamps

/// The window system's own time of a key, the mouse or a finger, in milliseconds. Only X11 lets SDL tell it.
std::optional<Uint32> TimeOf([[maybe_unused]] const SDL_SysWMmsg& message) {
#ifdef SDL_VIDEO_DRIVER_X11_XINPUT2
    if (message.subsystem != SDL_SYSWM_X11) return std::nullopt;
    switch (const XEvent& event = message.msg.x11.event; event.type) {
        case KeyPress:
        case KeyRelease: return event.xkey.time;
        case ButtonPress:
        case ButtonRelease: return event.xbutton.time;
        case MotionNotify: return event.xmotion.time;
        // The touch extension is the only one whose events SDL asks for.
        case GenericEvent:
            if (event.xcookie.data) return static_cast<const XIEvent*>(event.xcookie.data)->time;
    }
#endif
    return std::nullopt;
}

/// An event that holds nothing but such a time, as its timestamp. It stands before the key and mouse events
/// that it dates, and behind those of fingers.
constexpr Uint32 kTimeMark = SDL_USEREVENT;

/// Puts time marks in the place of the window system's messages, whose data does not outlive this call.
int MarkTimes(void*, SDL_Event* event) {
    if (event->type != SDL_SYSWMEVENT) return true;
    const auto time = TimeOf(*event->syswm.msg);
    if (time) event->user = {.type = kTimeMark, .timestamp = *time};
    return time.has_value();
}

bool FollowsItsMark(const SDL_Event& event) {
    return event.type == SDL_KEYDOWN || event.type == SDL_KEYUP ||
           (event.type >= SDL_MOUSEMOTION && event.type <= SDL_MOUSEWHEEL);
}

// The platforms

/// What is the same with a window and without: the queue of events, and sound.
class SdlPlatform : public Platform {
public:
    SdlPlatform(const Clock& clock, Vector2 screenSize) : _clock(clock) {
        _translator.screenSize = screenSize;
    }

    Vector2 ScreenSize() const override { return _translator.screenSize; }

    std::vector<PlatformEvent> TakeEvents() override {
        Pump();
        _lastTaken = _clock.RealSeconds();
        const auto due = _injected.upper_bound(_lastTaken + kClockRounding);
        for (auto entry = _injected.begin(); entry != due; ++entry)
            _events.push_back(std::move(entry->second));
        _injected.erase(_injected.begin(), due);
        return std::exchange(_events, {});
    }

    void Inject(PlatformEvent event) override { _injected.emplace(event.time, std::move(event)); }

    Result<std::unique_ptr<AudioDevice>> OpenAudio(AudioDeviceFormat wanted, AudioDevicePull pull) override {
        if (!_audio || !*_audio) {
            if (!_audio.emplace(SDL_INIT_AUDIO)) return LastFailure("No sound system");
            // The devices that were there all along are announced as if just plugged in.
            SDL_FlushEvent(SDL_AUDIODEVICEADDED);
        }
        auto device = std::make_unique<SdlAudioDevice>(std::move(pull));
        if (!device->Open(wanted)) return LastFailure("No sound output");
        return std::unique_ptr<AudioDevice>(std::move(device));
    }

protected:
    virtual void OnResized() {}

    void Pump() {
        if (!SDL_WasInit(SDL_INIT_EVENTS)) return;
        std::optional<double> mark;
        for (SDL_Event event; SDL_PollEvent(&event);) {
            if (event.type == kTimeMark)
                mark =
                    Stamp(_windowSystemClock.ToOurs(event.common.timestamp / 1000.0, _clock.RealSeconds()));
            if (event.type == SDL_WINDOWEVENT && event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED)
                OnResized();
            if (auto detail = _translator.Translate(event)) {
                const double time = mark && FollowsItsMark(event) ? *mark : Stamp(QueuedAt(event));
                _events.push_back({time, std::move(*detail)});
            }
        }
    }

    const Clock& _clock;
    EventTranslator _translator;

private:
    /// Where another thread queues the events, as on phones, they may have lain there while a frame was being
    /// made. SDL counts whole milliseconds, so an age of one proves no wait at all.
    double QueuedAt(const SDL_Event& event) const {
        const Uint32 age = SDL_GetTicks() - event.common.timestamp;
        return _clock.RealSeconds() - (age > 1 ? age / 1000.0 : 0);
    }

    /// Keeps the stamps in order. Each is the latest time at which its event can have happened, so what is
    /// learnt of one holds for all before it; but none goes back behind those that were handed out.
    double Stamp(double time) {
        time = std::max(time, _lastTaken);
        for (PlatformEvent& earlier : _events) earlier.time = std::min(earlier.time, time);
        return time;
    }

    std::optional<Subsystem> _audio;
    std::vector<PlatformEvent> _events;
    /// The injected events that have not arrived yet, by their stamps.
    std::multimap<double, PlatformEvent> _injected;
    double _lastTaken = 0;
    ForeignClock _windowSystemClock;
};

class WindowPlatform final : public SdlPlatform {
public:
    WindowPlatform(const Clock& clock, const PlatformSettings& settings)
        : SdlPlatform(clock, settings.size),
          _display(settings.title, FitDesktop(settings.size),
                   SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI) {
        SDL_SetWindowMinimumSize(Window(), kSmallestWindow, kSmallestWindow);
        if (settings.opensAside) MoveAside();
        SDL_StopTextInput();
        OnResized();
        SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
    }

    bool HasWindow() const override { return true; }
    Renderer& GetRenderer() override { return _display.renderer; }

    double RefreshPeriod() const override {
        SDL_DisplayMode mode{};
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(Window()), &mode);
        return 1.0 / (mode.refresh_rate > 0 ? mode.refresh_rate : kUsualRefreshRate);
    }

    void WaitUntil(double realSeconds) override {
        for (Pump(); _clock.RealSeconds() < realSeconds; Pump()) {
            const double nap = std::min(kPumpSeconds, realSeconds - _clock.RealSeconds());
            std::this_thread::sleep_for(std::chrono::duration<double>(nap));
        }
    }

    void StartTextInput(Box field) override {
        const float unitsPerPixel = _translator.windowSize.y / ScreenSize().y;
        const SDL_Rect area = SdlRenderer::TopDown({field.min * unitsPerPixel, field.max * unitsPerPixel},
                                                   _translator.windowSize.y);
        SDL_SetTextInputRect(&area);
        SDL_StartTextInput();
    }

    void StopTextInput() override {
        SDL_StopTextInput();
        _translator.ForgetComposition();
    }

    std::string Clipboard() const override {
        const Owned<char, SDL_free> text(SDL_GetClipboardText());
        return text ? text.get() : "";
    }

    void SetClipboard(std::string_view text) override { SDL_SetClipboardText(std::string(text).c_str()); }
    void SetNeverSleep(bool neverSleep) override {
        neverSleep ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }

    Result<> OpenUrl(std::string_view url) override {
        if (SDL_OpenURL(std::string(url).c_str()) != 0) return LastFailure("The address cannot be opened");
        return {};
    }

private:
    static SDL_Point FitDesktop(Vector2 size) {
        float scale = 1;
        if (SDL_Rect desktop{}; SDL_GetDisplayUsableBounds(0, &desktop) == 0) {
            scale = std::min({scale, kDesktopShare * desktop.w / size.x, kDesktopShare * desktop.h / size.y});
        }
        return {static_cast<int>(size.x * scale), static_cast<int>(size.y * scale)};
    }

    SDL_Window* Window() const { return _display.window.get(); }

    /// Moves the window to the right by its own width, as far as the desktop has room.
    void MoveAside() const {
        SDL_Rect desktop{}, window{};
        if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return;
        SDL_GetWindowSize(Window(), &window.w, &window.h);
        const int left = std::min((desktop.w + window.w) / 2, desktop.w - window.w);
        SDL_SetWindowPosition(Window(), desktop.x + left, SDL_WINDOWPOS_CENTERED);
    }

    void OnResized() override {
        const auto toVector = [](SDL_Point size) { return Vector2{float(size.x), float(size.y)}; };
        SDL_Point units{};
        SDL_GetWindowSize(Window(), &units.x, &units.y);
        _translator.windowSize = toVector(units);
        _translator.screenSize = toVector(_display.renderer.TargetSize());
    }

    Subsystem _video{SDL_INIT_VIDEO};
    Display _display;
};

class OffScreenPlatform final : public SdlPlatform {
public:
    OffScreenPlatform(const Clock& clock, Vector2 size) : SdlPlatform(clock, size) {
        // Nobody may be there to take the quit event that SDL would make of an interrupt.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    }

    bool HasWindow() const override { return false; }
    double RefreshPeriod() const override { return 1.0 / kUsualRefreshRate; }
    void WaitUntil(double) override {}

    Renderer& GetRenderer() override {
        if (!_display) OpenDisplay();
        return _display->renderer;
    }

    void Inject(PlatformEvent event) override {
        if (const auto* resize = event.As<ResizeEvent>()) {
            _translator.screenSize = resize->screenSize;
            if (_display) _display->renderer.KeepScreenInMemory(ScreenSize());
        }
        SdlPlatform::Inject(std::move(event));
    }

    void StartTextInput(Box) override {}
    void StopTextInput() override {}
    std::string Clipboard() const override { return _clipboard; }
    void SetClipboard(std::string_view text) override { _clipboard = text; }
    void SetNeverSleep(bool) override {}

    Result<> OpenUrl(std::string_view url) override {
        Log::Info("No screen to open {} on", url);
        return {};
    }

private:
    void OpenDisplay() {
        [[maybe_unused]] const DriverStart start;
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        if (!_video.emplace(SDL_INIT_VIDEO)) throw Error(LastFailure("No off-screen drawing").message);
        _display.emplace("", SDL_Point{1, 1}, SDL_WINDOW_HIDDEN);
        _display->renderer.KeepScreenInMemory(ScreenSize());
        // That window only carries the renderer; what happens to it is nobody's business.
        SDL_EventState(SDL_WINDOWEVENT, SDL_IGNORE);
    }

    std::optional<Subsystem> _video;
    std::optional<Display> _display;
    std::string _clipboard;
};

bool IsRealDisplay(std::string_view driver) {
    return driver != "offscreen" && driver != "dummy" && driver != "evdev";
}

/// The video drivers to try, separated by commas. Wayland's library prints an error when it is tried where
/// there is no session.
std::string DriversWorthTrying() {
    const bool hasSession = SDL_getenv("XDG_RUNTIME_DIR") || SDL_getenv("WAYLAND_DISPLAY");
    std::string names;
    for (int i = 0; i < SDL_GetNumVideoDrivers(); ++i) {
        const std::string name = SDL_GetVideoDriver(i);
        if (IsRealDisplay(name) && (hasSession || name != "wayland")) names += name + ',';
    }
    return names;
}

void SetWindowHints() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, DriversWorthTrying().c_str());
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    // It is the compositor that keeps our unsynchronised frames from tearing.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
}

}  // namespace

std::unique_ptr<Platform> OpenPlatform(const Clock& clock, const PlatformSettings& settings) {
    if (settings.screen == PlatformSettings::Screen::Automatic) {
        [[maybe_unused]] const DriverStart start;
        SetWindowHints();
        if (const Subsystem video(SDL_INIT_VIDEO); video && IsRealDisplay(SDL_GetCurrentVideoDriver())) {
            // The filter is set before there is a window, as setting it empties the queue.
            SDL_SetEventFilter(MarkTimes, nullptr);
            return std::make_unique<WindowPlatform>(clock, settings);
        }
    }
    return std::make_unique<OffScreenPlatform>(clock, settings.size);
}

}  // namespace Engine
