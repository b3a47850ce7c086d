#pragma once

#include <string>

#include "engine/lifetime/Census.h"

namespace Engine {

class Fields;

/// Something decoded from a file of an `AssetStore`, shared through `std::shared_ptr`. When its store unloads
/// it is released: it frees what is large, and stays safe for those who still point to it.
class Asset {
public:
    Asset() = default;
    Asset(const Asset&) = delete;
    virtual ~Asset() = default;

    /// The asset's path in its store, in lower case; empty for one made in code.
    const std::string& Name() const { return _name; }
    bool IsReleased() const { return _isReleased; }

    /// Names the fields that its file sets.
    virtual void Describe(Fields&) {}

protected:
    /// Called once, after the asset's file has been read.
    virtual void Loaded() {}
    /// Called once, when the asset's store unloads.
    virtual void Released() {}

private:
    friend class AssetStore;

    std::string _name;
    bool _isReleased = false;
    Counted<&Census::assets> _counted;
};

}  // namespace Engine
