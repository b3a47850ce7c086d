#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Bytes.h"
#include "engine/content/Asset.h"
#include "engine/lifetime/Subscription.h"

namespace Engine {

/// A set of files that are decoded into assets when first asked for and kept until it unloads: the resource
/// folder or a bundle. Paths are compared in lower case. Main thread only.
class AssetStore {
public:
    AssetStore() = default;
    AssetStore(const AssetStore&) = delete;
    virtual ~AssetStore();

    /// The paths of its files, in lower case.
    virtual std::vector<std::string> Names() const = 0;

    /// The file with this lower-case path, not decoded; none when there is none.
    virtual std::optional<Bytes> Read(const std::string& name) const = 0;

    /// The asset at `path`; null when the store has no such file, or the asset is no T. Throws `ContentError`
    /// for a broken file.
    template <class T>
    std::shared_ptr<T> Load(std::string_view path) {
        return std::dynamic_pointer_cast<T>(LoadAny(path));
    }
    std::shared_ptr<Asset> LoadAny(std::string_view path);

    /// An asset that one of its files refers to: its own, else a mounted store's, else a resource. Null when
    /// none.
    std::shared_ptr<Asset> Resolve(std::string_view path);

    /// Lets the files of other stores refer to its assets and makes its scenes loadable, until it unloads.
    void Mount();
    /// The mounted stores, the youngest first, then the resource folder.
    static std::vector<AssetStore*> SearchOrder();

    /// Releases every asset that was loaded from it. It has no files afterwards.
    void Unload();

private:
    /// The assets by path. An entry is null while its asset is being decoded.
    std::map<std::string, std::shared_ptr<Asset>> _loaded;
    bool _isUnloaded = false;
    Subscription _mount;
};

}  // namespace Engine
