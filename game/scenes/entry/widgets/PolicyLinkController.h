#pragma once

#include "engine/controls/Button.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// Lets each of its buttons open the page of one policy ("Entry/PolicyLinks.template"). Any may be missing.
class PolicyLinkController final : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<WebViewPopup> _pagePopup;
    /// One button for each policy, in the order of `kLinks` in the source file.
    std::array<Engine::Ref<Engine::Button>, 10> _buttons;
};

}  // namespace Zentile
