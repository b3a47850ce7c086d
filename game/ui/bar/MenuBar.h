#pragma once

#include <array>

#include "core/scene/ContextMutex.h"
#include "core/scene/SystemContext.h"
#include "ui/bar/MenuPopup.h"
#include "ui/bar/PopupToggle.h"
#include "ui/button/SelectableButton.h"
#include "ui/mode/ActivityModeHolder.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SettingOptionPopup.h"

namespace Zentile {

/// The navigation at the bottom of the menu scenes. A scene places it as a root and leaves `$menuHeight`
/// free:
///
///     - name: MenuBar
///       template: Ui/Bars/MenuBar.template
///       MenuBar: {mutex: Overlays, modeHolder: Flow}
///
/// It has a half for each mode, and shows the one that its `modeHolder` announces after the bar's start.
/// Every move holds the scene's lock, and a press under that lock is dropped. Any button may be missing.
class MenuBar final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    struct Tab {
        std::string_view field;
        /// The scene to which the tab leads. None stands for the music selection of the present mode and
        /// style.
        std::optional<ActivityScene> target;
        ForwardOptions options = {};
        Engine::Ref<SelectableButton> button = nullptr;
    };

    void Wake() override;
    void Start() override;

    void ShowHalfOf(ActivityMode mode);
    Engine::Task<> Navigate(Tab tab);
    template <class Command, class Popup>
    void OfferChoice(const Engine::Ref<Engine::Button>& button, Engine::Ref<Popup> popup);
    template <class Command, class Popup>
    Engine::Task<> Choose(Engine::Ref<Popup> popup, PopupToggle toggle);

    Engine::Ref<ContextMutex> _mutex;
    std::array<Tab, 12> _tabs{{
        {"homeButton", ActivityScene::Home},
        {"musicSelectButton", std::nullopt},
        {"gachaButton", ActivityScene::Jukebox},
        {"shopButton", ActivityScene::Purchase},
        {"musicPlayerButton", ActivityScene::MusicPlayer},
        {"labButton", ActivityScene::Lab},
        {"plusHomeButton", ActivityScene::HomePlus},
        {"plusSelectButton", ActivityScene::MusicSelect},
        {"plusShopButton", ActivityScene::Store},
        {"plusLabButton", ActivityScene::Lab},
        {"normalModeButton", ActivityScene::Home},
        {"plusModeButton", ActivityScene::MusicSelect, {.changeMode = true}},
    }};
    Engine::Ref<Engine::Button> _settingButton;
    Engine::Ref<Engine::Button> _plusSettingButton;
    Engine::Ref<Engine::Button> _menuButton;
    Engine::Ref<Engine::Object> _normalModeObject;
    Engine::Ref<Engine::Object> _plusModeObject;
    Engine::Ref<SettingOptionPopup> _settingPopup;
    Engine::Ref<SettingOptionPopup> _plusSettingPopup;
    Engine::Ref<MenuPopup> _menuPopup;
    /// A scene may name its error popup here, but the bar never shows anything in it.
    Engine::Ref<MessagePopup> _errorMessagePopup;
    Engine::Ref<ActivityModeHolder> _modeHolder;
};

}  // namespace Zentile
