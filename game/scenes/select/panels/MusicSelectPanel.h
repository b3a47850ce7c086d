#pragma once

#include "engine/canvas/Image.h"
#include "engine/motion/animator/Animator.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// A song's row that can be selected: its title, artist and jacket.
class MusicSelectPanel final : public Engine::Component {
public:
    std::string Title() const { return _titleLabel->GetText(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }
    std::string Artist() const { return _artistLabel->GetText(); }
    void SetArtist(std::string artist) { _artistLabel->SetText(std::move(artist)); }
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    /// Emits 0 each time the row's button becomes selected.
    Engine::Stream<int> OnSelect() const { return _onSelect.AsStream(); }
    /// A stream that never emits.
    Engine::Stream<int> OnValueChanged() const { return _onValueChanged.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Wake() override;

    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<SelectableButton> _button;
    Engine::Ref<Engine::Animator> _animator;
    Engine::Subject<int> _onSelect{*this};
    Engine::Subject<int> _onValueChanged{*this};
};

}  // namespace Zentile
