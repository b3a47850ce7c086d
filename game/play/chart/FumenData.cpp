/*
 * Builds the unchanging chart, either from text or from lists of its parts. Text goes line by line
 * through `ReadLine`, while parts are sorted first; both ways hand each note to `Append`, which
 * numbers it, and finish with `CutAtEnd`. Errors in a line gain its number on the way out, and
 * `Parse` turns them into a failure.
 */
#include "play/chart/FumenData.h"

#include <fmt/core.h>

#include <algorithm>

#include "play/chart/FumenLine.h"

using namespace Engine;

namespace Zentile {
namespace {

/// Takes the first line off `text`, with its CR LF, LF or CR.
std::string_view TakeLine(std::string_view& text) {
    const auto end = std::ranges::find_if(text, [](char c) { return c == '\r' || c == '\n'; });
    const std::string_view line(text.begin(), end);
    text.remove_prefix(line.size());
    // CR is taken before LF, so that CR LF counts as one line end and not as two, which would
    // leave an empty line and shift the line numbers.
    if (text.starts_with('\r')) text.remove_prefix(1);
    if (text.starts_with('\n')) text.remove_prefix(1);
    return line;
}

/// Throws the error being handled again, of the same kind, with its line.
[[noreturn]] void RethrowAtLine(int number) {
    const auto located = [&](const Error& error) { return fmt::format("line {}: {}", number, error.what()); };
    try {
        // Throws the current exception again to find out its kind, so this function must be called
        // from inside a handler. An error of another kind passes through without a line number.
        throw;
    } catch (const FormatError& error) {
        throw FormatError(located(error));
    } catch (const OverflowError& error) {
        throw OverflowError(located(error));
    } catch (const OutOfRangeError& error) {
        throw OutOfRangeError(located(error));
    }
}

}  // namespace

FumenData::FumenData(std::string_view serialized) {
    for (int number = 1; !serialized.empty(); ++number) {
        try {
            ReadLine(TakeLine(serialized));
        } catch (const Error&) {
            RethrowAtLine(number);
        }
    }
    // This waits for the last line, because the end may be given anywhere in the text and a later
    // `END` replaces an earlier one.
    CutAtEnd();
}

Result<FumenData> FumenData::Parse(std::string_view serialized) {
    try {
        return FumenData(serialized);
    } catch (const Error& error) {
        return Failure{error.what()};
    }
}

FumenData::FumenData(std::span<const ShortNote> shortNotes, std::span<const LongNote> longNotes,
                     Sector duration, std::span<const TempoSeparator> tempos,
                     std::span<const MusicalSign> signs)
    : _tempos(tempos.begin(), tempos.end()), _signs(signs.begin(), signs.end()), _end(duration) {
    std::vector<INote> notes(shortNotes.begin(), shortNotes.end());
    notes.insert(notes.end(), longNotes.begin(), longNotes.end());
    // The sort is stable and the taps were put in first, so at equal positions taps stay before
    // holds. It must come before `Append`, which numbers the notes in the order it gets them.
    std::ranges::stable_sort(notes, {}, &INote::Position);
    for (const INote& note : notes) Append(note);

    std::ranges::stable_sort(_tempos, {}, &TempoSeparator::Position);
    std::ranges::stable_sort(_signs, {}, &MusicalSign::Position);
    CutAtEnd();
}

FumenData::FumenData(const IFumenSequence& fumen)
    : FumenData(fumen.ShortNotes(), fumen.LongNotes(), fumen.Duration(), fumen.Tempos(),
                fumen.MusicalSigns()) {}

void FumenData::ReadLine(std::string_view text) {
    const std::optional<FumenLine> line = FumenLine::Read(text);
    // A line with an unknown tag is skipped, but it still counts in the line numbers.
    if (!line) return;
    switch (line->tag) {
        case EventTag::ShortNote: Append(line->ToShortNote()); break;
        case EventTag::LongNote: Append(line->ToLongNote()); break;
        case EventTag::HakuLine: _signs.push_back({line->position, SeparatorSignType::Haku}); break;
        case EventTag::MeasureLine: _signs.push_back({line->position, SeparatorSignType::Measure}); break;
        case EventTag::Tempo: _tempos.push_back(line->ToTempo()); break;
        case EventTag::End: _end = line->position; break;
    }
    // Checked after each line, so reading stops at note 10'001 instead of going through the rest,
    // and the error gets that line's number.
    if (_notes.size() > kMaxNotes) throw OutOfRangeError(fmt::format("more than {} notes", kMaxNotes));
}

void FumenData::Append(INote note) {
    // The number is set before the note is copied into the list of its kind, so both lists agree
    // on it.
    note.Identifier = static_cast<int>(_notes.size());
    _notes.push_back(note);
    if (const auto tap = note.AsShort()) _shortNotes.push_back(*tap);
    if (const auto hold = note.AsLong()) _longNotes.push_back(*hold);
}

// Drops the tempos and signs after the end but leaves the notes alone; a sign right at the end
// stays. The beat lines are copied from the signs that are left, so the cut comes first. The copy
// appends, so this runs once per chart.
void FumenData::CutAtEnd() {
    const auto isAfterEnd = [this](const auto& object) { return object.Position > _end; };
    std::erase_if(_tempos, isAfterEnd);
    std::erase_if(_signs, isAfterEnd);
    std::ranges::copy_if(_signs, std::back_inserter(_sectionSigns),
                         [](MusicalSign sign) { return sign.SeparatorSign == SeparatorSignType::Haku; });
}

}  // namespace Zentile
