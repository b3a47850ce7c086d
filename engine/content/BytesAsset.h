#pragma once

#include "engine/base/Bytes.h"
#include "engine/content/Asset.h"

namespace Engine {

/// A file as it is, as bytes or as text: what every file loads as whose ending has no `AssetFormat`.
class BytesAsset final : public Asset {
public:
    explicit BytesAsset(Bytes bytes) : _bytes(std::move(bytes)) {}

    /// The file's bytes; empty once the asset is released.
    ByteView Content() const { return _bytes; }
    std::string_view Text() const { return AsText(_bytes); }

private:
    void Released() override { _bytes = Bytes(); }

    Bytes _bytes;
};

}  // namespace Engine
