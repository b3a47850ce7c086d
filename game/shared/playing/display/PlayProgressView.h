#pragma once

#include "engine/motion/Particles.h"
#include "engine/text/Text.h"
#include "shared/playing/display/IPlayProgress.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {

/// One player's name, score and combo on a score board ("Play/Progress.template").
class PlayProgressView final : public Engine::Component, public IPlayProgress {
public:
    int Combo() const override { return _comboLabel->Value(); }
    void SetCombo(int combo) override;
    int Score() const override { return _scoreLabel->Value(); }
    /// Counts to the score. While the running effect plays, a higher score also sets off a burst of
    /// particles.
    void SetScore(int score) override;
    int DisplayedScore() const override { return _scoreLabel->DisplayedValue(); }
    void SetDisplayedScore(int score) override;
    std::optional<std::string> Player() const override;
    void SetPlayer(std::string name) override { _playerName->SetText(std::move(name)); }
    /// Whether the view is marked as that of this device's player.
    void SetOwn(bool isOwn) { _ownMark->SetActive(isOwn); }

    /// These steer the running effect.
    void Play() { _normalEffect->Play(); }
    void Pause() { _normalEffect->Pause(); }
    void Stop() { _normalEffect->Stop(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _playerName;
    Engine::Ref<SmoothCounter> _scoreLabel;
    Engine::Ref<SmoothCounter> _comboLabel;
    Engine::Ref<Engine::Object> _ownMark;
    Engine::Ref<Engine::Particles> _emphasisEffect;
    Engine::Ref<Engine::Particles> _normalEffect;
};

}  // namespace Zentile
