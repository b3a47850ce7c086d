#pragma once

#include "engine/stream/Subject.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Engine {
class Animator;
}

namespace Zentile {

/// A popup without an answer, shown by the animator beside it (as a rule with "Ui/Popup.animator"). With a
/// `focusHierarchy` it takes the focus while it is open, and closes on the back key.
class Popup : public Engine::Component {
public:
    /// Opens the popup. Returns false, and changes nothing, when the focus stack refuses it: it is open
    /// already, or a popup of at least its `priority` is.
    bool Open();
    /// Closes the popup, and always returns true.
    bool Close();

    /// Opens the popup if it is at rest, leaves it fully shown for that many seconds, and ends when it begins
    /// to close. If it is refused, or somebody closes it earlier, the seconds still pass.
    Engine::Task<> Execute(double interval);

    /// True from `Open` to `Close`, whatever the animation shows.
    bool IsVisible() const;
    /// Whether the popup has the focus. Without a focus stack this is the same as `IsVisible`.
    bool IsFocused() const;

    /// These emit when the popup begins to appear, when it is fully shown, when it begins to close, and when
    /// it is gone.
    Engine::Stream<> OnAppear() const { return _onAppear.AsStream(); }
    Engine::Stream<> OnOpened() const { return _onOpened.AsStream(); }
    Engine::Stream<> OnClosed() const { return _onClosed.AsStream(); }
    Engine::Stream<> OnDisappear() const { return _onDisappear.AsStream(); }

    void Describe(Engine::Fields& fields) override;

protected:
    void AddNeeded(Engine::Object& object) override;
    void Wake() override;

private:
    Engine::Animator& GetAnimator() const;

    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    int _priority = 0;
    /// Whether the popup is shown from the beginning, without animation and without the focus.
    bool _showOnAwake = false;
    std::string _playFlagLabel = "Play";
    std::string _openState = "Show";
    std::string _showState = "ShowIdle";
    std::string _closeState = "Close";
    std::string _idleState = "Idle";

    Engine::Subject<> _onAppear{*this};
    Engine::Subject<> _onOpened{*this};
    Engine::Subject<> _onClosed{*this};
    Engine::Subject<> _onDisappear{*this};
};

}  // namespace Zentile
