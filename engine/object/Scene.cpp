#include "engine/object/Scene.h"

namespace Engine {

void Scene::Adopt(std::vector<Object*> objects) {
    std::erase_if(objects, [](const Object* object) { return object->_isLeaving; });
    for (Object* object : objects) object->MoveTo(nullptr, this);
    Object::Refresh(objects);
    for (Object* object : objects) object->TellHierarchyChanged();
}

void Scene::End() {
    DestroyRoots();
    _home->End();
    DestroyRoots();
}

void Scene::DestroyRoots() {
    // Destroy callbacks and the guards of dropped tasks may leave new objects behind.
    while (!_roots.empty()) Object::DestroyTogether(_roots, _home.get());
}

}  // namespace Engine
