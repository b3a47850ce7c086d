/*
 * Makes a scroll list settle with one element on a chosen line. The end of a drag picks the
 * nearest element and stores a tween, Update moves the content along it, and arrival or a new drag
 * clears it and emits its target. A stored tween is what marks a glide as running.
 */
#include "ui/list/DiscreteScrollList.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/content/Registration.h"
#include "engine/time/Time.h"
#include "ui/list/ScrollViewSupport.h"

using namespace Engine;

namespace ReactiveView {
namespace {

const Registration<DiscreteScrollList> registration;

}  // namespace

float DiscreteScrollList::ScrollTween::GetCurrentPosition(double currentTime, Ease easeMethod) const {
    // A duration of 0 counts as finished, which also avoids a division by zero.
    const double part = Duration > 0 ? std::clamp((currentTime - StartTime) / Duration, 0.0, 1.0) : 1;
    return std::lerp(StartPosition, StopPosition, EaseFunction::Apply(easeMethod, static_cast<float>(part)));
}

void DiscreteScrollList::Describe(Fields& fields) {
    ScrollList::Describe(fields);
    fields.Optional("focusAnchor", _focusAnchor);
    fields.Optional("focusPivot", _focusPivot);
    fields.Optional("duration", _duration);
    fields.Optional("easeMethod", _easeMethod);
}

void DiscreteScrollList::Start() {
    ScrollList::Start();
    _scrollRect->OnBeginDrag().WithoutValues().Subscribe(*this, [this] { EndGlide(); });
    _scrollRect->OnEndDrag().WithoutValues().Subscribe(*this, [this] { BeginGlide(); });
}

void DiscreteScrollList::Update() {
    if (!_scrollOperation) return;
    const ScrollTween glide = *_scrollOperation;
    const bool hasArrived = Time::HasPassed(glide.StartTime + glide.Duration, Time::Game());
    ScrollViewSupport::SetScrollPosition(
        _scrollRect, _direction,
        hasArrived ? glide.StopPosition : glide.GetCurrentPosition(Time::Game(), _easeMethod));
    if (hasArrived) EndGlide();
}

void DiscreteScrollList::BeginGlide() {
    if (Count() <= 0) return;
    const auto window = ScrollViewSupport::GetWindow(*_scrollRect, _direction);
    // The distance from the window's start to the front of a cell resting on the line: a window of
    // 600, anchor and pivot of 0.5 and a stride of 100 give 300 - 50 = 250.
    const float anchorOffset = window.length * _focusAnchor - _focusPivot * _stride;
    const float nearest =
        std::nearbyint(IAlignedContainerOperation::CalcurateIndex(*this, window.start + anchorOffset));
    // The line may lie beyond the first or last cell. The early return for an empty list keeps the
    // upper bound from falling below 0.
    const int target = std::clamp(static_cast<int>(nearest), 0, Count() - 1);

    // Vertical scroll positions count from the bottom.
    const auto positionOf = [&](float windowStart) {
        if (_direction == Direction::Horizontal) return windowStart;
        // Content of 1,000 with a window of 600 that starts at 250 gives 150.
        return _scrollRect->Content()->Size().y - windowStart - window.length;
    };
    const float from = positionOf(window.start);
    const float to = positionOf(FrontOf(target) - anchorOffset);
    Log::Info("[Discrete Scroll List] Focus No. {0} (ease {1} -> {2})", target, from, to);
    _scrollOperation = ScrollTween{Time::Game(), _duration, from, to, target};
}

void DiscreteScrollList::EndGlide() {
    // The tween is cleared before the emission, so without a glide nothing is emitted, and no
    // target is emitted twice.
    if (const auto glide = std::exchange(_scrollOperation, std::nullopt))
        _onChangeFocus.Emit(glide->TargetIndex);
}

}  // namespace ReactiveView
