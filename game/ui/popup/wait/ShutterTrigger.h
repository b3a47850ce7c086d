#pragma once

#include "engine/base/EnumNames.h"
#include "ui/popup/wait/ShutterPopup.h"

namespace Zentile {

/// Lets a part of a scene make its entrance with the shutter: it fires "triggerLabel" on the animator beside
/// it, after a delay, each time the shutter begins to withdraw. No scene places it yet.
class ShutterTrigger final : public Engine::Component {
public:
    enum class DelayMethod { Millisecond = 0, Frame = 1 };

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override { object.GetOrAdd<Engine::Animator>(); }
    void Start() override;

    Engine::Stream<> Delayed(Engine::Stream<> events) const;
    void Fire() const { GetObject().Get<Engine::Animator>()->SetTrigger(_triggerLabel); }

    std::string _triggerLabel;
    /// Whether the trigger fires once at the component's start instead, whatever the shutter does.
    bool _playOnAwake = false;
    DelayMethod _method = DelayMethod::Millisecond;
    int _delayFrame = 0;
    /// The delay for `DelayMethod::Millisecond`, in milliseconds.
    float _delay = 0;
    Engine::Ref<ShutterPopup> _shutter;
};

std::span<const Engine::EnumName<ShutterTrigger::DelayMethod>> NamesOf(ShutterTrigger::DelayMethod);

}  // namespace Zentile
