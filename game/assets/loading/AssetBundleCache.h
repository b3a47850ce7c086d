#pragma once

#include <functional>
#include <map>

#include "assets/catalog/AssetPathResolver.h"
#include "assets/loading/DeployedBundle.h"
#include "engine/base/Files.h"
#include "engine/stream/Subject.h"
#include "engine/task/CompletionSource.h"

namespace Baskel {

/// Loads bundles from their files, dependencies first, and finds those that are loaded. It holds none itself.
/// Requests for a bundle that is being loaded share that load, with its failure and its cancellation. When
/// the catalogue has been renewed, whoever holds a former version keeps it, and later requests load the new
/// one.
class AssetBundleCache {
public:
    /// Reads a bundle's file. It is called on worker threads.
    using FileReader = std::function<Engine::Result<Engine::Bytes>(const std::filesystem::path&)>;

    explicit AssetBundleCache(const AssetPathResolver& resolver, FileReader readFile = Engine::Files::Read)
        : _resolver(resolver), _readFile(std::move(readFile)) {}

    /// A new hold on the bundle. Fails with `ArgumentError` for a name that the catalogue lacks, and with
    /// `FileLoadError` for a file that is missing or not the catalogue's and for a bundle that depends on
    /// itself.
    Engine::Task<DeployedBundle> LoadAsync(std::string bundleName, Engine::CancelToken cancellation = {});

    /// Loads the bundles one after another. A failure gives up what was loaded so far.
    Engine::Task<DisposableCollection<DeployedBundle>> LoadAllAsync(std::vector<std::string> bundleNames,
                                                                    Engine::CancelToken cancellation = {});

    /// A new hold on a bundle that is loaded, else an empty handle.
    DeployedBundle Get(const std::string& bundleName) const;
    bool Contains(const std::string& bundleName) const { return Get(bundleName).IsValid(); }

    /// Tells of a bundle whose own file could not be loaded, before the load fails.
    Engine::Stream<CatalogEntry> OnFileFailed() const { return _onFileFailed.AsStream(); }

private:
    using Waiters = std::vector<Engine::CompletionSource<DeployedBundle>>;

    Engine::Task<DeployedBundle> LoadForAllWaiters(CatalogEntry bundle, Engine::CancelToken cancellation);
    Engine::Task<DeployedBundle> LoadFromFile(CatalogEntry bundle, Engine::CancelToken cancellation);
    Engine::Task<std::unique_ptr<Engine::AssetBundle>> OpenFile(CatalogEntry bundle,
                                                                Engine::CancelToken cancellation);
    Waiters TakeWaiters(const std::string& bundleName);

    const AssetPathResolver& _resolver;
    FileReader _readFile;
    std::map<std::string, DeployedBundle::Reference> _cachedBundles;
    /// The loads in flight: who waits for each, by the bundle's name.
    std::map<std::string, Waiters> _commandBuffer;
    Engine::Subject<CatalogEntry> _onFileFailed;
};

}  // namespace Baskel
