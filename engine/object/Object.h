#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/lifetime/Home.h"
#include "engine/object/Component.h"

namespace Engine {

class Scene;

/// A named node of a scene's tree that carries components. It lives until it or an ancestor is destroyed or
/// its scene ends; keep it in a `Ref`. A destroyed object is empty: setters do nothing and look-ups find
/// nothing.
class Object final : public Lifetime {
public:
    /// A new root of the top scene.
    static Object& Create(std::string name);
    /// A new object in no scene. Nothing on it wakes until it gets a parent or a scene adopts it.
    static Object& Draft(std::string name);
    Object& CreateChild(std::string name);

    /// Destroys the object and its descendants at once. This is safe inside its own callbacks and events.
    void Destroy();
    void DestroyChildren();

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    /// The names from its root down, joined by slashes.
    std::string Path() const;

    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }

    /// An inactive object gets no updates, motion, drawing or pointer events; its subscriptions, tasks and
    /// tweens go on.
    bool IsActive() const { return _isActive; }
    bool IsActiveInHierarchy() const { return _isActiveInHierarchy; }
    void SetActive(bool active);

    /// The game time at which the object, or something that it stands on, last came into the player's sight:
    /// when it became active, when its `Canvas` was enabled or its `Group` became interactable, or when its
    /// owner said so.
    double AppearedAt() const;
    /// Says that the object has come into sight just now, or shows something new.
    void MarkAppeared();
    /// Says that the object, with all that it holds, has had its place since that game time, though it was
    /// made only now: a row that the player scrolls into view.
    void BackdateAppearance(double gameTime);

    /// The object above this one; null for a root.
    Object* Parent() const { return _parent; }
    /// The children in drawing order. Loop over a copy if the loop may add, move or destroy children.
    const std::vector<Object*>& Children() const { return _children; }
    /// Makes it the last child of `parent`. Under a destroyed parent it is destroyed too.
    void SetParent(Object& parent);
    int SiblingIndex() const;
    /// Moves the object among its siblings. The index is clamped to the places there are.
    void SetSiblingIndex(int index);
    /// The descendant, active or not, at a path of names such as "Header/Title"; "." and ".." as in file
    /// paths.
    Ref<Object> Find(std::string_view path);

    /// The scene that the object is in; null for a draft and for a destroyed object.
    Scene* GetScene() const;
    /// Makes it a root that survives every scene change.
    void MakeResident();
    /// False in a scene that another is loaded over: pointer and back-key events do not reach it there.
    bool IsOnTop() const;
    std::shared_ptr<Home> TaskHome() override { return _home ? _home : Home::Current(); }

    /// Makes a component. On an active object it has woken and is enabled when this returns.
    template <std::derived_from<Component> T, class... Args>
    T& Add(Args&&... args) {
        const Home::Scope scope(TaskHome());
        return static_cast<T&>(Attach(std::make_unique<T>(std::forward<Args>(args)...)));
    }
    Component& Attach(std::unique_ptr<Component> component);

    template <std::derived_from<Component> T>
    T& GetOrAdd() {
        T* present = Peek<T>();
        return present ? *present : Add<T>();
    }

    /// The components in the order in which they were added.
    const std::vector<Component*>& Components() const { return _components; }

    /// Its first component that is a T (a class or an interface).
    template <class T>
    Ref<T> Get() const {
        return Peek<T>();
    }

    /// As `Get`, for code that runs every frame and keeps nothing; null when there is none.
    template <class T>
    T* Peek() const {
        for (Component* component : _components) {
            if (T* found = dynamic_cast<T*>(component)) return found;
        }
        return nullptr;
    }

    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> found;
        Collect(found);
        return found;
    }

    /// Every T on the object itself and on its active descendants, in tree order.
    template <class T>
    std::vector<Ref<T>> GetAllInTree() const {
        std::vector<Ref<T>> found;
        CollectInTree(found);
        return found;
    }

    template <class T>
    Ref<T> GetInTree() const {
        if (T* own = Peek<T>()) return own;
        for (const Object* child : _children) {
            if (const Ref<T> found = child->_isActive ? child->GetInTree<T>() : nullptr) return found;
        }
        return nullptr;
    }

    /// Every T on the object's direct children, inactive ones too.
    template <class T>
    std::vector<Ref<T>> GetAllInChildren() const {
        std::vector<Ref<T>> found;
        for (const Object* child : _children) child->Collect(found);
        return found;
    }

    /// The T on the object itself, or else on the nearest ancestor that has one.
    template <class T>
    Ref<T> GetUpwards() const {
        if (T* own = Peek<T>()) return own;
        return _parent ? _parent->GetUpwards<T>() : nullptr;
    }

    /// Every T on the object's ancestors, nearest first, without its own.
    template <class T>
    std::vector<Ref<T>> GetAllInAncestors() const {
        std::vector<Ref<T>> found;
        for (const Object* above = _parent; above; above = above->_parent) above->Collect(found);
        return found;
    }

    /// Calls a method by name on each of its components. False when none knew it.
    bool Send(std::string_view method, std::string_view argument = {});

private:
    friend class Component;
    friend class Scene;

    explicit Object(std::string name) : _name(std::move(name)) {}

    template <class T>
    void Collect(std::vector<Ref<T>>& found) const {
        for (Component* component : _components) {
            if (T* match = dynamic_cast<T*>(component)) found.emplace_back(match);
        }
    }

    template <class T>
    void CollectInTree(std::vector<Ref<T>>& found) const {
        Collect(found);
        for (const Object* child : _children) {
            if (child->_isActive) child->CollectInTree(found);
        }
    }

    /// Destroys the trees of several siblings as one: all callbacks first, then all read as destroyed, then
    /// all let go. A home that ends with them reads as ended from the same moment.
    static void DestroyTogether(std::vector<Object*> siblings, Home* endingHome = nullptr);
    /// Takes ended trees, listed from the top down, out of their place and apart.
    static void Unlink(std::span<Object* const> objects);
    /// Brings the trees' flags up to date, then makes the callbacks that follow, in tree order.
    static void Refresh(std::span<Object* const> tops);

    std::vector<Object*>* Siblings() const;
    void MoveTo(Object* parent, Scene* scene);
    void Inherit(std::vector<Component*>& affected);
    void ListTree(std::vector<Object*>& tree);
    void TellHierarchyChanged();
    void Remove(Component& component);

    std::string _name;
    int _layer = 0;
    bool _isActive = true;
    bool _isActiveInHierarchy = false;
    bool _isLeaving = false;
    double _appearedAt = 0;
    Object* _parent = nullptr;
    Scene* _scene = nullptr;
    std::shared_ptr<Home> _home;
    std::vector<Object*> _children;
    std::vector<Component*> _components;
    /// Keeps the object itself and its components alive, until each is destroyed.
    std::vector<std::shared_ptr<const Lifetime>> _owned;
    Counted<&Census::objects> _counted;
};

}  // namespace Engine
