#pragma once

#include "engine/canvas/Image.h"
#include "engine/controls/Button.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One row of the present page, in either of its lists.
class PresentPanel final : public Engine::Component {
public:
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }
    void SetCountText(std::string count) { _countText->SetText(std::move(count)); }
    void SetLimitDate(std::string date) { _limitDate->SetText(std::move(date)); }

    std::shared_ptr<Engine::Sprite> Icon() const { return _icon->GetSprite(); }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _icon->SetSprite(std::move(icon)); }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& IconImage() const { return _icon; }

    /// A received present shows a stamp in place of the receive button.
    void SetReceived(bool received);

    /// The clicks of the receive button.
    Engine::Stream<> OnSelect() const { return _button->OnClick(); }
    Engine::Stream<> OnTouchInformation() const { return _informationButton->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _countText;
    Engine::Ref<Engine::Text> _limitDate;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Image> _getImage;
    Engine::Ref<Engine::Button> _button;
    Engine::Ref<Engine::Button> _informationButton;
};

}  // namespace Zentile
