/*
 * Keeps one period and one category, each set by a row of buttons. `WireChoice` ties a row to its
 * reactive value, so a tap sets the value and deselects the other buttons. `OnChange` joins the
 * changes of both values into one stream of complete options.
 */
#include "scenes/lab/browse/RankingOptionTab.h"

#include <map>

#include "core/util/Debug.h"
#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {

const Registration<RankingOptionTab> registration;

/// Makes the buttons a choice of one that sets `value`, and selects the one for its present value. False,
/// with nothing done, when a button is missing.
template <class T>
bool WireChoice(Component& owner, ReactiveValue<T>& value,
                const std::map<T, Ref<SelectableButton>>& buttons) {
    // Checked before anything is subscribed, so a row is wired whole or not at all.
    if (std::ranges::any_of(buttons, [](const auto& entry) { return !entry.second; })) return false;
    for (const auto& [own, button] : buttons) {
        // Only a button that turns on counts. The loop below turns the others off, and those
        // changes are dropped here.
        button->OnChangeState().Filter(std::identity()).Subscribe(owner, [&value, buttons, own] {
            for (const auto& [each, other] : buttons) other->SetSelected(each == own);
            value.Set(own);
        });
    }
    // Comes after the wiring, so the listeners are in place when the starting button is selected.
    buttons.at(value.Get())->SetSelected(true);
    return true;
}

}  // namespace

void RankingOptionTab::Describe(Fields& fields) {
    fields.Optional("dailyButton", _dailyButton);
    fields.Optional("weeklyButton", _weeklyButton);
    fields.Optional("monthlyButton", _monthlyButton);
    fields.Optional("favoriteCategoryButton", _favoriteCategoryButton);
    fields.Optional("downloadCategoryButton", _downloadCategoryButton);
    fields.Optional("playCategoryButton", _playCategoryButton);
    fields.Optional("newCategoryButton", _newCategoryButton);
}

void RankingOptionTab::Start() {
    using enum GameRequest::DateRange;
    using enum GameRequest::RankingCategory;
    if (!WireChoice(*this, _dateRange,
                    {{Daily, _dailyButton}, {Weekly, _weeklyButton}, {Monthly, _monthlyButton}}))
        Debug::LogWarning("Daily Range Option does not work.");
    if (!WireChoice(*this, _rankingCategory,
                    {{FavoriteCount, _favoriteCategoryButton},
                     {DownloadCount, _downloadCategoryButton},
                     {PlayCount, _playCategoryButton},
                     {New, _newCategoryButton}}))
        Debug::LogWarning("Ranking Category does not work.");
}

Stream<RankingOption> RankingOptionTab::OnChange() const {
    // The merged values only signal a change; the option is read afresh from both. Choosing
    // `Weekly` while the category is `New` emits {Weekly, New}.
    return Merge(_rankingCategory.Values().WithoutValues(), _dateRange.Values().WithoutValues()).Map([this] {
        return RankingOption{DateRange(), Category()};
    });
}

}  // namespace Zentile
