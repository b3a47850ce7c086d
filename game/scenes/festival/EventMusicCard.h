#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// The row of a festival's song. A tap selects it, and it then ignores taps until another row is selected.
class EventMusicCard final : public Engine::Component {
public:
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }
    std::string Artist() const { return _artist->GetText(); }
    void SetArtist(std::string artist) { _artist->SetText(std::move(artist)); }
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The image itself, into which `BundleImage::Show` loads a picture.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    bool IsSelected() const { return _button->IsSelected(); }
    void SetSelected(bool selected) { _button->SetSelected(selected); }
    Engine::Stream<> OnSelect() const { return _button->OnClick(); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<SelectableButton> _button;
};

}  // namespace Zentile
