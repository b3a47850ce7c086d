/*
 * Lets notes in ahead of their time and puts their open points before the judge frame by frame.
 * `Admit` moves a horizon forward and queues the points that have no record; `Judge` then walks
 * them by time, records the results and drops what is judged. `_byPosition` and `_queued` hold the
 * same points and must change together.
 */
#include "play/session/JudgeQueue.h"

namespace Zentile {
namespace {

std::optional<JudgeResult> Decide(const JudgePoint& point, const PlayNoteRefree& refree, PlayInstant now,
                                  const std::optional<ILaneInputProperty>& panel,
                                  const JudgedRecords& records) {
    if (point.Method() == JudgeMethod::Trigger) return refree.JudgeTrigger(point.Position, now, panel);
    // A tail hangs on the point before it: it waits while that one is open, and once that one is
    // missed it is a miss too, even long before its own time.
    const JudgedPlayPoint* head = records.Find(point.Note.Identifier, point.PointIndex - 1);
    if (!head) return std::nullopt;
    if (head->Result.Judgement == Judgement::Miss) return refree.GenerateMiss(point.Position, now.position);
    return refree.JudgeHold(point.Position, now, panel);
}

}  // namespace

void JudgeQueue::Admit(const NoteSchedule& schedule, const JudgedRecords& records, std::int64_t position) {
    const std::int64_t horizon = position + kLead;
    if (horizon <= _admittedUntil) return;
    // Starts 1 past the former horizon, so that notes are not fetched twice: position 1000 reaches
    // 1800, and a call at 1016 goes on from 1801.
    const std::span<const INote> due = schedule.Between(_admittedUntil + 1, horizon);
    _admittedUntil = horizon;
    // Points of equal time keep the order in which they were put in, so within one call the notes
    // that are not long come first.
    for (const bool holds : {false, true}) {
        for (const INote& note : due) {
            if (note.IsLong() == holds) Enqueue(note, records);
        }
    }
}

void JudgeQueue::Enqueue(const INote& note, const JudgedRecords& records) {
    const JudgeTimingList timings = note.JudgeTimings();
    for (int index = 0; index < timings.size(); ++index) {
        // The record is looked up first, so that a judged point does not enter `_queued`. The set
        // turns away points that still wait when a `Rescan` leads over old notes.
        if (records.Find(note.Identifier, index) || !_queued.emplace(note.Identifier, index).second) continue;
        const std::int64_t position = timings[index].MillisecondTime();
        _byPosition.emplace(position, JudgePoint{position, note, index});
    }
}

std::vector<JudgedPlayPoint> JudgeQueue::Judge(const PlayNoteRefree& refree, PlayInstant now,
                                               const Panels& panels, JudgedRecords& records) {
    std::vector<JudgedPlayPoint> judged;
    for (auto entry = _byPosition.begin(); entry != _byPosition.end();) {
        const auto& [position, note, index] = entry->second;
        // A restored play may bring the record of a point that was waiting here.
        if (!records.Find(note.Identifier, index)) {
            const std::optional<JudgeResult> result =
                Decide(entry->second, refree, now, panels(note.Lane), records);
            if (!result) {
                ++entry;
                continue;
            }
            // Recorded during the walk, so that a tail further on in the same pass already finds
            // its head.
            records.Put(
                judged.emplace_back(JudgedPlayPoint{note.Identifier, note.Lane, index, position, *result}));
        }
        // `note` and `index` refer into the entry, so they must be used before it is erased.
        _queued.erase({note.Identifier, index});
        entry = _byPosition.erase(entry);
    }
    return judged;
}

std::vector<JudgePoint> JudgeQueue::Candidates() const {
    std::vector<JudgePoint> candidates;
    for (const auto& [_, point] : _byPosition) candidates.push_back(point);
    return candidates;
}

}  // namespace Zentile
