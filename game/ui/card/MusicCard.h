/*
 * Gives access to a song's labels and jacket through one component, with the values held by the
 * labels and the image rather than by the card. What a getter returns is therefore whatever the
 * part holds at that moment.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A song's title, artist and jacket ("Ui/Cards/Music.template").
class MusicCard final : public Engine::Component {
public:
    std::string Title() const { return _titleLabel->GetText(); }
    void SetTitle(std::string title) { _titleLabel->SetText(std::move(title)); }

    std::string Artist() const { return _artistLabel->GetText(); }
    void SetArtist(std::string artist) { _artistLabel->SetText(std::move(artist)); }

    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    // The sprite is handed on to the image, and the card keeps no pointer to it. To show a picture
    // by its path, use `JacketImage`.
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    /// The jacket's image, to pass to `BundleImage::Show`.
    const Engine::Ref<Engine::Image>& JacketImage() const { return _jacket; }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _titleLabel;
    Engine::Ref<Engine::Text> _artistLabel;
    Engine::Ref<Engine::Image> _jacket;
};

}  // namespace Zentile
