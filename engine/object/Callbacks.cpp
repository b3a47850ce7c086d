/*
 * Runs the starts, updates and frame ends of components from lists of references that read as
 * empty once their component is destroyed. A scheduled component first gets its start, which also
 * enters it into the other two lists; it leaves those when it is destroyed or does not want the
 * call.
 */
#include "engine/object/Callbacks.h"

#include <algorithm>

namespace Engine {

void Callbacks::Sort(List& list, auto key) {
    std::erase(list, nullptr);
    const auto isBefore = [&](const auto& a, const auto& b) { return key(*a) < key(*b); };
    // What has just started is mostly the youngest, and so stands in its place already.
    if (!std::is_sorted(list.begin(), list.end(), isBefore)) std::sort(list.begin(), list.end(), isBefore);
}

void Callbacks::RunStarts() {
    if (_starting.empty()) return;
    // Starts may schedule further components. These land in the emptied list and form the next
    // round.
    while (!_starting.empty()) {
        List due = std::exchange(_starting, {});
        Sort(due,
             [](const Component& component) { return std::pair(component.StartOrder(), component._serial); });
        for (const Ref<Component>& component : due) {
            if (component) Start(*component);
        }
    }
    // Start order can differ from creation order: serials 7 and 3 started in that order are still
    // updated as 3, 7.
    for (List* list : {&_updating, &_ending}) {
        Sort(*list, [](const Component& component) { return component._serial; });
    }
}

void Callbacks::Start(Component& component) {
    // Switched off again before its turn: it is scheduled anew when it next runs.
    component._isStartScheduled = component._isRunning;
    if (!component._isRunning) return;
    _updating.emplace_back(component);
    _ending.emplace_back(component);
    component.Call(&Component::Start);
}

void Callbacks::Run(List& list, void (Component::*callback)(), bool Component::* isWanted) {
    for (const Ref<Component>& entry : list) {
        if (Component* component = entry.Get(); component && component->_isRunning) component->Call(callback);
    }
    // The base class's `Update` clears the wish when first called, so a class without its own
    // drops out here. A component that is merely switched off stays.
    std::erase_if(list, [&](const Ref<Component>& entry) { return !entry || !(entry.Get()->*isWanted); });
}

// Freeing can hand in more destroyed things, hence the loop.
void Callbacks::FreeDestroyed() {
    while (!_destroyed.empty()) std::exchange(_destroyed, {});
}

}  // namespace Engine
