/*
 * Converts between votes in tenths and entries of a list: Open preselects an entry from the
 * earlier vote, and Answer turns the chosen one back. The vote button is on only while a level is
 * chosen. Both ways of closing by hand pass through Finish, which notes whether the player
 * cancelled.
 */
#include "shared/results/EditFumenLevelVotePopup.h"

#include "engine/content/Registration.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<EditFumenLevelVotePopup> registration;

constexpr int kTenths = 10;

constexpr bool IsLevel(int entry) {
    return 1 <= entry && entry <= 10;
}

// 70 gives entry 7. 75 is no whole level and 110 lies beyond the list, so both give 0, as does 0
// itself.
constexpr int EntryOf(int tenths) {
    return tenths % kTenths == 0 && IsLevel(tenths / kTenths) ? tenths / kTenths : 0;
}

}  // namespace

void EditFumenLevelVotePopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("levelDropdown", _levelDropdown);
    fields.Optional("voteSwitch", _voteSwitch);
    fields.Optional("closeButton", _closeButton);
}

void EditFumenLevelVotePopup::Start() {
    _levelDropdown->Changes().Subscribe(*this, [this](int entry) { _voteSwitch->SetState(entry != 0); });
    _voteSwitch->OnActiveClick().Subscribe(*this, [this] { Finish(false); });
    Merge(ClicksOf(_closeButton), OnBack()).Subscribe(*this, [this] { Finish(true); });
}

Task<std::optional<int>> EditFumenLevelVotePopup::Open(int previousLevel) {
    _levelDropdown->SetIndex(EntryOf(previousLevel));
    // Close has switched the button off, so it is set anew here even when the entry is the same as
    // last time.
    _voteSwitch->SetState(_levelDropdown->Index() != 0);
    _closeButton->SetInteractable(true);
    return Show();
}

void EditFumenLevelVotePopup::Finish(bool cancel) {
    // A late click or back press must not change _cancel once an answer is no longer taken.
    if (!TakesAnswer()) return;
    _cancel = cancel;
    Close();
}

void EditFumenLevelVotePopup::Close() {
    // Both buttons are turned off before the frame closes, so that they take no more clicks.
    _voteSwitch->SetState(false);
    _closeButton->SetInteractable(false);
    PopupFrame::Close();
}

std::optional<int> EditFumenLevelVotePopup::Answer() const {
    const int entry = _levelDropdown->Index();
    if (_cancel || !IsLevel(entry)) return std::nullopt;
    return entry * kTenths;
}

}  // namespace Zentile
