#pragma once

#include "engine/canvas/Group.h"
#include "engine/controls/Button.h"
#include "ui/focus/FocusHierarchyContext.h"
#include "ui/popup/IPopupFrame.h"

namespace Zentile {

/// One of the logos that open the game ("Entry/Logo.template"). Its backdrop covers the screen from the
/// moment the object wakes, so that nothing of the title shows before or between the logos.
class LogoPopup final : public Engine::Component, public IPopupFrame<Engine::Unit()> {
public:
    /// Fades the logo in, holds it, and fades it and then the backdrop out. A tap cuts the hold short.
    Engine::Task<Engine::Unit> Open() override;
    /// Hides logo and backdrop at once. An opening that is under way skips its hold and ends as usual.
    void Close() override;
    Engine::Stream<> OnEnd() const override { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    static constexpr float kFadeDuration = 0.33f;

    void Wake() override { ResetGroups(); }
    void ResetGroups();
    void SetInteractable(bool interactable);
    Engine::Task<> Hold();

    Engine::Ref<Engine::Group> _contents;
    Engine::Ref<Engine::Group> _background;
    Engine::Ref<Engine::Button> _cancel;
    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    /// How long the logo is held between its two fades, in seconds.
    float _awaitDuration = 1;
    Engine::CancelSource _cancellation;
    Engine::Subject<> _onEnd{*this};
};

}  // namespace Zentile
