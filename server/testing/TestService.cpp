#include "server/testing/TestService.h"

#include "engine/app/Installation.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

using namespace Engine;

namespace Server::Testing {

TestService::TestService(const std::function<void(ServiceSettings&)>& adjust)
    : _settings{.configuration = *Configuration::Load(Installation::ConfigurationFile()),
                .contentFolder = Installation::Content(),
                .dataFolder = _folder.Path()} {
    _settings.intercept = [this](std::string_view request) { return script.Intercept(request); };
    if (adjust) adjust(_settings);
    Restart();
    _settings.port = _service->Port();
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
    for (const std::string_view line :
         Split(AsText(log).substr(std::exchange(_logTaken, log.size())), '\n')) {
        if (!line.empty()) names.emplace_back(line.substr(0, line.find(' ')));
    }
    return names;
}

}  // namespace Server::Testing
