/*
 * Checks when a bundle opens, how its assets are found, and that scenes load from it only while it
 * is open. The tests pack their files in memory; the overload of Open for files works out the
 * matching checksum and passes the container to the other one, which awaits the result.
 */
#include "engine/content/AssetBundle.h"

#include <gtest/gtest.h>

#include "engine/content/BytesAsset.h"
#include "engine/content/SceneLoader.h"
#include "engine/content/Template.h"
#include "engine/data/Gzip.h"
#include "engine/testing/TestApplication.h"

namespace Engine {
namespace {

struct AssetBundleTest : testing::Test {
    std::unique_ptr<AssetBundle> Open(const Bytes& container, std::uint32_t crc) {
        return app.Await(AssetBundle::Open([container] { return container; }, crc));
    }

    std::unique_ptr<AssetBundle> Open(const std::map<std::string, Bytes>& files) {
        const Bytes container = BundleArchive::Write(files);
        return Open(container, Gzip::Crc32(container));
    }

    Testing::TestApplication app;
};

TEST_F(AssetBundleTest, AWrongChecksumOrWhatIsNoContainerGivesNothing) {
    const Bytes container = BundleArchive::Write({});
    EXPECT_TRUE(Open(container, Gzip::Crc32(container)));
    EXPECT_FALSE(Open(container, Gzip::Crc32(container) + 1));
    // The checksum fits these bytes, so only their format can be the reason for refusal.
    EXPECT_FALSE(Open(ToBytes("other"), Gzip::Crc32(AsBytes("other"))));
}

TEST_F(AssetBundleTest, AnAssetIsFoundByNameAndType) {
    // Only "assets/" files are listed, without that prefix; "x" is left out.
    const auto bundle = Open({{"assets/notes/a.txt", ToBytes("text")}, {"x", {}}});
    EXPECT_EQ(bundle->Load<BytesAsset>("Notes/A.txt")->Text(), "text");
    EXPECT_FALSE(bundle->Load<Template>("Notes/A.txt"));
    EXPECT_EQ(bundle->Names(), std::vector<std::string>{"notes/a.txt"});
}

TEST_F(AssetBundleTest, ASceneLoadsWithTheTemplatesOfAnotherBundleOnlyWhileItsOwnIsLoaded) {
    const auto shared = Open({{"assets/row.template", ToBytes("{name: Row, children: [{name: Label}]}")}});
    // The template named here lies in the other bundle, so `shared` has to stay alive as well.
    auto own = Open({{"assets/shop/shop.scene", ToBytes("[{name: First, template: Row.template}]")}});
    app.Await(SceneLoader::Load("Shop"));
    EXPECT_TRUE(Scenes::FindObject("First/Label"));

    own.reset();
    EXPECT_THROW(app.Await(SceneLoader::Load("Shop")), FileLoadError);
}

}  // namespace
}  // namespace Engine
