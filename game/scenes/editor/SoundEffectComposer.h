#pragma once

#include <set>

#include "audio/playback/TonwelChannel.h"
#include "engine/sound/SoundClip.h"
#include "play/session/SessionPlayer.h"
#include "scenes/editor/model/EditableFumenData.h"

namespace Zentile {

/// Claps at every judge timing of the chart that is being edited while the song moves forward, at most once a
/// frame.
class SoundEffectComposer final : public Engine::Component {
public:
    const std::shared_ptr<const EditableFumenData>& Sequence() const { return _sequence; }
    /// Follows that chart and its edits from now on; null ends the claps.
    void SetSequence(std::shared_ptr<const EditableFumenData> sequence);

    /// The claps' volume, from 0 to 1. It is remembered while they are mute.
    float Volume() const { return _configuredVolume; }
    void SetVolume(float volume);
    bool IsMute() const { return _isMute; }
    void SetIsMute(bool isMute);

    void Describe(Engine::Fields& fields) override;

    /// The song's clock. Without it nothing claps.
    Engine::Ref<SessionPlayer> Conductor;

private:
    void Start() override;
    void Update() override;
    void ApplyVolume() { _channel->SetVolume(_isMute ? 0 : _configuredVolume); }
    void AddClaps(const INote& note);
    void RemoveClaps(const INote& note);

    Engine::Ref<Tonwel::TonwelChannel> _channel;
    std::shared_ptr<Engine::SoundClip> _soundEffect;
    float _configuredVolume = 1;
    bool _isMute = false;
    /// How many ms ahead of its note a clap is started, to make up for its way to the ear.
    std::int64_t _timeOffset = 100;

    /// The conductor's position in the frame before, in ms.
    std::int64_t _currentPosition = 0;
    std::shared_ptr<const EditableFumenData> _sequence;
    /// The times of the claps in ms. A time is listed once for each note that is judged at it.
    std::multiset<std::int64_t> _candidates;
    Engine::Subscription _disposables;
};

}  // namespace Zentile
