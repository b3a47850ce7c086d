/*
 * Turns the text of a score into timed words, pitches and chords. ReadLine only cuts a line into
 * words with a start and a length; the caller settles what they mean, through ParsePitch,
 * Chord::Parse or symbols of its own. Both parsers take the note name off first and check what
 * remains, an octave or a chord kind. They return nothing for a bad word, whereas ReadLine and
 * ReadScale throw at the node.
 */
#include "composer/score/Notation.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <map>
#include <sstream>

namespace Composer {
namespace {

// Voicing and Tone index into these without a check, so a kind needs at least three intervals.
const std::map<std::string_view, std::vector<int>> kChordKinds{
    {"", {0, 4, 7}},       {"m", {0, 3, 7}},        {"sus4", {0, 5, 7}},     {"7", {0, 4, 7, 10}},
    {"m7", {0, 3, 7, 10}}, {"maj7", {0, 4, 7, 11}}, {"add9", {0, 4, 7, 14}},
};

std::vector<std::string> SplitAtBlanks(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

/// Takes a note name such as "Bb" off the front of `word` and gives its semitones above C.
std::optional<int> TakeNoteName(std::string_view& word) {
    // The position in the string is the number of semitones: F is found at 5.
    const size_t letter = word.empty() ? word.npos : std::string_view("C D EF G A B").find(word.front());
    if (letter == word.npos) return std::nullopt;
    word.remove_prefix(1);
    const int accidental = word.starts_with('#') - word.starts_with('b');
    if (accidental != 0) word.remove_prefix(1);
    // Cb gives -1 and B# gives 12, so a caller that needs a pitch class must wrap the result.
    return static_cast<int>(letter) + accidental;
}

std::vector<std::string> SplitBar(const std::string& bar) {
    const std::vector<std::string> words = SplitAtBlanks(bar);
    if (words.size() != 1 || std::isupper(static_cast<unsigned char>(words[0][0]))) return words;
    std::vector<std::string> characters;
    for (char character : words[0]) characters.emplace_back(1, character);
    return characters;
}

int FirstAtOrAbove(int low, int pitchClass) {
    // Adding 12 keeps the remainder from going negative: from 55, pitch class 0 gives 55 + (0 - 7
    // + 12) % 12 = 60.
    return low + (pitchClass - low % 12 + 12) % 12;
}

}  // namespace

Line ReadLine(const YamlNode& node) {
    Line line;
    std::istringstream bars(node.text);
    for (std::string bar; std::getline(bars, bar, '|');) {
        const auto words = SplitBar(bar);
        const int count = static_cast<int>(words.size());
        if (count == 0 || kBar % count != 0) {
            node.Fail(fmt::format("bar {} cannot be divided into {} steps", line.length / kBar + 1, count));
        }
        for (const std::string& word : words) {
            // A rest stays a word until the whole line is read, so that a '-' after it lengthens
            // the rest and not the note before.
            if (word != "-") line.words.push_back({word, line.length});
            if (line.words.empty()) node.Fail("'-' has nothing to lengthen");
            line.words.back().length += kBar / count;
            line.length += kBar / count;
        }
    }
    if (line.length == 0) node.Fail("a line of music is expected");
    std::erase_if(line.words, [](const Word& word) { return word.text == "."; });
    return line;
}

Scale ReadScale(const YamlNode& node) {
    Scale scale;
    for (const std::string& name : SplitAtBlanks(node.text)) {
        const auto pitch = ParsePitch(name + '4');
        if (!pitch) node.Fail(fmt::format("'{}' is not the name of a note", name));
        scale.set(*pitch % 12);
    }
    return scale;
}

std::optional<int> ParsePitch(std::string_view word) {
    const auto semitones = TakeNoteName(word);
    if (!semitones || word.size() != 1 || word[0] < '0' || word[0] > '8') return std::nullopt;
    return 12 * (word[0] - '0' + 1) + *semitones;
}

std::optional<Chord> Chord::Parse(std::string_view word) {
    const auto root = TakeNoteName(word);
    if (!root || !kChordKinds.contains(word)) return std::nullopt;
    return Chord{(*root + 12) % 12, kChordKinds.at(word)};
}

std::vector<int> Chord::Voicing(int low) const {
    std::vector<int> pitches;
    for (int interval : intervals) pitches.push_back(FirstAtOrAbove(low, root + interval));
    std::ranges::sort(pitches);
    if (pitches[1] - pitches[0] == 1) pitches[0] += 12;  // Down there, a semitone growls.
    return pitches;
}

int Chord::Tone(int index, int low) const {
    // Only the triad is climbed: with C as root and low at 55, index 4 gives 60 + 4 + 12 = 76.
    return FirstAtOrAbove(low, root) + intervals[index % 3] + 12 * (index / 3);
}

}  // namespace Composer
