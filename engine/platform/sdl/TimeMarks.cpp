#include "engine/platform/sdl/TimeMarks.h"

#include <SDL_syswm.h>

#ifdef SDL_VIDEO_DRIVER_X11_XINPUT2
#include <X11/extensions/XInput2.h>
#endif

namespace Engine::TimeMarks {
namespace {

constexpr Uint32 kMark = SDL_USEREVENT;

/// The time of a key, the mouse or a finger, in milliseconds; none for any other message.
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

/// Puts a mark in the place of each of the window system's messages, whose data does not outlive this call.
int ReplaceMessage(void*, SDL_Event* event) {
    if (event->type != SDL_SYSWMEVENT) return true;
    const auto time = TimeOf(*event->syswm.msg);
    if (time) event->user = {.type = kMark, .timestamp = *time};
    return time.has_value();
}

}  // namespace

void Begin() {
    SDL_SetEventFilter(ReplaceMessage, nullptr);
}

void Listen() {
    SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

std::optional<double> TimeIn(const SDL_Event& event) {
    if (event.type != kMark) return std::nullopt;
    return event.common.timestamp / 1000.0;
}

bool IsDatedByMark(const SDL_Event& event) {
    return event.type == SDL_KEYDOWN || event.type == SDL_KEYUP ||
           (event.type >= SDL_MOUSEMOTION && event.type <= SDL_MOUSEWHEEL);
}

bool IsDatedByNextMark(const SDL_Event& event) {
    return event.type >= SDL_FINGERDOWN && event.type <= SDL_FINGERMOTION;
}

}  // namespace Engine::TimeMarks
