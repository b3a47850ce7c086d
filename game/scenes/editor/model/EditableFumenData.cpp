/*
 * Keeps every note twice: in `_notes`, the taps first and then the holds, and in the list of its
 * own kind. An index in `_notes` therefore also gives the place in the other list, and every
 * addition and removal must keep the two in step. Both kinds of change first alter the lists and
 * then emit, so a subscriber sees the finished chart.
 */
#include "scenes/editor/model/EditableFumenData.h"

#include <algorithm>

namespace Zentile {
namespace {

using namespace Engine;

template <class T>
std::vector<T> CopyOf(std::span<const T> items) {
    return {items.begin(), items.end()};
}

Stream<INote> MergeNotes(const Stream<ShortNote>& taps, const Stream<LongNote>& holds) {
    const auto asNote = [](const auto& note) { return INote(note); };
    return Merge(taps.Map(asNote), holds.Map(asNote));
}

}  // namespace

EditableFumenData::EditableFumenData(const IFumenSequence& original, int capacity)
    : _shortNotes(CopyOf(original.ShortNotes())),
      _longNotes(CopyOf(original.LongNotes())),
      _notes(_shortNotes.begin(), _shortNotes.end()),
      _signs(CopyOf(original.MusicalSigns())),
      _tempos(CopyOf(original.Tempos())),
      _capacity(capacity) {
    _notes.insert(_notes.end(), _longNotes.begin(), _longNotes.end());
    // `max` may not be called on an empty range. New identifiers go on from the highest one
    // copied: after 1 comes 2.
    if (!_notes.empty())
        _counter = NumberingCounter(std::ranges::max(_notes, {}, &INote::Identifier).Identifier);
    SetDuration(original.Duration());
}

void EditableFumenData::SetDuration(Sector duration) {
    _duration = duration;
    // `_signs` itself stays whole, so a longer duration set later brings the signs back. A sign
    // exactly at the end is kept.
    _signsToEnd = _signs;
    std::erase_if(_signsToEnd, [&](const MusicalSign& sign) { return sign.Position > duration; });
    _sectionSigns = _signsToEnd;
    std::erase_if(_sectionSigns,
                  [](const MusicalSign& sign) { return sign.SeparatorSign != SeparatorSignType::Haku; });
}

std::optional<ShortNote> EditableFumenData::Add(Sector judgeTiming, Lane lane) {
    const std::optional<int> identifier = ClaimIdentifier(1);
    if (!identifier) return std::nullopt;
    const ShortNote tap{*identifier, judgeTiming, lane};
    // This must come before the tap joins `_shortNotes`, whose size marks where the holds begin.
    // With two taps the new one gets index 2, and the holds move up.
    _notes.insert(_notes.begin() + std::ssize(_shortNotes), tap);
    _shortNotes.push_back(tap);
    _onAddShortNote.Emit(tap);
    return tap;
}

std::optional<LongNote> EditableFumenData::Add(Sector startTiming, Sector stopTiming, Lane lane, Lane chip) {
    const std::optional<int> identifier = ClaimIdentifier(2);
    if (!identifier) return std::nullopt;
    const LongNote hold{*identifier, startTiming, lane, stopTiming - startTiming, chip};
    _notes.push_back(hold);
    _longNotes.push_back(hold);
    _onAddLongNote.Emit(hold);
    return hold;
}

std::optional<INote> EditableFumenData::Remove(int note) {
    return RemoveAt(std::ranges::find(_notes, note, &INote::Identifier));
}

std::optional<INote> EditableFumenData::Remove(Sector timing, Lane lane) {
    return RemoveAt(std::ranges::find_if(
        _notes, [&](const INote& note) { return note.Position == timing && note.Lane == lane; }));
}

Stream<INote> EditableFumenData::OnAddNote() const {
    return MergeNotes(OnAddShortNote(), OnAddLongNote());
}

Stream<INote> EditableFumenData::OnRemoveNote() const {
    return MergeNotes(OnRemoveShortNote(), OnRemoveLongNote());
}

Stream<> EditableFumenData::OnChangeSequence() const {
    return Merge(OnAddNote(), OnRemoveNote()).WithoutValues();
}

std::optional<int> EditableFumenData::ClaimIdentifier(int judgeTimings) {
    // The capacity may be filled exactly: with 3 timings of 5 taken a hold still fits, but with 4
    // it does not. A refused note uses up no identifier.
    if (FumenSequenceSupport::GetJudgePointCount(this) + judgeTimings > _capacity) return std::nullopt;
    return _counter.Next();
}

std::optional<INote> EditableFumenData::RemoveAt(std::vector<INote>::iterator place) {
    if (place == _notes.end()) return std::nullopt;
    // The note and its index are taken before `erase`, which makes `place` invalid. With two taps,
    // index 3 is the second hold, at 1 in `_longNotes`.
    const INote note = *place;
    const std::ptrdiff_t index = place - _notes.begin();
    _notes.erase(place);
    if (note.IsLong()) {
        _longNotes.erase(_longNotes.begin() + (index - std::ssize(_shortNotes)));
        _onRemoveLongNote.Emit(*note.AsLong());
    } else {
        _shortNotes.erase(_shortNotes.begin() + index);
        _onRemoveShortNote.Emit(*note.AsShort());
    }
    return note;
}

}  // namespace Zentile
