#pragma once

#include "play/input/LaneInputConsole.h"

namespace Zentile {

/// Lets the keys at 1234, QWER, ASDF and ZXCV play the panels. Each key is a finger on the middle of its
/// panel, with the key's own time stamp, so it reaches the judge by the same road as a touch. It presses
/// that panel alone, whatever the padding of the panels.
class PanelKeyboard final : public Engine::Component {
public:
    static bool IsKey(const Engine::Touch& touch);

    void Describe(Engine::Fields& fields) override;

private:
    void Enabled() override;
    void Disabled() override;

    void SetKey(Lane lane, bool isDown, double time);

    Engine::Ref<LaneInputConsole> _console;
    Engine::Subscription _listening;
};

}  // namespace Zentile
