#pragma once

#include "engine/controls/Button.h"

namespace Zentile {

/// A button that stays pressed: its click selects it, and only code unselects it. A `ButtonSelectAction`
/// shows the selection. Place "Ui/Buttons/Tab.template", "Choice.template" or "Row.template".
class SelectableButton : public Engine::Button {
public:
    /// The button is selected exactly while its own flag says that it is not interactable, whatever the
    /// groups above it say.
    bool IsSelected() const { return !IsInteractableItself(); }
    void SetSelected(bool selected);

    /// Emits whether the button is selected, each time that changes.
    Engine::Stream<bool> OnChangeState() const { return _onChangeState.AsStream(); }

    void Describe(Engine::Fields& fields) override;

protected:
    void Start() override;

private:
    Engine::Subject<bool> _onChangeState{*this};
};

}  // namespace Zentile
