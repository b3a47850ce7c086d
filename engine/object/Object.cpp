/*
 * Keeps the tree of objects and takes its changes to the components. A change of parent or
 * activity first brings the flags of the whole subtree up to date and only then makes callbacks,
 * so these see a finished tree. Each object owns itself and its components through one list, and
 * the parent, child and component pointers own nothing. Destruction empties that list in fixed
 * steps: farewells, marking as ended, unlinking, letting go; the memory itself lasts until the
 * frame's destroyed things are freed.
 */
#include "engine/object/Object.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Strings.h"
#include "engine/lifetime/Services.h"
#include "engine/object/Callbacks.h"
#include "engine/object/Scenes.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

struct Serials {
    std::uint64_t next = 0;
};

}  // namespace

Object& Object::Create(std::string name) {
    Object& object = Draft(std::move(name));
    Scenes::Top().Adopt({&object});
    return object;
}

Object& Object::Draft(std::string name) {
    const std::shared_ptr<Object> object(new Object(std::move(name)));
    // The object holds itself alive, so the reference returned stays good when the local pointer
    // goes. `DestroyTogether` breaks this circle.
    object->_owned.push_back(object);
    return *object;
}

Object& Object::CreateChild(std::string name) {
    Object& child = Draft(std::move(name));
    child.SetParent(*this);
    return child;
}

void Object::Destroy() {
    DestroyTogether({this});
}

void Object::DestroyChildren() {
    DestroyTogether(_children);
}

std::string Object::Path() const {
    return _parent ? _parent->Path() + '/' + _name : _name;
}

void Object::SetActive(bool active) {
    if (HasEnded() || active == std::exchange(_isActive, active)) return;
    Refresh(std::array{this});
    if (_parent) _parent->TellHierarchyChanged();
}

double Object::AppearedAt() const {
    // The latest time on the way up counts: an object of time 5 below a parent of time 9 appeared
    // at 9.
    return _parent ? std::max(_appearedAt, _parent->AppearedAt()) : _appearedAt;
}

void Object::MarkAppeared() {
    _appearedAt = Time::Game();
}

void Object::BackdateAppearance(double gameTime) {
    std::vector<Object*> tree;
    ListTree(tree);
    for (Object* object : tree) object->_appearedAt = gameTime;
}

void Object::SetParent(Object& parent) {
    if (_isLeaving) return;
    if (parent._isLeaving) return Destroy();
    // Starts at the new parent itself, so an object cannot become its own parent either.
    for (const Object* above = &parent; above; above = above->_parent) {
        if (above == this) throw ArgumentError("'" + Path() + "' cannot become its own descendant");
    }
    MoveTo(&parent, parent._scene);
    Refresh(std::array{this});
    TellHierarchyChanged();
    parent.TellHierarchyChanged();
}

int Object::SiblingIndex() const {
    const std::vector<Object*>* siblings = Siblings();
    return siblings ? static_cast<int>(std::ranges::find(*siblings, this) - siblings->begin()) : 0;
}

void Object::SetSiblingIndex(int index) {
    std::vector<Object*>* siblings = Siblings();
    if (!siblings) return;
    // Taken out first, so the index counts places among the others: in A, B, C, moving A to 1
    // gives B, A, C, and an index of 9 is clamped to 2, the end.
    std::erase(*siblings, this);
    siblings->insert(siblings->begin() + std::clamp<std::ptrdiff_t>(index, 0, std::ssize(*siblings)), this);
    TellHierarchyChanged();
    if (_parent) _parent->TellHierarchyChanged();
}

Ref<Object> Object::Find(std::string_view path) {
    Object* at = this;
    for (const std::string_view step : Split(path, '/')) {
        if (step == "..") {
            at = at->_parent;
        } else if (step != "." && !step.empty()) {
            // Among children of the same name the first one is found. Empty steps are skipped, so
            // "A//B" equals "A/B", and ".." above a root ends the search.
            const auto child = std::ranges::find(at->_children, step, &Object::_name);
            at = child == at->_children.end() ? nullptr : *child;
        }
        if (!at) break;
    }
    if (at || _isLeaving) return at;
    return Ref<Object>(Absence{fmt::format("the object '{}' below '{}'", path, Path())});
}

Scene* Object::GetScene() const {
    return _scene;
}

void Object::MakeResident() {
    Scenes::Resident().Adopt({this});
}

bool Object::IsOnTop() const {
    return _scene == &Scenes::Top() || _scene == &Scenes::Resident();
}

Component& Object::Attach(std::unique_ptr<Component> component) {
    Component& added = *component;
    // The component shares ownership of its object, which keeps the object's memory for as long as
    // the component's.
    added._object = std::static_pointer_cast<Object>(shared_from_this());
    added.AddNeeded(*this);
    // Taken after the needed components were added, so those have lower serials and are updated
    // first.
    added._serial = Services::State<Serials>().next++;
    _owned.push_back(std::shared_ptr<Component>(std::move(component)));
    _components.push_back(&added);
    if (_isLeaving) {
        // It never woke, so no callback is made. `Remove` keeps its memory for the frame, which
        // covers the reference returned.
        added.Destroy();
    } else {
        added.FollowFlags();
    }
    return added;
}

bool Object::Send(std::string_view method, std::string_view argument) {
    const Home::Scope scope(TaskHome());
    bool isKnown = false;
    // Loops over a copy, since a received call may add or destroy components. Each component gets
    // the call, even after one has known it.
    for (Component* component : std::vector(_components)) {
        if (!component->HasEnded() && component->Receive(method, argument)) isKnown = true;
    }
    return isKnown;
}

void Object::DestroyTogether(std::vector<Object*> siblings, Home* endingHome) {
    std::vector<Object*> objects;
    for (Object* top : siblings) top->ListTree(objects);
    // Drops what is already leaving, so an object destroyed again from within a farewell is
    // handled once, by the outer call.
    std::erase_if(objects, [](Object* object) { return std::exchange(object->_isLeaving, true); });

    std::vector<Component*> components;
    for (Object* object : objects) std::ranges::copy(object->_components, std::back_inserter(components));
    // At this point the whole group is still linked and unended, so each farewell can use the
    // others.
    for (Component* component : components) component->SayFarewell();

    for (Component* component : components) component->MarkEnded();
    // Must come before `Unlink`, which picks the siblings to take out by whether they have ended.
    for (Object* object : objects) object->MarkEnded();
    if (endingHome) endingHome->MarkEnded();
    Unlink(objects);
    for (Component* component : components) component->GetObject().Remove(*component);
    for (Object* object : objects) {
        object->End();
        // Empties the list before its entries are passed on, which ends the object's hold on
        // itself.
        for (auto& owned : std::exchange(object->_owned, {}))
            Services::State<Callbacks>().KeepForTheFrame(owned);
    }
}

void Object::Unlink(std::span<Object* const> objects) {
    if (objects.empty()) return;
    // Read before the links are cut. The list begins with one of the tops, and these are siblings,
    // so its parent and sibling list serve for all of them.
    Object* parent = objects.front()->_parent;
    // All at once: one by one, a long list of siblings would cost its square.
    if (auto* siblings = objects.front()->Siblings())
        std::erase_if(*siblings, std::mem_fn(&Object::HasEnded));
    const auto cutOff = [](Object* object) {
        object->_parent = nullptr;
        object->_scene = nullptr;
    };
    for (Object* object : objects) {
        object->_isActive = object->_isActiveInHierarchy = false;
        cutOff(object);
        // A child whose own destruction led to this one is not in the list.
        std::ranges::for_each(std::exchange(object->_children, {}), cutOff);
    }
    if (parent) parent->TellHierarchyChanged();
}

// Callbacks wait until every flag is set, as they may change the tree that `Inherit` walks.
void Object::Refresh(std::span<Object* const> tops) {
    std::vector<Component*> affected;
    for (Object* top : tops) top->Inherit(affected);
    for (Component* component : affected) component->FollowFlags();
}

// The siblings of a root are the roots of its scene; a draft has no list, hence null.
std::vector<Object*>* Object::Siblings() const {
    if (_parent) return &_parent->_children;
    return _scene ? &_scene->_roots : nullptr;
}

void Object::MoveTo(Object* parent, Scene* scene) {
    // Looks up the old list; the same call after the parent and scene have changed finds the new
    // one.
    if (auto* siblings = Siblings()) std::erase(*siblings, this);
    Object* former = std::exchange(_parent, parent);
    _scene = scene;
    if (auto* siblings = Siblings()) siblings->push_back(this);
    if (former) former->TellHierarchyChanged();
}

void Object::Inherit(std::vector<Component*>& affected) {
    if (_parent) _scene = _parent->_scene;
    if (_scene) _home = _scene->TaskHome();
    // A root is active only within a scene, so a draft stays inactive whatever its own flag says.
    // An object below an inactive parent is inactive too.
    const bool active = _isActive && (_parent ? _parent->_isActiveInHierarchy : _scene != nullptr);
    if (active != std::exchange(_isActiveInHierarchy, active)) {
        // Only objects whose state has changed hand over their components, parents before
        // children.
        std::ranges::copy(_components, std::back_inserter(affected));
        if (active) MarkAppeared();
    }
    for (Object* child : _children) child->Inherit(affected);
}

void Object::ListTree(std::vector<Object*>& tree) {
    tree.push_back(this);
    for (Object* child : _children) child->ListTree(tree);
}

void Object::TellHierarchyChanged() {
    // Goes by index and reads the size anew each time, since a callback may add or remove
    // components. It stops once the object itself is leaving.
    for (std::size_t i = 0; i < _components.size() && !_isLeaving; ++i) {
        Component& component = *_components[i];
        if (component._hasWoken && !component._isLeaving) component.Call(&Component::HierarchyChanged);
    }
}

void Object::Remove(Component& component) {
    // Pinned before the owner's entry is erased, so that the component still exists for `End`.
    const std::shared_ptr<const Lifetime> memory = component.Pin();
    Services::State<Callbacks>().KeepForTheFrame(memory);
    std::erase(_components, &component);
    std::erase(_owned, memory);
    component.End();
}

}  // namespace Engine
