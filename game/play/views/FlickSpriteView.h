#pragma once

#include "engine/canvas/Image.h"
#include "engine/motion/animator/Animator.h"

namespace Zentile {

/// An animated image that is switched on and off: a piece of a hold marker.
class FlickSpriteView final : public Engine::Component {
public:
    bool IsShowable() const { return _status; }
    /// Shows or hides the image. Coming into view starts its animation over.
    void SetShowable(bool showable);

    /// Shows its animation at a time from 0 to 1.
    void Seek(float time) { _animator->Seek(time); }

private:
    void AddNeeded(Engine::Object& object) override;

    Engine::Ref<Engine::Animator> _animator;
    Engine::Ref<Engine::Image> _imageView;
    bool _status = true;
};

}  // namespace Zentile
