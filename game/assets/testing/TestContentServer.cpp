/*
 * Packs bundles into files held in memory and answers requests for them, noting each request and
 * applying any change set for that file. One mutex guards the files, changes and requests.
 */
#include "assets/testing/TestContentServer.h"

#include <algorithm>

#include "assets/catalog/AssetCatalogConverter.h"

namespace Baskel::Testing {

using namespace ContentTool;
using Engine::Testing::Reply;

BundleSource TextBundle(const std::string& name, std::string_view text, std::vector<std::string> dependencies,
                        std::string label) {
    return {name, {{name + ".txt", Engine::ToBytes(text)}}, std::move(dependencies), std::move(label)};
}

// Drops earlier changes, so Spoil has to come after it.
void TestContentServer::Publish(std::vector<BundleSource> bundles) {
    const std::scoped_lock lock(_mutex);
    _files = PackBundles(std::move(bundles));
    _changes.clear();
}

void TestContentServer::Spoil(const std::string& file, std::function<void(Reply&)> change) {
    const std::scoped_lock lock(_mutex);
    _changes[file] = std::move(change);
}

std::vector<AssetBundleSpecification> TestContentServer::Catalog() const {
    return *AssetCatalogConverter::ParseFile(kCatalogFileName, File(kCatalogFileName));
}

// Sorted, since parallel downloads may arrive in any order; the list starts empty again
// afterwards.
std::vector<std::string> TestContentServer::TakeRequests() {
    const std::scoped_lock lock(_mutex);
    std::ranges::sort(_requests);
    return std::exchange(_requests, {});
}

Reply TestContentServer::Answer(const std::string& file) {
    const std::scoped_lock lock(_mutex);
    _requests.push_back(file);
    Reply reply = _files.contains(file) ? Reply{.body = _files[file]} : Reply{.status = 404};
    // The change also sees a 404, so it can make up a reply for an unpublished file. A file
    // without a change gets an empty function here, which tests false.
    if (const auto& change = _changes[file]) change(reply);
    return reply;
}

}  // namespace Baskel::Testing
