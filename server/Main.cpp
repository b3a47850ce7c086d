/*
 * Runs the service as a process that another program can steer through its standard streams. The
 * arguments become the settings; `Serve` then starts the service, writes its addresses to a file
 * and prints that it is listening. From then on the main thread reads times for the clock from the
 * input, until the input ends and the process exits.
 */
#include <fmt/core.h>
#include <unistd.h>

#include <atomic>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <optional>
#include <span>

#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/time/SystemClock.h"
#include "server/LocalService.h"

using namespace Engine;

namespace {

constexpr std::string_view kUsage =
    "zentile-service --config FILE --content DIR --data DIR [--port N]\n"
    "    Serves the game on loopback until its standard input closes. Port 0, the default, is any port.\n"
    "    A line of input with a Unix time stops its clock at that second, and is answered with \"ok\".\n";

/// The machine's clock, until a game that runs off-screen on a clock of its own tells the time.
class GuidedClock final : public Clock {
public:
    void StopAt(std::int64_t unixSeconds) { _told = unixSeconds; }

    double RealSeconds() const override { return _system.RealSeconds(); }
    double SleptSeconds() const override { return _system.SleptSeconds(); }
    DateTime UtcNow() const override {
        // Zero stands for no time told. Only this reading stops at the told second; the others go
        // on with the machine's clock.
        return _told != 0 ? DateTime::FromUnixSeconds(_told) : _system.UtcNow();
    }
    TimeZone LocalZone() const override { return _system.LocalZone(); }

private:
    SystemClock _system;
    // Atomic, since the main thread sets it while the service's threads may read the time.
    std::atomic<std::int64_t> _told = 0;
};

std::optional<Server::ServiceSettings> ReadArguments(std::span<char*> words) {
    Server::ServiceSettings settings;
    std::optional<std::uint16_t> port = 0;
    std::string_view configuration;
    // Words are taken in pairs of name and value, so a last word without a partner is left over
    // and fails the check below.
    for (; words.size() >= 2; words = words.subspan(2)) {
        const std::string_view name = words[0], value = words[1];
        if (name == "--config") {
            configuration = value;
        } else if (name == "--content") {
            settings.contentFolder = value;
        } else if (name == "--data") {
            settings.dataFolder = value;
        } else if (name == "--port") {
            // A port that does not fit 16 bits, such as 70000, leaves this empty, and the
            // arguments are refused.
            port = ParseNumber<std::uint16_t>(value);
        } else {
            return std::nullopt;
        }
    }
    const bool isWhole =
        !configuration.empty() && !settings.contentFolder.empty() && !settings.dataFolder.empty();
    if (!words.empty() || !port || !isWhole) return std::nullopt;
    settings.configuration = *Configuration::Load(configuration);
    settings.port = *port;
    return settings;
}

[[noreturn]] void Serve(const Server::ServiceSettings& settings) {
    // The terminal tells the game's service too of Ctrl-C and of its own end, but the game may stay open over
    // unsaved changes.
    if (!::isatty(STDIN_FILENO)) {
        for (const int signal : {SIGINT, SIGHUP}) std::signal(signal, SIG_IGN);
    }

    GuidedClock clock;
    Server::LocalService service(settings, clock);
    // The file is written before the line is printed, so whoever waits for the line finds the
    // addresses there.
    Files::Write(settings.dataFolder / "address",
                 AsBytes(fmt::format("{}\n{}\n", service.Url(), service.HubAddress())))
        .OrThrow();
    fmt::print("listening on {}\n", service.Url());
    // Output to a pipe is held in a buffer, so without the flush the reader could wait for this
    // line in vain.
    std::fflush(stdout);
    for (std::string line; std::getline(std::cin, line);) {
        const auto time = ParseNumber<std::int64_t>(line);
        if (!time) continue;
        clock.StopAt(*time);
        // The answer follows the change, so after "ok" the clock already gives the new time.
        fmt::print("ok\n");
        std::fflush(stdout);
    }
    // Whatever was answered is on the disk, so idle connections need not be waited for.
    std::_Exit(0);
}

}  // namespace

int main(int argc, char** argv) try {
    // `Serve` does not return, so the usage text appears only when the arguments are refused.
    if (const auto settings = ReadArguments({argv + 1, argv + argc})) Serve(*settings);
    fmt::print(stderr, "{}", kUsage);
    return 2;
} catch (const std::exception& error) {
    fmt::print(stderr, "zentile-service: {}\n", error.what());
    return 1;
}
