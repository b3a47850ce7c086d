#pragma once

#include "assets/loading/ILoadedAsset.h"
#include "engine/canvas/Image.h"
#include "engine/task/Task.h"

namespace Zentile {

/// Shows a jacket, icon or banner from a bundle in an image whose picture changes:
///
///     BundleImage::Show(_jacket, music->JacketPath);
///
/// Only the picture asked for last is ever shown, and the one before it is released. Until it has arrived,
/// and when it cannot be loaded, the image shows the sprite that it had before the first call, or nothing.
/// The component adds itself beside the image and holds the picture until that object ends.
class BundleImage final : public Engine::Component {
public:
    /// Loads the picture at `path` and shows it. Returns true once it is shown, and false when it is missing,
    /// another was asked for meanwhile, or the image has gone. An empty path clears the image. The task need
    /// not be awaited.
    static Engine::Task<bool> Show(const Engine::Ref<Engine::Image>& image, std::string path);
    /// Shows a picture that the caller has loaded, and takes its hold. A load under way is dropped.
    static void Show(const Engine::Ref<Engine::Image>& image, Baskel::ILoadedAsset<Engine::Sprite> picture);
    /// Releases the picture and drops a load under way.
    static void Clear(const Engine::Ref<Engine::Image>& image);

private:
    static BundleImage& Beside(Engine::Image& image);

    void Destroyed() override { _picture.Dispose(); }

    Engine::Task<bool> Load(std::string path);
    void Take(Baskel::ILoadedAsset<Engine::Sprite> picture);

    Engine::Ref<Engine::Image> _image;
    std::shared_ptr<Engine::Sprite> _placeholder;
    Baskel::ILoadedAsset<Engine::Sprite> _picture;
    /// Counts up with each change, by which a load sees that it was overtaken.
    std::uint64_t _generation = 0;
};

}  // namespace Zentile
