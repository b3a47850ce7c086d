#pragma once

#include "engine/canvas/Group.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// Shows or hides its object, by the alpha of its group alone, as a `SelectableButton` is selected or not.
class ButtonSelectAction final : public Engine::Component {
public:
    enum class Mode {
        Acitve = 0,    ///< Seen while the button is selected.
        Deactive = 1,  ///< Seen while it is not.
    };

    /// Shows or hides the object as the button stands now. This runs by itself at the start and at each
    /// change of the selection.
    void Reset();

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Group>(); }
    void Start() override;

    Engine::Ref<SelectableButton> _button;
    Mode _mode = Mode::Acitve;
};

std::span<const Engine::EnumName<ButtonSelectAction::Mode>> NamesOf(ButtonSelectAction::Mode);

}  // namespace Zentile
