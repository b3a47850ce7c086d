#pragma once

#include "core/timeline/ControlPropagator.h"
#include "engine/sound/SoundSource.h"
#include "matching/protocol/Messages.h"
#include "scenes/multiplay/result/BonusCubeRarity.h"
#include "scenes/multiplay/result/PlayerResultPanel.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// Shows how a match ended for all its players, with one of two timelines. It holds the focus until that
/// passes "TP-Close", to which the back key skips.
class MultiPlayResultEffectController final : public Engine::Component {
public:
    enum class PlayMode { None, Clear, Failed };

    /// Starts the clear timeline when the match has gained a bonus, else the failed one. Without a result it
    /// shows nothing and gives false.
    bool Play(const std::optional<MatchingPlay::MultiPlayResult>& multiResult);
    /// Ends when the timeline that was started last reaches "TP-End"; at once when none was.
    Engine::Task<> WaitUntilFinished(const Engine::CancelToken& token = {}) const;

    float AudioVolume() const { return _audioSource ? _audioSource->Volume() : 0; }
    void SetAudioVolume(float volume) { _audioSource->SetVolume(volume); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void ShowPlayers(const std::vector<MatchingPlay::PlayerResult>& records) const;
    Engine::Ref<ControlPropagator> TimelineOf(PlayMode mode) const;

    Engine::Ref<ControlPropagator> _clearEffectTimeline;
    Engine::Ref<ControlPropagator> _failedEffectTimeline;
    Engine::Ref<BonusCubeRarity> _bonusCube;
    Engine::Ref<Engine::Text> _bonusCountLabel;
    std::vector<Engine::Ref<PlayerResultPanel>> _resultPanels;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    Engine::Ref<Engine::SoundSource> _audioSource;
    PlayMode _mode = PlayMode::None;
};

}  // namespace Zentile
