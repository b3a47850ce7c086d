#include "composer/sound/Effects.h"

#include <array>

namespace Composer {
namespace {

// Keeps a dying feedback loop out of the subnormal numbers, where arithmetic is a hundred times slower.
constexpr float kFloor = 1e-15f;

/// A delay line that loses some treble on the way.
class Delay {
public:
    explicit Delay(size_t frames) : _samples(frames) {}

    float Output() const { return _samples[_position]; }

    void Push(float input) {
        _smoothed += .6f * (input + kFloor - _smoothed);
        _samples[_position] = _smoothed;
        if (++_position == _samples.size()) _position = 0;
    }

private:
    std::vector<float> _samples;
    size_t _position = 0;
    float _smoothed = 0;
};

/// Smears each click into many, by all-pass filters that leave the tone as it is.
void Diffuse(Stereo& sound) {
    for (size_t delay : {151, 233, 389, 547}) {
        Stereo memory(delay);
        for (size_t i = 0; i < sound.size(); ++i) {
            Frame& stored = memory[i % delay];
            Frame output = stored;
            output += sound[i] * -.6f;
            stored = sound[i];
            stored += output * .6f;
            stored += {kFloor, kFloor};
            sound[i] = output;
        }
    }
}

void Fade(auto first, size_t frames) {
    for (size_t i = 0; i < frames; ++i) first[i] *= static_cast<float>(i) / static_cast<float>(frames);
}

}  // namespace

void AddEcho(Stereo& mix, const Stereo& send, size_t delayFrames) {
    constexpr float kFeedback = .5f;
    Delay left(delayFrames), right(delayFrames);
    for (size_t i = 0; i < mix.size(); ++i) {
        const Frame repeat{left.Output(), right.Output()};
        left.Push((send[i].left + send[i].right) / 2 + repeat.right * kFeedback);
        right.Push(repeat.left * kFeedback);
        mix[i] += repeat;
    }
}

void AddReverb(Stereo& mix, const Stereo& send) {
    // Lines of unrelated lengths feed each other through a reflection matrix, which neither adds nor loses.
    constexpr float kFeedback = .83f;
    std::array lines{Delay(1373), Delay(1601), Delay(1867), Delay(2129),
                     Delay(2411), Delay(2741), Delay(3079), Delay(3469)};
    Stereo input = send;
    Diffuse(input);
    for (size_t i = 0; i < mix.size(); ++i) {
        float reflection = 0;
        for (const Delay& line : lines) reflection += line.Output() * 2 / lines.size();
        for (size_t n = 0; n < lines.size(); ++n) {
            const auto channel = n % 2 ? &Frame::right : &Frame::left;
            const float output = lines[n].Output();
            mix[i].*channel += output * .4f;
            lines[n].Push(input[i].*channel * (n & 2 ? -1 : 1) + (output - reflection) * kFeedback);
        }
    }
}

void Limit(Stereo& sound, float ceiling) {
    constexpr float kAttack = 1.f / FramesIn(.008), kRelease = 1.f / FramesIn(.08);
    std::vector<float> gains(sound.size());
    float gain = 1;
    for (size_t i = sound.size(); i-- > 0;) {
        gains[i] = gain = std::min(gain + kAttack, ceiling / std::max(ceiling, sound[i].Peak()));
    }
    for (size_t i = 0; i < sound.size(); ++i) {
        gain = std::min(gain + (1 - gain) * kRelease, gains[i]);
        sound[i] *= gain;
    }
}

void FadeIn(Stereo& sound, double seconds) {
    Fade(sound.begin(), std::min(sound.size(), FramesIn(seconds)));
}

void FadeOut(Stereo& sound, double seconds) {
    Fade(sound.rbegin(), std::min(sound.size(), FramesIn(seconds)));
}

}  // namespace Composer
