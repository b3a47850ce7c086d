#include "engine/content/Registration.h"
#include "play/session/SessionPlayer.h"
#include "shared/playing/display/ComboCounter.h"
#include "ui/gauge/ScoreGaugeSlider.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {
namespace {

using namespace Engine;

/// Keeps the score, its gauge and the combo at those of a `sessionPlayer`. Without one it shows zeros.
class PlayStatus final : public Component {
public:
    void Describe(Fields& fields) override {
        fields.Optional("sessionPlayer", _sessionPlayer);
        fields.Optional("scoreCounter", _scoreCounter);
        fields.Optional("combo", _combo);
        fields.Optional("scoreGauge", _scoreGauge);
    }

private:
    void Start() override {
        ShowScore(0);
        if (!_sessionPlayer) return;
        _sessionPlayer->OnChangeScore().Subscribe(
            *this, [this](std::int64_t score) { ShowScore(static_cast<int>(score)); });
        _sessionPlayer->OnChangeCombo().Subscribe(*this, [this](std::int64_t combo) {
            if (_combo) _combo->SetCombo(static_cast<int>(combo));
        });
    }

    /// The score of a restored play is there at once.
    void ShowScore(int score) {
        if (_scoreCounter) {
            const bool isPlaying = _sessionPlayer && _sessionPlayer->IsPlaying();
            if (isPlaying) {
                _scoreCounter->SetValue(score);
            } else {
                _scoreCounter->SetImmediately(score);
            }
        }
        if (_scoreGauge) _scoreGauge->SetScore(score);
    }

    Ref<SessionPlayer> _sessionPlayer;
    Ref<SmoothCounter> _scoreCounter;
    Ref<ComboCounter> _combo;
    Ref<ScoreGaugeSlider> _scoreGauge;
};

const Registration<PlayStatus> registration;

}  // namespace
}  // namespace Zentile
