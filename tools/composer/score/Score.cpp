/*
 * Writes a score's file out as one long run of bars and notes. ReadScore first enters the parts,
 * then has an Arranger count a song in and append the sections of the form one by one. The
 * arranger keeps the raise and the chords of the section at hand. Length(), which grows with the
 * bars, tells where that section starts, so its notes must be written before its bars are added.
 * Notes are placed in pulses, and TickAt turns these into ticks by the start and tempo of their
 * bar.
 */
#include "composer/score/Score.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>
#include <cmath>

namespace Composer {
namespace {

constexpr std::string_view kSectionSettings[]{"chords", "tempo", "raise", "like"};
constexpr float kSoft = .55f;

double SecondsInto(const Bar& bar, int pulses) {
    // At 120 bpm a bar of 48 pulses lasts 60 * 48 / (12 * 120) = 2 seconds.
    return bar.start + 60.0 * pulses / (kBeat * bar.bpm);
}

std::vector<std::string_view> SettingsOf(Purpose purpose) {
    std::vector<std::string_view> names{"tempo", "scale", "parts", "sections", "form"};
    if (purpose == Purpose::Effect) names.push_back("gain");
    if (purpose == Purpose::Song) {
        names.insert(names.end(), {"id", "title", "reading", "artist", "levels", "pickup", "preview"});
    }
    return names;
}

int ReadTempo(const YamlNode& node) {
    return static_cast<int>(node.Number(30, 600));
}

/// Writes the sections of a score out, one after the other.
class Arranger {
public:
    Arranger(const YamlNode& file, Score& score)
        : _file(file), _score(score), _scale(ReadScale(file["scale"])) {}

    /// Charts that players have made keep in time only as long as every form begins after two bars.
    void CountIn(const Instrument& sticks) {
        const YamlNode* pickup = _file.Find("pickup");
        Part& part = _score.parts["count-in"] = {sticks};
        // Without a pickup, two slow strokes and four quick ones fill two bars. With one, four
        // strokes fill the first bar and the pickup section the second.
        for (int beat : pickup ? std::vector{0, 1, 2, 3} : std::vector{0, 2, 4, 5, 6, 7})
            part.notes.push_back({beat * kBeat, kBeat});
        AddBars(pickup ? 1 : 2, ReadTempo(_file["tempo"]));
        if (!pickup) return;
        Append(*pickup);
        if (_score.Length() != 2 * kBar) pickup->Fail("a pickup lasts one bar");
    }

    void Append(const YamlNode& sectionName) {
        const YamlNode section = Resolve(sectionName);
        const YamlNode* raise = section.Find("raise");
        _raise = raise ? static_cast<int>(raise->Number(-12, 12)) : 0;
        const int length = ReadChords(section["chords"]);
        for (const YamlNode& member : section.children) {
            if (!std::ranges::count(kSectionSettings, member.key)) Play(member, length);
        }
        AddBars(length / kBar, ReadTempo((section.Find("tempo") ? section : _file)["tempo"]));
    }

private:
    /// The named section, completed by the one that it is like.
    YamlNode Resolve(const YamlNode& name) const {
        const YamlNode* written = _file["sections"].Find(name.text);
        if (!written) name.Fail(fmt::format("there is no section '{}'", name.text));
        YamlNode section = *written;
        if (const YamlNode* like = written->Find("like")) {
            // Sections lie in one vector in the order written, so a higher address means a later
            // section. As only earlier ones are allowed, the recursion must end.
            if (_file["sections"].Find(like->text) >= written)
                like->Fail("'like' must name an earlier section");
            for (const YamlNode& member : Resolve(*like).children) {
                // A section's own members win over inherited ones. Copied nodes keep their line,
                // so a fault in them is reported where it was written.
                if (!section.Find(member.key)) section.children.push_back(member);
            }
        }
        return section;
    }

    int ReadChords(const YamlNode& node) {
        const Line line = ReadLine(node);
        _chords.clear();
        for (const Word& word : line.words) {
            auto chord = Chord::Parse(word.text);
            if (!chord) node.Fail(fmt::format("'{}' is not a chord", word.text));
            // The scale is checked before the raise, so it applies to the chords as written.
            for (int pitch : chord->Voicing(0)) RequireInScale(pitch, word, node);
            // Adding 12 keeps the root from going negative, as the raise is at least -12: C
            // lowered by 3 gives 9.
            chord->root = (chord->root + _raise + 12) % 12;
            // Only the start is kept, so a chord stays in force through a rest until the next one.
            _chords[word.start] = *chord;
        }
        // Pitches looks up the last chord at or before a word and relies on there being one.
        if (!_chords.contains(0)) node.Fail("a section begins with a chord");
        return line.length;
    }

    void Play(const YamlNode& node, int sectionLength) {
        const auto part = _score.parts.find(node.key);
        if (part == _score.parts.end()) node.Fail(fmt::format("there is no part '{}'", node.key));
        const Line line = ReadLine(node);
        // A line of one bar is played four times in a section of four, while one of three bars is
        // refused.
        if (sectionLength % line.length != 0) {
            node.Fail(
                fmt::format("{} bars do not fill a section of {}", line.length / kBar, sectionLength / kBar));
        }
        for (int repeat = 0; repeat < sectionLength; repeat += line.length) {
            for (Word word : line.words) {
                word.start += repeat;
                Play(word, part->second, node);
            }
        }
    }

    void Play(Word word, Part& part, const YamlNode& node) {
        const int end = word.start + word.length;
        // Splits the word wherever the chord changes: an 'x' held from 0 to 96, with a new chord
        // at 48, becomes two strokes of 48 pulses. The next chord lies strictly after the start,
        // so each step moves on.
        for (; word.start < end; word.start += word.length) {
            word.length = std::min(end, NextChord(word, part.instrument)) - word.start;
            for (int pitch : Pitches(word, part.instrument, node)) {
                part.notes.push_back(
                    {_score.Length() + word.start, word.length, pitch, word.text == "o" ? kSoft : 1});
            }
        }
    }

    /// Where a word that stands for the chord, or for a tone of it, has to be struck again.
    int NextChord(const Word& word, const Instrument& instrument) const {
        const auto next = _chords.upper_bound(word.start);
        // Drums and written pitches do not depend on the chord and are held through its change.
        const bool followsChords = instrument.drum == 0 && !ParsePitch(word.text);
        return followsChords && next != _chords.end() ? next->first : INT_MAX;
    }

    std::vector<int> Pitches(const Word& word, const Instrument& instrument, const YamlNode& node) const {
        const Chord& chord = std::prev(_chords.upper_bound(word.start))->second;
        const int low = static_cast<int>(instrument.low);
        const std::string& text = word.text;
        if (text == "x" || text == "o") return instrument.drum > 0 ? std::vector{0} : chord.Voicing(low);
        if (text.size() == 1 && text[0] >= '1' && text[0] <= '9') return {chord.Tone(text[0] - '1', low)};
        const auto pitch = ParsePitch(text);
        if (!pitch) node.Fail(fmt::format("'{}' in bar {} is not a note", text, word.start / kBar + 1));
        RequireInScale(*pitch, word, node);
        // Chord tones need no raise here, because ReadChords has already moved the root.
        return {*pitch + _raise};
    }

    void RequireInScale(int pitch, const Word& word, const YamlNode& node) const {
        if (_scale[pitch % 12]) return;
        node.Fail(fmt::format("'{}' in bar {} leaves the scale", word.text, word.start / kBar + 1));
    }

    void AddBars(int count, int bpm) {
        // A bar starts where the one before it ends, reckoned at that one's tempo.
        auto& bars = _score.bars;
        while (count-- > 0) bars.push_back({bars.empty() ? 0 : SecondsInto(bars.back(), kBar), bpm});
    }

    const YamlNode& _file;
    Score& _score;
    Scale _scale;
    int _raise = 0;                // Semitones by which the section at hand sounds higher than written.
    std::map<int, Chord> _chords;  // Its chords, by their pulse in it.
};

const Instrument& InstrumentNamed(const std::string& name, const Instruments& all, const YamlNode& asker) {
    if (!all.contains(name)) asker.Fail(fmt::format("there is no instrument '{}'", name));
    return all.at(name);
}

void ReadSongDetails(const YamlNode& file, Score& song) {
    song.id = static_cast<int>(file["id"].Number(1, 1e9));
    song.title = file["title"].text;
    song.reading = file["reading"].text;
    song.artist = file["artist"].text;
    const YamlNode& levels = file["levels"];
    if (levels.children.size() != song.levels.size()) levels.Fail("three levels are expected");
    // Levels are kept in tenths: 7.5 becomes 75. Rounding, unlike a cast, withstands a product
    // that falls just short of a whole number.
    std::ranges::transform(levels.children, song.levels.begin(),
                           [](const YamlNode& level) { return std::lround(level.Number(1, 10.9) * 10); });
}

}  // namespace

int Score::TickAt(int pulse) const {
    // The end of the piece lies in no bar and is measured from the last one: with two bars at 120
    // bpm, pulse 96 is 48 pulses into bar 1, at 4 seconds or tick 1200. There must be at least one
    // bar.
    const int bar = std::min(pulse, Length() - 1) / kBar;
    return static_cast<int>(std::lround(SecondsInto(bars[bar], pulse - bar * kBar) * kTicksPerSecond));
}

std::span<const Note> Score::NotesOf(const std::string& part) const {
    return parts.contains(part) ? parts.at(part).notes : std::span<const Note>();
}

Score ReadScore(const YamlNode& file, Purpose purpose, const Instruments& instruments) {
    const bool isSong = purpose == Purpose::Song;
    file.AllowOnly(SettingsOf(purpose));
    Score score{.name = std::filesystem::path(file.file).stem(), .purpose = purpose};
    if (const YamlNode* gain = file.Find("gain")) score.gain = static_cast<float>(gain->Number(0, 1));
    for (const YamlNode& part : file["parts"].children) {
        score.parts[part.key] = {InstrumentNamed(part.text, instruments, part)};
    }

    Arranger arranger(file, score);
    if (isSong) {
        ReadSongDetails(file, score);
        arranger.CountIn(InstrumentNamed("sticks", instruments, file));
    }
    if (file["form"].children.empty()) file["form"].Fail("a list of sections is expected");
    for (const YamlNode& name : file["form"].children) {
        // Here 0 can mean "not found yet", since the count-in puts two bars before a song's first
        // section. The first section of that name wins.
        if (isSong && !score.previewStart && name.text == file["preview"].text)
            score.previewStart = score.Length();
        arranger.Append(name);
    }
    if (isSong && !score.previewStart) file["preview"].Fail("the preview must name a section of the form");
    return score;
}

}  // namespace Composer
