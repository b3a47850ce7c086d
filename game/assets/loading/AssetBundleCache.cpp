/*
 * Turns a bundle name into a counted handle. LoadAsync answers from the weak references when it
 * can, else starts a load or joins the one in flight; a load first gets its dependencies through
 * the same path, then opens its own file. An entry in the command buffer marks a load in flight,
 * and it is removed before its waiters are told the outcome.
 */
#include "assets/loading/AssetBundleCache.h"

#include <fmt/core.h>

#include "assets/catalog/AssetBundleCryptoStream.h"
#include "engine/content/AssetBundle.h"

namespace Baskel {

using namespace Engine;

Task<DeployedBundle> AssetBundleCache::LoadAsync(std::string bundleName, CancelToken cancellation) {
    co_await InProcessHome();
    const CatalogEntry bundle = _resolver.ResolveName(bundleName);
    if (!bundle) throw ArgumentError("the catalogue has no bundle " + bundleName);
    // A loaded bundle from an earlier catalogue differs in its specification and is loaded afresh.
    if (DeployedBundle cached = Get(bundleName); cached.IsValid() && cached.Specification() == *bundle)
        co_return cached;
    // Must precede the wait below: a bundle in a cycle would end up waiting for its own load.
    if (_resolver.DependsOnItself(bundleName)) throw FileLoadError(bundleName + " depends on itself");

    // The first caller leaves an empty list and runs the load under its own token; later callers
    // add themselves to the list, and their tokens are not used.
    const auto [flight, isFirst] = _commandBuffer.try_emplace(bundleName);
    co_return co_await (isFirst ? LoadForAllWaiters(bundle, cancellation)
                                : flight->second.emplace_back().GetTask());
}

Task<DisposableCollection<DeployedBundle>> AssetBundleCache::LoadAllAsync(
    std::vector<std::string> bundleNames, CancelToken cancellation) {
    DisposableCollection<DeployedBundle> handles;
    for (const std::string& name : bundleNames) handles.Add(co_await LoadAsync(name, cancellation));
    co_return handles;
}

DeployedBundle AssetBundleCache::Get(const std::string& bundleName) const {
    const auto cached = _cachedBundles.find(bundleName);
    return cached != _cachedBundles.end() ? cached->second.Lock() : DeployedBundle();
}

Task<DeployedBundle> AssetBundleCache::LoadForAllWaiters(CatalogEntry bundle, CancelToken cancellation) {
    DeployedBundle handle;
    try {
        handle = co_await LoadFromFile(bundle, cancellation);
    } catch (...) {
        for (const auto& waiter : TakeWaiters(bundle->bundleName)) waiter.Fail(std::current_exception());
        throw;
    }
    // Recorded before the waiters hear, so a request made from then on finds the bundle. Each
    // waiter gets its own clone: two waiters and the first caller make three holds.
    _cachedBundles[bundle->bundleName] = DeployedBundle::Reference(handle);
    for (const auto& waiter : TakeWaiters(bundle->bundleName)) waiter.Complete(handle.Clone());
    co_return handle;
}

Task<DeployedBundle> AssetBundleCache::LoadFromFile(CatalogEntry bundle, CancelToken cancellation) {
    // Outside the try, so that a dependency's failure is reported for that dependency and not
    // again for this bundle.
    DisposableCollection<DeployedBundle> dependencies =
        co_await LoadAllAsync(bundle->dependencies, cancellation);
    try {
        std::unique_ptr<AssetBundle> loaded = co_await OpenFile(bundle, cancellation);
        co_return DeployedBundle(std::move(loaded), bundle, std::move(dependencies));
    } catch (const FileLoadError&) {
        _onFileFailed.Emit(bundle);
        throw;
    }
}

Task<std::unique_ptr<AssetBundle>> AssetBundleCache::OpenFile(CatalogEntry bundle, CancelToken cancellation) {
    const std::filesystem::path path = _resolver.ResolveRuntimePath(*bundle);
    // Captures copies, not the cache itself, because it runs on a worker.
    const auto decipher = [readFile = _readFile, path, bundle] {
        Result<Bytes> file = readFile(path);
        if (!file) throw FileLoadError(file.Why().message);
        return AssetBundleCryptoStream::CipherFile(bundle->bundleName, *std::move(file));
    };
    std::unique_ptr<AssetBundle> loaded = co_await AssetBundle::Open(decipher, bundle->crc, cancellation);
    if (!loaded) throw FileLoadError(fmt::format("{} ({})", bundle->bundleName, path.string()));
    co_return loaded;
}

// The name must have an entry, for mapped() on an empty node is undefined. Each load calls this
// once, on success or on failure.
AssetBundleCache::Waiters AssetBundleCache::TakeWaiters(const std::string& bundleName) {
    return std::move(_commandBuffer.extract(bundleName).mapped());
}

}  // namespace Baskel
