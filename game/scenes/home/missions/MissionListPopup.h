#pragma once

#include "engine/controls/ScrollView.h"
#include "scenes/home/missions/MissionList.h"
#include "ui/button/SelectableButton.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// The player's missions in three tabs. It only shows the records and reports choices; its scene talks to the
/// server.
class MissionListPopup final : public PopupFrame<bool()> {
public:
    /// Opens on the daily tab, with every list at its top. Ends with true when it has closed.
    Engine::Task<bool> Open() override;

    /// Emits the ids of the missions whose rewards the player asks for.
    Engine::Stream<std::vector<int>> OnGet() const;
    /// Emits the tab that is shown, when it changes and at each opening.
    Engine::Stream<MissionTagType> OnChangeTab() const { return _onChangeTab.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    struct Tab {
        MissionTagType tag{};
        Engine::Ref<SelectableButton> button;
        Engine::Ref<Engine::Image> notice;
        Engine::Ref<MissionList> list;
        Engine::Ref<Engine::ScrollView> scrollRect;
    };

    void Start() override;
    bool Answer() const override { return true; }
    void SwitchTo(MissionTagType tag);
    void ShowMarks();
    Engine::Task<> ScrollToTop();

    Engine::Ref<Engine::Button> _closeButton;
    std::array<Tab, 3> _tabs{{{MissionTagType::Daily}, {MissionTagType::Main}, {MissionTagType::Event}}};
    Engine::Subject<MissionTagType> _onChangeTab{*this};
};

}  // namespace Zentile
