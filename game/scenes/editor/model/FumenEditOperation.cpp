/*
 * Runs the commands of a query against the chart, in order, and collects what they changed into
 * one record. `Apply`, `ApplyStrictly` and `Append` all go through `Record`, which visits every
 * command with the same `Recorder`; `Delete` uses a recorder directly, as it works by identifier.
 * The overflow checks are separate: no edit here calls them, so a caller that wants all or nothing
 * asks first.
 */
#include "scenes/editor/model/FumenEditOperation.h"

#include <algorithm>

namespace Zentile::FumenEditOperation {
namespace {

constexpr Sector kReplacementReach{10};

enum class Neighbours { Stay, AreReplaced };

/// Carries commands out one by one, and records what they did.
struct Recorder {
    EditableFumenData& sequence;
    Neighbours neighbours = Neighbours::Stay;
    EditOperatiionRecord record;

    void operator()(const AppendShortNoteCommand& tap) {
        MakeRoom(tap.Timing, tap.Lane);
        Added(sequence.Add(tap.Timing, tap.Lane));
    }

    void operator()(const AppendLongNoteCommand& hold) {
        MakeRoom(hold.Start, hold.Lane);
        Added(sequence.Add(hold.Start, hold.Stop, hold.Lane, hold.Chip));
    }

    void operator()(const DeleteNoteCommand& place) { Removed(sequence.Remove(place.Timing, place.Lane)); }

    void MakeRoom(Sector timing, Lane lane) {
        if (neighbours == Neighbours::Stay) return;
        // The search gives copies, so removing notes does not disturb the loop. Two notes at the
        // same place are found twice, and each turn removes the first one still there, so both go
        // and both are recorded.
        for (const INote& note : SearchDeletableNotes(sequence, timing, lane))
            Removed(sequence.Remove(note.Position, note.Lane));
    }

    void Added(const std::optional<INote>& note) {
        if (note) record.Operations.push_back(AppendNoteOperation{*note});
    }

    void Removed(const std::optional<INote>& note) {
        if (note) record.Operations.push_back(DeleteNoteOperation{*note});
    }
};

EditOperatiionRecord Record(Recorder recorder, const EditQuery& query) {
    // `visit` gets the recorder itself rather than a copy, so its record grows from command to
    // command.
    for (const IEditCommand& command : query.Commands) std::visit(recorder, command);
    return std::move(recorder.record);
}

template <class Command>
EditQuery QueryOf(std::span<const Command> commands) {
    return {std::vector<IEditCommand>(commands.begin(), commands.end())};
}

int JudgeTimingsAddedBy(const IEditCommand& command) {
    if (std::holds_alternative<AppendLongNoteCommand>(command)) return 2;
    return std::holds_alternative<AppendShortNoteCommand>(command) ? 1 : 0;
}

}  // namespace

EditOperatiionRecord Apply(EditableFumenData& sequence, const EditQuery& query) {
    return Record({sequence}, query);
}

EditOperatiionRecord ApplyStrictly(EditableFumenData& sequence, const EditQuery& query) {
    return Record({sequence, Neighbours::AreReplaced}, query);
}

EditOperatiionRecord Append(EditableFumenData& sequence, std::span<const AppendShortNoteCommand> taps) {
    return Apply(sequence, QueryOf(taps));
}

EditOperatiionRecord Append(EditableFumenData& sequence, std::span<const AppendLongNoteCommand> holds) {
    return Apply(sequence, QueryOf(holds));
}

EditOperatiionRecord Delete(EditableFumenData& sequence, std::span<const int> notes) {
    Recorder recorder{sequence};
    for (const int note : notes) recorder.Removed(sequence.Remove(note));
    return std::move(recorder.record);
}

std::vector<INote> SearchDeletableNotes(const EditableFumenData& sequence, Sector timing, Lane lane) {
    std::vector<INote> found;
    std::ranges::copy_if(sequence.Notes(), std::back_inserter(found), [&](const INote& note) {
        // Both ends count: for time 100 the starts from 90 to 110 match. Only a hold's start
        // matters, so one that merely passes over this time is not found.
        return note.Lane == lane && timing - kReplacementReach <= note.Position &&
               note.Position <= timing + kReplacementReach;
    });
    return found;
}

bool CheckOverflow(const EditableFumenData& sequence, const EditQuery& query) {
    int total = FumenSequenceSupport::GetJudgePointCount(&sequence);
    for (const IEditCommand& command : query.Commands) total += JudgeTimingsAddedBy(command);
    // Stricter than the chart's own limit, which may be filled exactly. At a capacity of 2000, a
    // chart with 1998 timings has room for a tap, which makes 1999, but not for a hold.
    return total >= sequence.Capacity();
}

bool CheckOverflow(const EditableFumenData& sequence, std::span<const AppendShortNoteCommand> taps) {
    return CheckOverflow(sequence, QueryOf(taps));
}

bool CheckOverflow(const EditableFumenData& sequence, std::span<const AppendLongNoteCommand> holds) {
    return CheckOverflow(sequence, QueryOf(holds));
}

}  // namespace Zentile::FumenEditOperation
