/*
 * Starts the game on one data folder and brings it to the first scene after the title.
 * LaunchIntoHome builds on Launch, and registers a player first when the title shows and the
 * account file is empty. TakeServiceLog reads the service's log from the same folder.
 */
#include "app/testing/TestGame.h"

#include "app/tour/EntryVisit.h"
#include "core/scene/SystemContext.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"
#include "engine/task/Combinators.h"
#include "engine/task/Waits.h"
#include "net/NetworkService.h"
#include "net/account/AccountFile.h"
#include "records/player/TutorialProgress.h"
#include "scenes/entry/DeviceAccount.h"
#include "scenes/entry/EntryFlow.h"
#include "scenes/tutorial/TutorialFlow.h"

namespace Zentile::Testing {

using namespace Engine;

namespace {

Task<> RegisterPastTheTutorial() {
    co_await WaitUntil(NetworkService::IsInitialized);
    (co_await DeviceAccount::Register(std::make_shared<KeyChainProfile>())).OrThrow();
    co_await DeviceAccount::SignIn();
    co_await TutorialProgress::Register(std::make_shared<TutorialEndStage>(TutorialFlow::TutorialStep::End));
}

}  // namespace

void TestGame::Launch(std::vector<std::string_view> words) {
    words.insert(words.end(), {"--off-screen", "--data", _data.Path().native()});
    // `emplace` destroys the former game before it builds the new one, so two never run on the
    // folder at once.
    _game.emplace(*Options::Parse(words), "1.0.0");
}

void TestGame::LaunchIntoHome(std::vector<std::string_view> words) {
    Launch(std::move(words));
    // Begun before the title is passed, so that a load which ends during the runs below is not
    // missed.
    const Task<> arrival = EndsWithin(SystemContext::OnEndLoadScene().First(), 600);
    if (Scenes::FindActive<EntryFlow>()) {
        if (Net::AccountFile::IsEmpty()) RunUntil(RegisterPastTheTutorial());
        Tour::Tourist tourist({});
        RunUntil(Tour::PassTitle(tourist));
    }
    RunUntil(arrival);
    RunUntil(WaitSeconds(1));
}

std::vector<std::string> TestGame::TakeServiceLog() {
    const Bytes log = *Files::Read(_data / "service/service.log");
    // With 500 bytes read before and 620 in the file now, the last 120 are split and the count
    // becomes 620. This relies on a log that only grows, also across launches.
    const auto lines = Split(Trim(AsText(log).substr(std::exchange(_loggedBytes, log.size()))), '\n');
    return {lines.begin(), lines.end()};
}

}  // namespace Zentile::Testing
