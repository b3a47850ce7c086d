#pragma once

#include "engine/controls/Control.h"
#include "engine/stream/ReactiveValue.h"

namespace Engine {

/// A flag that a tap flips. The object "whenOn" is active while it is on, and "whenOff" while it is not.
///
/// Toggles that name the same "group", an object above them, are a choice of one: switching one on switches
/// the others off first, and a tap on the one that is on leaves it so.
class Toggle : public Control {
public:
    void Describe(Fields& fields) override;

    bool IsOn() const { return _isOn.Get(); }
    void SetOn(bool on);

    Stream<bool> Values() const { return _isOn.Values(); }
    Stream<bool> Changes() const { return _isOn.Changes(); }

protected:
    void Wake() override;
    void Clicked() override;

private:
    void SwitchOthersOff(const Object& tree);
    void Show(bool on);

    Ref<Object> _whenOn;
    Ref<Object> _whenOff;
    Ref<Object> _group;
    ReactiveValue<bool> _isOn{*this};
};

}  // namespace Engine
