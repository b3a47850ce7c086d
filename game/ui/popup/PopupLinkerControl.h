#pragma once

#include "engine/base/EnumNames.h"
#include "engine/controls/Button.h"
#include "ui/popup/Popup.h"

namespace Zentile {

/// Lets the button `linker` (unless it is set, the one beside it) open or close the popup `control`.
class PopupLinkerControl final : public Engine::Component {
public:
    enum class Operation { Open, Close };

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _linker;
    Engine::Ref<Popup> _control;
    Operation _operation = Operation::Open;
};

std::span<const Engine::EnumName<PopupLinkerControl::Operation>> NamesOf(PopupLinkerControl::Operation);

}  // namespace Zentile
