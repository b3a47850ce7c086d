#pragma once

#include "engine/canvas/Image.h"

namespace Zentile {

/// An image that shows its `defaultSprite` in place of none. Unless that field is set, the default is the
/// sprite that the image begins with.
class DefaultImage final : public Engine::Image {
public:
    /// Shows the sprite, or the default one for null. A call through a plain `Image` does not fall back.
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);

    void Describe(Engine::Fields& fields) override;

private:
    std::shared_ptr<Engine::Sprite> _defaultSprite;
};

}  // namespace Zentile
