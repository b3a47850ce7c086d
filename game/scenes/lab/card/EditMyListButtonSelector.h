#pragma once

#include "engine/controls/Button.h"

namespace Zentile {

/// The my-list button of a chart: three buttons in one place, of which the state shows one.
class EditMyListButtonSelector final : public Engine::Component {
public:
    enum class DisplayState { Registration = 0, Remove = 1, Deactive = 2 };

    struct Click {
        DisplayState state{};
        Engine::Ref<Engine::Button> button;
    };

    DisplayState State() const { return _state; }
    void SetState(DisplayState state);

    /// Emits each click of the add or the remove button. The inactive button reports nothing.
    Engine::Stream<Click> OnClick() const { return _onClick.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    void Report(const Click& click);
    void ShowState();

    Engine::Ref<Engine::Button> _registrationButton;
    Engine::Ref<Engine::Button> _removeButton;
    Engine::Ref<Engine::Button> _deactiveButton;
    DisplayState _state = DisplayState::Registration;
    Engine::Subject<Click> _onClick{*this};
};

std::span<const Engine::EnumName<EditMyListButtonSelector::DisplayState>> NamesOf(
    EditMyListButtonSelector::DisplayState);

}  // namespace Zentile
