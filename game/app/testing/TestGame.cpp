#include "app/testing/TestGame.h"

#include "core/scene/SystemContext.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"

namespace Zentile::Testing {

using namespace Engine;

void TestGame::Launch(std::vector<std::string_view> words) {
    words.insert(words.end(), {"--off-screen", "--data", _data.Path().native()});
    _game.emplace(*Options::Parse(words), "1.0.0");
}

void TestGame::LaunchIntoHome(std::vector<std::string_view> words) {
    Launch(std::move(words));
    RunUntil(EndsWithin(SystemContext::OnEndLoadScene().First(), 120));
    RunUntil(WaitSeconds(1));
}

std::vector<std::string> TestGame::TakeServiceLog() {
    const Bytes log = *Files::Read(_data / "service/service.log");
    const auto lines = Split(Trim(AsText(log).substr(std::exchange(_loggedBytes, log.size()))), '\n');
    return {lines.begin(), lines.end()};
}

}  // namespace Zentile::Testing
