#pragma once

#include "engine/content/AssetFormat.h"

namespace Engine {

/// A file that describes objects. It is parsed once; objects are built anew from its text each time.
class ObjectFile : public Asset {
public:
    explicit ObjectFile(const AssetFile& file) : _document(file.Yaml()), _store(file.store) {}

    const Node& Document() const { return _document; }

    /// The store in which the assets that the file names are looked for. Throws `InvalidOperationError` once
    /// it is released.
    AssetStore& Store() const {
        if (IsReleased()) throw InvalidOperationError(Name() + " was released with its bundle");
        return _store;
    }

private:
    Node _document;
    AssetStore& _store;
};

}  // namespace Engine
