/*
 * Passes clock time on to the feed as skipped seconds, each update covering the span since the one
 * before.
 */
#include "engine/sound/output/PacedSink.h"

#include "engine/time/Clock.h"

namespace Engine {

Result<> PacedSink::Start(SoundFormat, SoundFeed& feed) {
    _feed = &feed;
    _passedUntil = _clock.RealSeconds();
    return {};
}

void PacedSink::Update() {
    const double now = _clock.RealSeconds();
    _feed->Skip(now - _passedUntil, {_passedUntil});
    _passedUntil = now;
}

}  // namespace Engine
