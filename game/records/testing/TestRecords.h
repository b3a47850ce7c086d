#pragma once

#include <optional>

#include "engine/testing/TestApplication.h"
#include "net/testing/ScriptedServer.h"

namespace Zentile::Testing {

/// Provides the services of the record caches and makes each from its template. They read their files in the
/// next frame.
void CreateRecordCaches();

/// A device with the record caches running, and a scripted server behind them.
class TestRecords {
public:
    TestRecords() { Restart(); }

    /// Ends the application and starts another on the same files, with a new server that has no answers.
    void Restart();

    Engine::Testing::TestApplication& App() { return *_app; }
    Net::Testing::ScriptedServer& Server() { return *_server; }

    template <class T>
    T Await(const Engine::Task<T>& task) {
        return _app->Await(task);
    }

    std::filesystem::path FileOf(std::string_view storePath) { return App()->PersistentFolder() / storePath; }
    /// Makes every write of that store path fail, as a full disk would.
    void BlockWrites(std::string_view storePath);

private:
    Engine::Testing::TemporaryFolder _data;
    std::optional<Engine::Testing::TestApplication> _app;
    Net::Testing::ScriptedServer* _server = nullptr;
};

}  // namespace Zentile::Testing
