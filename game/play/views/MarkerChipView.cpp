/*
 * Maps the chip's growth onto four animator states, clamping the scale first.
 */
#include "play/views/MarkerChipView.h"

#include <algorithm>

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MarkerChipView> registration;

}  // namespace

void MarkerChipView::AddNeeded(Object& object) {
    _imageView = object.GetOrAdd<Image>();
    _animator = object.GetOrAdd<Animator>();
}

void MarkerChipView::SetScale(float scale) {
    _scale = std::clamp(scale, 0.0f, 1.0f);
    if (_scale == 0) {
        _animator->Play("Wait");
    } else if (_scale <= 0.5f) {
        // Each half of the range is stretched to a whole state: 0.25 plays "First" at 0.5, and
        // 0.75 plays "Second" at 0.5.
        _animator->Play("First", 2 * _scale);
    } else if (_scale < 1) {
        _animator->Play("Second", 2 * (_scale - 0.5f));
    } else {
        _animator->Play("Active");
    }
}

}  // namespace Zentile
