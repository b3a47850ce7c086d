#pragma once

#include "engine/motion/Ease.h"
#include "ui/list/ScrollList.h"

namespace ReactiveView {

/// A scroll list that, when the finger lets go, glides until the nearest element rests on a line across the
/// viewport. Place "Ui/Lists/DiscreteScrollList.template". No scene places it yet.
class DiscreteScrollList : public ScrollList {
public:
    /// One glide. Times are seconds of game time, positions those of `ScrollViewSupport::SetScrollPosition`.
    struct ScrollTween {
        double StartTime = 0;
        double Duration = 0;
        float StartPosition = 0;
        float StopPosition = 0;
        int TargetIndex = 0;

        float GetCurrentPosition(double currentTime, Engine::Ease easeMethod) const;
    };

    void Describe(Engine::Fields& fields) override;

    /// Emits the element that a glide was heading for, when it arrives or a new drag interrupts it.
    Engine::Stream<int> OnChangeFocus() const { return _onChangeFocus.AsStream(); }

    /// The seconds that a glide takes. A change of this or of the focus anchor takes effect at the next
    /// glide.
    float EaseDuration() const { return _duration; }
    void SetEaseDuration(float seconds) { _duration = seconds; }
    /// Where the line lies, as a fraction of the viewport from its top or left edge.
    float FocusAnchor() const { return _focusAnchor; }
    void SetFocusAnchor(float fraction) { _focusAnchor = fraction; }
    /// Changes the length of a cell. The elements that exist stay where they are.
    void SetStride(float stride) { _stride = stride; }

private:
    void Start() override;
    void Update() override;

    void BeginGlide();
    void EndGlide();

    float _focusAnchor = 0;
    /// The point of a cell that is brought to the line, as a fraction of the stride.
    float _focusPivot = 0.5f;
    float _duration = 0.2f;
    Engine::Ease _easeMethod = Engine::Ease::SineOut;
    std::optional<ScrollTween> _scrollOperation;
    Engine::Subject<int> _onChangeFocus{*this};
};

}  // namespace ReactiveView
