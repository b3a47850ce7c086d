/*
 * Tests the account and policy files through an application on a temporary folder. `Restart` puts
 * a new application on the same folder, so that the next access loads from disk again. `JsonIn`
 * opens the files with constant keys instead of deriving them through `Net::Crypto`, so a change
 * to the derivation or the file format makes these tests fail.
 */
#include "net/account/AccountFile.h"

#include <gtest/gtest.h>

#include "engine/base/Files.h"
#include "engine/crypto/Crypto.h"
#include "engine/data/Gzip.h"
#include "engine/testing/TestApplication.h"
#include "net/account/PolicyAgreeFile.h"

using namespace Engine;
namespace fs = std::filesystem;

namespace Net {
namespace {

/// What an independent PBKDF2 derives from the files' names.
struct Derived {
    std::string_view key;
    std::string_view iv;
};
constexpr Derived kAccount = {"b9b58a2f181a593cb4a2df40b7698ee9b93458a89c96f3706d6adbe55fdad08b",
                              "7930dea7cd01c3df9e09a2d9ac1afb84"};
constexpr Derived kPolicy = {"06d14a92a02ede1681b43336ddfa9c1e2a2ee97417b0cc05df39663857b9b24f",
                             "4469dbb2e88e2c53612e3a66e6845d71"};

/// {"playerId":"p-7","token":"t-7","targetServer":""} after a byte-order mark, through gzip and openssl enc.
const Bytes kForeignAccount = *FromHex(
    "b066e33cba8293f820d61bd490ce1a9bdfc73f7bc460730063ad40a0c80e9783b7e403a830c92b555890534f0e871e54"
    "5c283bbe2b1de79a0b140ecccba60e1b6784f39ee046b6aa2bb6052c9eeda484");

// `Crypto` is `Engine::Crypto` here. Including `net/account/Crypto.h` would make the name find
// `Net::Crypto` first, which has no `DecipherCbc`.
std::string JsonIn(const fs::path& file, Derived derived) {
    const Bytes compressed =
        *Crypto::DecipherCbc(*Files::Read(file), *FromHex(derived.key), *FromHex(derived.iv));
    return Json::Parse(AsText(*Gzip::Decompress(compressed, 4096)))->ToText();
}

class AccountFiles : public testing::Test {
protected:
    AccountFiles() { Restart(); }

    void Restart() {
        _app.reset();
        _app.emplace([this](ApplicationSettings& settings) { settings.dataFolder = _data.Path(); });
    }

private:
    // Declared before `_app` and so destroyed after it: the folder outlives the application that
    // uses it.
    Testing::TemporaryFolder _data;
    std::optional<Testing::TestApplication> _app;
};

TEST_F(AccountFiles, TheAccountBeginsEmptyAndSurvivesARestart) {
    EXPECT_TRUE(AccountFile::IsEmpty());
    // The file exists already, because `IsEmpty` above was the first use.
    EXPECT_EQ(JsonIn(AccountFile::Path(), kAccount),
              R"({"playerId":"","token":"","device":"","targetServer":""})");

    std::string heard;
    AccountFile::OnChange().Subscribe(Process(), [&](const AccountFile::Change& change) {
        heard += change.id + change.token + AccountFile::DeviceIdentifier();
    });
    EXPECT_TRUE(AccountFile::Reset("p", "t", "d"));
    // The "d" does not come with the change but from `AccountFile`, which shows that the account
    // was replaced before the subscribers were told.
    EXPECT_EQ(heard, "ptd");
    EXPECT_EQ(JsonIn(AccountFile::Path(), kAccount),
              R"({"playerId":"p","token":"t","device":"d","targetServer":""})");

    Restart();
    EXPECT_EQ(AccountFile::PlayerIdentifier() + AccountFile::Token() + AccountFile::DeviceIdentifier(),
              "ptd");
}

TEST_F(AccountFiles, TheFallbackIsTakenOverOnceAndLeftAsItIs) {
    // Must be written before the first use, since the fallback is looked for only then.
    ASSERT_TRUE(Files::Write(AccountFile::CachePath(), kForeignAccount));
    EXPECT_EQ(AccountFile::Token(), "t-7");
    // The fallback names no device, so that field keeps its empty text.
    EXPECT_EQ(JsonIn(AccountFile::Path(), kAccount),
              R"({"playerId":"p-7","token":"t-7","device":"","targetServer":""})");

    ASSERT_TRUE(AccountFile::Reset("newer", "t", "d"));
    Restart();
    // Both files exist now, and the one at `Path` wins over the fallback.
    EXPECT_EQ(AccountFile::PlayerIdentifier(), "newer");
    EXPECT_EQ(*Files::Read(AccountFile::CachePath()), kForeignAccount);
}

TEST_F(AccountFiles, ADamagedAccountIsSetAsideAndNeverWrittenOver) {
    // The first content lacks its last AES block of 16 bytes; the second has 15 bytes, which is no
    // whole block.
    const Bytes damaged[] = {Bytes(kForeignAccount.begin(), kForeignAccount.end() - 16), Bytes(15, 1)};
    for (const Bytes& content : damaged) {
        // The file is read once per run, so each damage needs a new application to be noticed.
        Restart();
        ASSERT_TRUE(Files::Write(AccountFile::Path(), content));
        EXPECT_TRUE(AccountFile::IsEmpty());
    }
    // `+=` appends to the file name itself, where `/` would begin a new path element.
    EXPECT_EQ(*Files::Read(AccountFile::Path() += ".damaged-1"), damaged[0]);
    EXPECT_EQ(*Files::Read(AccountFile::Path() += ".damaged-2"), damaged[1]);
}

TEST_F(AccountFiles, AFailedSaveIsReportedAndHoldsForThisRun) {
    // The first use has to come before the directory is made. Otherwise loading would move the
    // directory aside, and the save could succeed.
    ASSERT_TRUE(AccountFile::IsEmpty());
    fs::remove(AccountFile::Path());
    // A directory in the file's place makes the write fail.
    fs::create_directory(AccountFile::Path());
    EXPECT_FALSE(AccountFile::Reset("p", "t", "d"));
    EXPECT_EQ(AccountFile::Token(), "t");
}

TEST_F(AccountFiles, AgreedRevisionsSurviveARestartAndAreAskedAgainAfterDamage) {
    EXPECT_EQ(PolicyAgreeFile::Privacy(), -1);
    EXPECT_TRUE(PolicyAgreeFile::Reset({11, 12, 13, 14, 15, 16, 17, 18, 19}));
    EXPECT_EQ(JsonIn(PolicyAgreeFile::Path(), kPolicy),
              R"({"contentsPolicy":11,"stonePolicy":12,"privacyPolicy":13,)"
              R"("specifiedCommercialTransactionPolicy":14,"fundSettlementPolicy":15,"advertisePolicy":16,)"
              R"("licensePolicy":17,"forbiddenPolicy":18,"shareService":19})");

    Restart();
    // Kinds 1 to 9 are the policies, so kind 3 gives 13; 0 and 10 lie just outside on either side.
    for (int kind = 0; kind <= 10; ++kind)
        EXPECT_EQ(PolicyAgreeFile::Get(static_cast<Policy>(kind)), kind == 0 || kind == 10 ? -1 : 10 + kind);

    // This content is intact but was enciphered for the account's file name, so it counts as
    // damaged under this one.
    ASSERT_TRUE(Files::Write(PolicyAgreeFile::Path(), kForeignAccount));
    Restart();
    // This call also has the file written anew, which the next line relies on.
    EXPECT_EQ(PolicyAgreeFile::ShareService(), -1);
    EXPECT_TRUE(JsonIn(PolicyAgreeFile::Path(), kPolicy).starts_with(R"({"contentsPolicy":-1,)"));
}

}  // namespace
}  // namespace Net
