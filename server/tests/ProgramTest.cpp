/*
 * Runs the service's program as a separate process through the shell and checks its output and
 * exit status. The program ends when its input closes, and the tests use this to stop it without a
 * signal.
 */
#include <fmt/core.h>
#include <gmock/gmock.h>
#include <sys/stat.h>

#include <csignal>
#include <cstdio>
#include <fstream>

#include "engine/setup/Installation.h"
#include "server/testing/TestService.h"

using namespace Engine;

namespace Server {
namespace {

struct Ending {
    // The program's exit code, or -1 if it did not exit by itself, for example because a signal
    // killed it.
    int status;
    std::string output;
};

/// The shell's command for the service's program.
std::string CommandWith(const std::filesystem::path& dataFolder) {
    return fmt::format("'{}' --config '{}' --content '{}' --data '{}'",
                       (Installation::Programs() / "zentile-service").string(),
                       Installation::ConfigurationFile().string(), Installation::Content().string(),
                       dataFolder.string());
}

/// Runs the service's program, with its input closed from the start.
Ending RunProgram(std::string_view moreArguments) {
    const Engine::Testing::TemporaryFolder data;
    // The data folder "new" does not exist yet, so the program has to create it. Further arguments
    // come last, which lets a second --data replace the first.
    const std::string command =
        fmt::format("{} {} </dev/null 2>&1", CommandWith(data / "new"), moreArguments);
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

TEST(Program, OutlivesCtrlCAndTheEndOfTheTerminalAsItsGameMay) {
    const Engine::Testing::TemporaryFolder folder;
    const std::filesystem::path pipe = folder / "output";
    ASSERT_EQ(::mkfifo(pipe.c_str(), 0600), 0);
    // popen gives access to the input alone, so the output takes the named pipe. The shell prints
    // its process id and exec keeps that id for the service, so the signals reach the service
    // itself.
    const std::string command =
        fmt::format("exec >'{}'; echo $$; exec {}", pipe.string(), CommandWith(folder / "data"));
    std::FILE* input = ::popen(command.c_str(), "w");

    std::ifstream output(pipe);
    pid_t process = 0;
    std::string greeting;
    // Waiting for the first word of the greeting makes sure that the program is up before it gets
    // the signals.
    ASSERT_TRUE(output >> process >> greeting);
    for (const int signal : {SIGINT, SIGHUP}) ::kill(process, signal);
    // pclose closes the input and waits. Death by a signal would give a status other than 0.
    EXPECT_EQ(::pclose(input), 0) << "it ends with its input, and not before";
}

TEST(Program, FailsOnAPortThatIsTakenOrNone) {
    const Testing::TestService other;
    EXPECT_EQ(RunProgram(fmt::format("--port {}", other.Settings().port)).status, 1);
    // Ports end at 65535, so this is a wrong argument with status 2, unlike the status 1 of a port
    // in use.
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
