#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>

#include "engine/base/FolderLock.h"
#include "server/state/World.h"

namespace Server {

/// The state on the disk: the `World` in "state.json", which is replaced in one step, and beside it the long
/// texts, each written once before the world names it. Whatever cannot be read or written throws
/// `Engine::Error`.
class Store {
public:
    /// What a long text is of; it goes by that thing's id.
    enum class Shelf { Charts, Plays };

    /// An empty folder is an empty world. A damaged file is left as it is, for its owner to look at. A
    /// folder that another store has is refused: each would write over the other's changes.
    explicit Store(std::filesystem::path folder);

    /// Runs `change` on a copy of the world, which becomes the world once it is on the disk: when either
    /// throws, nothing has happened. Changes take turns; one that alters nothing writes nothing.
    void Change(const std::function<void(World&)>& change);

    /// The world as of the last change. It never waits for one that is under way.
    std::shared_ptr<const World> Snapshot() const;

    void Keep(Shelf shelf, const std::string& id, std::string_view text);
    std::optional<std::string> Find(Shelf shelf, const std::string& id) const;

private:
    std::filesystem::path PathOf(Shelf shelf, const std::string& id) const;
    void RemoveChartsNotIn(const World& next) const;

    std::filesystem::path _folder;
    Engine::FolderLock _lock;
    std::mutex _mutex;
    /// Guards only the pointer; what it points to never changes.
    mutable std::mutex _worldMutex;
    std::shared_ptr<const World> _world = std::make_shared<World>();
};

}  // namespace Server
