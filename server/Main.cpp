#include <fmt/core.h>

#include <cstdio>
#include <cstdlib>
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
    "    Serves the game on loopback until its standard input closes. Port 0, the default, is any port.\n";

std::optional<Server::ServiceSettings> ReadArguments(std::span<char*> words) {
    Server::ServiceSettings settings;
    std::optional<std::uint16_t> port = 0;
    std::string_view configuration;
    for (; words.size() >= 2; words = words.subspan(2)) {
        const std::string_view name = words[0], value = words[1];
        if (name == "--config") {
            configuration = value;
        } else if (name == "--content") {
            settings.contentFolder = value;
        } else if (name == "--data") {
            settings.dataFolder = value;
        } else if (name == "--port") {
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
    const SystemClock clock;
    Server::LocalService service(settings, clock);
    *Files::Write(settings.dataFolder / "address",
                  AsBytes(fmt::format("{}\n{}\n", service.Url(), service.HubAddress())));
    fmt::print("listening on {}\n", service.Url());
    std::fflush(stdout);
    while (std::getchar() != EOF) {
    }
    // Whatever was answered is on the disk, so idle connections need not be waited for.
    std::_Exit(0);
}

}  // namespace

int main(int argc, char** argv) try {
    if (const auto settings = ReadArguments({argv + 1, argv + argc})) Serve(*settings);
    fmt::print(stderr, "{}", kUsage);
    return 2;
} catch (const std::exception& error) {
    fmt::print(stderr, "zentile-service: {}\n", error.what());
    return 1;
}
