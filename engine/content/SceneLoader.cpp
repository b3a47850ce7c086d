/*
 * Turns a scene name into live objects, at once through LoadNow or at the next turn through Load.
 * Load and Unload first switch to the process home and then wait on one shared Subject, which
 * RunPending emits. BuildRoots finds the file and builds its objects under the new scene's task
 * home.
 */
#include "engine/content/SceneLoader.h"

#include "engine/content/AssetStore.h"
#include "engine/content/ObjectBuilder.h"
#include "engine/content/ObjectFile.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Scenes.h"
#include "engine/stream/Subject.h"

namespace Engine {
namespace {

const AssetFormat format{".scene", [](AssetFile& file) { return std::make_shared<ObjectFile>(file); }};

struct Turns : Subject<> {};

Task<> NextTurn() {
    return Services::State<Turns>().AsStream().First();
}

std::shared_ptr<ObjectFile> FindFile(const std::string& sceneName) {
    // For "Shop" this is "/shop.scene", which fits "/shop/shop.scene" but not "/workshop.scene".
    // The slash put before each name lets a file at the top level match too.
    const std::string ending = '/' + ToLower(sceneName) + ".scene";
    for (AssetStore* store : AssetStore::SearchOrder()) {
        for (const std::string& name : store->Names()) {
            if (('/' + name).ends_with(ending)) return store->Load<ObjectFile>(name);
        }
    }
    throw FileLoadError("the scene '" + sceneName + "' is in no loaded bundle");
}

std::vector<Object*> BuildRoots(const Scene& scene) {
    const std::shared_ptr<ObjectFile> file = FindFile(scene.Name());
    const Home::Scope scope(scene.TaskHome());
    return ObjectBuilder::BuildScene(file->Document(), file->Store());
}

}  // namespace

Task<> SceneLoader::Load(std::string name, LoadMode mode) {
    co_await InProcessHome();
    co_await NextTurn();
    LoadNow(std::move(name), mode);
}

Task<> SceneLoader::Unload(std::string name) {
    co_await InProcessHome();
    co_await NextTurn();
    if (Scene* scene = Scenes::Find(name); scene && scene != &Scenes::Resident()) Scenes::End(*scene);
}

Scene& SceneLoader::LoadNow(std::string name, LoadMode mode) {
    auto built = std::make_unique<Scene>(std::move(name));
    // Building comes before any scene is ended, so an exception from here leaves the loaded scenes
    // untouched.
    const std::vector<Object*> roots = BuildRoots(*built);
    if (mode == LoadMode::Single) Scenes::EndAllButResident();
    Scene& scene = Scenes::Add(std::move(built));
    scene.Adopt(roots);
    return scene;
}

void SceneLoader::RunPending() {
    Services::State<Turns>().Emit();
}

}  // namespace Engine
