#pragma once

#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"
#include "ui/popup/Popup.h"
#include "ui/text/TextInjectContainer.h"

namespace Zentile {

/// The confirmation of an exchange for an item. Its owner fills, opens and closes it. Any of its views may be
/// missing.
class ExchangeDescriptionPopup final : public Popup {
public:
    const Engine::Ref<Engine::Image>& Icon() const { return _iconView; }
    std::string Description() const { return _descriptionView->GetText(); }
    void SetDescription(std::string description) { _descriptionView->SetText(std::move(description)); }
    std::string Disclaimer() const { return _disclaimerView->GetText(); }
    void SetDisclaimer(std::string disclaimer) { _disclaimerView->SetText(std::move(disclaimer)); }

    /// The cost in zBlock.
    int Count() const;
    void SetCount(int count) { _costCountView->Set("zBlock", std::to_string(count)); }

    /// Emits true for a click of the decide button, and false for one of the cancel button.
    Engine::Stream<bool> OnConfirmed() const;

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _iconView;
    Engine::Ref<Engine::Text> _descriptionView;
    Engine::Ref<TextInjectContainer> _costCountView;
    Engine::Ref<Engine::Text> _disclaimerView;
    Engine::Ref<Engine::Button> _decideButton;
    Engine::Ref<Engine::Button> _cancelButton;
};

}  // namespace Zentile
