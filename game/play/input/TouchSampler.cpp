/*
 * Copies the new events of each finger out of the shared touch history, marking how far it has
 * read, and adds the active fingers that had none.
 */
#include "play/input/TouchSampler.h"

#include <algorithm>

using namespace Engine;

namespace Zentile {

TouchSampler::TouchSampler() {
    // This moves the marks past the present history; the first `Take` discards the samples it
    // leaves.
    AddNewEvents();
}

std::span<const Touch> TouchSampler::Take() {
    _samples.clear();
    AddNewEvents();
    AddStillFingers();
    // Events were gathered finger by finger, and the console relies on time order to tell first
    // from last.
    std::ranges::stable_sort(_samples, {}, &Touch::time);
    return _samples;
}

void TouchSampler::AddNewEvents() {
    const auto markOf = [](const Touch& touch) { return Mark(touch.contact, touch.time); };
    const auto& fingers = Touches::History();
    _taken.resize(fingers.size());
    for (std::size_t finger = 0; finger < fingers.size(); ++finger) {
        const auto& events = fingers[finger];
        const auto firstNew = std::ranges::upper_bound(events, _taken[finger], {}, markOf);
        if (firstNew == events.end()) continue;
        _samples.insert(_samples.end(), firstNew, events.end());
        _taken[finger] = markOf(events.back());
    }
}

void TouchSampler::AddStillFingers() {
    for (const Touch& touch : Touches::Active()) {
        if (std::ranges::count(_samples, touch.contact, &Touch::contact) == 0) _samples.push_back(touch);
    }
}

}  // namespace Zentile
