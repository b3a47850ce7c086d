#include "composer/sound/Mixdown.h"

#include "composer/sound/Effects.h"
#include "composer/sound/Voice.h"

namespace Composer {
namespace {

constexpr size_t kTail = FramesIn(5);
constexpr float kCeiling = .8f;  // Lossy coding raises peaks, so they need room.
// At the default volume the game plays menu music and effects 7 dB softer than songs and previews. So that a
// preview neither startles after the menu's music nor drowns the buttons, it is softer than its song.
constexpr float kSongLevel = .13f, kMenuLevel = .16f, kPreviewGain = .5f;

/// For each frame, how far the kick drum has just pushed the others aside, from 0 to 1.
std::vector<float> Ducking(const Score& score, size_t frames) {
    constexpr size_t kDown = FramesIn(.004), kUp = FramesIn(.18);
    std::vector<float> ducking(frames);
    for (const Note& kick : score.NotesOf("kick")) {
        const auto from = ducking.begin() + FrameAt(score.TickAt(kick.start));
        for (size_t i = 0; i < kUp; ++i)
            from[i] = std::max(from[i], std::min(1.f * i / kDown, 1 - 1.f * i / kUp));
    }
    return ducking;
}

/// A hand touches the short notes between the beats more lightly. Drums say themselves which strokes are
/// soft.
float Touch(const Note& note) {
    const bool isPassing = note.pitch > 0 && note.length <= kBeat / 2 && note.start % kBeat != 0;
    return isPassing ? .8f : 1;
}

Stereo PlayPart(const Score& score, const Part& part, size_t frames) {
    Stereo track(frames);
    std::map<std::pair<int, size_t>, Stereo> played;  // Most notes come many times.
    for (const Note& note : part.notes) {
        const size_t start = FrameAt(score.TickAt(note.start));
        const size_t held = FrameAt(score.TickAt(note.start + note.length)) - start;
        Stereo& sound = played[{note.pitch, held}];
        if (sound.empty()) sound = PlayNote(part.instrument, note.pitch, held);
        for (size_t i = 0; i < std::min(sound.size(), frames - start); ++i)
            track[start + i] += sound[i] * (note.strength * Touch(note));
    }
    return track;
}

/// Repeats `send` a dotted eighth later, at whatever tempo it is played.
void AddEchoInTime(Stereo& mix, const Stereo& send, const Score& score) {
    constexpr double kSeam = .005;
    const auto isSlowerOrFaster = [](const Bar& bar, const Bar& next) { return bar.bpm != next.bpm; };
    for (auto first = score.bars.begin(); first != score.bars.end();) {
        const auto change = std::adjacent_find(first, score.bars.end(), isSlowerOrFaster);
        const auto last = change == score.bars.end() ? change : change + 1;
        const auto frameOf = [&](auto bar) {
            return bar == score.bars.end() ? send.size() : FramesIn(bar->start);
        };
        Stereo stretch(send.begin() + frameOf(first), send.begin() + frameOf(last));
        FadeIn(stretch, kSeam);
        FadeOut(stretch, kSeam);
        stretch.insert(stretch.begin(), frameOf(first), Frame{});
        stretch.resize(mix.size());
        AddEcho(mix, stretch, FramesIn(.75 * 60 / first->bpm));
        first = last;
    }
}

Stereo Mix(const Score& score, size_t frames) {
    Stereo mix(frames), echo(frames), reverb(frames);
    const auto ducking = Ducking(score, frames);
    for (const auto& [name, part] : score.parts) {
        const Stereo track = PlayPart(score, part, frames);
        for (size_t i = 0; i < frames; ++i) {
            const Frame frame = track[i] * (1 - part.instrument.duck * ducking[i]);
            mix[i] += frame;
            echo[i] += frame * part.instrument.echo;
            reverb[i] += frame * part.instrument.reverb;
        }
    }
    AddEchoInTime(mix, echo, score);
    AddReverb(mix, reverb);
    return mix;
}

void SetLevel(Stereo& sound, float rootMeanSquare) {
    double energy = 0;
    for (Frame frame : sound) energy += frame.left * frame.left + frame.right * frame.right;
    if (energy == 0) return;
    const auto gain = static_cast<float>(rootMeanSquare / std::sqrt(energy / (2.0 * sound.size())));
    for (Frame& frame : sound) frame *= gain;
}

Stereo FinishSong(Stereo sound, size_t length) {
    sound.resize(length);
    SetLevel(sound, kSongLevel);
    Limit(sound, kCeiling);
    FadeOut(sound, .8);
    return sound;
}

/// What rings on past the end is heard at the beginning, and the limiter too has been round once.
Stereo FinishLoop(const Stereo& sound, size_t length) {
    Stereo twice(2 * length);
    for (size_t i = 0; i < sound.size(); ++i) twice[i % length] += sound[i];
    std::copy_n(twice.begin(), length, twice.begin() + length);
    SetLevel(twice, kMenuLevel);
    Limit(twice, kCeiling);
    return {twice.begin() + length, twice.end()};
}

Stereo FinishEffect(Stereo sound, float gain) {
    while (sound.size() > 1 && sound.back().Peak() < .002f) sound.pop_back();
    Limit(sound, kCeiling);
    for (Frame& frame : sound) frame *= gain;
    FadeOut(sound, .01);
    return sound;
}

}  // namespace

Stereo MixDown(const Score& score) {
    const size_t length = FrameAt(score.EndTick());
    Stereo sound = Mix(score, length + kTail);
    switch (score.purpose) {
        case Purpose::Song: return FinishSong(std::move(sound), length);
        case Purpose::Menu: return FinishLoop(sound, length);
        case Purpose::Effect: return FinishEffect(std::move(sound), score.gain);
    }
}

Stereo CutTrack(const Score& song, const Stereo& sound) {
    const Note& lastCount = song.NotesOf("count-in").back();
    Stereo track(sound.begin() + FrameAt(song.TickAt(lastCount.start + lastCount.length)), sound.end());
    FadeIn(track, .002);
    return track;
}

Stereo CutPreview(const Score& song, const Stereo& sound) {
    const size_t start = FrameAt(song.TickAt(song.previewStart));
    Stereo preview(sound.begin() + start, sound.begin() + std::min(sound.size(), start + FramesIn(12)));
    for (Frame& frame : preview) frame *= kPreviewGain;
    FadeIn(preview, .02);
    FadeOut(preview, 1.5);
    return preview;
}

}  // namespace Composer
