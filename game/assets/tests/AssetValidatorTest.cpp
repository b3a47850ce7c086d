/*
 * Checks the validator's record of which bundles have been downloaded: a token per bundle name,
 * kept in an enciphered file and compared with the hash in the catalogue. Check answers true when
 * the bundle is not vouched for, so true is the outcome for a missing, differing or unreadable
 * token. Several tests build a second validator on the same file to see what was really saved
 * rather than what the first one remembers.
 */
#include "assets/download/AssetValidator.h"

#include <gtest/gtest.h>

#include "assets/download/Cache.h"
#include "core/storage/StorageCipher.h"
#include "engine/base/Files.h"
#include "engine/testing/FullDisk.h"
#include "engine/testing/TestApplication.h"

namespace Baskel {
namespace {

using namespace Engine;

struct AssetValidatorTest : testing::Test {
    Testing::TestApplication app;
    Testing::TemporaryFolder folder;
    const std::filesystem::path file = folder / "ab/validation.json";
    const AssetBundleSpecification bundle{.bundleName = "b", .hash = "ab12"};
};

TEST_F(AssetValidatorTest, TokensAreStoredEncipheredInTheOrderOfTheirFirstRegistration) {
    AssetValidator validator(file);
    EXPECT_TRUE(validator.Regist(bundle, "AB12"));
    // The token AB12 differs from the hash ab12 in case alone, and that is enough for the bundle
    // to count as stale.
    EXPECT_TRUE(validator.Check(bundle));
    validator.Regist({.bundleName = "a"}, "1");
    // Registering b again replaces its token but keeps its place before a.
    validator.Regist(bundle, "ab12");

    EXPECT_EQ(AsText(*Zentile::StorageCipher::Configured().Decipher(*Files::Read(file))),
              R"({"Contents":[{"BundleName":"b","Token":"ab12"},{"BundleName":"a","Token":"1"}]})");
    EXPECT_FALSE(AssetValidator(file).Check(bundle));
}

TEST_F(AssetValidatorTest, ADamagedFileVouchesForNothing) {
    AssetValidator(file).Regist(bundle, "ab12");
    const Bytes whole = *Files::Read(file);
    // Every shorter length of the file, from empty up, and a flipped bit in every byte must each
    // lose the token, not yield a wrong one.
    for (std::size_t position = 0; position < whole.size(); ++position) {
        Files::Write(file, ByteView(whole).first(position)).OrThrow();
        EXPECT_TRUE(AssetValidator(file).Check(bundle)) << "cut at " << position;
        Bytes changed = whole;
        changed[position] ^= 0x10;
        Files::Write(file, changed).OrThrow();
        EXPECT_TRUE(AssetValidator(file).Check(bundle)) << "changed at " << position;
    }
    // This file is enciphered properly, but it names b twice, and then neither entry counts,
    // although both hold the right token.
    Cache::Save(file,
                R"({"Contents":[{"BundleName":"b","Token":"ab12"},{"BundleName":"b","Token":"ab12"}]})");
    EXPECT_TRUE(AssetValidator(file).Check(bundle));
}

TEST_F(AssetValidatorTest, ATokenThatCouldNotBeSavedGoesWithTheNextSave) {
    AssetValidator validator(file);
    {
        // The disk is full only within this block. Regist reports the failed write but keeps the
        // token in memory, from where the later Save writes it.
        const Testing::FullDisk disk(0);
        EXPECT_FALSE(validator.Regist(bundle, "ab12"));
    }
    EXPECT_TRUE(validator.Save());
    EXPECT_FALSE(AssetValidator(file).Check(bundle));
}

TEST_F(AssetValidatorTest, ReloadHashesTheFilesThatHaveNoTokenAndCanBeRead) {
    std::vector<AssetBundleSpecification> bundles;
    for (const std::string name : {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9"}) {
        Files::Write(folder / name, AsBytes(name)).OrThrow();
        // The files hold one byte each; it is the declared size that makes them count as large.
        // Each hash is the token of the file's content, so a bundle that gets hashed is no longer
        // stale.
        bundles.push_back(
            {.bundleName = name, .hash = TokenOf(AsBytes(name)), .size = 20'000'000, .publishPath = name});
    }
    AssetValidator validator(file);
    validator.Regist(bundles[9], "older");
    std::filesystem::remove(folder / "8");

    const AssetPathResolver resolver(folder.Path(), bundles);
    const Task<bool> reload = validator.Reload(resolver, 5);
    // Only four large files are read at once, so the fifth lane has not begun.
    std::filesystem::remove(folder / "4");
    EXPECT_TRUE(app.Await(reload));

    std::string stale;
    for (const auto& each : bundles) stale += AssetValidator(file).Check(each) ? each.bundleName : "";
    // File 4 was removed before its lane began and file 8 before the reload, so neither could be
    // read. Bundle 9 already had a token, which is kept though it does not match. The reload still
    // succeeds.
    EXPECT_EQ(stale, "489");
}

}  // namespace
}  // namespace Baskel
