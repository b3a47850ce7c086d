#pragma once

#include <map>
#include <string>

#include "composer/score/YamlNode.h"

namespace Composer {

enum class Wave { Sine, Saw, Square };

/// The settings of one synthesiser voice. Times are in seconds, frequencies in hertz, levels are factors.
struct Instrument {
    Wave wave = Wave::Sine;
    float tone = 1;        ///< Level of the wave.
    float noise = 0;       ///< Level of white noise.
    float unison = 1;      ///< Copies of the wave, spread from left to right.
    float detune = 0;      ///< Semitones by which the outermost copies are off.
    float vibrato = 0;     ///< Depth of the vibrato in semitones; it sets in once a note has lasted a moment.
    float drum = 0;        ///< A drum's fixed frequency. A drum rings out, however short its note.
    float drop = 0;        ///< Semitones above its pitch at which a note starts...
    float dropTime = .02;  ///< ...and the time constant of its fall.
    float fm = 0;          ///< Depth of a sine's phase modulation in radians; fades with `sweepTime`.
    float fmRatio = 1;     ///< Frequency of the modulator over that of the note.
    float low = 55;        ///< The lowest pitch that chords are voiced from; 60 is middle C.

    float attack = .002;
    float decay = .2;  ///< Time constant of the fall to `sustain`.
    float sustain = 0;
    float release = .04;  ///< Time constant of the fall after the note.

    float cutoff = 16000;  ///< Frequency of the low-pass filter, at rest.
    float sweep = 0;       ///< Added to the cutoff when a note starts...
    float sweepTime = .2;  ///< ...and the time constant of its return.
    float resonance = .7;
    float highpass = 20;

    float gain = .3;
    float pan = 0;     ///< From -1, left, to 1, right.
    float echo = 0;    ///< Share sent to the echo.
    float reverb = 0;  ///< Share sent to the reverb.
    float duck = 0;    ///< How far it gives way to the kick drum, 0 to 1.
};

using Instruments = std::map<std::string, Instrument>;

Instruments ReadInstruments(const YamlNode& file);

}  // namespace Composer
