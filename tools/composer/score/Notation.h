#pragma once

#include <bitset>
#include <optional>

#include "composer/score/YamlNode.h"

namespace Composer {

/// Musical time is counted in pulses, fine enough for both sixteenths and triplets. Every bar has four beats.
constexpr int kBeat = 12;
constexpr int kBar = 4 * kBeat;

/// One word of a line of music, with the time it takes in pulses.
struct Word {
    std::string text;
    int start = 0;
    int length = 0;
};

/// A line of music such as "C5 - E5 . | x.x.": bars between "|", each shared evenly among its words. A bar
/// without blanks has one word a character, unless it names a note or chord. "-" lengthens, "." rests.
struct Line {
    std::vector<Word> words;
    int length = 0;
};

Line ReadLine(const YamlNode& node);

/// The pitch classes that a score may use; bit 0 is C.
using Scale = std::bitset<12>;

Scale ReadScale(const YamlNode& node);

/// "F#5" as a pitch in semitones, where 60 is middle C ("C4").
std::optional<int> ParsePitch(std::string_view word);

struct Chord {
    int root = 0;                ///< A pitch class.
    std::vector<int> intervals;  ///< Semitones above the root; the first three are its triad.

    static std::optional<Chord> Parse(std::string_view word);

    /// All its tones, about within the octave from `low` up, so that one chord leads smoothly to the next.
    std::vector<int> Voicing(int low) const;
    /// Its triad climbed from the first root at or above `low`: 0 root, 1 third, 2 fifth, 3 octave, and on.
    int Tone(int index, int low) const;
};

}  // namespace Composer
