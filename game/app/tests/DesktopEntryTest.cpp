/*
 * Checks the desktop entry that is written below a data folder: how the program's path is quoted
 * in its Exec line, and that Write returns false both for an entry that is there already and for a
 * place that cannot be written.
 */
#include "app/DesktopEntry.h"

#include <gmock/gmock.h>

#include "engine/base/Files.h"
#include "engine/testing/TemporaryFolder.h"

namespace Zentile {
namespace {

using namespace Engine;

TEST(DesktopEntry, QuotesTheProgramOnlyWhenItHasTo) {
    // A percent sign is doubled with or without quotes. Within quotes, a quote, dollar sign or
    // backquote gets two backslashes before it, and a single backslash becomes four.
    const std::pair<const char*, const char*> commands[] = {
        {"/opt/ゲーム/zentile", R"(/opt/ゲーム/zentile)"},
        {"/opt/100%/zentile", R"(/opt/100%%/zentile)"},
        {"/opt/my games/zentile", R"("/opt/my games/zentile")"},
        {R"(/opt/"a" $b `c` \d 5%/zentile)", R"("/opt/\\"a\\" \\$b \\`c\\` \\\\d 5%%/zentile")"},
    };
    const Engine::Testing::TemporaryFolder data;
    for (const auto& [program, command] : commands) {
        // All rounds share one folder, so from the second round on this also shows that an entry
        // with another command is replaced.
        EXPECT_TRUE(DesktopEntry::Write(data.Path(), program));
        EXPECT_FALSE(DesktopEntry::Write(data.Path(), program)) << "it is there already";
        const Bytes entry = *Files::Read(data / "applications/zentile-login.desktop");
        EXPECT_THAT(std::string(AsText(entry)), testing::HasSubstr(fmt::format("\nExec={} %u\n", command)));
    }
}

TEST(DesktopEntry, AHomeThatCannotBeWrittenStopsNobody) {
    const Engine::Testing::TemporaryFolder data;
    // An ordinary file stands where the folder should be, so nothing can be created below it.
    Files::Write(data / "file", {}).OrThrow();
    EXPECT_FALSE(DesktopEntry::Write(data / "file", "/opt/zentile"));
}

}  // namespace
}  // namespace Zentile
