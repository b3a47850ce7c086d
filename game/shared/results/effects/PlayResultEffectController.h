#pragma once

#include "core/chart/PlayResult.h"
#include "core/timeline/ControlPropagator.h"
#include "engine/sound/SoundSource.h"
#include "matching/protocol/Messages.h"
#include "ui/mark/RatingMark.h"
#include "ui/mark/SwitchMarks.h"

namespace Zentile {

/// Shows how a play ended, with one of three timelines: clear, failed or excellent. "Results/Screen.template"
/// has one.
class PlayResultEffectController final : public Engine::Component {
public:
    enum class PlayMode { None = 0, Clear = 1, Excellent = 2, Failed = 3 };

    /// Stops the effect that runs, and starts the one for `result`. When the timeline for that result is
    /// missing, no effect plays.
    void Play(const std::optional<PlayResult>& result,
              std::optional<MatchingPlay::MultiPlayResult> multiResult = std::nullopt);
    /// Waits until the effect that was started last reaches its marker "TP-End". It ends at once when that
    /// effect is not playing.
    Engine::Task<> WaitUntilFinished(const Engine::CancelToken& token = {}) const;

    float AudioVolume() const { return _audioSource ? _audioSource->Volume() : 0; }
    void SetAudioVolume(float volume) { _audioSource->SetVolume(volume); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<ControlPropagator> TimelineOf(PlayMode mode) const;

    Engine::Ref<ControlPropagator> _clearEffectTimeline;
    Engine::Ref<ControlPropagator> _failedEffectTimeline;
    Engine::Ref<ControlPropagator> _excellentEffectTimeline;
    PlayMode _mode = PlayMode::None;
    Engine::Ref<FullComboMark> _fullComboMark;
    std::vector<Engine::Ref<RatingMark>> _ratingMarks;
    Engine::Ref<Engine::SoundSource> _audioSource;
};

}  // namespace Zentile
