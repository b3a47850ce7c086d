#pragma once

#include "core/model/player/MissionSpecification.h"
#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/controls/Slider.h"
#include "engine/text/Text.h"

namespace Zentile {

/// The row of one mission: its title, its progress, and one of three faces with its first reward.
class MissionPanel final : public Engine::Component {
public:
    /// Fills the whole row from the mission. The reward's icon is loaded, and held while the row lives.
    void Show(const MissionSpecification& mission);

    std::string Title() const { return _title->GetText(); }
    std::string StatusText() const { return _statusText->GetText(); }
    const Engine::Ref<Engine::Slider>& StatusGauge() const { return _statusGauge; }

    MissionStatus StatusButton() const;
    /// Shows that status's face. The button answers only for `Achieved`.
    void SetStatusButton(MissionStatus status);

    int RewardCount() const { return _rewardCount; }
    void SetRewardCount(int count);
    std::shared_ptr<Engine::Sprite> RewardIcon() const { return _tryingRewardIcon->GetSprite(); }

    Engine::Stream<> OnClickButton() const { return _button->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    void ShowReward(const MissionRewardSpecification& reward);

    Engine::Ref<Engine::Text> _title;
    /// The label that says what the player has to do.
    Engine::Ref<Engine::Text> _comment;
    Engine::Ref<Engine::Slider> _statusGauge;
    Engine::Ref<Engine::Text> _statusText;
    Engine::Ref<Engine::Object> _trying;
    Engine::Ref<Engine::Object> _get;
    Engine::Ref<Engine::Object> _done;
    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Text> _tryingRewardCount;
    Engine::Ref<Engine::Text> _getRewardCount;
    Engine::Ref<Engine::Image> _tryingRewardIcon;
    Engine::Ref<Engine::Image> _getRewardIcon;
    int _rewardCount = 0;
};

}  // namespace Zentile
