/*
 * Turns each wait into a condition that is polled. WaitUntil tries the condition at once and, if
 * it does not hold yet, connects it to the signal that PollWaits emits; the source keeps that
 * connection only while the task is pending.
 */
#include "engine/task/Waits.h"

#include "engine/lifetime/Services.h"
#include "engine/task/CompletionSource.h"
#include "engine/time/Time.h"

namespace Engine {
namespace {

struct PolledWaits : Signal<> {};

void Poll(const CompletionSource<>& source, const std::function<bool()>& condition) {
    try {
        if (source.IsPending() && condition()) source.Complete();
    } catch (...) {
        source.Fail(std::current_exception());
    }
}

Task<> WaitOn(double (*now)(), double seconds, const CancelToken& token) {
    return WaitUntil([now, end = now() + seconds] { return Time::HasPassed(end, now()); }, token);
}

}  // namespace

Task<> WaitFrames(int count, const CancelToken& token) {
    // Called in frame 10 with a count of 3, this ends at the first poll in frame 13 or later. A
    // count of 0 ends at once.
    return WaitUntil([end = Time::Frame() + count] { return Time::Frame() >= end; }, token);
}

Task<> WaitSeconds(double seconds, const CancelToken& token) {
    return WaitOn(Time::Game, seconds, token);
}

Task<> WaitRealSeconds(double seconds, const CancelToken& token) {
    return WaitOn(Time::Real, seconds, token);
}

Task<> WaitUntil(std::function<bool()> condition, const CancelToken& token) {
    const CompletionSource<> source(token);
    Poll(source, condition);
    if (source.IsPending()) {
        source.Keep(Services::State<PolledWaits>().Connect(
            [source, condition = std::move(condition)] { Poll(source, condition); }));
    }
    return source.GetTask();
}

void PollWaits() {
    Services::State<PolledWaits>().Emit();
}

}  // namespace Engine
