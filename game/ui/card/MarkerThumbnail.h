#pragma once

#include "engine/canvas/Image.h"

namespace Zentile {

/// Names the image in which its owner shows a marker skin's banner. No scene places it yet.
class MarkerThumbnail final : public Engine::Component {
public:
    const Engine::Ref<Engine::Image>& Thumbnail() const { return _thumbnail; }

    void Describe(Engine::Fields& fields) override;

private:
    Engine::Ref<Engine::Image> _thumbnail;
};

}  // namespace Zentile
