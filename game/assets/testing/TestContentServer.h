#pragma once

#include <map>
#include <mutex>

#include "assets/catalog/AssetBundleSpecification.h"
#include "content/BundlePacker.h"
#include "engine/net/testing/TestHttpServer.h"

namespace Baskel::Testing {

/// A bundle with the one text "<name>.txt", which says `text`.
ContentTool::BundleSource TextBundle(const std::string& name, std::string_view text = "text",
                                     std::vector<std::string> dependencies = {}, std::string label = "");

/// A content server for bundles that a test describes and the content tool packs.
class TestContentServer {
public:
    explicit TestContentServer(std::vector<ContentTool::BundleSource> bundles) {
        Publish(std::move(bundles));
    }

    /// Replaces all files, and forgets what was spoiled.
    void Publish(std::vector<ContentTool::BundleSource> bundles);

    /// Changes every later reply for one file ("ablist.json", "name.bundle").
    void Spoil(const std::string& file, std::function<void(Engine::Testing::Reply&)> change);
    void Mend(const std::string& file) { Spoil(file, nullptr); }

    std::string Url() const { return _server.Url(); }
    const Engine::Bytes& File(const std::string& file) const { return _files.at(file); }
    std::vector<AssetBundleSpecification> Catalog() const;
    /// The files asked for since the last call, sorted.
    std::vector<std::string> TakeRequests();

private:
    Engine::Testing::Reply Answer(const std::string& file);

    std::mutex _mutex;
    ContentTool::FileSet _files;
    std::map<std::string, std::function<void(Engine::Testing::Reply&)>> _changes;
    std::vector<std::string> _requests;
    Engine::Testing::TestHttpServer _server{
        [this](const auto& request) { return Answer(request.path.substr(1)); }};
};

}  // namespace Baskel::Testing
