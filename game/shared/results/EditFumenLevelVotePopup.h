#pragma once

#include "engine/controls/DropDown.h"
#include "ui/button/ButtonStateSwitch.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Asks how hard a player's chart is, from level 1 to 10 ("Results/LevelVote.template"). It answers with the
/// level in tenths, or with none when it is closed without a vote.
class EditFumenLevelVotePopup final : public PopupFrame<std::optional<int>(int)> {
public:
    /// `previousLevel` is the earlier vote, in tenths. It is preselected if it is a whole level.
    Engine::Task<std::optional<int>> Open(int previousLevel) override;
    void Close() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    std::optional<int> Answer() const override;

    void Finish(bool cancel);

    /// The list of levels, whose entry 0 stands for no choice.
    Engine::Ref<Engine::DropDown> _levelDropdown;
    Engine::Ref<ButtonStateSwitch> _voteSwitch;
    Engine::Ref<Engine::Button> _closeButton;
    bool _cancel = false;
};

}  // namespace Zentile
