#include "records/testing/TestRecords.h"

#include "engine/content/Template.h"
#include "records/Records.h"

using namespace Engine;

namespace Zentile::Testing {

void CreateRecordCaches() {
    Records::ProvideServices();
    for (const std::string name :
         {"AlbumGroupRecords",   "ExchangeRecords",      "FestivalRecords",     "FriendRecords",
          "FumenDataRecords",    "FumenRecords",         "GachaRecords",        "ItemAttributeRecords",
          "LoginBonusRecords",   "MarkerAssets",         "MissionRecords",      "MusicPackRecords",
          "MusicPlayerRecords",  "MusicRecords",         "NotificationRecords", "PlayConfigProperty",
          "PlayResultRecords",   "PlayerAccountRecords", "PlayerLevelRecords",  "PresentRecords",
          "PurchasedPackRecords"}) {
        Template::InstantiateResource("Data/Prefabs/" + name);
    }
    Template::InstantiateResource("System/PlayerProperty");
    Template::InstantiateResource("System/PlaySelectCache");
}

void TestRecords::Restart() {
    _app.emplace([this](ApplicationSettings& settings) { settings.dataFolder = _data.Path(); });
    CreateRecordCaches();
    _server = &Net::Testing::ScriptedServer::Start();
    _app->Step();
}

void TestRecords::BlockWrites(std::string_view storePath) {
    std::filesystem::remove(FileOf(storePath));
    std::filesystem::create_directories(FileOf(storePath));
}

}  // namespace Zentile::Testing
