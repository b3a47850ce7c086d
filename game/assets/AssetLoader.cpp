#include "assets/AssetLoader.h"

#include <algorithm>

#include "assets/AssetBundleConfig.h"
#include "assets/catalog/AssetCatalogConverter.h"
#include "assets/download/AssetDownloader.h"
#include "assets/download/AssetValidator.h"
#include "assets/loading/AssetLoaderAssetBundle.h"
#include "engine/base/Log.h"
#include "engine/lifetime/Services.h"

namespace Baskel {

using namespace Engine;

namespace {

constexpr int kConnections = 8;
constexpr int kTrials = 5;
constexpr int kHashingLanes = 64;

struct Library {
    std::shared_ptr<const AssetBundleConfig> bundleConfig = AssetBundleConfig::Load();
    AssetPathResolver resolver{bundleConfig->DestinationPath()};
    AssetBundleCache cache{resolver};
    AssetDownloader downloader{kConnections, kTrials};
    AssetValidator validator{bundleConfig->ValidationPath()};
    AssetLoaderAssetBundle loader{cache, resolver};
    std::string assetServer;
    /// A file may be damaged or lost after it was checked. Without its token, the next renewal fetches it.
    Subscription forgetting =
        cache.OnFileFailed().Subscribe([this](const CatalogEntry& bundle) { validator.Forget(*bundle); });

    std::shared_ptr<IDownloadWork> WorkFor(std::vector<CatalogEntry> bundles,
                                           AssetDownloadWork::PostStep predicate) {
        return std::make_shared<AssetDownloadWork>(
            std::move(bundles),
            AssetDownloadWork::Route{assetServer, bundleConfig->DestinationPath(), &downloader, &validator},
            std::move(predicate));
    }
};

Library& TheLibrary() {
    return Services::Get<Library>();
}

std::shared_ptr<IDownloadWork> EmptyWork() {
    return std::make_shared<AssetDownloadWork>();
}

}  // namespace

void AssetLoader::Initialize() {
    Library& library = Services::State<Library>();
    library.resolver.Reload(library.bundleConfig->CatalogPath());
    Log::Info("Default Connection Limit: {}", library.downloader.Concurrency());
}

bool AssetLoader::IsAssetBundleSystem() {
    return Services::Find<Library>() != nullptr;
}

Task<bool> AssetLoader::ReloadAsync(std::string serverPath, ProgressSink progress) {
    co_await InProcessHome();
    Library& library = TheLibrary();
    library.assetServer = serverPath;

    const std::string& name = library.bundleConfig->CatalogFileName();
    const std::filesystem::path stored = library.bundleConfig->CatalogPath();
    const auto isCatalog = [&name](ByteView file) {
        return bool(AssetCatalogConverter::ParseFile(name, file));
    };
    co_return co_await library.downloader.Download(serverPath + "/" + name, stored, std::move(progress),
                                                   isCatalog) &&
        library.resolver.Reload(stored) && co_await library.validator.Reload(library.resolver, kHashingLanes);
}

std::string AssetLoader::AssetServerPath() {
    return IsAssetBundleSystem() ? TheLibrary().assetServer : "";
}

std::vector<BundlePath> AssetLoader::GetDownloadAssets(std::span<const BundlePath> excludes) {
    const AssetPathResolver& resolver = TheLibrary().resolver;
    const std::vector<CatalogEntry> excluded = resolver.ResolveAll(excludes);
    std::vector<BundlePath> names;
    for (const CatalogEntry& bundle : resolver.AssetBundles()) {
        const bool isExcluded =
            std::ranges::count(excluded, bundle->bundleName, &AssetBundleSpecification::bundleName) > 0;
        if (!isExcluded && resolver.IsOnDevice(*bundle))
            names.emplace_back(bundle->bundleName, BundlePathCategory::BundleName);
    }
    return names;
}

Task<std::shared_ptr<IDownloadWork>> AssetLoader::PublishRenewalDownload(
    std::vector<BundlePath> bundlePaths, AssetDownloadWork::PostStep predicate) {
    if (!IsAssetBundleSystem()) co_return EmptyWork();
    Library& library = TheLibrary();
    std::vector<CatalogEntry> bundles = library.resolver.ResolveAll(bundlePaths);
    std::erase_if(bundles, [&](const CatalogEntry& bundle) { return !library.validator.Check(*bundle); });
    co_return library.WorkFor(std::move(bundles), std::move(predicate));
}

std::shared_ptr<IDownloadWork> AssetLoader::PublishForcedDownload(std::vector<BundlePath> bundlePaths,
                                                                  AssetDownloadWork::PostStep predicate) {
    if (!IsAssetBundleSystem()) return EmptyWork();
    return TheLibrary().WorkFor(TheLibrary().resolver.ResolveAll(bundlePaths), std::move(predicate));
}

bool AssetLoader::Exists(const BundlePath& bundlePath) {
    if (!IsAssetBundleSystem()) return true;
    const AssetPathResolver& resolver = TheLibrary().resolver;
    const std::vector<CatalogEntry> bundles = resolver.Resolve(bundlePath);
    if (bundles.empty())
        return bundlePath.pathCategory == BundlePathCategory::Label ||
               bundlePath.pathCategory == BundlePathCategory::Path;
    return std::ranges::all_of(bundles,
                               [&](const CatalogEntry& bundle) { return resolver.IsOnDevice(*bundle); });
}

bool AssetLoader::ExistsCorrectly(const BundlePath& bundlePath) {
    if (!IsAssetBundleSystem()) return true;
    const Library& library = TheLibrary();
    const std::vector<CatalogEntry> bundles = library.resolver.Resolve(bundlePath);
    const auto isStale = [&](const CatalogEntry& bundle) { return library.validator.Check(*bundle); };
    return !bundles.empty() && std::ranges::none_of(bundles, isStale);
}

bool AssetLoader::IsOutdated(const BundlePath& bundlePath) {
    if (!IsAssetBundleSystem()) return false;
    const Library& library = TheLibrary();
    return std::ranges::any_of(library.resolver.Resolve(bundlePath), [&](const CatalogEntry& bundle) {
        return library.validator.IsOutdated(*bundle);
    });
}

void AssetLoader::Remove(const BundlePath& bundlePath) {
    const AssetPathResolver& resolver = TheLibrary().resolver;
    for (const CatalogEntry& bundle : resolver.Resolve(bundlePath))
        std::filesystem::remove(resolver.ResolveRuntimePath(*bundle));
}

void AssetLoader::ClearValidationCaches() {
    if (IsAssetBundleSystem()) TheLibrary().validator.Clear();
}

Task<DisposableCollection<DeployedBundle>> AssetLoader::ReserveAsync(BundlePath bundlePath,
                                                                     CancelToken cancellation) {
    co_await InProcessHome();
    if (!IsAssetBundleSystem()) co_return {};
    std::vector<std::string> names;
    for (const CatalogEntry& bundle : TheLibrary().resolver.Resolve(bundlePath))
        names.push_back(bundle->bundleName);
    try {
        co_return co_await TheLibrary().cache.LoadAllAsync(std::move(names), cancellation);
    } catch (const Cancelled&) {
    } catch (const std::exception& error) {
        Log::Warning("cannot reserve {}: {}", bundlePath.path, error.what());
    }
    co_return {};
}

IAssetLoader& AssetLoader::Loader() {
    return TheLibrary().loader;
}

}  // namespace Baskel
