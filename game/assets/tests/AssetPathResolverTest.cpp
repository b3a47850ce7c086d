/*
 * Checks how bundles are looked up in a catalogue, how its JSON is read and written, and which
 * catalogue files a resolver accepts. Lookups are compared through joined publish paths, so one
 * string shows both the bundles found and their order. The reload test starts from a resolver that
 * already knows one bundle, which tells a refused file from an accepted one.
 */
#include "assets/catalog/AssetPathResolver.h"

#include <gtest/gtest.h>

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "assets/catalog/AssetCatalogConverter.h"
#include "engine/base/Files.h"
#include "engine/testing/TemporaryFolder.h"

namespace Baskel {
namespace {

using namespace Engine;
using enum BundlePathCategory;

std::string FilesOf(const std::vector<CatalogEntry>& bundles) {
    std::string files;
    for (const CatalogEntry& bundle : bundles) files += bundle->publishPath;
    return files;
}

TEST(AssetPathResolver, TheFirstEntryThatFitsIsFound) {
    const AssetPathResolver resolver(
        "/root",
        {{.bundleName = "a",
          .assetPaths = {"x.png"},
          .dependencies = {"b", "c"},
          .label = "l",
          .publishPath = "1"},
         {.bundleName = "b", .assetPaths = {"x.png", "Y.png"}, .dependencies = {"c"}, .publishPath = "2"},
         {.bundleName = "a", .label = "l", .publishPath = "3"},
         {.bundleName = "c", .dependencies = {"gone"}, .label = "l", .publishPath = "4"}});
    // The case of a requested asset path does not matter, yet the catalogue's own Y.png is not
    // found. Bundle names must match exactly. Label l gives 14 and not 134, because the third
    // entry repeats the name a.
    const std::pair<BundlePath, const char*> cases[] = {
        {"X.PNG", "1"},       {"Y.png", ""},      {{"a", BundleName}, "1"},           {{"A", BundleName}, ""},
        {{"l", Label}, "14"}, {{"m", Label}, ""}, {{"a", BundlePathCategory{7}}, ""},
    };
    for (const auto& [path, files] : cases) EXPECT_EQ(FilesOf(resolver.Resolve(path)), files) << path.path;

    // Results follow the order of the requests without repeats: b gives 2, x.png gives 1, and
    // label l adds only 4, since 1 is there already.
    EXPECT_EQ(FilesOf(resolver.ResolveAll({{{"b", BundleName}, "x.png", {"l", Label}}})), "214");
    // Dependencies come before the bundle that needs them: a leads to b and b to c, hence 4, 2, 1.
    // The name gone has no entry and is passed over.
    EXPECT_EQ(FilesOf(resolver.ResolveRecursively("a")), "421");
}

TEST(AssetCatalogConverter, ReadsAndWritesEveryMemberInOrder) {
    const std::string text =
        R"({"assetBundles":[{"bundleName":"n","assetPaths":["p"],"dependencies":["d"],"crc":4294967295,)"
        R"("hash":"h","size":5000000000,"expire":"e","label":"l","publishPath":"f/g"}]})";
    // The crc is the largest unsigned 32-bit value and the size needs more than 32 bits, so a
    // narrower member would fail here.
    const std::vector<AssetBundleSpecification> bundles{
        {"n", {"p"}, {"d"}, 4294967295, "h", 5'000'000'000, "e", "l", "f/g"}};
    // A leading UTF-8 byte order mark is skipped on reading and is not written back.
    EXPECT_EQ(*AssetCatalogConverter::Parse("\xEF\xBB\xBF" + text), bundles);
    EXPECT_EQ(AssetCatalogConverter::Serialize(bundles), text);
}

TEST(AssetPathResolver, OnlyASoundCatalogueReplacesThePresentOne) {
    const Testing::TemporaryFolder folder;
    AssetPathResolver resolver(folder.Path(), {{.bundleName = "kept"}});
    const auto reload = [&](std::string_view text, std::string_view keyName = "ablist.json") {
        Files::Write(folder / "ablist.json", AssetBundleCryptoStream::CipherFile(keyName, ToBytes(text)))
            .OrThrow();
        return resolver.Reload(folder / "ablist.json");
    };

    EXPECT_FALSE(resolver.Reload(folder / "absent"));
    // The text is the one accepted at the end of this test; only the name that the cipher was
    // keyed with differs from the file's.
    EXPECT_FALSE(reload(R"({"assetBundles":[]})", "another name"));
    // Besides broken JSON and a missing list, a publish path that is absolute or climbs out of the
    // folder is refused, and so is a size at the 64-bit limit.
    for (const char* text :
         {"", "{}", R"({"assetBundles":[)", R"({"assetBundles":[{"publishPath":"/etc/x"}]})",
          R"({"assetBundles":[{"publishPath":"a"},{"publishPath":"a/../../x"}]})",
          R"({"assetBundles":[{"publishPath":"a","size":9223372036854775807}]})"}) {
        EXPECT_FALSE(reload(text)) << text;
    }
    EXPECT_TRUE(resolver.ResolveName("kept"));

    EXPECT_TRUE(reload(R"({"assetBundles":[]})"));
    EXPECT_TRUE(resolver.AssetBundles().empty());
}

}  // namespace
}  // namespace Baskel
