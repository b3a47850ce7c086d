/*
 * Schedules a touch for each note still to come, on the real clock.
 */
#include "play/session/PlayByHand.h"

#include "engine/input/Hand.h"
#include "engine/time/Time.h"

namespace Zentile {

using namespace Engine;

void PlayByHand(const SessionPlayer& session) {
    constexpr double kTapSeconds = 0.05;
    // At real time 100 with a judge position of 2500 ms this is 97.5, so a note at 4000 ms is
    // touched at 101.5.
    const double songStart = Time::Real() - session.CurrentJudgePosition() / 1000.0;
    for (const INote& note : session.Sequence()->Notes()) {
        const double start = songStart + note.Position.MillisecondTime() / 1000.0;
        if (start < Time::Real()) continue;
        const double length = (note.End() - note.Position).MillisecondTime() / 1000.0;
        const Ref<Object> panel = session.GetObject().Find(fmt::format("Panels/{}", *NameOf(note.Lane)));
        Hand(static_cast<int>(note.Lane)).At(start).Hold(*panel, length + kTapSeconds);
    }
}

}  // namespace Zentile
