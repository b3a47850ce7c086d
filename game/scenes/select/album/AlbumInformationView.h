#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// A jacket with a title and an artist, for its owner to fill. No scene places it yet.
class AlbumInformationView final : public Engine::Component {
public:
    std::shared_ptr<Engine::Sprite> Jacket() const { return _jacket->GetSprite(); }
    void SetJacket(std::shared_ptr<Engine::Sprite> jacket) { _jacket->SetSprite(std::move(jacket)); }
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }
    std::string Artist() const { return _artist->GetText(); }
    void SetArtist(std::string artist) { _artist->SetText(std::move(artist)); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _jacket;
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Text> _artist;
};

}  // namespace Zentile
