/*
 * Plays a clap sound in step with the notes of the edited chart. SetSequence fills a sorted
 * multiset with judge times and follows the chart's add and remove events, so that edits keep the
 * set current. Update looks up the stretch of song passed since the last frame, shifted ahead by
 * the offset, and restarts the channel if a time lies in it.
 */
#include "scenes/editor/SoundEffectComposer.h"

#include "audio/playback/TonwelWaveform.h"
#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<SoundEffectComposer> registration;

}  // namespace

void SoundEffectComposer::Describe(Fields& fields) {
    fields.Beside("channel", _channel);
    fields.Required("soundEffect", _soundEffect);
    fields.Optional("configuredVolume", _configuredVolume);
    fields.Optional("isMute", _isMute);
    fields.Optional("timeOffset", _timeOffset);
}

void SoundEffectComposer::SetSequence(std::shared_ptr<const EditableFumenData> sequence) {
    // The old chart's subscriptions go first, so that its edits can't reach the set that now
    // belongs to the new chart.
    _disposables = {};
    _candidates.clear();
    _sequence = std::move(sequence);
    if (!_sequence) return;

    _disposables = Subscription::Holding(
        _sequence->OnAddNote().Subscribe([this](const INote& note) { AddClaps(note); }),
        _sequence->OnRemoveNote().Subscribe([this](const INote& note) { RemoveClaps(note); }));
    for (const INote& note : _sequence->Notes()) AddClaps(note);
}

void SoundEffectComposer::SetVolume(float volume) {
    _configuredVolume = volume;
    ApplyVolume();
}

void SoundEffectComposer::SetIsMute(bool isMute) {
    _isMute = isMute;
    ApplyVolume();
}

void SoundEffectComposer::Start() {
    _channel->SetWaveform(Tonwel::TonwelWaveform::Create(_soundEffect));
    _channel->SetMode(Tonwel::SamplingMode::Continuous);
}

void SoundEffectComposer::Update() {
    if (!Conductor || !_channel) return;
    const std::int64_t previous = std::exchange(_currentPosition, Conductor->CurrentPosition());
    // A paused or rewound song claps nothing, but the new position is already stored, so the next
    // window starts from there.
    if (previous >= _currentPosition) return;

    // With an offset of 100, a frame from 1000 to 1016 covers the times from 1100 up to but not
    // including 1116, which the next frame takes. From position 0 the window opens at 0, or notes
    // in the first 100 ms would be skipped.
    const auto next = _candidates.lower_bound(previous == 0 ? 0 : previous + _timeOffset);
    if (next == _candidates.end() || *next >= _currentPosition + _timeOffset) return;
    _channel->Seek(0);
    _channel->Play();
}

void SoundEffectComposer::AddClaps(const INote& note) {
    for (const Sector timing : note.JudgeTimings()) _candidates.insert(timing.MillisecondTime());
}

void SoundEffectComposer::RemoveClaps(const INote& note) {
    // Extracting by key takes out a single entry, whereas erasing by key would also silence other
    // notes judged at the same time.
    for (const Sector timing : note.JudgeTimings()) _candidates.extract(timing.MillisecondTime());
}

}  // namespace Zentile
