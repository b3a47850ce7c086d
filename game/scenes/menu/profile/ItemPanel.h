#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "shared/stamina/DeadlineLabel.h"
#include "ui/button/SelectableButton.h"
#include "ui/text/NumberInText.h"

namespace Zentile {

/// One cell of the profile's grid: something that the player holds. Any of its parts may be missing.
class ItemPanel final : public Engine::Component {
public:
    std::shared_ptr<Engine::Sprite> Icon() const { return _icon ? _icon->GetSprite() : nullptr; }
    void SetIcon(std::shared_ptr<Engine::Sprite> icon) { _icon->SetSprite(std::move(icon)); }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& IconImage() const { return _icon; }

    /// The amount that the label shows; 0 when that is no number.
    int Count() const { return _count ? NumberInText(_count->GetText()) : 0; }
    void SetCount(int count) { _count->SetText(std::to_string(count)); }

    std::optional<Engine::DateTime> Deadline() const { return _deadline.Get(); }
    void SetDeadline(std::optional<Engine::DateTime> deadline) { _deadline.Set(deadline); }

    /// Emits at a click. That also selects the panel, which takes no further click until it is unselected.
    Engine::Stream<> OnSelect() const { return _button ? _button->OnClick() : Engine::Stream<>(); }
    bool IsSelected() const { return _button && _button->IsSelected(); }
    void SetSelected(bool selected) { _button->SetSelected(selected); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override { SetDeadline(Deadline()); }

    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Text> _count;
    Engine::Ref<SelectableButton> _button;
    DeadlineLabel _deadline;
};

}  // namespace Zentile
