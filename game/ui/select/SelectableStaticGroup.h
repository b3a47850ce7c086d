#pragma once

#include "ui/button/SelectableButton.h"

namespace Zentile {

/// A choice of one among buttons that a scene file has placed. It does not watch them: its owner, or a
/// `SelectableGroupLinker` beside it, passes their clicks on. "Ui/Buttons/Tabs.template" has both.
class SelectableStaticGroup final : public Engine::Component {
public:
    std::span<const Engine::Ref<SelectableButton>> Items() const { return _buttons; }

    /// The index of the selected button; -1 when none is selected, as at first.
    int Selected() const { return _selected; }
    /// Selects the button at that index. Any number is stored; one without a button only unselects the former
    /// button.
    void SetSelected(int index);

    Engine::Stream<int> OnChangeSelect() const { return _onChangeSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<SelectableButton> ButtonAt(int index) const;

    std::vector<Engine::Ref<SelectableButton>> _buttons;
    int _selected = -1;
    Engine::Subject<int> _onChangeSelect{*this};
};

}  // namespace Zentile
