#include "ui/picture/BundleImage.h"

#include "assets/AssetLoader.h"

namespace Zentile {

using namespace Engine;

namespace {

/// A sprite that shows nothing, since an image without any sprite would be a plain box.
std::shared_ptr<Sprite> Blank() {
    return std::make_shared<Sprite>(Bitmap(1, 1, {0, 0, 0, 0}));
}

}  // namespace

Task<bool> BundleImage::Show(const Ref<Image>& image, std::string path) {
    if (image && !path.empty()) return Beside(*image).Load(std::move(path));
    Clear(image);
    return Done(false);
}

void BundleImage::Show(const Ref<Image>& image, Baskel::ILoadedAsset<Sprite> picture) {
    if (image) Beside(*image).Take(std::move(picture));
}

void BundleImage::Clear(const Ref<Image>& image) {
    Show(image, Baskel::ILoadedAsset<Sprite>());
}

BundleImage& BundleImage::Beside(Image& image) {
    BundleImage& own = image.GetObject().GetOrAdd<BundleImage>();
    if (!own._image) {
        own._image = image;
        own._placeholder = image.GetSprite() ? image.GetSprite() : Blank();
    }
    return own;
}

Task<bool> BundleImage::Load(std::string path) {
    const std::uint64_t generation = ++_generation;
    // The former picture is held until the new one is there, so that a bundle they share is not read again.
    _image->SetSprite(_placeholder);
    Baskel::ILoadedAsset<Sprite> picture =
        co_await Baskel::AssetLoader::LoadAssetAsync<Sprite>(std::move(path));
    if (generation != _generation || !_image) co_return false;
    Take(std::move(picture));
    co_return static_cast<bool>(_picture);
}

void BundleImage::Take(Baskel::ILoadedAsset<Sprite> picture) {
    ++_generation;
    _picture = std::move(picture);
    _image->SetSprite(_picture ? _picture.Asset() : _placeholder);
}

}  // namespace Zentile
