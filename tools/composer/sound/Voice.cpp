/*
 * Synthesizes one note of an instrument into a buffer of stereo frames. Oscillators and noise,
 * where the instrument has them, are added into the silent buffer; each channel then goes through
 * a low-pass and a high-pass filter, and envelope, gain and pan come last. These stages work in
 * place on the same buffer, so its length, tail included, is settled before the first of them.
 * Nothing is kept between calls: the noise starts from the same seed each time, so equal arguments
 * give equal sound.
 */
#include "composer/sound/Voice.h"

#include <numbers>
#include <random>

namespace Composer {
namespace {

constexpr float kPi = std::numbers::pi_v<float>;
// An exponential fade has e^-8 of its height left by then, about .0003 or -69 dB, so little is
// lost where the buffer ends.
constexpr float kTimeConstantsToSilence = 8;
constexpr size_t kControlFrames = 16;  // Pitch and filter move this seldom, which is too often to hear.

float Ratio(float semitones) {
    return std::exp2(semitones / 12);
}

// The squares of the two gains add up to 2 for every pan from -1 to 1, so the power stays the same
// from side to side; the middle gives 1 and 1.
Frame Panned(float pan) {
    return {std::sqrt(1 - pan), std::sqrt(1 + pan)};
}

/// A state-variable filter with trapezoidal integrators, which stays stable while its cutoff moves.
class Filter {
public:
    void Tune(float cutoff, float resonance) {
        _gain = std::tan(kPi * std::clamp(cutoff, 20.f, 18000.f) / kSampleRate);
        _damping = 1 / resonance;
        _scale = 1 / (1 + _gain * (_gain + _damping));
    }

    float LowPass(float input) { return Step(input).low; }
    float HighPass(float input) { return Step(input).high; }

private:
    struct Bands {
        float low, high;
    };

    Bands Step(float input) {
        // The band depends on outputs of this same sample, so it is solved for in closed form.
        // _scale is part of that solution, which is why Tune has to come before the first sample.
        const float band = _scale * (_band + _gain * (input - _low));
        const float low = _low + _gain * band;
        _band = 2 * band - _band;
        _low = 2 * low - _low;
        return {low, input - _damping * band - low};
    }

    float _gain = 0, _damping = 0, _scale = 0, _band = 0, _low = 0;
};

/// A saw whose jump is rounded over two samples, which keeps its overtones from folding back as noise.
float Saw(float phase, float step) {
    const float after = std::max(0.f, 1 - phase / step);
    const float before = std::max(0.f, 1 - (1 - phase) / step);
    return 2 * phase - 1 + after * after - before * before;
}

float Wrap(float phase) {
    return phase - static_cast<float>(static_cast<int>(phase));
}

struct Oscillator {
    float ratio = 1;
    Frame place;
    float phase = 0;
    float modulatorPhase = 0;

    float Next(const Instrument& instrument, float noteStep, float modulation) {
        const float step = noteStep * ratio;
        phase = Wrap(phase + step);
        if (instrument.wave == Wave::Saw) return Saw(phase, step);
        // Two saws half a turn apart leave a square: at phase .25 they are -.5 and .5, which gives
        // -1, and at .75 the reverse gives 1.
        if (instrument.wave == Wave::Square) return Saw(phase, step) - Saw(Wrap(phase + .5f), step);
        modulatorPhase = Wrap(modulatorPhase + step * instrument.fmRatio);
        return std::sin(2 * kPi * phase + modulation * std::sin(2 * kPi * modulatorPhase));
    }
};

std::vector<Oscillator> Unison(const Instrument& instrument) {
    const int count = static_cast<int>(instrument.unison);
    std::vector<Oscillator> oscillators;
    for (int i = 0; i < count; ++i) {
        // Spreads the copies evenly, so three get -1, 0 and 1. A single copy stays at 0, where the
        // formula would divide by zero.
        const float side = count == 1 ? 0 : 2.f * i / (count - 1) - 1;
        // Copies that began in phase would sweep like a siren at every note.
        oscillators.push_back({Ratio(side * instrument.detune),
                               Panned(side * .8f) * (instrument.tone / std::sqrt(instrument.unison)),
                               Wrap(i * i * .382f)});
    }
    return oscillators;
}

float Bend(const Instrument& instrument, float time) {
    // Vibrato waits .18 seconds and reaches its full depth a quarter of a second later, so short
    // notes stay straight.
    const float vibrato = std::clamp((time - .18f) * 4, 0.f, 1.f) * std::sin(2 * kPi * 5.5f * time);
    return Ratio(instrument.drop * std::exp(-time / instrument.dropTime) + instrument.vibrato * vibrato);
}

void Oscillate(Stereo& sound, const Instrument& instrument, float frequency) {
    auto oscillators = Unison(instrument);
    float step = 0, modulation = 0;
    for (size_t i = 0; i < sound.size(); ++i) {
        if (i % kControlFrames == 0) {
            const float time = static_cast<float>(i) / kSampleRate;
            step = frequency * Bend(instrument, time) / kSampleRate;
            modulation = instrument.fm * std::exp(-time / instrument.sweepTime);
        }
        for (Oscillator& each : oscillators) sound[i] += each.place * each.Next(instrument, step, modulation);
    }
}

void AddNoise(Stereo& sound, float level) {
    std::minstd_rand random;
    const auto next = [&] { return 2 * static_cast<float>(random()) / static_cast<float>(random.max()) - 1; };
    for (Frame& frame : sound) {
        const float middle = next(), side = next() * .4f;
        frame += Frame{middle + side, middle - side} * level;
    }
}

void FilterChannel(Stereo& sound, float Frame::* channel, const Instrument& instrument) {
    Filter lowPass, highPass;
    highPass.Tune(instrument.highpass, .7f);
    for (size_t i = 0; i < sound.size(); ++i) {
        if (i % kControlFrames == 0) {
            const float fade = std::exp(-static_cast<float>(i) / kSampleRate / instrument.sweepTime);
            lowPass.Tune(instrument.cutoff + instrument.sweep * fade, instrument.resonance);
        }
        sound[i].*channel = highPass.HighPass(lowPass.LowPass(sound[i].*channel));
    }
}

void Shape(Stereo& sound, const Instrument& instrument, size_t heldFrames) {
    const double decay = std::exp(-1.0 / (instrument.decay * kSampleRate));
    const double release = std::exp(-1.0 / (instrument.release * kSampleRate));
    const Frame place = Panned(instrument.pan) * instrument.gain;
    double level = 1;
    for (size_t i = 0; i < sound.size(); ++i) {
        // While the note is held, its level closes the same share of the gap to the sustain level
        // in each frame; afterwards it shrinks towards zero from wherever it had got to.
        level = i < heldFrames ? std::lerp(double{instrument.sustain}, level, decay) : level * release;
        // The ramp stops rising at the release: with an attack of 480 frames, a note held for 240
        // fades out from half its height rather than growing on.
        const float attack =
            std::min(1.f, static_cast<float>(std::min(i, heldFrames)) / (instrument.attack * kSampleRate));
        sound[i] = Frame{sound[i].left * place.left, sound[i].right * place.right} *
                   (attack * static_cast<float>(level));
    }
}

}  // namespace

Stereo PlayNote(const Instrument& instrument, int pitch, size_t heldFrames) {
    const bool isDrum = instrument.drum > 0;
    // A drum ignores the pitch and the length asked for: it sounds for 8 times its decay at its
    // own frequency and gets no release tail.
    if (isDrum) heldFrames = FramesIn(instrument.decay * kTimeConstantsToSilence);
    Stereo sound(heldFrames + (isDrum ? 0 : FramesIn(instrument.release * kTimeConstantsToSilence)));
    if (instrument.tone > 0)
        Oscillate(sound, instrument, isDrum ? instrument.drum : 440 * Ratio(pitch - 69.f));
    if (instrument.noise > 0) AddNoise(sound, instrument.noise);
    FilterChannel(sound, &Frame::left, instrument);
    FilterChannel(sound, &Frame::right, instrument);
    Shape(sound, instrument, heldFrames);
    return sound;
}

}  // namespace Composer
