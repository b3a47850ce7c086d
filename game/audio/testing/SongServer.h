#pragma once

#include <map>

#include "core/model/Music.h"
#include "engine/net/testing/TestHttpServer.h"

namespace Zentile::Testing {

/// A song host on the loopback interface, which becomes that of the `SoundAssetPool`. Make it after the
/// application.
class SongServer {
public:
    SongServer();

    /// Serves a track of 0.2 s and a preview of 0.1 s, and lists their sizes in the pool's catalogue.
    Record<Music> Add(int music);

    /// Changes the reply for a file, such as "7_bgm.encrypt".
    void Change(const std::string& file, const std::function<void(Engine::Testing::Reply&)>& change);
    int RequestCount() const { return static_cast<int>(_server.Requests().size()); }

private:
    void Publish();

    std::map<std::string, Engine::Testing::Reply> _replies;
    std::vector<int> _songs;
    Engine::Bytes _track;
    Engine::Bytes _preview;
    Engine::Testing::TestHttpServer _server;
};

}  // namespace Zentile::Testing
