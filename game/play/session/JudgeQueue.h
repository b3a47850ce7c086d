#pragma once

#include <functional>
#include <limits>
#include <map>
#include <set>
#include <vector>

#include "play/judge/JudgedRecords.h"
#include "play/judge/PlayNoteRefree.h"
#include "play/session/NoteSchedule.h"

namespace Zentile {

enum class JudgeMethod {
    /// Judged on a press: a tap, or the head of a hold.
    Trigger,
    /// Judged on holding and letting go: the tail of a hold, which waits for its head.
    Hold,
};

/// A point that is near enough to be judged.
struct JudgePoint {
    /// The point's time in the song, in ms.
    std::int64_t Position = 0;
    INote Note;
    int PointIndex = 0;

    bool IsContinuous() const { return PointIndex > 0; }
    JudgeMethod Method() const { return IsContinuous() ? JudgeMethod::Hold : JudgeMethod::Trigger; }
};

/// The points of a play that are near and still open. Its work in a frame follows their number alone.
class JudgeQueue {
public:
    using Panels = std::function<std::optional<ILaneInputProperty>(Lane)>;

    /// How long before its time a note is let in, in ms: longer than the earliest window of any mode.
    static constexpr std::int64_t kLead = 800;

    /// Lets in the unjudged points of all notes that are due at `position`, however long ago they became so.
    void Admit(const NoteSchedule& schedule, const JudgedRecords& records, std::int64_t position);
    /// Has the next `Admit` look at the past again, after records were taken back or notes added.
    void Rescan() { _admittedUntil = kNever; }

    /// Puts every candidate before the judge, earliest first. Those that get a judgement are recorded, leave
    /// the queue and are returned. A press is not used up: it counts for each point of its panel that it
    /// fits.
    std::vector<JudgedPlayPoint> Judge(const PlayNoteRefree& refree, PlayInstant now, const Panels& panels,
                                       JudgedRecords& records);

    /// The points that wait in the queue, earliest first.
    std::vector<JudgePoint> Candidates() const;

private:
    static constexpr std::int64_t kNever = std::numeric_limits<std::int64_t>::min();

    void Enqueue(const INote& note, const JudgedRecords& records);

    std::multimap<std::int64_t, JudgePoint> _byPosition;
    /// The note and the point index of each candidate.
    std::set<std::pair<int, int>> _queued;
    std::int64_t _admittedUntil = kNever;
};

}  // namespace Zentile
