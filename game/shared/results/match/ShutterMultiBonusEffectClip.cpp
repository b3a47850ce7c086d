/*
 * Animates the bonus part of a multiplayer result along a timeline clip. The clip holds bindings,
 * which CreateBehaviour resolves into a control for one player; the control then draws the state
 * between the plain and the final numbers at each frame. When the clip has run out, Stopped writes
 * the exact final state. Without a result nothing is drawn, and a target that is missing is passed
 * over.
 */
#include <cmath>

#include "engine/content/Registration.h"
#include "engine/motion/timeline/TimelinePlayer.h"
#include "shared/results/effects/MultiPlayResultHolder.h"
#include "shared/results/match/MultiPlayBonusStatusView.h"
#include "shared/results/match/MultiScoreBoard.h"
#include "shared/results/match/PlayBonusGauge.h"
#include "ui/text/SmoothCounter.h"

namespace Zentile {
namespace {

using namespace Engine;
using MatchingPlay::MultiPlayResult;

/// A score with that part of its bonus counted in.
int WithBonus(int base, int bonus, double part) {
    // The part of the bonus is cut to a whole number and added in 64 bits, so the sum cannot
    // overflow before it is narrowed. Base 1000, bonus 333 and part 0.5 give 1166.
    return MatchingPlay::Saturated(base + static_cast<std::int64_t>(part * bonus));
}

struct ShutterMultiBonusEffectClipControl final : ClipBehaviour {
    void Frame(const ClipTime& time) override {
        if (!MultiResult || !MultiResult->PlayResult()) return;
        const MultiPlayResult& result = *MultiResult->PlayResult();
        // Count and progress are joined into one number, so the gauge starts again at each whole
        // bonus. From 1 + 0.5 to 3 + 0.25, the middle is 2.375: two cubes and a gauge at 0.375.
        const double from = result.BonusCount + static_cast<double>(result.BonusProgress);
        const double to = result.FixedBonusCount + static_cast<double>(result.FixedBonusProgress);
        const double bonuses = std::lerp(from, to, time.Progress());
        const double whole = std::floor(bonuses);
        // Scores don't depend on the bonus numbers, so they are shown even when the check below
        // turns down a count that is infinite, not a number or too large for an int.
        ShowScores(result, time.Progress());
        // The hub's numbers may be anything.
        if (std::abs(whole) < std::numeric_limits<int>::max())
            ShowBonuses(static_cast<int>(whole), static_cast<float>(bonuses - whole));
    }

    void Stopped(const ClipTime& time) override {
        // A clip that is stopped early leaves the last drawn frame as it is.
        if (!time.HasRunToEnd() || !MultiResult || !MultiResult->PlayResult()) return;
        const MultiPlayResult& result = *MultiResult->PlayResult();
        ShowScores(result, 1);
        // The final pair is shown unsplit: a count of 2 with progress 1 stays a full gauge, where
        // Frame would make it 3 and 0.
        ShowBonuses(result.FixedBonusCount, result.FixedBonusProgress);
    }

    void ShowScores(const MultiPlayResult& result, double part) const {
        if (TotalScoreCounter)
            TotalScoreCounter->SetImmediately(
                WithBonus(result.TotalBaseScore(), result.TotalBonusScore(), part));
        if (!MultiScoreBoard) return;
        for (const MatchingPlay::PlayerResult& record : result.Records) {
            if (IPlayProgress* view = (*MultiScoreBoard)[record.Player.PlayerIdentifier])
                view->SetDisplayedScore(WithBonus(record.Result.BaseScore, record.Result.BonusScore, part));
        }
    }

    void ShowBonuses(int count, float progress) const {
        if (BonusProgressGauge) BonusProgressGauge->SetProgress(progress);
        if (!BonusStatusView) return;
        BonusStatusView->SetProgress(progress);
        BonusStatusView->SetAcquisitionCount(count);
    }

    Ref<MultiPlayResultHolder> MultiResult;
    Ref<PlayBonusGauge> BonusProgressGauge;
    Ref<MultiPlayBonusStatusView> BonusStatusView;
    // The member has the name of its type and hides it within the struct, hence the qualified
    // type.
    Ref<Zentile::MultiScoreBoard> MultiScoreBoard;
    Ref<SmoothCounter> TotalScoreCounter;
};

/// Counts the players' bonus scores into their scores, the total and the shared bonus over its length. After
/// a single play it does nothing.
class ShutterMultiBonusEffectClip final : public TimelineClip {
public:
    void Describe(Fields& fields) override {
        fields.Optional("multiPlayResultHolder", _multiPlayResultHolder);
        fields.Optional("bonusProgressGauge", _bonusProgressGauge);
        fields.Optional("bonusStatusView", _bonusStatusView);
        fields.Optional("mutiScoreBoard", _mutiScoreBoard);
        fields.Optional("totalScoreCounter", _totalScoreCounter);
    }

    std::unique_ptr<ClipBehaviour> CreateBehaviour(TimelinePlayer& player) const override {
        auto control = std::make_unique<ShutterMultiBonusEffectClipControl>();
        control->MultiResult = player.Resolve<MultiPlayResultHolder>(_multiPlayResultHolder);
        control->BonusProgressGauge = player.Resolve<PlayBonusGauge>(_bonusProgressGauge);
        control->BonusStatusView = player.Resolve<MultiPlayBonusStatusView>(_bonusStatusView);
        control->MultiScoreBoard = player.Resolve<MultiScoreBoard>(_mutiScoreBoard);
        control->TotalScoreCounter = player.Resolve<SmoothCounter>(_totalScoreCounter);
        return control;
    }

private:
    Binding _multiPlayResultHolder;
    Binding _bonusProgressGauge;
    Binding _bonusStatusView;
    Binding _mutiScoreBoard;
    Binding _totalScoreCounter;
};

const Registration<ShutterMultiBonusEffectClip> registration;

}  // namespace
}  // namespace Zentile
