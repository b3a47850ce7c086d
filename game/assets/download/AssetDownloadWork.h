#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <vector>

#include "assets/catalog/AssetBundleSpecification.h"
#include "core/download/IDownloadWork.h"

namespace Baskel {

class AssetDownloader;
class AssetValidator;

/// Downloads a set of bundles and registers their tokens. It runs once; further tries go through `Retry`.
class AssetDownloadWork final : public IDownloadWork {
public:
    /// Runs for each bundle once it is downloaded and registered, and decides whether it counts as a success.
    using PostStep = std::function<Engine::Task<bool>(CatalogEntry)>;

    /// Where the files come from and go to, and who fetches and registers them. The downloader and the
    /// validator outlive the work.
    struct Route {
        std::string serverPath;
        std::filesystem::path destinationPath;
        AssetDownloader* downloader;
        AssetValidator* validator;
    };

    /// A work over no bundles.
    AssetDownloadWork() = default;
    /// Throws `ArgumentError` when two bundles have one name.
    AssetDownloadWork(std::vector<CatalogEntry> assetBundles, Route route, PostStep predicate = {});

    int Count() const override { return static_cast<int>(_bundles.size()); }
    std::int64_t Size() const override;

    /// A call during the run shares its outcome; one after it fails with `InvalidOperationError`. Progress is
    /// by bytes and may step back when a file is tried again. A run cannot be cancelled.
    Engine::Task<bool> Run(Engine::ProgressSink progress = {},
                           Engine::CancelToken cancellation = {}) override;
    bool IsDone() const override { return _state == State::Done; }

    /// The work to try next: before the run, this one; after it, a new one over the bundles that did not
    /// succeed, without the post-step. During the run it throws `InvalidOperationError`.
    std::shared_ptr<IDownloadWork> Retry() override;

private:
    enum class State { Idle, Active, Done };

    struct Item {
        CatalogEntry bundle;
        /// How much of the bundle's transfer is done, from 0 to 1. Once it is 1, it stays.
        float ratio = 0;
        bool hasSucceeded = false;
    };

    Engine::Task<bool> ProcessAll();
    Engine::Task<bool> Process(Item& item);
    void Report(Item& item, float ratio);

    std::vector<Item> _bundles;
    Route _route{};
    PostStep _postProcess;
    State _state = State::Idle;
    Engine::ProgressSink _progress;
    std::optional<Engine::Task<bool>> _run;
};

}  // namespace Baskel
