#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/Vector2.h"
#include "engine/object/Scenes.h"

namespace Zentile::Testing {

/// What a test can see of the running game. Paths begin with a root's name ("Canvas/Header/Name"), and one
/// that names nothing throws.
class Screen {
public:
    /// What the labels that are drawn read, back to front and without their tags. A label under a popup
    /// counts; one that is inactive, transparent or scrolled out of sight does not.
    static std::vector<std::string> Texts();
    /// Whether one of the `Texts` contains `text`.
    static bool Shows(std::string_view text);
    /// What the label at the path reads, or else the first active one below it.
    static std::string TextAt(std::string_view path);
    /// Whether anything is drawn of the object or of what lies below it.
    static bool IsShown(const Engine::Object& object);
    static bool IsShown(std::string_view path) { return IsShown(ObjectAt(path)); }

    /// The object at the path, whether it is active or not.
    static Engine::Object& ObjectAt(std::string_view path);
    /// The frontmost label that reads exactly `text` and that a finger can reach.
    static Engine::Object& Labelled(std::string_view text);

    /// The component on the object at the path.
    template <class T>
    static T& Find(std::string_view path) {
        T* found = ObjectAt(path).Peek<T>();
        if (!found) ThrowMissing(typeid(T), path);
        return *found;
    }
    /// The first T on an active object.
    template <class T>
    static T& Find() {
        T* found = Engine::Scenes::FindActive<T>().Get();
        if (!found) ThrowMissing(typeid(T), "any active object");
        return *found;
    }
    /// Every T on an active object, in tree order.
    template <class T>
    static std::vector<Engine::Ref<T>> FindAll() {
        std::vector<Engine::Ref<T>> all;
        for (const Engine::Scene* scene : Engine::Scenes::All()) {
            for (const Engine::Object* root : scene->Roots()) {
                if (root->IsActive()) std::ranges::copy(root->GetAllInTree<T>(), std::back_inserter(all));
            }
        }
        return all;
    }

protected:
    /// Where a finger meets the object. Throws, and says why, when it would meet something else.
    static Engine::Vector2 Reach(const Engine::Object& object);
    /// A sentence for a failure's message, on what is to be read on the screen.
    static std::string Description();

private:
    [[noreturn]] static void ThrowMissing(const std::type_info& type, std::string_view place);
};

}  // namespace Zentile::Testing
