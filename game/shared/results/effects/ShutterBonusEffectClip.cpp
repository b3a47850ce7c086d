/*
 * Animates the bonus on a result timeline: as the clip advances, two tension sliders sink to zero
 * while the score rises from its basic value by the bonus. The clip holds only bindings; for a
 * given timeline player it resolves them into a behaviour, which then does the work frame by
 * frame. Both displays are computed from the same progress, so they stay in step and a seek needs
 * no history.
 */
#include "engine/content/Registration.h"
#include "engine/controls/Slider.h"
#include "engine/motion/timeline/TimelineClip.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "shared/results/effects/PlayResultHolder.h"
#include "ui/gauge/ScoreGaugeSlider.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {
namespace {

using namespace Engine;

struct ShutterBonusEffectClipControl final : ClipBehaviour {
    void Frame(const ClipTime& time) override { Show(time.Progress()); }

    // The last frame may fall short of the full length, so a clip that ran out is set to its exact
    // end: empty gauges and the whole bonus. One stopped early keeps what it last showed.
    void Stopped(const ClipTime& time) override {
        if (time.HasRunToEnd()) Show(1);
    }

    void Show(double progress) const {
        const Zentile::PlayResult result = PlayResult->Result().value_or(Zentile::PlayResult::Default);
        // With a tension ratio of 0.8, a quarter of the way through gives 0.8 * 0.75 = 0.6.
        const auto tension = static_cast<float>(result.Tension.Ratio() * (1 - progress));
        Upperside->SetValue(tension);
        Bottomside->SetValue(tension);

        // The cast drops the fraction: a bonus of 1001 at progress 0.5 adds 500. At progress 1 the
        // sum is exact.
        const int score = result.BasicScore + static_cast<int>(progress * result.BonusScore);
        if (ScoreGauge) ScoreGauge->SetScore(score);
        if (ScoreCounter) ScoreCounter->SetImmediately(score);
    }

    Ref<Slider> Upperside;
    Ref<Slider> Bottomside;
    Ref<ScoreGaugeSlider> ScoreGauge;
    Ref<SmoothCounter> ScoreCounter;
    Ref<PlayResultHolder> PlayResult;
};

/// Drains the two tension gauges over its length, and counts the bonus that they earned into the score.
class ShutterBonusEffectClip final : public TimelineClip {
public:
    void Describe(Fields& fields) override {
        fields.Optional("upperside", _upperside);
        fields.Optional("bottomside", _bottomside);
        fields.Optional("scoreGauge", _scoreGauge);
        fields.Optional("scoreCounter", _scoreCounter);
        fields.Optional("playResultHolder", _playResultHolder);
    }

    std::unique_ptr<ClipBehaviour> CreateBehaviour(TimelinePlayer& player) const override {
        auto control = std::make_unique<ShutterBonusEffectClipControl>();
        control->Upperside = player.Resolve<Slider>(_upperside);
        control->Bottomside = player.Resolve<Slider>(_bottomside);
        control->ScoreGauge = player.Resolve<ScoreGaugeSlider>(_scoreGauge);
        control->ScoreCounter = player.Resolve<SmoothCounter>(_scoreCounter);
        control->PlayResult = player.Resolve<PlayResultHolder>(_playResultHolder);
        return control;
    }

private:
    Binding _upperside;
    Binding _bottomside;
    Binding _scoreGauge;
    Binding _scoreCounter;
    Binding _playResultHolder;
};

const Registration<ShutterBonusEffectClip> registration;

}  // namespace
}  // namespace Zentile
