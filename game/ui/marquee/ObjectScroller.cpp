#include "ui/marquee/ObjectScroller.h"

#include "engine/content/Registration.h"
#include "engine/task/Waits.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<ObjectScroller> registration;

/// The seconds of the frame in which `speed` is given. It is not the measured step, since the frame in which
/// a list fills its rows is just the one that runs long.
constexpr float kFrameSeconds = 1.f / 60;

}  // namespace

void ObjectScroller::Describe(Fields& fields) {
    fields.Beside("maskRect", _maskRect);
    fields.Beside("maskMask", _maskMask);
    fields.Optional("targetRect", _targetRect);
    fields.Optional("speed", _speed);
    fields.Optional("waitStartSec", _waitStartSec);
    fields.Optional("waitEndSec", _waitEndSec);
    fields.Optional("endOffset", _endOffset);
    if (_speed <= 0) fields.Fail("speed", "must be above 0");
}

void ObjectScroller::ScrollStart() {
    _isScroll = true;
    _loopSequence.Play();
}

void ObjectScroller::ScrollPause() {
    _isScroll = false;
    _loopSequence.Pause();
}

void ObjectScroller::ScrollStop() {
    _isScroll = false;
    if (_loopSequence.IsPlaying()) _loopSequence.Rewind();
}

Task<> ObjectScroller::PrepareNextFrame() {
    co_await NextFrame();
    if (!_maskRect || !_maskMask || !_targetRect) co_return;
    const float start = _targetRect->AnchoredPosition().x;
    const float end = _maskRect->Size().x - _maskMask->Padding().right - _targetRect->Size().x - _endOffset;
    if (start <= end) co_return;

    _loopSequence = Tween::Sequence(*this)
                        .AppendWait(_waitStartSec)
                        .Append(Tween::MoveX(*_targetRect, end, kFrameSeconds * (start - end) / _speed))
                        .AppendWait(_waitEndSec)
                        .Loop();
    if (_isScroll) _loopSequence.Play();
}

}  // namespace Zentile
