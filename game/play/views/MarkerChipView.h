#pragma once

#include "engine/canvas/Image.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// The chip that travels along a hold's line.
class MarkerChipView final : public Engine::Component {
public:
    bool IsShowable() const { return _imageView && _imageView->IsEnabled(); }
    void SetShowable(bool showable) { _imageView->SetEnabled(showable); }

    /// How far the chip has grown, from 0 to 1. Its animator shows "Wait" at 0, "First" up to 0.5, "Second"
    /// beyond that and "Active" at 1.
    float Scale() const { return _scale; }
    void SetScale(float scale);

private:
    void AddNeeded(Engine::Object& object) override;

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Image> _imageView;
    float _scale = 0;
};

}  // namespace Zentile
