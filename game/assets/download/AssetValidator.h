#pragma once

#include <optional>

#include "assets/catalog/AssetPathResolver.h"
#include "core/util/OrderedMap.h"
#include "engine/task/Semaphore.h"

namespace Baskel {

/// Knows without reading it whether a bundle's file is the one that the catalogue lists: it keeps each file's
/// token, in memory and in the validation file.
class AssetValidator {
public:
    /// A validation file that is missing or damaged gives no tokens.
    explicit AssetValidator(std::filesystem::path cachedPath);

    /// Hashes a file on a worker and gives its token; none when the file cannot be read.
    static Engine::Task<std::optional<std::string>> ComputeToken(std::filesystem::path file);

    /// True when the bundle must be downloaded: it has no token, or another than the catalogue's.
    bool Check(const AssetBundleSpecification& bundle) const;
    /// True when the bundle's token is known, and another than the catalogue's.
    bool IsOutdated(const AssetBundleSpecification& bundle) const;

    /// Sets the bundle's token and saves. When saving fails the token is still known.
    bool Regist(const AssetBundleSpecification& bundle, std::string token);
    bool Save() const;
    /// Forgets the bundle's token and saves, so that the bundle counts as stale.
    void Forget(const AssetBundleSpecification& bundle);
    /// Forgets all tokens and deletes the file.
    void Clear();

    /// Gives a token to each of the catalogue's files that lies on the device without one, then saves. A file
    /// that cannot be read ends its lane; the bundles left without a token are downloaded again.
    Engine::Task<bool> Reload(const AssetPathResolver& resolver, int concurency);

private:
    Engine::Task<bool> AddToken(CatalogEntry bundle, std::filesystem::path file);

    std::filesystem::path _cachedPath;
    Zentile::OrderedMap<std::string, std::string> _cachedTokens;
    /// Bounds how many large files are in memory at once.
    Engine::Semaphore _largeFiles{4};
};

}  // namespace Baskel
