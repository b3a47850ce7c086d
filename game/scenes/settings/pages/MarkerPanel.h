#pragma once

#include "engine/canvas/Image.h"
#include "engine/text/Text.h"

namespace Zentile {

/// One row of the list of marker skins.
class MarkerPanel final : public Engine::Component {
public:
    std::string Title() const { return _title->GetText(); }
    void SetTitle(std::string title) { _title->SetText(std::move(title)); }

    std::shared_ptr<Engine::Sprite> Thumbneil() const { return _thumbnail->GetSprite(); }
    void SetThumbneil(std::shared_ptr<Engine::Sprite> banner) { _thumbnail->SetSprite(std::move(banner)); }
    /// The image itself, into which `BundleImage::Show` loads the skin's banner.
    const Engine::Ref<Engine::Image>& ThumbneilImage() const { return _thumbnail; }

    /// Whether the row bears the mark of the registered skin.
    bool IsSet() const { return _isSetObj->IsActive(); }
    void SetIsSet(bool isSet) { _isSetObj->SetActive(isSet); }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Text> _title;
    Engine::Ref<Engine::Image> _thumbnail;
    Engine::Ref<Engine::Object> _isSetObj;
};

}  // namespace Zentile
