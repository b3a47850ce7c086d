#include "ui/graphic/DefaultImage.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<DefaultImage> registration;
}

void DefaultImage::Describe(Fields& fields) {
    Image::Describe(fields);
    fields.Optional("defaultSprite", _defaultSprite);
    // The default is taken here and not on waking, since a card is often filled before it is first shown.
    if (!_defaultSprite) _defaultSprite = GetSprite();
    SetSprite(GetSprite());
}

void DefaultImage::SetSprite(std::shared_ptr<Sprite> sprite) {
    Image::SetSprite(sprite ? std::move(sprite) : _defaultSprite);
}

}  // namespace Zentile
