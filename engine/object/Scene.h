#pragma once

#include <string>
#include <vector>

#include "engine/object/Object.h"

namespace Engine {

/// A forest of objects that end together, and the home of their tasks.
class Scene {
public:
    explicit Scene(std::string name, std::shared_ptr<Home> home = std::make_shared<Home>())
        : _name(std::move(name)), _home(std::move(home)) {}
    Scene(const Scene&) = delete;
    ~Scene() { End(); }

    const std::string& Name() const { return _name; }
    const std::vector<Object*>& Roots() const { return _roots; }
    const std::shared_ptr<Home>& TaskHome() const { return _home; }

    /// Makes the objects its last roots. Drafts wake now, in the order given.
    void Adopt(std::vector<Object*> objects);

    /// Destroys its objects, then drops the waits of its tasks.
    void End();

private:
    friend class Object;

    void DestroyRoots();

    std::string _name;
    std::shared_ptr<Home> _home;
    std::vector<Object*> _roots;
};

}  // namespace Engine
