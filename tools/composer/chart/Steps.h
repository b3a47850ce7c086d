#pragma once

#include "composer/score/Score.h"

namespace Composer {

/// What of the music a chart asks for. Times are in pulses.
struct Difficulty {
    int melodyGap;     ///< The least time between two notes taken from the melody.
    int fillGap;       ///< The least time between a note that fills a gap of the melody and any other.
    int shortestHold;  ///< A melody note of this length is held.
    int pairLength;    ///< A melody note of this length takes both hands, as a crash always does.
    bool pairsOnSnare;
    bool tapsWhileHolding;
    bool takesCounter;  ///< Takes the part `counter` before the drums, wherever the melody leaves room.
};

/// The three difficulties, easiest first.
constexpr std::array<Difficulty, 3> kDifficulties{{
    {kBeat, 2 * kBeat, 3 * kBeat, kBar, false, false, false},
    {kBeat / 3, kBeat, 2 * kBeat, 3 * kBeat / 2, false, false, false},
    {kBeat / 4, kBeat / 3, 2 * kBeat, 3 * kBeat / 2, true, true, true},
}};

enum class Hands {
    One,
    Apart,     ///< Both, on panels that mirror each other.
    Together,  ///< Both, side by side or one above the other where the figure goes on like that, else apart.
};

/// A moment at which the player acts, before it is known on which panels.
struct Step {
    int pulse = 0;
    int tick = 0;
    int holdTicks = 0;  ///< The length of a hold; 0 for a tap.
    Hands hands = Hands::One;
    int pitch = 0;  ///< The melody note's pitch; 0 for a drum.
};

/// The steps of a chart in order of time. Each falls on a sound of the song, and none needs a third hand.
std::vector<Step> PickSteps(const Score& song, const Difficulty& difficulty);

}  // namespace Composer
