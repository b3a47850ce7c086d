#pragma once

#include "engine/controls/Toggle.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// Asks whether other players may find this one. It answers at the moment it is closed: true for public.
class FriendPublicSetting final : public PopupFrame<bool(bool)> {
public:
    FriendPublicSetting() : PopupFrame({.answers = PopupManner::Answers::AtClose}) {}

    Engine::Task<bool> Open(bool isDisclosure) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return _toggleOn->IsOn(); }

    /// The toggles for public and for private, which are a group: one of them is on.
    Engine::Ref<Engine::Toggle> _toggleOn;
    Engine::Ref<Engine::Toggle> _toggleOff;
    Engine::Ref<Engine::Button> _backButton;
};

}  // namespace Zentile
