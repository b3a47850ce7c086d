#pragma once

#include "core/scene/ContextMutex.h"
#include "engine/canvas/Group.h"
#include "engine/controls/Slider.h"
#include "scenes/menu/profile/ItemDetailPopup.h"
#include "scenes/menu/profile/ItemPanel.h"
#include "scenes/menu/profile/NameInputPopup.h"
#include "ui/effect/EffectSwitch.h"
#include "ui/list/ScrollGridLayoutList.h"

namespace Zentile {

/// The profile page: the player's name, id, level, stamina and possessions, as `PlayerProperty` has them.
class MenuProfile final : public Engine::Component {
public:
    /// One element of the grid.
    struct Possesion {
        int Count = 0;
        Record<ItemSpecification> Property;
        std::optional<Engine::DateTime> Deadline;
    };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    Engine::Task<> Rename();

    void ShowStamina();
    void ShowPlayer();
    void ShowCountdown();

    void ListPossessions();
    void Bind(int index, Engine::Object& element);
    Engine::Task<> ShowDetail(Possesion item, Engine::Ref<ItemPanel> panel);

    Engine::Ref<Engine::Text> _playerName;
    Engine::Ref<Engine::Text> _playerId;
    Engine::Ref<Engine::Text> _levelCount;
    Engine::Ref<Engine::Button> _editButton;
    Engine::Ref<NameInputPopup> _namePopup;

    Engine::Ref<Engine::Slider> _experienceGauge;
    Engine::Ref<Engine::Text> _experienceCount;
    Engine::Ref<Engine::Group> _experienceCapacityLabel;

    /// The countdown to the next point of stamina, with the key "Time".
    Engine::Ref<TextInjectContainer> _recoveryLatencyCount;
    Engine::Ref<Engine::Graphic> _staminaMaxView;
    Engine::Ref<Engine::Slider> _staminaGauge;
    Engine::Ref<Engine::Text> _staminaCount;
    Engine::Ref<EffectSwitch> _staminaEffectSwitch;

    Engine::Ref<ContextMutex> _mutex;
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<ScrollGridLayoutList> _listView;
    Engine::Ref<ItemDetailPopup> _itemPopup;

    /// The stamina that is shown, and when the wait for its next point began.
    int _visibleStamina = 0;
    Engine::DateTime _lastSelfRecovery;
    std::vector<Possesion> _visibleItems;
};

}  // namespace Zentile
