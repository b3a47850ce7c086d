/*
 * Runs picture changes against a content server with two bundles of one picture each, and checks
 * which request wins, what the image shows meanwhile and what stays loaded. A task that is started
 * but not yet awaited stands for a load under way, which a later call then overtakes. The count of
 * loaded bundles shows whether the holds were given back.
 */
#include "ui/picture/BundleImage.h"

#include <gmock/gmock.h>

#include "assets/AssetLoader.h"
#include "assets/testing/TestContentServer.h"
#include "engine/content/AssetBundle.h"
#include "engine/platform/Png.h"
#include "engine/testing/TestApplication.h"

namespace Zentile {
namespace {

using namespace Engine;
using namespace Engine::Testing;
using Baskel::AssetLoader;

/// A bundle with the one picture "<name>.png", which is told from others by its width.
ContentTool::BundleSource PictureBundle(const std::string& name, int width) {
    const Bytes file = Png::Encode(Bitmap(width, 1, {255, 0, 0, 255}), Png::Channels::Rgb);
    return {.name = name, .files = {{name + ".png", file}}, .label = "art"};
}

class BundleImageTest : public testing::Test {
protected:
    BundleImageTest() {
        AssetLoader::Initialize();
        app.Await(AssetLoader::ReloadAsync(server.Url()));
        app.Await(AssetLoader::PublishForcedDownload({{"art", Baskel::BundlePathCategory::Label}})->Run());
        app.LoadScene("[{name: Jacket, template: Ui/Cards/Jacket.template}]");
        image = app.Find<Image>("Jacket");
        placeholder = image->GetSprite();
    }

    // One entry of the search order is there without any picture bundle, so it is subtracted.
    static std::size_t LoadedBundles() { return AssetStore::SearchOrder().size() - 1; }

    Baskel::Testing::TestContentServer server{{PictureBundle("one", 1), PictureBundle("two", 2)}};
    TestApplication app;
    Ref<Image> image;
    std::shared_ptr<Sprite> placeholder;
};

TEST_F(BundleImageTest, ALatePictureNeverReplacesOneThatWasAskedForAfterIt) {
    const auto loaded = app.Await(AssetLoader::LoadAssetAsync<Sprite>("two.png"));
    const Task<bool> slow = BundleImage::Show(image, "one.png");
    ASSERT_TRUE(slow.IsPending());

    EXPECT_TRUE(app.Await(BundleImage::Show(image, "two.png")));
    // This load began with generation 1, and the second `Show` has moved the count on to 3, once
    // in `Load` and once in `Take`.
    EXPECT_FALSE(app.Await(slow));
    EXPECT_EQ(image->GetSprite(), loaded.Asset());
    EXPECT_EQ(LoadedBundles(), 1u);
}

TEST_F(BundleImageTest, TheFormerPictureGoesAtOnceAndIsReleased) {
    ASSERT_TRUE(app.Await(BundleImage::Show(image, "one.png")));
    const std::shared_ptr<Sprite> former = image->GetSprite();

    const Task<bool> next = BundleImage::Show(image, "two.png");
    EXPECT_EQ(image->GetSprite(), placeholder);
    ASSERT_TRUE(app.Await(next));
    EXPECT_EQ(image->GetSprite()->Size().x, 2);
    // The test itself still points to the former sprite, so what shows here is that the image gave
    // up its hold, not that the object ended.
    EXPECT_TRUE(former->IsReleased());

    EXPECT_FALSE(app.Await(BundleImage::Show(image, "missing.png")));
    app.TakeErrors();
    EXPECT_EQ(image->GetSprite(), placeholder);
    EXPECT_EQ(LoadedBundles(), 0u);
}

TEST_F(BundleImageTest, NothingStaysLoadedForAnImageThatWasClearedOrDestroyedMeanwhile) {
    const Task<bool> cleared = BundleImage::Show(image, "one.png");
    BundleImage::Clear(image);
    EXPECT_FALSE(app.Await(cleared));
    EXPECT_EQ(image->GetSprite(), placeholder);

    ASSERT_TRUE(app.Await(BundleImage::Show(image, "one.png")));
    const Task<bool> orphaned = BundleImage::Show(image, "two.png");
    image->GetObject().Destroy();
    // Destroying the object does not change the generation, so here it is the reference to the
    // vanished image that stops the load.
    EXPECT_FALSE(app.Await(orphaned));
    EXPECT_EQ(LoadedBundles(), 0u);
}

}  // namespace
}  // namespace Zentile
