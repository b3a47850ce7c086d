/*
 * Gives static access to the one `Time` that `Services` holds. `BeginFrame` moves game time, step
 * and frame number together, so they agree within a frame.
 */
#include "engine/time/Time.h"

#include <algorithm>

#include "engine/lifetime/Services.h"

namespace Engine {

double Time::Game() {
    return Services::Get<Time>()._game;
}

float Time::Step() {
    return Services::Get<Time>()._step;
}

std::int64_t Time::Frame() {
    return Services::Get<Time>()._frame;
}

double Time::Real() {
    return Source().RealSeconds();
}

DateTime Time::UtcNow() {
    return Source().UtcNow();
}

TimeZone Time::LocalZone() {
    return Source().LocalZone();
}

const Clock& Time::Source() {
    return Services::Get<Time>()._clock;
}

void Time::BeginFrame() {
    const double now = _clock.RealSeconds();
    // After a stall of 2 s the step is 0.1; the rest is dropped, not carried over.
    const double step = std::min(now - std::exchange(_lastFrameAt, now), kLongestStep);
    _step = static_cast<float>(step);
    _game += step;
    ++_frame;
}

}  // namespace Engine
