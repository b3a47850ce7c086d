/*
 * Runs a real service for tests, with a script that intercepts its requests. The settings are
 * kept, so that Restart brings up another service on the same data folder, port and clock. Tests
 * then observe it through its log file or a copy of its world, or send it commands directly.
 */
#include "server/testing/TestService.h"

#include <nlohmann/json.hpp>

#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/setup/Installation.h"

using namespace Engine;

namespace Server::Testing {

TestService::TestService(const std::function<void(ServiceSettings&)>& adjust)
    : _settings{.configuration = *Configuration::Load(Installation::ConfigurationFile()),
                .contentFolder = Installation::Content(),
                .dataFolder = _folder.Path(),
                .port = _port.Number(),
                .hasResidents = false} {
    _settings.intercept = [this](std::string_view request) { return script.Intercept(request); };
    // Comes after the defaults, so a test may replace any of them, even the script's intercept.
    if (adjust) adjust(_settings);
    Restart();
    _url = _service->Url();
}

void TestService::Restart() {
    _service.emplace(_settings, clock);
}

World TestService::State() {
    World copy;
    Change([&](const World& world) { copy = world; });
    return copy;
}

std::vector<std::string> TestService::TakeRequests() {
    const Bytes log = *Files::Read(_settings.dataFolder / "service.log");
    std::vector<std::string> names;
    // Starts where the last call ended and notes the new end: after a log of 100 bytes, the next
    // call reads from byte 100. The log must only grow in between, as substr throws when its start
    // lies past the end.
    for (const std::string_view line :
         Split(AsText(log).substr(std::exchange(_logTaken, log.size())), '\n')) {
        if (!line.empty() && !line.starts_with("hub.")) names.emplace_back(line.substr(0, line.find(' ')));
    }
    return names;
}

int TestService::CountHubEvents(std::string_view name) const {
    const Bytes log = *Files::Read(_settings.dataFolder / "service.log");
    // The space closes the name, so that counting "Join" leaves out "JoinRoom".
    const std::string start = fmt::format("hub.{} ", name);
    return static_cast<int>(std::ranges::count_if(
        Split(AsText(log), '\n'), [&](std::string_view line) { return line.starts_with(start); }));
}

nlohmann::json TestService::Command(std::string_view name, nlohmann::json params, std::string_view session) {
    // The counter gives each command a unique_id of its own, so that none looks like a repetition
    // of an earlier one.
    const nlohmann::json request = {{"command_name", name},
                                    {"params", params.is_null() ? nlohmann::json::object() : params},
                                    {"ssid", session},
                                    {"unique_id", std::to_string(++_commandsSent)}};
    const nlohmann::json reply = nlohmann::json::parse(Answer(request.dump()));
    if (reply.at("resultCode") != 200) throw Error(fmt::format("{} was refused: {}", name, reply.dump()));
    return reply.at("result");
}

}  // namespace Server::Testing
