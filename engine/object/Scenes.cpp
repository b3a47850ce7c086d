/*
 * Keeps the resident scene and a stack of loaded ones in one service state. Add pushes onto the
 * stack and Top reads its last entry. Look-ups by name or path go from the top down and reach the
 * resident scene last.
 */
#include "engine/object/Scenes.h"

#include <algorithm>

#include "engine/lifetime/Services.h"

namespace Engine {
namespace {

struct LoadedScenes {
    // Declared first, so it is destroyed last, after the other scenes.
    Scene resident{"Resident", Home::OfProcess()};
    std::vector<std::unique_ptr<Scene>> others;
};

std::vector<std::unique_ptr<Scene>>& Others() {
    return Services::State<LoadedScenes>().others;
}

std::vector<Scene*> TopDown() {
    std::vector<Scene*> scenes = Scenes::All();
    std::ranges::reverse(scenes);
    return scenes;
}

}  // namespace

Scene& Scenes::Resident() {
    return Services::State<LoadedScenes>().resident;
}

Scene& Scenes::Top() {
    return Others().empty() ? Resident() : *Others().back();
}

Scene* Scenes::Find(std::string_view name) {
    for (Scene* scene : TopDown()) {
        if (scene->Name() == name) return scene;
    }
    return nullptr;
}

std::vector<Scene*> Scenes::All() {
    std::vector<Scene*> scenes{&Resident()};
    for (const auto& scene : Others()) scenes.push_back(scene.get());
    return scenes;
}

Ref<Object> Scenes::FindObject(std::string_view path) {
    const std::string_view rootName = path.substr(0, path.find('/'));
    for (const Scene* scene : TopDown()) {
        for (Object* root : scene->Roots()) {
            if (root->Name() != rootName) continue;
            // The rest keeps its slash: "top/hidden" splits into "top" and "/hidden". If it leads
            // nowhere, the next root of that name is tried.
            if (const Ref<Object> found = root->Find(path.substr(rootName.size()))) return found;
        }
    }
    return Ref<Object>(Absence{fmt::format("the object '{}'", path)});
}

Scene& Scenes::Add(std::unique_ptr<Scene> scene) {
    return *Others().emplace_back(std::move(scene));
}

void Scenes::End(Scene& scene) {
    // Ends while still listed, so callbacks of its objects can still find their scene; only then
    // is it freed.
    scene.End();
    std::erase_if(Others(), [&](const auto& loaded) { return loaded.get() == &scene; });
}

void Scenes::EndAllButResident() {
    while (!Others().empty()) End(Top());
}

}  // namespace Engine
