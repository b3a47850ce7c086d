#pragma once

#include "core/scene/ActivityScene.h"
#include "engine/object/Component.h"
#include "engine/stream/Subject.h"

namespace Zentile {

/// The mode in which a scene presents itself. The scene's flow sets it at its start, and each
/// `ObjectActivityModeSwitch` follows.
class ActivityModeHolder final : public Engine::Component {
public:
    ActivityMode CurrentMode() const { return _currentMode; }
    void SetCurrentMode(ActivityMode mode);

    /// Emits at each `SetCurrentMode`, even when the mode stays the same.
    Engine::Stream<ActivityMode> OnChangeMode() const { return _onChangeMode.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    ActivityMode _currentMode = ActivityMode::Normal;
    Engine::Subject<ActivityMode> _onChangeMode{*this};
};

}  // namespace Zentile
