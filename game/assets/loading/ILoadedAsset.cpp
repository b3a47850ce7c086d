/*
 * Binds a sprite's hold to an image and shows it there.
 */
#include "assets/loading/ILoadedAsset.h"

#include "engine/canvas/Image.h"

namespace Baskel {

using namespace Engine;

std::shared_ptr<Sprite> BindTo(ILoadedAsset<Sprite> asset, Image& target) {
    // The cast picks the Lifetime template; without it this function would call itself forever.
    std::shared_ptr<Sprite> sprite = BindTo(std::move(asset), static_cast<Lifetime&>(target));
    if (sprite && !target.HasEnded()) target.SetSprite(sprite);
    return sprite;
}

}  // namespace Baskel
