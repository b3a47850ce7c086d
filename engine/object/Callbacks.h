#pragma once

#include <vector>

#include "engine/object/Component.h"

namespace Engine {

/// The frame's side of components: who is due to start, who is updated, and whose memory goes at the frame's
/// end.
class Callbacks {
public:
    void ScheduleStart(Component& component) { _starting.emplace_back(component); }
    /// Keeps the memory of something destroyed until the frame is over, so that it may destroy itself.
    void KeepForTheFrame(std::shared_ptr<const Lifetime> destroyed) {
        _destroyed.push_back(std::move(destroyed));
    }

    /// Starts the components that are due, and also those that their starts create.
    void RunStarts();
    void RunUpdates() { Run(_updating, &Component::Update, &Component::_wantsUpdate); }
    void RunEndsOfFrame() { Run(_ending, &Component::EndOfFrame, &Component::_wantsEndOfFrame); }
    void FreeDestroyed();

private:
    using List = std::vector<Ref<Component>>;

    void Start(Component& component);
    static void Run(List& list, void (Component::*callback)(), bool Component::* isWanted);
    static void Sort(List& list, auto key);

    List _starting;
    List _updating;
    List _ending;
    std::vector<std::shared_ptr<const Lifetime>> _destroyed;
};

}  // namespace Engine
