/*
 * Turns an article's category into a sprite by its distance from Event, with the sprites read from
 * content in that same order.
 */
#include "scenes/menu/notice/NotificationSelectImage.h"

#include "engine/content/Registration.h"

namespace Zentile {

using namespace Engine;

namespace {
const Registration<NotificationSelectImage> registration;
}

void NotificationSelectImage::Describe(Fields& fields) {
    for (std::size_t index = 0; index < _sprites.size(); ++index)
        fields.Required(kSpriteFields[index], _sprites[index]);
    fields.Beside("icon", _icon);
}

void NotificationSelectImage::SetCategory(NotificationCategory category) {
    // Event gives 0 and the value after it 1; a value below Event turns negative and fails the
    // range check.
    const int index = static_cast<int>(category) - static_cast<int>(NotificationCategory::Event);
    if (index >= 0 && index < std::ssize(_sprites)) _icon->SetSprite(_sprites[index]);
}

}  // namespace Zentile
