#pragma once

#include <functional>
#include <memory>

#include "engine/base/Bytes.h"
#include "engine/content/Asset.h"
#include "engine/data/Node.h"

namespace Engine {

class AssetStore;

/// A file on its way to becoming an asset.
struct AssetFile {
    std::string name;
    Bytes bytes;
    AssetStore& store;

    /// The file parsed as YAML, with the constants of the theme.
    Node Yaml() const;
    /// Throws `ContentError` naming the file.
    [[noreturn]] void Fail(std::string_view problem) const;
};

/// Says how the files with one ending are decoded. Define it as a constant in the asset's source file:
///
///     const AssetFormat format{".png", [](AssetFile& file) { return Sprite::Decode(file); }};
///     const AssetFormat format{".timeline", AssetFormat::FromFields<Timeline>};
class AssetFormat {
public:
    /// Makes the asset of a file. It throws `ContentError` for a broken one.
    using Decoder = std::function<std::shared_ptr<Asset>(AssetFile&)>;

    AssetFormat(std::string_view ending, Decoder decoder);

    /// The decoder for a YAML file that holds just the fields of a T.
    template <class T>
    static std::shared_ptr<Asset> FromFields(AssetFile& file) {
        return ReadFields(std::make_shared<T>(), file);
    }

    static std::shared_ptr<Asset> Decode(AssetFile file);

private:
    static std::shared_ptr<Asset> ReadFields(std::shared_ptr<Asset> asset, const AssetFile& file);
};

}  // namespace Engine
