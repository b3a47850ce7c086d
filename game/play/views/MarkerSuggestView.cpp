/*
 * Runs the hint's animators by song time. `Show` starts them and keeps the target, then `Update`
 * places "Hide" by the time that is left and stops once the target is reached.
 */
#include "play/views/MarkerSuggestView.h"

#include <algorithm>

#include "engine/content/Registration.h"

using namespace Engine;

namespace Zentile {
namespace {

const Registration<MarkerSuggestView> registration;

}  // namespace

void MarkerSuggestView::Element::Describe(Fields& fields) {
    fields.Required("lane", lane);
    fields.Optional("animator", animator);
}

void MarkerSuggestView::Describe(Fields& fields) {
    fields.Optional("elements", _elements);
}

void MarkerSuggestView::Show(std::int64_t targetTiming, std::vector<Lane> lanes) {
    // A former hint on other panels would otherwise stay for ever.
    Play("Hide", 1);
    _targetTiming = targetTiming;
    // The lanes may change only now, since `Play` reaches just the panels listed here and the
    // former ones had to be hidden first.
    _displayedLanes = std::move(lanes);
    Play("Show", 0);
}

void MarkerSuggestView::Update() {
    if (!_targetTiming) return;
    const std::int64_t remaining = *_targetTiming - (Conductor ? Conductor->CurrentDrawPosition() : 0);
    if (remaining > Duration) return;
    // With 333 ms left "Hide" stands at 0, with 111 ms at about 0.67. A frame past the target
    // counts as 0 ms left, so the state ends at exactly 1.
    Play("Hide", 1 - static_cast<float>(std::max<std::int64_t>(remaining, 0)) / Duration);
    if (remaining <= 0) Clear();
}

void MarkerSuggestView::Play(std::string_view state, float time) {
    for (const Element& element : _elements) {
        if (std::ranges::count(_displayedLanes, element.lane) > 0) element.animator->Play(state, time);
    }
}

}  // namespace Zentile
