#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"
#include "ui/button/SelectableButton.h"

namespace Zentile {

/// An album's jacket over a line of text ("Albums/Card.template"), which its owner fills. Unlike an
/// `AlbumCard` it does not stay selected, so it can be tapped again at once.
class MusicSelectAlbumCard final : public Engine::Component {
public:
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The jacket's image, to pass to `BundleImage::Show`.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    std::string Comment() const { return _comment->GetText(); }
    void SetComment(std::string comment) { _comment->SetText(std::move(comment)); }

    /// Emits at each tap on the card.
    Engine::Stream<> OnSelect() const { return _onSelect.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void Start() override;

    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _comment;
    Engine::Ref<SelectableButton> _button;
    Engine::Subject<> _onSelect{*this};
};

}  // namespace Zentile
