#pragma once

#include "engine/controls/Button.h"
#include "ui/popup/web/WebViewPopup.h"

namespace Zentile {

/// A button that opens a fixed address. No scene places it yet.
class LinkerButton final : public Engine::Button {
public:
    /// Where the address opens: `Internal` in `pagePopup`, `External` in the device's browser.
    enum class Mode { Internal = 0, External = 1 };

    const std::string& LinkTarget() const { return _link; }
    void SetLinkTarget(std::string link) { _link = std::move(link); }

    void Describe(Engine::Fields& fields) override;

private:
    void Clicked() override;
    void OpenLink();

    Mode _mode = Mode::Internal;
    std::string _link;
    Engine::Ref<WebViewPopup> _pagePopup;
};

std::span<const Engine::EnumName<LinkerButton::Mode>> NamesOf(LinkerButton::Mode);

}  // namespace Zentile
