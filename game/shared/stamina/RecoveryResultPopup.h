#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Tells how much stamina was restored ("Stamina/Result.template").
class RecoveryResultPopup final : public PopupFrame<Engine::Unit(int)> {
public:
    Engine::Task<Engine::Unit> Open(int recovery) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Button> _confirm;
    Engine::Ref<Engine::Text> _message;
    /// The message's pattern: {0} is the restored stamina.
    std::shared_ptr<SimpleMessage> _content;
};

}  // namespace Zentile
