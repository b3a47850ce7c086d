#pragma once

#include "engine/controls/InputField.h"
#include "ui/popup/NowLoadingPopup.h"
#include "ui/popup/PopupFrame.h"
#include "ui/popup/message/MessagePopup.h"
#include "ui/popup/message/SimpleMessage.h"

namespace Zentile {

/// Renames the player, as often as they like until they close it. Only the server judges a name. It always
/// answers true.
class NameInputPopup final : public PopupFrame<bool()> {
public:
    /// Ends when the popup has closed. When a rename meets a `NetworkResponseException`, it fails with that
    /// while the popup is still open.
    Engine::Task<bool> Open() override;

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;
    bool Answer() const override { return true; }
    void OfferIfChanged();
    Engine::Task<> Submit();
    Engine::Task<> Rename();

    Engine::Ref<Engine::Button> _closeButton;
    Engine::Ref<Engine::Button> _setButton;
    Engine::Ref<Engine::InputField> _input;
    /// The notice that the name was refused.
    Engine::Ref<Engine::Object> _ng;
    Engine::Ref<Engine::Text> _playerName;
    Engine::Ref<MessagePopup> _resultMessage;
    std::shared_ptr<SimpleMessage> _nameChangeMessage;
    Engine::Ref<NowLoadingPopup> _loadingPopup;

    /// Carries an exception from the button's handler to whoever awaits `Open`.
    Engine::Subject<std::exception_ptr> _onFailure{*this};
};

}  // namespace Zentile
