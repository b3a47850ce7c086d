#pragma once

#include "engine/object/Scene.h"

namespace Engine {

/// The loaded scenes. `SceneLoader` loads and unloads them at their place in the frame.
class Scenes {
public:
    /// The scene of the objects that survive scene changes. Its home is the process.
    static Scene& Resident();
    /// The scene loaded last; the resident one while none is loaded.
    static Scene& Top();
    /// The loaded scene of that name; null when there is none.
    static Scene* Find(std::string_view name);
    /// The resident scene, then the others from the bottom up.
    static std::vector<Scene*> All();

    /// Any component that is a T on an active object of any scene.
    template <class T>
    static Ref<T> FindActive() {
        for (const Scene* scene : All()) {
            for (const Object* root : scene->Roots()) {
                if (const Ref<T> found = root->IsActive() ? root->GetInTree<T>() : nullptr) return found;
            }
        }
        return nullptr;
    }

    /// The object at a path that begins with a root's name, in the topmost scene that has one.
    static Ref<Object> FindObject(std::string_view path);

    /// These act at once, so never call them from a callback of a scene that they end.
    static Scene& Add(std::unique_ptr<Scene> scene);
    static void End(Scene& scene);
    static void EndAllButResident();
};

}  // namespace Engine
