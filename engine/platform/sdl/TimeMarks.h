#pragma once

#include <optional>

#include "engine/platform/sdl/Sdl.h"

/// The window system's own times of keys, the mouse and fingers. SDL hands them over only while an event is
/// on its way into the queue, and only under X11; so a mark is queued there, an event that holds nothing but
/// such a time. The mark stands before the key or mouse event that it dates, and behind that of a finger.
namespace Engine::TimeMarks {

/// Puts marks into the queue from now on. Call it before there is a window, as it empties the queue.
void Begin();
/// Asks the window system for the messages that the marks are made of. Call it once there is a window.
void Listen();

/// The time that a mark holds, in seconds of the window system's clock; none for any other event.
std::optional<double> TimeIn(const SDL_Event& event);
/// Whether the event is of a kind that the mark before it dates.
bool IsDatedByMark(const SDL_Event& event);
/// Whether it is of the kind that the mark directly behind it dates.
bool IsDatedByNextMark(const SDL_Event& event);

}  // namespace Engine::TimeMarks
