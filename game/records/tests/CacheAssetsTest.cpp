/*
 * Checks that stored texts are enciphered files that come back unchanged, that damaged, missing or
 * outside files read as empty text, and that a save replaces a file in one step even if its
 * process is killed. Each test has an application of its own, whose persistent folder holds the
 * files. Where a test needs a file that `CacheAssets` would not write, it enciphers the text
 * itself and writes it with `Files::Write`.
 */
#include "records/local/CacheAssets.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <random>

#include "core/storage/StorageCipher.h"
#include "engine/base/Files.h"
#include "engine/testing/TestApplication.h"
#include "engine/time/SystemClock.h"

using namespace Engine;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace Zentile {
namespace {

struct Store : testing::Test {
    fs::path FileOf(std::string_view path) { return app->PersistentFolder() / path; }

    Engine::Testing::TestApplication app;
};

TEST_F(Store, KeepsTextsAsOneCiphertextEach) {
    for (const std::string& text : {std::string(5000, 'x'), std::string("夜明けの歌"), std::string()}) {
        ASSERT_TRUE(CacheAssets::Save("Play/Text", text));
        EXPECT_EQ(*Files::Read(FileOf("Play/Text")), StorageCipher::Configured().Encipher(AsBytes(text)));
        EXPECT_EQ(CacheAssets::Load("Play/Text"), text);
        EXPECT_EQ(app.Await(CacheAssets::LoadAsync("Play/Text")), text);
    }
    // The three bytes are the UTF-8 byte order mark, which loading drops.
    ASSERT_TRUE(CacheAssets::Save("Marked", "\xEF\xBB\xBF{}"));
    EXPECT_EQ(CacheAssets::Load("Marked"), "{}");
    EXPECT_EQ(fs::status(FileOf("Marked")).permissions(), fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(Store, TheStartOfATextIsRightAtEveryLength) {
    std::string text;
    // The loop step appends a character and then counts it, so `text` holds exactly `length`
    // characters in each pass. They cycle through 90 different ones, '!' to 'z', so a misplaced
    // block would show.
    for (int length = 0; length < 130; text += static_cast<char>('!' + length++ % 90)) {
        ASSERT_TRUE(Files::Write(FileOf("Text"), StorageCipher::Configured().Encipher(AsBytes(text))));
        const std::string start = CacheAssets::LoadStart("Text", 20);
        EXPECT_TRUE(text.starts_with(start)) << length;
        // `LoadStart` may give more than the 20 characters asked for, but stays under 80 however
        // long the text is.
        EXPECT_GE(std::ssize(start), std::min(length, 20));
        EXPECT_LT(start.size(), 80u);
    }
}

TEST_F(Store, DamageReadsAsNoText) {
    const Bytes whole = StorageCipher::Configured().Encipher(Bytes(1000, 'x'));
    // Even a file that has lost only its tail gives no start, so the first bytes alone don't
    // decide.
    for (const std::size_t size : {0, 15, 512, 1007}) {
        ASSERT_TRUE(Files::Write(FileOf("Cut"), ByteView(whole).first(size)));
        EXPECT_EQ(CacheAssets::Load("Cut"), "") << size;
        EXPECT_EQ(CacheAssets::LoadStart("Cut", 20), "") << size;
    }
    EXPECT_EQ(CacheAssets::Load("Missing"), "");
    EXPECT_EQ(CacheAssets::LoadStart("Missing", 20), "");
}

TEST_F(Store, ListsAndRemovesFilesButNoFolders) {
    EXPECT_THAT(CacheAssets::Get("Play"), ElementsAre());
    for (const char* path : {"Play/b", "Play/a", "Play/Folder/c"})
        ASSERT_TRUE(CacheAssets::Save(path, "text"));
    // `b` was saved first, so the names come sorted; the subfolder is left out.
    EXPECT_THAT(CacheAssets::Get("Play"), ElementsAre("a", "b"));

    EXPECT_TRUE(CacheAssets::Remove("Play/a"));
    EXPECT_FALSE(CacheAssets::Remove("Play/a"));
    EXPECT_FALSE(CacheAssets::Remove("Play/Folder"));
    EXPECT_FALSE(CacheAssets::Save("Play/Folder", "text"));
    EXPECT_THAT(CacheAssets::Get("Play"), ElementsAre("b"));
}

TEST_F(Store, NoPathLeavesIt) {
    // The file is a valid ciphertext, so an empty result below comes from the path and not from a
    // failed decoding.
    const fs::path outside = app->PrivateFolder() / "account";
    ASSERT_TRUE(Files::Write(outside, StorageCipher::Configured().Encipher(AsBytes("secret"))));
    // One path climbs out with `..`; the other is absolute, and `/` on paths drops the left side
    // for an absolute right side.
    for (const std::string& path : {std::string("../private/account"), outside.string()}) {
        EXPECT_EQ(CacheAssets::Load(path), "");
        EXPECT_FALSE(CacheAssets::Save(path, "other"));
        EXPECT_FALSE(CacheAssets::Remove(path));
    }
    EXPECT_THAT(CacheAssets::Get("../private"), ElementsAre());
}

/// Forks a process that saves the texts in turn, and kills it that long after it has begun.
void KillWhileSaving(std::span<const std::string> texts, double seconds) {
    int begun[2];
    ASSERT_EQ(::pipe(begun), 0);
    const pid_t saver = ::fork();
    ASSERT_GE(saver, 0);
    // The child must not leave this block, or it would run the remaining tests a second time. The
    // alarm ends it after 60 seconds if the parent never gets to kill it.
    if (saver == 0) {
        ::alarm(60);
        ::close(begun[1]);
        while (true) {
            for (const std::string& text : texts) CacheAssets::Save("Edits/Draft", text);
        }
    }
    ::close(begun[1]);
    char nothing;
    // Reading gives 0 once both processes have closed the write end, which tells the parent that
    // the child is about to save.
    ASSERT_EQ(::read(begun[0], &nothing, 1), 0);
    ::close(begun[0]);
    // The wait can be a fraction of a millisecond, which a sleep could overshoot.
    for (const SystemClock stopwatch; stopwatch.RealSeconds() < seconds;) ::sched_yield();
    ::kill(saver, SIGKILL);
    ::waitpid(saver, nullptr, 0);
}

TEST_F(Store, KilledAtAnyMomentOfASaveItHasTheOldTextOrTheNew) {
    // Different letters and lengths make a cut or mixed file equal to neither text.
    const std::string texts[] = {std::string(40'000, 'a'), std::string(25'000, 'b')};
    const SystemClock stopwatch;
    for (const std::string& text : texts) ASSERT_TRUE(CacheAssets::Save("Edits/Draft", text));
    // The kills are spread over twice the time of one save of each text, within 4 to 20 ms: if the
    // two saves take 3 ms, the moments lie between 0 and 6 ms.
    std::uniform_real_distribution<> moment(0, std::clamp(2 * stopwatch.RealSeconds(), 0.004, 0.02));

    std::mt19937 random;
    for (int kill = 0; kill < 200; ++kill) {
        KillWhileSaving(texts, moment(random));
        ASSERT_EQ(std::ranges::count(texts, CacheAssets::Load("Edits/Draft")), 1) << "after kill " << kill;
    }
    // A save that is killed midway leaves another file beside the draft, so a second entry proves
    // that some kill hit a write. `Get` must not list such leftovers.
    EXPECT_GT(std::ranges::distance(fs::directory_iterator(FileOf("Edits"))), 1)
        << "no kill fell into a write";
    EXPECT_THAT(CacheAssets::Get("Edits"), ElementsAre("Draft"));
}

}  // namespace
}  // namespace Zentile
