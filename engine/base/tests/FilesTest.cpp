#include "engine/base/Files.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/testing/TemporaryFolder.h"

namespace Engine {
namespace {

TEST(Files, AWriteThatRunsOutOfRoomKeepsTheOldContentAndLeavesNothingBehind) {
    const Testing::TemporaryFolder folder;
    ASSERT_TRUE(Files::Write(folder / "new/file", AsBytes("old")));

    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit tight{100, usual.rlim_max};
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &tight);
    const Result<> written = Files::Write(folder / "new/file", Bytes(1000));
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_FALSE(written);
    EXPECT_EQ(AsText(*Files::Read(folder / "new/file")), "old");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "new"), {}), 1);
}

TEST(Files, ReadingWhatIsNoFileFails) {
    const Testing::TemporaryFolder folder;
    EXPECT_FALSE(Files::Read(folder / "absent"));
    EXPECT_FALSE(Files::Read(folder.Path()));
}

TEST(Files, OnlyPlainRelativePathsStayInside) {
    EXPECT_TRUE(Files::StaysInside("a/b..c/d.bin"));
    for (const char* path : {"", ".", "/etc/passwd", "../a", "a/../../b", "a/..", "a\\..\\b"}) {
        EXPECT_FALSE(Files::StaysInside(path)) << path;
    }
}

}  // namespace
}  // namespace Engine
