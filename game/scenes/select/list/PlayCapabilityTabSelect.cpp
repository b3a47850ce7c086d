/*
 * Keeps two tab buttons exclusive and reports the category of the one that becomes selected.
 * Button changes and calls from code both go through `SetCurrentSelected`, which stores the
 * category and sets both buttons.
 */
#include "scenes/select/list/PlayCapabilityTabSelect.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;
using enum MusicPlayCategory;

namespace {
const Registration<PlayCapabilityTabSelect> registration;
}

std::span<const EnumName<MusicPlayCategory>> NamesOf(MusicPlayCategory) {
    static constexpr EnumName<MusicPlayCategory> kNames[] = {{Arcade, "Arcade"}, {Unlimited, "Unlimited"}};
    return kNames;
}

void PlayCapabilityTabSelect::Describe(Fields& fields) {
    fields.Optional("arcadeCategoryButton", _arcadeCategoryButton);
    fields.Optional("unlimitedCategoryButton", _unlimitedCategoryButton);
    fields.Optional("currentSelected", _currentSelected);
}

void PlayCapabilityTabSelect::Wake() {
    // Sets the buttons to the configured category before `Follow` listens to them.
    SetCurrentSelected(_currentSelected);
    Follow(_arcadeCategoryButton, Arcade);
    Follow(_unlimitedCategoryButton, Unlimited);
}

void PlayCapabilityTabSelect::Follow(const Ref<SelectableButton>& tab, MusicPlayCategory category) {
    tab->OnChangeState().Subscribe(*this, [this, category](bool isSelected) {
        // The tab that loses the selection reports too, and is dropped here.
        if (!isSelected) return;
        SetCurrentSelected(category);
        _onChangeSelected.Emit(category);
    });
}

void PlayCapabilityTabSelect::SetCurrentSelected(MusicPlayCategory category) {
    _currentSelected = category;
    // Going on with an unknown category would unselect both tabs, as both comparisons below would
    // be false.
    if (category != Arcade && category != Unlimited) return;
    _arcadeCategoryButton->SetSelected(category == Arcade);
    _unlimitedCategoryButton->SetSelected(category == Unlimited);
}

}  // namespace Zentile
