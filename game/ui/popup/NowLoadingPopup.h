#pragma once

#include "engine/stream/Subject.h"
#include "ui/focus/FocusHierarchyContext.h"

namespace Zentile {

/// The indicator around server calls and loads ("Ui/NowLoading.template"). It keeps touches from the scene
/// and, by taking the focus, the back key too. Openings are not counted: one `Close` ends any number of them.
/// When a change of scene begins in the frame of a `Close`, the indicator stays until the change has ended,
/// so that the scene does not light up once more.
class NowLoadingPopup final : public Engine::Component {
public:
    void Open();
    void Close();
    /// Keeps the popup open until the token ends, so that a task closes it on every way out.
    Engine::Subscription OpenWhileHeld();
    /// Keeps the popup open until the task has ended, in whatever way, and gives the task's result.
    template <class T>
    Engine::Task<T> During(Engine::Task<T> task) {
        const Engine::Subscription shown = OpenWhileHeld();
        co_return co_await task;
    }

    /// Whether the popup is on the screen, from its appearing until it is gone. This follows the animation
    /// and not the calls.
    bool IsOpened() const { return _isOpened; }
    void SetOpened(bool opened) { _isOpened = opened; }

    /// Emits when the popup is gone.
    Engine::Stream<> OnEnd() const { return _onEnd.AsStream(); }

    void Describe(Engine::Fields& fields) override;

private:
    void AddNeeded(Engine::Object& object) override;
    void Start() override;
    Engine::Task<> StayForChange();

    Engine::Ref<FocusHierarchyContext> _focusHierarchy;
    bool _isOpened = false;
    Engine::Subject<> _onEnd{*this};
};

}  // namespace Zentile
