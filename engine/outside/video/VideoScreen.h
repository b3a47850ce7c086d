#pragma once

#include "engine/canvas/Image.h"

namespace Engine {

/// An image that shows what the `VideoPlayer` plays, as large as fits. It is empty until the first picture.
class VideoScreen final : public Image {
public:
    VideoScreen() { SetKeepsAspect(true); }

    void Paint(Painter& painter) override;

private:
    void Wake() override;
};

}  // namespace Engine
