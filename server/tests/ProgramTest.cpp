#include <fmt/core.h>
#include <gmock/gmock.h>

#include <cstdio>

#include "engine/setup/Installation.h"
#include "server/testing/TestService.h"

using namespace Engine;

namespace Server {
namespace {

struct Ending {
    int status;
    std::string output;
};

/// Runs the service's program, with its input closed from the start.
Ending RunProgram(std::string_view moreArguments) {
    const Engine::Testing::TemporaryFolder data;
    const std::string command = fmt::format(
        "'{}' --config '{}' --content '{}' --data '{}' {} </dev/null 2>&1",
        (Installation::Programs() / "zentile-service").string(), Installation::ConfigurationFile().string(),
        Installation::Content().string(), (data / "new").string(), moreArguments);
    std::FILE* pipe = ::popen(command.c_str(), "r");
    std::string output;
    for (int c; (c = std::fgetc(pipe)) != EOF;) output += static_cast<char>(c);
    const int status = ::pclose(pipe);
    return {WIFEXITED(status) ? WEXITSTATUS(status) : -1, output};
}

TEST(Program, TellsItsAddressAndEndsWithItsInput) {
    const Ending ending = RunProgram("--port 0");
    EXPECT_EQ(ending.status, 0);
    EXPECT_THAT(ending.output, testing::MatchesRegex("listening on https://localhost:[1-9][0-9]+\n"));
}

TEST(Program, FailsOnAPortThatIsTakenOrNone) {
    const Testing::TestService other;
    EXPECT_EQ(RunProgram(fmt::format("--port {}", other.Settings().port)).status, 1);
    EXPECT_EQ(RunProgram("--port 70000").status, 2);
}

TEST(Program, DoesNotShareADataFolderWithARunningService) {
    Testing::TestService other;
    const std::string sameFolder = fmt::format("--data '{}'", other.Settings().dataFolder.string());
    const Ending refused = RunProgram(sameFolder);
    EXPECT_EQ(refused.status, 1);
    EXPECT_THAT(refused.output, testing::HasSubstr("another service uses it"));
    other.Stop();
    EXPECT_EQ(RunProgram(sameFolder).status, 0);
}

}  // namespace
}  // namespace Server
