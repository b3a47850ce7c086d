#pragma once

#include "core/model/Accessibility.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// A pair of tabs, one for each play category. No scene places it yet.
class PlayCapabilityTabSelect final : public Engine::Component {
public:
    MusicPlayCategory CurrentSelected() const { return _currentSelected; }
    /// Selects the category's tab. A number that is no category is only stored.
    void SetCurrentSelected(MusicPlayCategory category);

    /// Emits the category of a tab that has become selected, by a tap or by code.
    Engine::Stream<MusicPlayCategory> OnChangeSelected() const { return _onChangeSelected.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;
    void Follow(const Engine::Ref<SelectableButton>& tab, MusicPlayCategory category);

    Engine::Ref<SelectableButton> _arcadeCategoryButton;
    Engine::Ref<SelectableButton> _unlimitedCategoryButton;
    MusicPlayCategory _currentSelected = MusicPlayCategory::Arcade;
    Engine::Subject<MusicPlayCategory> _onChangeSelected{*this};
};

std::span<const Engine::EnumName<MusicPlayCategory>> NamesOf(MusicPlayCategory);

}  // namespace Zentile
