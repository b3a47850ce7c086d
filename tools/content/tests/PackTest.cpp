/*
 * Packs a small project in a temporary folder from end to end and examines the output by listing,
 * decoding and deciphering it. The fixture lays out sound sources anew for each test; a test then
 * packs them, and some change a source and pack again. Output is compared as one set of files, so
 * a missing or surplus file shows as well as a wrong one.
 */
#include "content/Pack.h"

#include <fmt/core.h>
#include <gmock/gmock.h>

#include "content/FileSet.h"
#include "content/Listing.h"
#include "engine/base/Files.h"
#include "engine/crypto/Crypto.h"
#include "engine/platform/Png.h"
#include "engine/testing/TemporaryFolder.h"

namespace ContentTool {
namespace {

using namespace Engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Key;

// The rectangle covers only the top left 2 by 1 pixels, so a larger drawing also has empty pixels
// to check. Its opacity of 0.6 gives an alpha of 0.6 * 255 = 153.
std::string Drawing(std::string_view attributes, std::string_view colour = "#FF8000") {
    return fmt::format(R"(<svg xmlns="http://www.w3.org/2000/svg" {}>)"
                       R"(<rect width="2" height="1" fill="{}" opacity="0.6"/></svg>)",
                       attributes, colour);
}

struct PackTest : testing::Test {
    PackTest() {
        // The same sixteen bytes serve as key and initial vector, which is why the first test
        // deciphers with `key` twice.
        configuration.Set("storage.key", ToHex(key));
        configuration.Set("storage.iv", ToHex(key));
        // The manifest's import names this setting, so the certificate comes from outside the
        // content folder.
        configuration.Set("authority", folder / "ca.pem");
        Write("ca.pem", "certificate");
        Write("content/manifest.yaml", "imports: [{resource: certs/ca.txt, setting: authority}]");
        // This plan lists no files, yet the drawing in the subfolder Deep is expected in its
        // bundle.
        Write("content/bundles/Art/bundles.yaml", "[{name: art, label: shared}]");
        Write("content/bundles/Shop/bundles.yaml",
              "[{name: scene_shop, files: [Shop.scene], dependencies: [art]}]");
        Write("content/resources/Ui/Box.svg", Drawing(R"(width="4" height="2" data-border="1 0 2 0")"));
        Write("content/bundles/Art/Deep/Icon.svg", Drawing(R"(width="8" height="8")"));
        Write("content/bundles/Shop/Shop.scene", "[]");
        Write("composed/resources/Audio/Tap.ogg", "tap");
        Write("composed/songs/7/bgm.ogg", "song");
        Write("composed/songs/7/basic.txt", "chart");
    }

    void Write(const std::string& path, std::string_view text) {
        Files::Write(folder / path, AsBytes(text)).OrThrow();
    }

    FileSet PackInto(const std::string& output) {
        Pack({folder / "content", folder / "composed", folder / output}, configuration);
        FileSet files;
        // The prefixes let both halves share one set. The cache is left out, as it is no part of
        // what is delivered.
        for (const std::string half : {"resources/", "served/"})
            Merge(files, ReadFolder(folder / output / half), half);
        return files;
    }

    Testing::TemporaryFolder folder;
    const Bytes key = Bytes(16, 7);
    Configuration configuration;
};

TEST_F(PackTest, LaysEverythingOutAsTheGameAndTheServersExpectIt) {
    const FileSet files = PackInto("out");
    // The order is that of the map's keys, by bytes: capitals come before small letters, so "Ui"
    // stands before "certs".
    EXPECT_THAT(files,
                ElementsAre(Key("resources/Audio/Tap.ogg"), Key("resources/Ui/Box.png"),
                            Key("resources/certs/ca.txt"), Key("served/ab/ablist.json"),
                            Key("served/ab/art.bundle"), Key("served/ab/scene_shop.bundle"),
                            Key("served/playables/origin/7_bgm.encrypt"), Key("served/songs/7/basic.txt")));
    EXPECT_EQ(AsText(*Crypto::DecipherCbc(files.at("served/playables/origin/7_bgm.encrypt"), key, key)),
              "song");
    // One asset, some size, a hash of 40 hexadecimal digits, and the dependency on art.
    EXPECT_THAT(List(folder / "out/served/ab/ablist.json"),
                testing::ContainsRegex("scene_shop +1 +[0-9]+ +[0-9a-f]{40} +art"));
    // Inside a bundle, Art/Deep/Icon.svg is listed in lower case, below "assets/" and as a
    // picture.
    EXPECT_THAT(List(folder / "out/served/ab/art.bundle"), HasSubstr(" assets/art/deep/icon.png\n"));
}

TEST_F(PackTest, ADrawingKeepsItsSizeColoursAndBorder) {
    const Bytes file = PackInto("out").at("resources/Ui/Box.png");
    const Bitmap picture = *Png::Decode(file);
    EXPECT_EQ(std::pair(picture.width, picture.height), std::pair(4, 2));
    // The pixel lies in the rectangle and must have its straight colour; still multiplied by
    // alpha, it would be about 153, 77, 0.
    EXPECT_EQ(picture.At(1, 0), (Pixel{255, 128, 0, 153}));
    // The second row lies below the rectangle, which is one pixel high.
    EXPECT_EQ(picture.At(1, 1).a, 0);
    EXPECT_EQ(Png::Inspect(file)->texts.at("border"), "1 0 2 0");
}

TEST_F(PackTest, PackingAgainTouchesOnlyWhatChangedAndGivesTheBytesOfAFreshPack) {
    const FileSet before = PackInto("out");
    const std::filesystem::path unchanged = folder / "out/served/ab/scene_shop.bundle";
    // Sets the time to the clock's epoch. Writing the file again would replace it, so finding it
    // later proves that the bundle was left alone.
    std::filesystem::last_write_time(unchanged, {});
    // Another colour changes the art bundle, while scene_shop, which only depends on it, must keep
    // its bytes.
    Write("content/bundles/Art/Deep/Icon.svg", Drawing(R"(width="8" height="8")", "blue"));
    std::filesystem::remove(folder / "composed/resources/Audio/Tap.ogg");

    const FileSet after = PackInto("out");
    // A fresh folder has neither cache nor leftovers, so equality shows that the cache changes no
    // result and that the removed sound is gone from the output.
    EXPECT_EQ(after, PackInto("fresh"));
    EXPECT_NE(after.at("served/ab/art.bundle"), before.at("served/ab/art.bundle"));
    EXPECT_EQ(std::filesystem::last_write_time(unchanged), std::filesystem::file_time_type());
}

TEST_F(PackTest, AMistakeStopsThePackAndIsNamed) {
    // Writing to this path replaces the Shop plan of the fixture, so scene_shop does not exist in
    // those cases.
    constexpr const char* kPlan = "bundles/Shop/bundles.yaml";
    // Each case spoils sound content with one file and gives a part of the message that must
    // follow. Some clashes show only once case is ignored: Art/deep/icon.png and the picture of
    // Art/Deep/Icon.svg are different paths, but both become art/deep/icon.png.
    const struct {
        const char* path;
        std::string text;
        const char* message;
    } cases[] = {
        {kPlan, "- name: a\n  lable: x", "Shop/bundles.yaml:2"},
        {kPlan, "[]", "Shop/Shop.scene: no bundle"},
        {kPlan, "[{name: a, files: ['*', Art/*]}]", "no file matches Shop/Art/*"},
        {kPlan, "[{name: a}, {name: b}]", "is already in a"},
        {kPlan, "[{name: a, composed: {A.txt: 8/basic.txt}}]", "the composer has made no 8/basic.txt"},
        {kPlan, "[{name: art}]", "is named twice"},
        {kPlan, "[{name: ../a}]", "a name has only"},
        {kPlan, "[{name: a, dependencies: [b]}]", "there is no bundle b"},
        {kPlan, "[{name: a, dependencies: [a]}]", "depends on itself"},
        {"resources/First/shop.scene", "[]", "Shop/Shop.scene: the scene First/shop.scene has the same name"},
        {"manifest.yaml", "imports: [{resource: Font.ttf, file: absent}]", "Font.ttf: cannot read"},
        {"resources/Bad.svg", "<svg", "Bad.svg: "},
        {"resources/Bad.svg", Drawing(""), "Bad.svg: the root needs a width"},
        {"resources/Bad.svg", Drawing(R"(width="4" height="4" data-border="1 2")"), "needs four numbers"},
        {"resources/Ui/Box.png", "", "Ui/Box.png: two sources"},
        {"bundles/Art/deep/icon.png", "", "art/deep/icon.png: two sources"},
    };
    const FileSet sound = ReadFolder(folder / "content");
    for (const auto& [path, text, message] : cases) {
        // Brings back the sound plan and removes the file that the last case added, so no case
        // sees the mistake of another.
        WriteFolder(folder / "content", sound);
        Write(std::string("content/") + path, text);
        // The type is checked too: an exception other than Error fails the case. The text is
        // printed to tell which case it was.
        EXPECT_THAT([&] { PackInto("out"); }, testing::ThrowsMessage<Error>(HasSubstr(message))) << text;
    }
}

}  // namespace
}  // namespace ContentTool
