#pragma once

#include "engine/input/PointerHandlers.h"
#include "engine/input/Selection.h"
#include "engine/stream/Subject.h"

namespace Engine {

/// What all controls share. Pointers reach a control through any catching graphic on its object or below it.
///
/// A control is clicked at most once a frame: a second finger that is lifted from it in that frame has not
/// seen what the first has set off.
///
/// A write by code is clamped and then emits inside the setter, as a change by the player does, and only when
/// the value really changed. Who overrides a callback here calls the one it hides.
class Control : public Component, public PressHandler, public SelectionTarget {
public:
    /// The "sound" of any control that is clicked. It is only a label: the game knows what it sounds like.
    static Stream<std::string> OnSound();

    /// The fields are "interactable" and "takesSelection", and "pressedScale", "unusableAlpha" and "sound",
    /// which give feedback where they are set.
    void Describe(Fields& fields) override;

    /// True when the control's own flag and that of every group above it are set. A control that is not
    /// interactable is hit but does not act.
    bool IsInteractable() const;
    /// The control's own flag, whatever the groups above it say.
    bool IsInteractableItself() const { return _isInteractable; }
    void SetInteractable(bool interactable);

    /// The raw events. They come whether or not it is interactable, but not while the component is disabled.
    Stream<PointerEvent> OnPointerDown() const { return _onPointerDown.AsStream(); }
    Stream<PointerEvent> OnPointerUp() const { return _onPointerUp.AsStream(); }
    Stream<PointerEvent> OnPointerClick() const { return _onPointerClick.AsStream(); }

    void PointerDown(const PointerEvent& event) override;
    void PointerUp(const PointerEvent& event) override;
    void PointerClick(const PointerEvent& event) override;
    bool TakesSelection() const override { return _takesSelection && IsInteractable(); }

protected:
    void AddNeeded(Object& object) override;
    void Wake() override;
    void Disabled() override;
    /// Called after the raw click, if the control is still running and interactable then.
    virtual void Clicked() {}

private:
    void ShowPressed(bool pressed);
    void ShowUsability();

    bool _isInteractable = true;
    bool _takesSelection = true;
    float _pressedScale = 1;
    float _unusableAlpha = 1;
    std::string _sound;
    std::int64_t _lastClickFrame = -1;
    /// The scale to go back to; set while the control is shown pressed.
    std::optional<Vector2> _restingScale;
    Subject<PointerEvent> _onPointerDown{*this};
    Subject<PointerEvent> _onPointerUp{*this};
    Subject<PointerEvent> _onPointerClick{*this};
};

}  // namespace Engine
