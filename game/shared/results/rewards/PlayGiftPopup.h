#pragma once

#include "core/model/FumenSpecification.h"
#include "engine/motion/Tween.h"
#include "shared/results/rewards/ExperienceGauge.h"
#include "shared/results/rewards/RewardShelves.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/motion/AnimationSequenceController.h"
#include "ui/popup/IPopupFrame.h"
#include "ui/popup/play/LevelUpPopup.h"

namespace Zentile {

/// Shows what a play has earned ("Results/Rewards/Popup.template"): the experience runs into the gauge, then
/// the boxes come and open. A tap on the end button hurries the rest, and a tap after that closes the popup.
class PlayGiftPopup final : public Engine::Component,
                            public IPopupFrame<bool(Record<FumenSpecification>, LevelProperty, BoxRewards,
                                                    std::optional<BonusRewards>)> {
public:
    /// `acquired` is the levels and the experience that were gained, which the `PlayerProperty` is taken to
    /// have already. Only a match has `bonusRewards`. Ends with true when the popup is gone.
    Engine::Task<bool> Open(Record<FumenSpecification> playedFumen, LevelProperty acquired,
                            BoxRewards rewards, std::optional<BonusRewards> bonusRewards) override;
    void Close() override;
    Engine::Stream<bool> OnEnd() const override { return _onEnd.AsStream(); }

    /// Sets the level and experience at which the next opening starts its gauge. It is for when the
    /// `PlayerProperty` could not be refreshed.
    void SetLevelBefore(LevelProperty status) { _levelBefore = status; }

    /// Whether the rewards carry the double mark of the advert bonus. It is cleared when the popup is gone.
    bool IsAcquiredBonus() const { return _isAcquiredBonus; }
    void SetAcquiredBonus(bool isAcquired);

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { _animator = object.GetOrAdd<Engine::Animator>(); }
    void Start() override;

    void Skip();
    Engine::Task<> Pause(float seconds) const;
    void SetBackgroundEffects(bool isPlaying) const;

    Engine::Task<> ShowExperience(LevelProperty acquired);
    LevelProperty TakeLevelBefore(int gainedExperience);
    Engine::Tween CountUp(int gainedExperience);
    Engine::Task<> FillLevels(LevelProperty before, LevelProperty acquired, int cap);
    Engine::Task<> BringRewards();
    Engine::Task<> OpenRewards(bool isBonusWon);
    Engine::Task<> ShowTutorial();

    Engine::Ref<Engine::Button> _endButton;
    ExperienceGauge _gauge;
    Engine::Ref<Engine::Text> _acquiredExperience;
    Engine::Ref<LevelUpPopup> _levelUpPopup;
    RewardShelves _shelves;
    /// Counts the coins of the boxes that are open.
    Engine::Ref<Engine::Text> _coinSum;
    Engine::Ref<Engine::Graphic> _doubleImage;
    Engine::Ref<Engine::Animator> _bonusBackgroundEffect;
    Engine::Ref<Engine::Animator> _countAnimator;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<AnimationSequenceController> _playResultTutorial;
    Engine::Ref<ButtonStateSwitch> _advertiseRequestButton;
    std::vector<Engine::Ref<Engine::Animator>> _backgroundEffects;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;

    /// The durations of the show's steps, in seconds. Skipping sets most of them to 0 for good, so a later
    /// opening does not keep the player waiting either.
    float _offsetDuration = 2;
    float _calculationDuration = 0.03f;
    Engine::Ease _calculationEase = Engine::Ease::Linear;
    float _additionDuration = 0.5f;
    Engine::Ease _additionEase = Engine::Ease::Linear;
    float _intervalDuration = 0.5f;
    float _dropIntervalDuration = 0.1f;
    float _lotteryIntervalDuration = 0.1f;
    float _endIntervalDuration = 0.2f;

    std::optional<LevelProperty> _levelBefore;
    bool _canClose = false;
    bool _isSkip = false;
    bool _isAcquiredBonus = false;
    Engine::Subject<bool> _onEnd{*this};
};

}  // namespace Zentile
