#pragma once

#include "engine/canvas/Group.h"

namespace Zentile {

/// Tells that a chart was cleared, by the alpha of the group `clearMark` (unless it is set, the one beside
/// it). The group stays as the content left it until the first `SetClear`. No scene places it yet.
class PlayClearMark final : public Engine::Component {
public:
    bool IsClear() const { return _isClear; }
    void SetClear(bool clear);

    void Describe(Engine::Fields& fields) override;

private:
    bool _isClear = false;
    Engine::Ref<Engine::Group> _clearMark;
};

}  // namespace Zentile
