/*
 * Checks whole-file reading and writing against a real temporary folder, and the test for relative
 * paths on plain strings. The cases are the ones where callers depend on a clean failure.
 */
#include "engine/base/Files.h"

#include <gtest/gtest.h>

#include "engine/testing/FullDisk.h"
#include "engine/testing/TemporaryFolder.h"

namespace Engine {
namespace {

TEST(Files, AWriteThatRunsOutOfRoomKeepsTheOldContentAndLeavesNothingBehind) {
    const Testing::TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "new/file", AsBytes("old")));

    {
        // Lives only for the write that must fail; 1000 bytes are more than the 100 given here.
        const Testing::FullDisk disk(100);
        EXPECT_FALSE(Files::Write(folder / "new/file", Bytes(1000)));
    }
    EXPECT_EQ(AsText(*Files::Read(folder / "new/file")), "old");
    // One entry is the file itself, so no partly written one lies beside it.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "new"), {}), 1);
}

TEST(Files, ReadingWhatIsNoFileFails) {
    const Testing::TemporaryFolder folder;
    EXPECT_FALSE(Files::Read(folder / "absent"));
    EXPECT_FALSE(Files::Read(folder.Path()));
}

TEST(Files, OnlyPlainRelativePathsStayInside) {
    // Two dots within a name are not a step upwards.
    EXPECT_TRUE(Files::StaysInside("a/b..c/d.bin"));
    // "a/.." names the folder itself, which does not count as inside it.
    for (const char* path : {"", ".", "/etc/passwd", "../a", "a/../../b", "a/..", "a\\..\\b"}) {
        EXPECT_FALSE(Files::StaysInside(path)) << path;
    }
}

}  // namespace
}  // namespace Engine
