#pragma once

#include "ui/button/ButtonSwitch.h"

namespace Zentile {

/// A choice of one among `ButtonSwitch`es. A click on a switch's active face selects it. No scene places it
/// yet.
class StateSwitchGroup final : public Engine::Component {
public:
    /// The index of the selected switch; -1 when none is selected.
    int Selected() const { return _selected; }
    /// Turns the former switch off and this one on. An index without a switch becomes -1.
    void SetSelected(int index);

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<ButtonSwitch> SwitchAt(int index) const;

    std::vector<Engine::Ref<ButtonSwitch>> _switches;
    int _selected = -1;
};

}  // namespace Zentile
