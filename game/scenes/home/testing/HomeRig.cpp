/*
 * Prepares the home scene for tests, by changing the player stored at the server and by scripting
 * the service's replies. Both take effect when the game next asks, so they come before the scene
 * or the missions are loaded.
 */
#include "scenes/home/testing/HomeRig.h"

#include <fmt/format.h>

#include "records/local/SceneTutorialRecords.h"

namespace Zentile::Testing {

void HomeRig::OpenQuietly() {
    SceneTutorialRecords::Read(SceneTutorial::HomeFirst);
    SceneTutorialRecords::Read(SceneTutorial::HomeSecond);
    ChangePlayer([](Server::Player& player) {
        // The greatest int serves as the day of the last login, so that today's need not be worked
        // out.
        player.lastLoginDay = std::numeric_limits<int>::max();
        player.readNews.insert(1);
    });
    Open(Request::HomeCommand{});
}

void HomeRig::ListMissions(int count) {
    std::vector<std::string> missions;
    for (int id = 1; id <= count; ++id) {
        // Doubled braces are the formatter's way to write one. The title and the numbers are long
        // on purpose of filling the row.
        missions.push_back(fmt::format(
            R"({{"id":{},"title":"とても長い名前のついた、毎日のミッションその{}","progress":99999,"quota":100000,)"
            R"("status":0,"tag_type":1,"reward_list":[{{"reward_kind":4,"reward":30}}]}})",
            id, id));
    }
    service.script.Answer("mission.GetMissionInfo",
                          fmt::format(R"({{"mission_list":[{}]}})", fmt::join(missions, ",")));
}

}  // namespace Zentile::Testing
