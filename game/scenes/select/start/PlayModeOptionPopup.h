#pragma once

#include "engine/controls/Button.h"
#include "engine/text/Text.h"
#include "scenes/select/start/PlayStyleMode.h"
#include "ui/popup/Popup.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// Offers the ways to play the chosen chart ("Select/Start/PlayMode.template"). It only reports the choice,
/// and stays open. Any of its buttons may be missing.
class PlayModeOptionPopup final : public Popup {
public:
    enum class ActiveMode {
        SinglePlayable = 0,  ///< Alone only.
        Playable = 1,        ///< Alone or in a match.
        Advertise = 2,       ///< Once, after an advert.
        Locked = 3,          ///< Not at all.
        Promoted = 4,        ///< Not yet; a button leads to the lottery.
    };

    ActiveMode Mode() const { return _activeMode; }
    /// Shows the buttons of that mode. A number that is no mode leaves them as they are.
    void SetMode(ActiveMode mode);

    int ConsumedStamina() const { return _stamina; }
    void SetConsumedStamina(int stamina);

    /// Whether the play button first asks whether to play or to skip.
    bool IsSkippable() const { return _skippable; }
    void SetSkippable(bool skippable) { _skippable = skippable; }

    int SkipTicketCount() const;
    void SetSkipTicketCount(int count);

    /// Emits the way to play that the player has chosen, which is never `NoPlay`.
    Engine::Stream<PlayStyleMode> OnSelect() const { return _onSelect.AsStream(); }
    Engine::Stream<> OnRequestSkipPlay() const { return _onRequestSkipPlay.AsStream(); }
    Engine::Stream<> OnRequestGacha() const { return _onRequestGacha.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void SelectOn(const Engine::Ref<Engine::Button>& button, PlayStyleMode style,
                  Engine::Ref<Popup> area = nullptr);
    void PlayOrAsk();

    Engine::Ref<Engine::Object> _playButtonGroup;
    Engine::Ref<Engine::Button> _normalPlayButton;
    Engine::Ref<Popup> _playModeAreaPopup;
    Engine::Ref<Engine::Button> _singlePlayButton;
    Engine::Ref<Engine::Button> _skipPlayButton;
    Engine::Ref<Engine::Button> _matchingModeButton;
    Engine::Ref<Popup> _multiplayModeAreaPopup;
    Engine::Ref<Engine::Button> _randomMatchingPlayButton;
    Engine::Ref<Engine::Button> _friendMatchingPlayButton;
    Engine::Ref<Engine::Button> _friendMatchingJoinButton;
    Engine::Ref<Engine::Button> _lockedButton;
    Engine::Ref<Engine::Button> _advertisePlayButton;
    Engine::Ref<Engine::Button> _promotionButton;
    Engine::Ref<Engine::Button> _closeButton;
    std::vector<Engine::Ref<Engine::Text>> _staminaLabels;
    /// The label of the player's skip tickets, with the key "count".
    Engine::Ref<TextInjectContainer> _skipTicketCountLabel;

    ActiveMode _activeMode = ActiveMode::SinglePlayable;
    int _stamina = 0;
    bool _skippable = false;
    Engine::Subject<PlayStyleMode> _onSelect{*this};
    Engine::Subject<> _onRequestGacha{*this};
    Engine::Subject<> _onRequestSkipPlay{*this};
};

}  // namespace Zentile
