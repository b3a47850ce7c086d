#include "composer/chart/Steps.h"

#include <algorithm>
#include <numeric>

namespace Composer {
namespace {

constexpr int kEighth = kBeat / 2;

/// Long notes and notes on strong beats carry a tune, so they are the ones to keep when it is thinned out.
int Weight(const Note& note) {
    return note.length + std::gcd(note.start, 2 * kBeat);
}

std::vector<Note> Melody(const Score& song) {
    std::vector<Note> notes;
    for (const auto& [name, part] : song.parts) {
        if (name.starts_with("lead")) notes.insert(notes.end(), part.notes.begin(), part.notes.end());
    }
    return notes;
}

class Picker {
public:
    Picker(const Score& song, const Difficulty& difficulty) : _song(song), _difficulty(difficulty) {}

    std::vector<Step> Pick() {
        FollowMelody();
        if (_difficulty.takesCounter) FillFrom("counter");
        for (const char* drum : {"crash", "snare", "kick"}) FillFrom(drum);
        for (const Note& note : Melody(_song)) {
            if (note.length >= _difficulty.pairLength && note.length < _difficulty.shortestHold)
                Accent(note, Hands::Apart);
        }
        for (const Note& note : _song.NotesOf("crash")) Accent(note, Hands::Apart);
        if (_difficulty.pairsOnSnare) {
            for (const Note& note : _song.NotesOf("snare")) {
                if (note.start % (2 * kBeat) == kBeat)
                    Accent(note, LeavesTimeToCross(note.start) ? Hands::Together : Hands::Apart);
            }
        }
        std::vector<Step> steps;
        for (const auto& [pulse, step] : _steps) steps.push_back(step);
        return steps;
    }

private:
    void FollowMelody() {
        std::vector<Note> notes = Melody(_song);
        std::ranges::sort(
            notes, {}, [](const Note& note) { return std::tuple(-Weight(note), note.start, -note.pitch); });
        for (const Note& note : notes) {
            if (_steps.contains(note.start) || !HasRoom(note.start, _difficulty.melodyGap)) continue;
            Step& step = Add(note);
            // The hold ends early, which leaves the hand time to reach the next note.
            if (note.length >= _difficulty.shortestHold) {
                step.holdTicks = _song.TickAt(note.start + note.length - kEighth) - step.tick;
            }
        }
    }

    void FillFrom(const std::string& part) {
        for (const Note& note : _song.NotesOf(part)) {
            if (note.strength < 1 || _steps.contains(note.start) || !HasRoom(note.start, _difficulty.fillGap))
                continue;
            if (_difficulty.tapsWhileHolding || !IsHolding(note.start)) Add(note);
        }
    }

    void Accent(const Note& note, Hands hands) {
        const int gap = std::max(kEighth, _difficulty.melodyGap);
        if (!_steps.contains(note.start) || !HasRoom(note.start, gap) || IsHolding(note.start)) return;
        Step& step = _steps.at(note.start);
        // The arrow of a hold needs room on its half.
        if (step.hands == Hands::One) step.hands = step.holdTicks > 0 ? Hands::Apart : hands;
    }

    Step& Add(const Note& note) {
        return _steps[note.start] = {
                   .pulse = note.start, .tick = _song.TickAt(note.start), .pitch = note.pitch};
    }

    /// Whether every other step is at least `gap` away.
    bool HasRoom(int pulse, int gap) const {
        return std::all_of(_steps.upper_bound(pulse - gap), _steps.lower_bound(pulse + gap),
                           [&](const auto& other) { return other.first == pulse; });
    }

    /// Whether one hand can come over to the other's half of the board and be back for the next step.
    bool LeavesTimeToCross(int pulse) const {
        constexpr int kTicksToCross = 75;  // The way is three columns at most.
        const int tick = _song.TickAt(pulse);
        return std::ranges::all_of(_steps, [&](const auto& other) {
            return other.first == pulse || std::abs(other.second.tick - tick) >= kTicksToCross;
        });
    }

    bool IsHolding(int pulse) const {
        return std::any_of(_steps.begin(), _steps.lower_bound(pulse), [&](const auto& earlier) {
            return earlier.second.tick + earlier.second.holdTicks >= _song.TickAt(pulse);
        });
    }

    const Score& _song;
    const Difficulty& _difficulty;
    std::map<int, Step> _steps;
};

}  // namespace

std::vector<Step> PickSteps(const Score& song, const Difficulty& difficulty) {
    return Picker(song, difficulty).Pick();
}

}  // namespace Composer
