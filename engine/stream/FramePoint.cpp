/*
 * Keeps one subject for each point of the frame: At hands out its stream, and Reach emits to the
 * subscribers.
 */
#include "engine/stream/FramePoint.h"

#include <array>

#include "engine/lifetime/Services.h"
#include "engine/stream/Subject.h"

namespace Engine {
namespace {

struct FramePoints {
    // The size rests on BeforeDraw being the last enumerator; one added after it would index past
    // the end.
    std::array<Subject<>, static_cast<int>(FramePoint::BeforeDraw) + 1> subjects;
};

Subject<>& SubjectOf(FramePoint point) {
    return Services::State<FramePoints>().subjects[static_cast<int>(point)];
}

}  // namespace

Stream<> At(FramePoint point) {
    return SubjectOf(point).AsStream();
}

void Reach(FramePoint point) {
    SubjectOf(point).Emit();
}

}  // namespace Engine
