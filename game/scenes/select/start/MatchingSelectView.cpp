/*
 * Runs the fold-out panel: it binds the elements, fills the bands with the server's methods and
 * turns presses into streams for the owner. `SetMatchingMethods` fills `_methods`, and a press on
 * a band reads it. The control button and the focus stack's back action both go through
 * `SetOpened`.
 */
#include "scenes/select/start/MatchingSelectView.h"

#include "engine/content/Registration.h"
#include "ui/focus/FocusHierarchyContextOperation.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<MatchingSelectView> registration;
}

void MatchingSelectView::Describe(Fields& fields) {
    fields.Required("controlButton", _controlButton);
    fields.Optional("lowLevelView", _levelViews[0]);
    fields.Optional("lowerMiddleLevelView", _levelViews[1]);
    fields.Optional("upperMiddleLevelView", _levelViews[2]);
    fields.Optional("highLevelView", _levelViews[3]);
    fields.Optional("friendButton", _friendButton);
    fields.Optional("focusHierarchy", _focusHierarchy);
    fields.Optional("priority", _priority);
}

void MatchingSelectView::Start() {
    _controlButton->OnClick().Subscribe(*this, [this](const auto& click) { SetOpened(click.state); });
    for (std::size_t slot = 0; slot < kBands; ++slot) {
        _levelViews[slot]->OnSelect().Subscribe(*this, [this, slot] {
            // The method is looked up at the press, so a later `SetMatchingMethods` needs no new
            // subscription.
            if (IdentifiableExtend::IsValid(_methods[slot])) _onSelectLevel.Emit(_methods[slot]);
        });
    }
    _friendButton->OnClick().Subscribe(*this, [this] { _onRequestShowFriendList.Emit(); });
    _focusHierarchy->OnBackFor(GetObject()).Subscribe(*this, [this] { SetOpened(false); });
}

void MatchingSelectView::SetMatchingMethods(const RecordList<RandomMatchingMethod>& methods) {
    for (int slot = 0; slot < std::ssize(_methods); ++slot) {
        // Ids count from 1 and slots from 0, so id 3 fills slot 2. Null entries are passed over,
        // and ids outside 1 to 4 match no slot.
        const auto found = std::ranges::find_if(
            methods, [slot](const auto& method) { return method && method->Identifier == slot + 1; });
        _methods[slot] = found == methods.end() ? nullptr : *found;
        if (!_methods[slot]) continue;
        _levelViews[slot]->SetTitle(_methods[slot]->Title);
        _levelViews[slot]->SetStamina(_methods[slot]->ConsumedStamina);
    }
}

void MatchingSelectView::SetOpened(bool opened) {
    // Closing gives the focus back. Opening has to win it first, and a refusal leaves the flag,
    // the animation and the button untouched.
    if (!opened) {
        FocusHierarchyContextOperation::Release(_focusHierarchy, GetObject());
    } else if (!FocusHierarchyContextOperation::Register(_focusHierarchy, GetObject(), _priority)) {
        return;
    }
    _isOpened = opened;
    _animator->SetBool("Play", opened);
    _controlButton->SetState(!opened);
}

}  // namespace Zentile
