#pragma once

#include "engine/canvas/Image.h"

namespace Zentile {

/// An image that shows its `defaultSprite` in place of none. Unless that is set, it is the sprite it begins
/// with.
class DefaultImage final : public Engine::Image {
public:
    /// A call through a plain `Image` does not fall back.
    void SetSprite(std::shared_ptr<Engine::Sprite> sprite);

    void Describe(Engine::Fields& fields) override;

private:
    std::shared_ptr<Engine::Sprite> _defaultSprite;
};

}  // namespace Zentile
