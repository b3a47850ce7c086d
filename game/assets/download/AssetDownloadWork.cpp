/*
 * Runs one download job over a fixed set of bundles. `Run` starts `ProcessAll` once and keeps its
 * task for later callers; that spreads the items over parallel lanes, each of which downloads,
 * hashes, registers and runs the post-step. The items hold each bundle's progress and outcome,
 * from which `Report` computes the total and `Retry` picks what is left.
 */
#include "assets/download/AssetDownloadWork.h"

#include <algorithm>
#include <set>

#include "assets/download/AssetDownloader.h"
#include "assets/download/AssetValidator.h"
#include "assets/download/Parallel.h"

namespace Baskel {

using namespace Engine;

AssetDownloadWork::AssetDownloadWork(std::vector<CatalogEntry> assetBundles, Route route, PostStep predicate)
    : _route(std::move(route)), _postProcess(std::move(predicate)) {
    std::set<std::string_view> names;
    for (const CatalogEntry& bundle : assetBundles) {
        // The set holds views into the entries' names, which `assetBundles` keeps alive for the
        // whole loop.
        if (!names.insert(bundle->bundleName).second)
            throw ArgumentError(bundle->bundleName + " is given twice");
        _bundles.push_back({bundle});
    }
}

std::int64_t AssetDownloadWork::Size() const {
    std::int64_t size = 0;
    for (const Item& item : _bundles) size += item.bundle->size;
    return size;
}

Task<bool> AssetDownloadWork::Run(ProgressSink progress, CancelToken) {
    if (_state == State::Done) throw InvalidOperationError("the work has run already");
    if (_state == State::Idle) {
        // The state has to be active before `ProcessAll` starts, because `Report` drops progress
        // in any other state. A caller that joins later gets the outcome, but its progress sink is
        // not used.
        _state = State::Active;
        _progress = std::move(progress);
        _run = ProcessAll();
    }
    co_return co_await *_run;
}

Task<bool> AssetDownloadWork::ProcessAll() {
    co_await InProcessHome();
    // Each lane holds the work too, since lanes run on after a post-step of another has thrown.
    const auto process = [this, self = shared_from_this()](Item* item) { return Process(*item); };
    // Marks the work done however the coroutine ends, an exception included. It is declared after
    // `process`, so it runs while the pointer held there still keeps the work alive.
    const Subscription end([this] { _state = State::Done; });
    if (_bundles.empty()) co_return true;

    std::vector<Item*> items;
    // Pointers to the items stay valid because `_bundles` does not change after construction.
    for (Item& item : _bundles) items.push_back(&item);
    co_await ParalleCollections::ParallelToListAwaitAsync(items, process, _route.downloader->Concurrency());
    co_return std::ranges::all_of(_bundles, &Item::hasSucceeded);
}

Task<bool> AssetDownloadWork::Process(Item& item) {
    const AssetBundleSpecification& bundle = *item.bundle;
    const std::filesystem::path file = _route.destinationPath / bundle.publishPath;
    const auto report = [&](float ratio) { Report(item, ratio); };
    if (!co_await _route.downloader->Download(_route.serverPath + "/" + bundle.publishPath, file, report))
        co_return false;

    const std::optional<std::string> token = co_await AssetValidator::ComputeToken(file);
    if (!token) co_return false;
    // Registration comes before the post-step, so a bundle that the post-step refuses keeps its
    // token and yet counts as failed for `Retry`.
    _route.validator->Regist(bundle, *token);
    item.hasSucceeded = !_postProcess || co_await _postProcess(item.bundle);
    co_return item.hasSucceeded;
}

void AssetDownloadWork::Report(Item& changed, float ratio) {
    if (!_progress || _state != State::Active || changed.ratio >= 1) return;
    changed.ratio = ratio;
    std::int64_t arrived = 0;
    for (const Item& item : _bundles) {
        const std::int64_t size = item.bundle->size;
        // A finished item counts with its exact size, as a float cannot hold every large integer.
        // With 300 bytes at 0.5 and 100 bytes finished, 250 of 400 have arrived and 0.625 is
        // reported.
        arrived += item.ratio >= 1 ? size : static_cast<std::int64_t>(item.ratio * static_cast<float>(size));
    }
    // A total of 0 bytes reports nothing, which avoids a division by zero.
    if (const std::int64_t capacity = Size())
        _progress(static_cast<float>(static_cast<double>(arrived) / capacity));
}

std::shared_ptr<IDownloadWork> AssetDownloadWork::Retry() {
    if (_state == State::Active) throw InvalidOperationError("the work is running");
    if (_state == State::Idle) return shared_from_this();
    // Bundles that were never reached count as failed too. If all succeeded, the new work is
    // empty, and running it gives true.
    std::vector<CatalogEntry> failed;
    for (const Item& item : _bundles) {
        if (!item.hasSucceeded) failed.push_back(item.bundle);
    }
    return std::make_shared<AssetDownloadWork>(std::move(failed), _route);
}

}  // namespace Baskel
