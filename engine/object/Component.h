#pragma once

#include <cstdint>
#include <string_view>

#include "engine/lifetime/Census.h"
#include "engine/object/Ref.h"

namespace Engine {

class Fields;

/// A piece of behaviour on an `Object`, which owns it. Subscriptions, tasks and assets that it keeps end with
/// it. Its callbacks run in its scene's home; what they throw is logged.
class Component : public Lifetime {
public:
    /// The object that carries the component. It is not yet there in the constructor.
    Object& GetObject() const { return *_object; }

    bool IsEnabled() const { return _isEnabled; }
    void SetEnabled(bool enabled);
    /// True between `Enabled` and `Disabled`: it is enabled and its object is active in the hierarchy.
    bool IsRunning() const { return _isRunning; }

    /// Destroys this component alone.
    void Destroy();

    /// Names the fields that content files set. They are read before `Wake`.
    virtual void Describe(Fields&) {}

    /// A call by name, from an animation or an outside service. True when it knows the method.
    virtual bool Receive(std::string_view /*method*/, std::string_view /*argument*/) { return false; }

    std::shared_ptr<Home> TaskHome() override;

protected:
    /// Adds the components it needs beside it, with `GetOrAdd`. They wake before it does.
    virtual void AddNeeded(Object&) {}
    /// Called once, when the component's object is first active. Other objects may not have woken yet.
    virtual void Wake() {}
    virtual void Enabled() {}
    virtual void Disabled() {}
    /// Called once, in the first frame in which the component runs, before its first update. Lower orders
    /// start first.
    virtual void Start() {}
    virtual int StartOrder() const { return 0; }
    /// Called once at the component's end, if it ever woke. What is destroyed together with it can still be
    /// used here.
    virtual void Destroyed() {}
    /// Called when its object got another parent or place, or gained, lost, reordered or switched a child.
    virtual void HierarchyChanged() {}

private:
    friend class Object;
    friend class Callbacks;

    /// Called in each frame while the component runs, in creation order. A class that overrides neither costs
    /// nothing in a frame.
    virtual void Update() { _wantsUpdate = false; }
    virtual void EndOfFrame() { _wantsEndOfFrame = false; }

    void Call(void (Component::*callback)());
    /// Makes the calls that its own and its object's flags now ask for.
    void FollowFlags();
    void SayFarewell();

    std::shared_ptr<Object> _object;
    std::uint64_t _serial = 0;
    bool _isEnabled = true;
    bool _hasWoken = false;
    bool _isWaking = false;
    bool _isRunning = false;
    bool _isStartScheduled = false;
    bool _isLeaving = false;
    bool _wantsUpdate = true;
    bool _wantsEndOfFrame = true;
    Counted<&Census::objects> _counted;
};

/// The start order of a scene's flow: after the views that it drives.
inline constexpr int kFlowStartOrder = 800;

}  // namespace Engine
