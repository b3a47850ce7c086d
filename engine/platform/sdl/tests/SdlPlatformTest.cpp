/*
 * Feeds SDL's queue by hand and checks which times the platform gives to keys and touches. The
 * manual clock stands at 2 seconds while the queued marks carry SDL's milliseconds, so the results
 * show how the one is converted into the other.
 */
#include "engine/platform/sdl/SdlPlatform.h"

#include <gmock/gmock.h>

#include "engine/platform/sdl/OffScreenPlatform.h"
#include "engine/time/ManualClock.h"

namespace Engine {
namespace {

/// Puts the event into SDL's queue with the timestamp that it has.
void Queue(SDL_Event event) {
    // `SDL_PushEvent` would overwrite the timestamp with the present time; adding through
    // `SDL_PeepEvents` keeps it.
    SDL_PeepEvents(&event, 1, SDL_ADDEVENT, 0, 0);
}

void QueueMark(Uint32 milliseconds) {
    Queue({.user = {.type = SDL_USEREVENT, .timestamp = milliseconds}});
}

TEST(SdlPlatform, ATouchThatTheDesktopHeldBackKeepsItsTimeAndChangesNoOther) {
    // This hint gives SDL a touch screen without a device.
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");
    // SDL chooses the video driver when its video part starts, so this must come before `video`.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    const Sdl::Subsystem video(SDL_INIT_VIDEO);
    ManualClock clock;
    OffScreenPlatform platform(clock, {100, 100});
    clock.Advance(2);
    // Empties the queue of whatever the start has put there.
    platform.TakeEvents();

    // The keys and touches have no timestamp of their own; the marks around them supply it.
    const SDL_Event key{.key = {.type = SDL_KEYDOWN, .keysym = {.scancode = SDL_SCANCODE_Q}}};
    QueueMark(7000);
    Queue(key);
    Queue({.tfinger = {.type = SDL_FINGERDOWN, .touchId = SDL_MOUSE_TOUCHID}});
    QueueMark(6900);
    constexpr SDL_TouchID kTouchPad = 5;
    Queue({.tfinger = {.type = SDL_FINGERDOWN, .touchId = kTouchPad}});
    QueueMark(6800);
    QueueMark(6990);
    Queue(key);

    std::vector<double> times;
    for (const PlatformEvent& event : platform.TakeEvents()) times.push_back(event.time);
    // If 7000 ms is 2.0 s, then 6900 ms is 1.9 s and 6990 ms is 1.99 s. The touch pad's finger
    // yields no event, so no 1.8 appears, and the early touch does not pull the last key back.
    EXPECT_THAT(times, testing::Pointwise(testing::DoubleNear(1e-6), {2.0, 1.9, 1.99}));
}

}  // namespace
}  // namespace Engine
