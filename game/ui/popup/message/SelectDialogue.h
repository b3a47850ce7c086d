#pragma once

#include "engine/text/Text.h"
#include "ui/popup/PopupFrame.h"

namespace Zentile {

/// A question with any number of answers ("Ui/Popups/Select.template"). It keeps the back key from the scene
/// but does not answer it.
class SelectDialogue final : public PopupFrame<int(std::string)> {
public:
    /// Gives the index, in "buttons", of the one that was pressed; 0 when the caller closed it.
    Engine::Task<int> Open(std::string message) override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    std::vector<Engine::Ref<Engine::Button>> _buttons;
    Engine::Ref<Engine::Text> _messageView;
};

}  // namespace Zentile
