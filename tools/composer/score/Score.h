#pragma once

#include <array>

#include "composer/score/Instrument.h"
#include "composer/score/Notation.h"

namespace Composer {

/// Charts count time in ticks. Every sound starts exactly on one, so that sound and chart cannot drift apart.
constexpr int kTicksPerSecond = 300;

enum class Purpose {
    Song,    ///< Is counted in for two bars, has charts, and rings out.
    Menu,    ///< Loops.
    Effect,  ///< Lasts as long as it sounds.
};

struct Note {
    int start = 0;   ///< In pulses from the beginning of the piece.
    int length = 0;  ///< In pulses.
    int pitch = 0;
    float strength = 1;
};

/// All that one instrument plays. Parts named "lead...", "kick", "snare" and "crash" shape the charts.
struct Part {
    Instrument instrument;
    std::vector<Note> notes;  ///< In order of time.
};

struct Bar {
    double start = 0;  ///< In seconds.
    int bpm = 0;
};

/// A piece written out from beginning to end, with its repeats and chords resolved.
struct Score {
    std::string name;  ///< Of its file, without the extension.
    Purpose purpose = Purpose::Song;
    std::vector<Bar> bars;
    std::map<std::string, Part> parts;

    // Songs only.
    int id = 0;
    std::string title;
    std::string reading;
    std::string artist;
    std::array<int, 3> levels{};  ///< In tenths, easiest first.
    int previewStart = 0;         ///< In pulses.

    int Length() const { return static_cast<int>(bars.size()) * kBar; }
    int TickAt(int pulse) const;
    int EndTick() const { return TickAt(Length()); }
    /// Empty when the piece has no such part.
    std::span<const Note> NotesOf(const std::string& part) const;
};

/// Throws ScoreError.
Score ReadScore(const YamlNode& file, Purpose purpose, const Instruments& instruments);

}  // namespace Composer
