/*
 * Joins the three mission lists into one popup with tabs. Selecting a tab button leads to
 * `SwitchTo`, which shows one list, hides the others and reports the tab; claims of all three
 * lists leave merged. The marks on the tabs follow the mission records on their own path.
 */
#include "scenes/home/missions/MissionListPopup.h"

#include <algorithm>

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"
#include "records/player/MissionRecords.h"
#include "scenes/home/missions/MissionRules.h"

namespace Zentile {
namespace {

using namespace Engine;

const Registration<MissionListPopup> registration;

}  // namespace

void MissionListPopup::Describe(Fields& fields) {
    PopupFrame::Describe(fields);
    fields.Required("closeButton", _closeButton);
    // Builds the field names from the tab's own: "daily" gives "dailyTab", "dailyNotice",
    // "dailyList" and "dailyScrollRect". The calls below must keep the order of the tags in
    // `_tabs`.
    const auto describe = [&](const std::string& name, Tab& tab) {
        fields.Optional(name + "Tab", tab.button);
        fields.Optional(name + "Notice", tab.notice);
        fields.Required(name + "List", tab.list);
        fields.Optional(name + "ScrollRect", tab.scrollRect);
    };
    describe("daily", _tabs[0]);
    describe("main", _tabs[1]);
    describe("event", _tabs[2]);
}

void MissionListPopup::Start() {
    CloseOn(_closeButton);
    CloseOn(OnBack());
    MissionRecords::OnChangeMissions().Subscribe(*this, [this] { ShowMarks(); });

    // `SwitchTo` uses all the buttons unchecked, so a single missing one turns off switching
    // altogether.
    if (std::ranges::any_of(_tabs, [](const Tab& tab) { return !tab.button; })) return;
    for (const Tab& tab : _tabs) {
        tab.button->OnChangeState().Subscribe(*this, [this, tag = tab.tag](bool isSelected) {
            if (isSelected) SwitchTo(tag);
        });
    }
}

Task<bool> MissionListPopup::Open() {
    // Shown first, so that the tab is selected on an open popup; the task is kept and handed back
    // at the end. When the selection does change, listeners may hear of the daily tab twice.
    const Task<bool> closed = Show();
    if (const Tab& daily = _tabs.front(); daily.button) {
        daily.button->SetSelected(true);
        // The daily tab may have been the selected one already, and then has reported no change.
        _onChangeTab.Emit(daily.tag);
    }
    ScrollToTop();
    return closed;
}

Stream<std::vector<int>> MissionListPopup::OnGet() const {
    return Merge(_tabs[0].list->OnGet(), _tabs[1].list->OnGet(), _tabs[2].list->OnGet());
}

void MissionListPopup::SwitchTo(MissionTagType tag) {
    for (const Tab& tab : _tabs) {
        // Deselecting the others reports a change as well, but the handler acts just on a
        // selection, so this does not call itself again.
        if (tab.tag != tag) tab.button->SetSelected(false);
        tab.list->SetIsVisible(tab.tag == tag);
    }
    _onChangeTab.Emit(tag);
}

void MissionListPopup::ShowMarks() {
    for (const Tab& tab : _tabs) {
        if (tab.notice) tab.notice->SetEnabled(MissionRules::IsMarked(tab.tag));
    }
}

Task<> MissionListPopup::ScrollToTop() {
    // `Open` does not wait for this, so its caller gets the task at once and the lists move a
    // frame later.
    co_await NextFrame();
    for (const Tab& tab : _tabs) {
        if (tab.scrollRect) tab.scrollRect->SetNormalizedPosition(Axis::Vertical, 1);
    }
}

}  // namespace Zentile
