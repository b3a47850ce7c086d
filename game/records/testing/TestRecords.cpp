/*
 * Boots a device for the tests on a data folder that outlives each application, which is how a
 * restart finds the earlier files.
 */
#include "records/testing/TestRecords.h"

#include "records/Records.h"

using namespace Engine;

namespace Zentile::Testing {

void CreateRecordCaches() {
    Records::ProvideServices();
    Records::CreateResidents();
}

void TestRecords::Restart() {
    _app.emplace([this](ApplicationSettings& settings) { settings.dataFolder = _data.Path(); });
    CreateRecordCaches();
    _server = &Net::Testing::ScriptedServer::Start();
    _app->Step();
}

void TestRecords::BlockWrites(std::string_view storePath) {
    std::filesystem::remove(FileOf(storePath));
    // A folder in the file's place lets nothing be written or renamed onto that path.
    std::filesystem::create_directories(FileOf(storePath));
}

}  // namespace Zentile::Testing
