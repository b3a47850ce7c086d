/*
 * Couples an image with its animator, so a marker's piece can be switched without being removed.
 */
#include "play/views/FlickSpriteView.h"

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<FlickSpriteView> registration;

}  // namespace

void FlickSpriteView::AddNeeded(Object& object) {
    _imageView = object.GetOrAdd<Image>();
    _animator = object.GetOrAdd<Animator>();
}

void FlickSpriteView::SetShowable(bool showable) {
    _imageView->SetEnabled(showable);
    // Only a change from hidden rewinds, so repeated calls let the animation run.
    if (showable && !_status) Seek(0);
    _status = showable;
}

}  // namespace Zentile
