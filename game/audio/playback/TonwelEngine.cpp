/*
 * Starts and ends the native audio library and ties it to the application. Initialize chooses a
 * configuration, starts the library with it, then registers the library's callbacks and subscribes
 * to quitting, focus and two points of the frame. Interruptions and regained focus start the
 * library again with the same configuration. Route changes go through a locked queue, which the
 * frame loop empties and hands to subscribers.
 */
#include "audio/playback/TonwelEngine.h"

#include <atomic>
#include <mutex>

#include "audio/playback/DeviceConfigureTable.h"
#include "engine/app/Application.h"
#include "engine/content/Resources.h"
#include "engine/lifetime/Services.h"
#include "engine/stream/FramePoint.h"
#include "tonwel/TonwelPlugin.h"

using namespace Engine;

namespace Tonwel {
namespace {

// Only the sampling rate departs from the structure's own defaults; two channels and shared mode
// stay.
constexpr DeviceConfigure kDefaultConfigure{.SamplingRate = 48'000};

/// The engine's state exists before the library is given its callbacks, and its configuration no longer
/// changes then.
struct EngineState {
    std::optional<DeviceConfigure> currentConfigure;
    // Written on a change of focus and read in the library's interruption callback, hence atomic.
    std::atomic<bool> isLostFocused = false;
    // The sink sits behind a shared pointer because a std::function cannot itself be held in
    // std::atomic. A reader gets the old sink or the new one whole, even during SetLogger.
    std::atomic<std::shared_ptr<Log::Sink>> logger = std::make_shared<Log::Sink>(Log::Write);

    std::mutex audioRouteChangeEventMutex;
    std::vector<std::int32_t> routeChangeEventQueue;

    Subject<> updateTime;
    Subject<bool> onChangeAudioDevice;
};

EngineState& State() {
    return Services::State<EngineState>();
}

void Report(std::string_view message, Log::Level level = Log::Level::Info) {
    // Works on its own copy, so a logger replaced meanwhile stays valid for this call. An empty
    // sink turns reporting off.
    if (const Log::Sink logger = TonwelEngine::Logger()) logger(level, message);
}

// The default serves both when the table asset is absent and when the table has nothing for this
// system. The result is a copy and does not depend on the table staying loaded.
DeviceConfigure ChooseConfigure() {
    const auto table = Resources::Get<DeviceConfigureTable>("TonwelConfigure");
    const DeviceConfigure* configure = table ? table->CurrentConfigure() : nullptr;
    return configure ? *configure : kDefaultConfigure;
}

void OnFocus(bool hasFocus) {
    // The flag is cleared before the reset, so an interruption that follows is handled at once
    // again.
    State().isLostFocused = !hasFocus;
    if (hasFocus) TonwelEngine::Reset(false);
}

std::vector<std::int32_t> TakeRouteChanges() {
    const std::scoped_lock lock(State().audioRouteChangeEventMutex);
    // The queue is emptied under the lock but delivered after it is released. A subscriber may
    // then take its time or cause another route change without blocking OnChangeRoute.
    return std::exchange(State().routeChangeEventQueue, {});
}

void DeliverRouteChanges() {
    // Only status 1 is passed on as true: a queue of 1, 0 emits true, then false, in the order of
    // arrival.
    for (const std::int32_t status : TakeRouteChanges()) State().onChangeAudioDevice.Emit(status == 1);
}

}  // namespace

void TonwelEngine::Initialize() {
    Report("[TonwelEngine] Initialize Tonwel Engine");
    // Must precede the reset, which reads the stored configuration, and the callbacks, which may
    // read it from then on without a lock.
    State().currentConfigure = ChooseConfigure();
    Reset(true);
    SetTonwelInterruptedCallback(OnInterrupted);
    SetTonwelChangedAudioDeviceCallback(OnChangeRoute);

    Application::Current().OnQuit().Subscribe(Process(), Clear);
    Application::Current().OnFocus().Subscribe(Process(), OnFocus);
    At(FramePoint::AfterTime).Subscribe(Process(), [] { State().updateTime.Emit(); });
    At(FramePoint::AfterUpdate).Subscribe(Process(), DeliverRouteChanges);
}

void TonwelEngine::Clear() {
    Report("[TonwelEngine] Finalize Tonwel Engine");
    FinalizeTonwel();
}

// The result is -1 only when there is no configuration. A failure of the library still gives 0 and
// shows in the log, with its status in hexadecimal.
int TonwelEngine::Reset(const DeviceConfigure* configure, bool forced) {
    if (!configure) return -1;
    const std::uint32_t status = InitializeTonwel(configure->SamplingRate, configure->DeviceChannelCount,
                                                  static_cast<std::int32_t>(configure->Mode), forced);
    if (status == kTonwelOk) {
        Report(fmt::format("[{0}] sampling rate: {1}, channel: {2}", "TonwelEngine", SamplingRate(),
                           ChannelCount()));
    } else {
        Report(fmt::format("[{0}] Failed to initialize with 0x{1:X}", "TonwelEngine", status),
               Log::Level::Error);
    }
    return 0;
}

int TonwelEngine::Reset(bool forced) {
    const auto& configure = State().currentConfigure;
    // Before Initialize the configuration is empty, so this passes null and gives -1 without
    // calling the library.
    return Reset(configure ? &*configure : nullptr, forced);
}

std::int64_t TonwelEngine::SamplingRate() {
    return GetTonwelSamplingRate();
}

std::int64_t TonwelEngine::ChannelCount() {
    return GetTonwelChannelCount();
}

AudioService TonwelEngine::Service() {
    return static_cast<AudioService>(GetTonwelService());
}

// The role comes from the chosen configuration, not from the device; before Initialize it is None.
OutputDeviceRole TonwelEngine::GetOutputChannelRole(int devceChannel) {
    const auto& configure = State().currentConfigure;
    return configure ? configure->GetChannleRole(devceChannel) : OutputDeviceRole::None;
}

Log::Sink TonwelEngine::Logger() {
    return *State().logger.load();
}

void TonwelEngine::SetLogger(Log::Sink logger) {
    State().logger = std::make_shared<Log::Sink>(std::move(logger));
}

Stream<> TonwelEngine::UpdateTime() {
    return State().updateTime.AsStream();
}

Stream<bool> TonwelEngine::OnChangeAudioDevice() {
    return State().onChangeAudioDevice.AsStream();
}

void TonwelEngine::OnInterrupted() {
    Report("[{nameof(TonwelEngine)}] On Interrupted Tonwel Engine");
    // Without focus the reset is left to OnFocus, which does it when focus returns.
    if (!State().isLostFocused) Reset(false);
}

void TonwelEngine::OnChangeRoute(std::int32_t status) {
    Report("[TonwelEngine] On Change Audio Route");
    // The change is only queued here, so that subscribers hear of it in the frame loop and not
    // inside the library's callback.
    const std::scoped_lock lock(State().audioRouteChangeEventMutex);
    State().routeChangeEventQueue.push_back(status);
}

}  // namespace Tonwel
