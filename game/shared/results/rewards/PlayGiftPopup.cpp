/*
 * Plays the reward sequence after a song as one coroutine: experience and level-ups, then boxes,
 * cubes and items fading in, then the opening of boxes with a running coin sum, then a tutorial if
 * it is unread. Open awaits these stages in order and finishes when the animator reaches "End".
 * The end button skips while the stages run and closes afterwards; `_isSkip` and `_canClose` carry
 * that state between the button and the coroutine.
 */
#include "shared/results/rewards/PlayGiftPopup.h"

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"
#include "records/local/SceneTutorialRecords.h"
#include "records/player/PlayerLevelRecords.h"
#include "records/player/PlayerProperty.h"
#include "shared/results/rewards/CountLabel.h"
#include "ui/mark/ShowGraphic.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<PlayGiftPopup> registration;

void FadeIn(const Ref<Group>& group) {
    constexpr float kSeconds = 0.2f;
    // The fade isn't awaited, so callers go on while it runs.
    Tween::Fade(*group, 1, kSeconds);
}

}  // namespace

void PlayGiftPopup::Describe(Fields& fields) {
    fields.Optional("endButton", _endButton);
    // The gauge and the shelves add their keys to the popup's own fields, so names must not clash
    // among the three.
    _gauge.Describe(fields);
    fields.Optional("acquiredExperience", _acquiredExperience);
    fields.Required("levelUpPopup", _levelUpPopup);
    _shelves.Describe(fields);
    fields.Optional("coinSum", _coinSum);
    fields.Optional("doubleImage", _doubleImage);
    fields.Optional("bonusBackgroundEffect", _bonusBackgroundEffect);
    fields.Optional("countAnimator", _countAnimator);
    fields.Optional("playResultTutorial", _playResultTutorial);
    fields.Optional("advertiseRequestButton", _advertiseRequestButton);
    fields.Optional("backgroundEffects", _backgroundEffects);
    fields.Optional("focusHierarchy", _focusHierarchy);

    fields.Optional("offsetDuration", _offsetDuration);
    fields.Optional("calculationDuration", _calculationDuration);
    fields.Optional("calculationEase", _calculationEase);
    fields.Optional("additionDuration", _additionDuration);
    fields.Optional("additionEase", _additionEase);
    fields.Optional("intervalDuration", _intervalDuration);
    fields.Optional("dropIntervalDuration", _dropIntervalDuration);
    fields.Optional("lotteryIntervalDuration", _lotteryIntervalDuration);
    fields.Optional("endIntervalDuration", _endIntervalDuration);
}

void PlayGiftPopup::Start() {
    _animator->OnEntered("End").Subscribe(*this, [this] {
        // The doubling holds for one showing and is dropped once the popup is gone.
        SetAcquiredBonus(false);
        _onEnd.Emit(true);
    });
    _endButton->OnClick().Subscribe(*this, [this] {
        if (_canClose) {
            Close();
        } else {
            Skip();
        }
    });
    _focusHierarchy->OnBackFor(GetObject()).Subscribe(*this, [this] { Close(); });
}

Task<bool> PlayGiftPopup::Open(Record<FumenSpecification> playedFumen, LevelProperty acquired,
                               BoxRewards rewards, std::optional<BonusRewards> bonusRewards) {
    if (_advertiseRequestButton) _advertiseRequestButton->SetState(false);
    _canClose = _isSkip = false;
    SetBackgroundEffects(false);
    _shelves.Fill(EnumExtend::ToDifficulty(playedFumen->Kind), rewards, bonusRewards);
    WriteCount(_coinSum, 0);
    // Until the popup can be closed, its button keeps the back key from what lies beneath.
    _focusHierarchy->Push(_endButton->GetObject());

    co_await ShowExperience(acquired);
    co_await BringRewards();
    // Both a missing and an empty list count as no bonus.
    co_await OpenRewards(bonusRewards && !bonusRewards->empty());
    co_await ShowTutorial();

    if (_advertiseRequestButton) _advertiseRequestButton->SetState(true);
    co_await WaitSeconds(_endIntervalDuration);
    _canClose = static_cast<bool>(_endButton);
    // From here the back key goes to the popup itself, whose handler closes it, and no longer to
    // the button.
    _focusHierarchy->Remove(_endButton->GetObject());
    _focusHierarchy->Push(GetObject());
    co_return co_await OnEnd().First();
}

void PlayGiftPopup::Close() {
    _focusHierarchy->Remove(GetObject());
    _animator->SetBool("Play", false);
}

void PlayGiftPopup::SetAcquiredBonus(bool isAcquired) {
    ShowGraphic(_doubleImage, isAcquired);
    _isAcquiredBonus = isAcquired;
}

void PlayGiftPopup::Skip() {
    _calculationDuration = _additionDuration = 0;
    _dropIntervalDuration = _lotteryIntervalDuration = _intervalDuration = 0;
    // Pause reads this flag when it is called, so a wait already under way still runs its length.
    _isSkip = true;
}

Task<> PlayGiftPopup::Pause(float seconds) const {
    return _isSkip ? Task<>() : WaitSeconds(seconds);
}

void PlayGiftPopup::SetBackgroundEffects(bool isPlaying) const {
    for (const Ref<Animator>& effect : _backgroundEffects) effect->SetBool("Play", isPlaying);
}

Task<> PlayGiftPopup::ShowExperience(LevelProperty acquired) {
    const LevelProperty before = TakeLevelBefore(acquired.Experience);
    const int cap = PlayerProperty::Account()->LevelCapacity;
    // At the level cap, or with nothing gained, the gauge gives way to the note and the counting
    // is left out.
    const bool grows = before.Level < cap && acquired.Experience > 0;
    if (grows) {
        _gauge.ShowGrowing(before);
    } else {
        _gauge.ShowLimited({PlayerProperty::Level(), before.Experience});
    }
    WriteCount(_acquiredExperience, 0);

    _animator->SetBool("Play", true);
    // This wait doesn't go through Pause, so a skip doesn't shorten it.
    co_await WaitSeconds(_offsetDuration);
    if (!grows) co_return;
    // The counter runs beside the level gauge, and the stage ends when both are done.
    const Tween count = CountUp(acquired.Experience);
    co_await FillLevels(before, acquired, cap);
    co_await count.Finished();
}

LevelProperty PlayGiftPopup::TakeLevelBefore(int gainedExperience) {
    // A level noted beforehand is used once. Otherwise the old level is worked out backwards from
    // the player's present one, which must already include the gain.
    if (const auto known = std::exchange(_levelBefore, std::nullopt)) return *known;
    return PlayerLevelRecords::Predict({PlayerProperty::Level(), PlayerProperty::Experience()},
                                       -gainedExperience);
}

Tween PlayGiftPopup::CountUp(int gainedExperience) {
    const auto step = [this, gainedExperience](float t) {
        _countAnimator->SetBool("Play", true);
        // The product is made in double, since a float can't hold every large whole number. A gain
        // of 1501 at t = 0.5 reads 750.
        WriteCount(_acquiredExperience, static_cast<int>(gainedExperience * double{t}));
    };
    return Tween::Value(*this, _calculationDuration, step, _calculationEase).OnComplete([this] {
        _countAnimator->SetBool("Play", false);
    });
}

Task<> PlayGiftPopup::FillLevels(LevelProperty before, LevelProperty acquired, int cap) {
    int basic = before.Experience;
    int remains = acquired.Experience;
    // One round for each level passed, plus one for the rest. At level 10 with 80 of 100 points, a
    // gain of 50 and one level: the first round adds 20 and fills the gauge, the second adds 30 at
    // level 11, and then the loop ends. The cap ends it earlier.
    for (int level = before.Level; level - before.Level <= acquired.Level && level < cap; ++level) {
        const int stride = std::min(PlayerLevelRecords::Get(level) - basic, remains);
        const auto step = [this, stride, basic](float t) {
            _gauge.Fill(static_cast<float>(stride * double{t} + basic));
        };
        co_await Tween::Value(*this, _additionDuration, step, _additionEase).Finished();
        if (_gauge.IsFull()) {
            const LevelProperty next{level + 1, 0};
            _levelUpPopup->SetLevel(next.Level);
            // A skip leaves out the level-up popup, but the gauge still moves on to the next
            // level.
            if (!_isSkip) co_await _levelUpPopup->Open();
            if (next.Level < cap) {
                _gauge.ShowGrowing(next);
            } else {
                _gauge.ShowLimited(next);
            }
        }
        // Levels after the first start from empty.
        basic = 0;
        remains -= stride;
    }
}

Task<> PlayGiftPopup::BringRewards() {
    co_await Pause(_intervalDuration);
    // The loop suspends between boxes, so it walks a copy that stays valid if the shelves' list
    // changes meanwhile.
    for (const Ref<CoinboxPanel>& box : std::vector(_shelves.CoinBoxes())) {
        FadeIn(box->Area());
        co_await Pause(_dropIntervalDuration);
    }
    for (const Ref<CoinboxPanel>& cube : _shelves.BonusCoinBoxes()) FadeIn(cube->Area());
    for (const Ref<GiftItem>& item : std::vector(_shelves.GiftItems())) {
        const Ref<Group> group = item ? item->GetObject().Get<Group>() : nullptr;
        // An empty slot or an item without a group costs no pause.
        if (!group) continue;
        if (_isSkip) {
            // The fade has a fixed length that a skip doesn't alter, so the item is made opaque
            // directly.
            group->SetAlpha(1);
        } else {
            FadeIn(group);
        }
        co_await Pause(_dropIntervalDuration);
    }
}

Task<> PlayGiftPopup::OpenRewards(bool isBonusWon) {
    co_await Pause(_intervalDuration);
    // With the bonus acquired, boxes of 30 and 50 bring the sum to 60 and then 160, and a cube of
    // 20 makes it 200.
    const int factor = _isAcquiredBonus ? 2 : 1;
    int coins = 0;
    for (const Ref<CoinboxPanel>& box : std::vector(_shelves.CoinBoxes())) {
        box->Open();
        coins += factor * box->Count();
        WriteCount(_coinSum, coins);
        co_await Pause(_lotteryIntervalDuration);
    }
    _shelves.OpenCubes();
    // The cubes open together, so their coins are added in one step without pauses.
    for (const Ref<CoinboxPanel>& cube : _shelves.BonusCoinBoxes()) coins += factor * cube->Count();
    WriteCount(_coinSum, coins);
    SetBackgroundEffects(true);
    _bonusBackgroundEffect->SetBool("Play", isBonusWon);
}

Task<> PlayGiftPopup::ShowTutorial() {
    if (!_playResultTutorial || SceneTutorialRecords::IsRead(SceneTutorial::PlayResult)) co_return;
    co_await _playResultTutorial->Execute();
    // Marked as read after it has run, so a tutorial that is cut short comes up again.
    SceneTutorialRecords::Read(SceneTutorial::PlayResult);
}

}  // namespace Zentile
