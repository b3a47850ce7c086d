#pragma once

#include "core/scene/ContextMutex.h"
#include "core/scene/TransitionCommand.h"
#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "ui/bar/PlayerBarPopups.h"
#include "ui/effect/EffectSwitch.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// The header of the menu scenes: the player's name, level, experience, stamina and currencies. A scene
/// places it as a root and leaves `$headerHeight` free:
///
///     - name: Header
///       template: Ui/Bars/Header.template
///       PlayerInformationBar: {mutex: Overlays, errorMessagePopup: Overlays/Error}
///
/// It follows the `PlayerProperty`, and at its start has that refreshed from the server, again and again with
/// a message in between until it succeeds. The scene stays unlocked meanwhile.
class PlayerInformationBar final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    /// A popup with the button that opens and closes it.
    struct Fold {
        Engine::Ref<HeaderPopup> popup;
        Engine::Ref<Engine::Button> button;
    };

    void Wake() override;
    void Start() override;

    void Wire(const Fold& fold);
    void LeaveOn(const Engine::Ref<Engine::Button>& button, TransitionCommand command);

    void ShowCurrencies();
    void ShowStamina();
    void ShowPlayer();

    Engine::Task<> Refresh();
    Engine::Task<> RefreshUntilDone();

    Engine::Ref<Engine::Text> _playerName;
    Engine::Ref<Engine::Slider> _experienceGauge;
    Engine::Ref<Engine::Text> _experienceCount;
    Engine::Ref<Engine::Group> _experienceCapacityLabel;
    Engine::Ref<Engine::Text> _levelCount;
    Engine::Ref<Engine::Slider> _staminaGauge;
    Engine::Ref<Engine::Text> _staminaCount;
    Engine::Ref<Engine::Text> _zBlockCount;
    Engine::Ref<Engine::Text> _zCoinCount;
    Engine::Ref<EffectSwitch> _staminaEffectSwitch;
    Fold _profile;
    Fold _block;
    Fold _coin;
    Engine::Ref<Engine::Button> _profileButton;
    Engine::Ref<Engine::Button> _exchangeCoinButton;
    std::shared_ptr<SimpleMessage> _failedConnectServerMessage;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<ContextMutex> _mutex;
};

}  // namespace Zentile
