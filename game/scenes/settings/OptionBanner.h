#pragma once

#include "engine/text/Text.h"

namespace Zentile {

/// The name of a page, in the settings' carousel.
class OptionBanner final : public Engine::Component {
public:
    std::string Text() const { return _text->GetText(); }
    void SetText(std::string text) { _text->SetText(std::move(text)); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _text;
};

}  // namespace Zentile
