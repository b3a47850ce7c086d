#pragma once

#include "core/model/Record.h"
#include "core/model/player/LoginBonusSpecification.h"
#include "engine/controls/ScrollView.h"
#include "scenes/home/login/LoginBonusGetPopup.h"
#include "scenes/home/login/LoginBonusList.h"

namespace Zentile {

/// The stamp sheet of one login bonus. Its animator's state "Play" shows the earlier stamps and "ShowIdle"
/// sets today's; then the player goes on to the item, and closing that closes the sheet.
class LoginBonusPopup final : public PopupFrame<bool(int, int)> {
public:
    /// The sheet keeps the focus until it is gone, so that the back key cannot slip in between two sheets.
    LoginBonusPopup() : PopupFrame({.focus = PopupManner::Focus::UntilEnd}) {}

    /// `id` names the sheet and `itemId` today's step on it. Ends with true when the sheet has closed, and at
    /// once with false when the records have no such sheet or step.
    Engine::Task<bool> Open(int id, int itemId) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }
    void Fill(const LoginBonusList::Item& day);
    void ScrollToToday() const;
    void ShowObtainedItem();
    int IndexOfToday() const;

    Engine::Ref<LoginBonusGetPopup> _getPopup;
    Engine::Ref<LoginBonusList> _list;
    /// Scrolls the list's panels, which may be those of a whole month.
    Engine::Ref<Engine::ScrollView> _scroll;
    /// The text that is written after each day's number.
    std::string _dayCharacter;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _period;
    Engine::Ref<Engine::Button> _nextButton;

    Record<LoginBonusSpecification> _sheet;
    int _bonusId = 0;
    /// The panel whose stamp has come to rest.
    Engine::Ref<LoginBonusItem> _acquired;
};

}  // namespace Zentile
