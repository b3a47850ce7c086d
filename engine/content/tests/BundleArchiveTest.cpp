/*
 * Pins down the bytes of the container and checks how Read treats damaged ones. All tests start
 * from the same small container, with one filled and one empty file.
 */
#include "engine/content/BundleArchive.h"

#include <gtest/gtest.h>

namespace Engine {
namespace {

const Bytes kContainer = BundleArchive::Write({{"a", ToBytes("one")}, {"b", {}}});

TEST(BundleArchive, KeepsItsFormatSoThatStoredBundlesStayReadable) {
    // Fixed bytes are compared because writing and reading alone would still agree if both changed
    // together.
    EXPECT_EQ(ToHex(kContainer),
              "5a42444c0100000002000000"
              "0100000061030000006f6e65"
              "010000006200000000");
    const Result<BundleArchive> archive = BundleArchive::Read(kContainer);
    EXPECT_EQ(AsText(*archive->Find("a")), "one");
    // An empty file is found with no content, unlike a missing one.
    EXPECT_TRUE(archive->Find("b")->empty());
    EXPECT_FALSE(archive->Find("c"));
}

TEST(BundleArchive, IsRefusedWhenCutAnywhereOrLengthened) {
    // The sizes run from zero to nine bytes too many; only the exact size may be accepted.
    for (std::size_t size = 0; size < kContainer.size() + 10; ++size) {
        Bytes changed = kContainer;
        changed.resize(size);
        EXPECT_EQ(bool(BundleArchive::Read(changed)), size == kContainer.size()) << size;
    }
}

TEST(BundleArchive, NoChangeOfAByteMakesAFileReachOutsideTheContainer) {
    for (std::size_t position = 0; position < kContainer.size(); ++position) {
        // The values include the byte's own, so each position also tries the unchanged container.
        for (int value = 0; value < 256; ++value) {
            Bytes changed = kContainer;
            changed[position] = static_cast<std::uint8_t>(value);
            const Result<BundleArchive> archive = BundleArchive::Read(changed);
            if (archive)
                EXPECT_NE(AsText(changed).find(AsText(archive->Files().rbegin()->second)), std::string::npos);
        }
    }
}

}  // namespace
}  // namespace Engine
