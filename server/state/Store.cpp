/*
 * Holds the world in memory as an immutable object behind a shared pointer, and mirrors it in one
 * JSON file. A change works on a copy, writes it and only then swaps the pointer, so readers keep
 * whichever world they took. The long texts go straight to files named by id, without either
 * mutex.
 */
#include "server/state/Store.h"

#include "engine/base/Files.h"
#include "server/Search.h"
#include "server/state/WorldText.h"

using namespace Engine;

namespace Server {
namespace {

constexpr const char* kWorldFile = "state.json";

}  // namespace

Store::Store(std::filesystem::path folder)
    : _folder(std::move(folder)), _lock(FolderLock::Take(_folder, "another service uses it")) {
    Files::RemoveUnfinished(_folder);
    const std::filesystem::path file = _folder / kWorldFile;
    if (!std::filesystem::exists(file)) return;
    Result<World> world = WorldText::Read(AsText(*Files::Read(file)));
    if (!world) throw Error(file.string() + " is damaged: " + world.Why().message);
    _world = std::make_shared<World>(*std::move(world));
}

void Store::Change(const std::function<void(World&)>& change) {
    const std::scoped_lock lock(_mutex);
    // Read without _worldMutex: after construction only this method replaces the pointer, and
    // _mutex keeps a second change out.
    World next = *_world;
    change(next);
    if (next == *_world) return;
    Files::Write(_folder / kWorldFile, AsBytes(WorldText::Write(next))).OrThrow();
    // This compares with the old world, so it must come before the swap. It follows the write, so
    // that a failed write costs no chart its text.
    RemoveChartsNotIn(next);
    const std::scoped_lock worldLock(_worldMutex);
    _world = std::make_shared<World>(std::move(next));
}

std::shared_ptr<const World> Store::Snapshot() const {
    const std::scoped_lock lock(_worldMutex);
    return _world;
}

void Store::Keep(Shelf shelf, const std::string& id, std::string_view text) {
    Files::Write(PathOf(shelf, id), AsBytes(text)).OrThrow();
}

std::optional<std::string> Store::Find(Shelf shelf, const std::string& id) const {
    const Result<Bytes> content = Files::Read(PathOf(shelf, id));
    return content ? std::optional(std::string(AsText(*content))) : std::nullopt;
}

std::filesystem::path Store::PathOf(Shelf shelf, const std::string& id) const {
    return _folder / (shelf == Shelf::Charts ? "charts" : "plays") / id;
}

void Store::RemoveChartsNotIn(const World& next) const {
    std::error_code ignored;
    for (const LabChart& chart : _world->lab) {
        if (!FindById(next.lab, chart.id)) std::filesystem::remove(PathOf(Shelf::Charts, chart.id), ignored);
    }
}

}  // namespace Server
