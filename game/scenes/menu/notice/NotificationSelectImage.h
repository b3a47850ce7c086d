#pragma once

#include <array>

#include "core/model/player/Notification.h"
#include "engine/canvas/Image.h"

namespace Zentile {

/// Shows the picture of an article's category in `icon` or, when that is not set, in the image beside it.
class NotificationSelectImage final : public Engine::Component {
public:
    /// Shows the category's picture. `None`, and a number that is no category, leave the picture as it is.
    void SetCategory(NotificationCategory category);

    void Describe(Engine::Fields& fields) override;

private:
    /// The names of the sprites' fields, in the order of the categories from `Event` on.
    static constexpr std::array kSpriteFields{"eventImage",  "albumImage",  "packImge",
                                              "updateImage", "mainteImage", "bugImage"};

    std::array<std::shared_ptr<Engine::Sprite>, kSpriteFields.size()> _sprites;
    Engine::Ref<Engine::Image> _icon;
};

}  // namespace Zentile
