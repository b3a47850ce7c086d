#pragma once

#include "engine/canvas/Mask.h"
#include "engine/motion/Tween.h"

namespace Zentile {

/// A marquee that moves an object which is too wide for its mask until its end shows, and then again from
/// the start. The object is measured once, a frame after the start, so give a label its text when it is made;
/// for a text that changes there is `ScrollText`. Place "Ui/Marquees/ObjectScroller.template".
class ObjectScroller : public Engine::Component {
public:
    void Describe(Engine::Fields& fields) override;

    /// Starts the marquee. It may be called before the object has been measured. An object that fits never
    /// moves.
    void ScrollStart();
    /// Pauses the marquee, and leaves the object where it is.
    void ScrollPause();
    /// Stops the marquee. A moving object goes back to its start; a paused one stays.
    void ScrollStop();

private:
    void Start() override { PrepareNextFrame(); }
    Engine::Task<> PrepareNextFrame();

    Engine::Ref<Engine::Rect> _maskRect;
    Engine::Ref<Engine::Mask> _maskMask;
    Engine::Ref<Engine::Rect> _targetRect;
    /// The object's speed, in canvas units per sixtieth of a second.
    float _speed = 2;
    /// The seconds of rest before and after each pass.
    float _waitStartSec = 0;
    float _waitEndSec = 0;
    /// How many canvas units further the object moves than it takes to show its end.
    float _endOffset = 0;

    Engine::Tween _loopSequence;
    bool _isScroll = false;
};

}  // namespace Zentile
