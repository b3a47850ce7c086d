#pragma once

#include <span>
#include <string>
#include <vector>

#include "assets/download/AssetDownloadWork.h"
#include "assets/loading/DeployedBundle.h"
#include "assets/loading/DisposableCollection.h"
#include "assets/loading/IAssetLoader.h"
#include "core/download/BundlePath.h"

namespace Baskel {

/// The front door to all downloadable content: the catalogue, downloads, and loaded bundles and assets. Its
/// operations run to their end whatever becomes of the scene that called them, and report failures as values.
/// A bundle whose file fails to load counts as stale from then on. Main thread only.
///
/// Until `Initialize` the bundle system is off: everything exists, works are empty and nothing is reserved.
class AssetLoader {
public:
    /// Reads the stored catalogue and tokens, so that what is on the device can be used without the server.
    /// Called at start-up, after the first scene has loaded.
    static void Initialize();
    static bool IsAssetBundleSystem();

    /// Fetches the catalogue from the content server at `serverPath` and hashes the files on the device that
    /// have no token. Without a sound new catalogue it gives false, and the former one stays, on the device
    /// too.
    static Engine::Task<bool> ReloadAsync(std::string serverPath, Engine::ProgressSink progress = {});
    /// The content server's address as the last `ReloadAsync` was given it, even if that failed. Downloads
    /// come from there.
    static std::string AssetServerPath();

    /// The names of the catalogue's bundles whose file is on the device: all, or all but some.
    static std::vector<BundlePath> DownloadAssets() { return GetDownloadAssets({}); }
    static std::vector<BundlePath> GetDownloadAssets(std::span<const BundlePath> excludes);

    /// A work for those of the named bundles that are missing or outdated. Dependencies are not added.
    static Engine::Task<std::shared_ptr<IDownloadWork>> PublishRenewalDownload(
        std::vector<BundlePath> bundlePaths, AssetDownloadWork::PostStep predicate = {});
    /// A work for all the named bundles, current or not.
    static std::shared_ptr<IDownloadWork> PublishForcedDownload(std::vector<BundlePath> bundlePaths,
                                                                AssetDownloadWork::PostStep predicate = {});

    /// Whether the files of all the named bundles are on the device. A label or asset path that names none
    /// exists; an unknown bundle name does not.
    static bool Exists(const BundlePath& bundlePath);
    /// Whether the path names bundles, and the token of each is the catalogue's.
    static bool ExistsCorrectly(const BundlePath& bundlePath);
    /// Whether the path names a bundle that is known to have changed since it was downloaded.
    static bool IsOutdated(const BundlePath& bundlePath);

    /// Deletes the named bundles' files, and throws when it cannot. Their tokens stay, so until a
    /// load misses one of them only a forced download fetches it again.
    static void Remove(const BundlePath& bundlePath);
    /// Forgets all tokens; the next `ReloadAsync` hashes every file anew.
    static void ClearValidationCaches();

    /// Loads the named bundles, which stay loaded while the collection lives. Empty after any failure.
    static Engine::Task<DisposableCollection<DeployedBundle>> ReserveAsync(
        BundlePath bundlePath, Engine::CancelToken cancellation = {});

    /// Loads an asset with its bundle. The handle is empty after any failure.
    template <std::derived_from<Engine::Asset> T>
    static Engine::Task<ILoadedAsset<T>> LoadAssetAsync(std::string path) {
        return Loader().LoadAsync<T>(std::move(path));
    }

private:
    static IAssetLoader& Loader();
};

}  // namespace Baskel
