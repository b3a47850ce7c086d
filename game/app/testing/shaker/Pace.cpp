/*
 * Steps the game frame by frame and decides how far the clock moves in each. Frame first lets
 * other threads end their work in frames of zero seconds and then moves the clock, and the waiting
 * methods are loops around it. Every step goes through FrameAway, which afterwards lets a stalled
 * command go on if it is due.
 */
#include "app/testing/shaker/Pace.h"

#include "engine/net/HttpClient.h"
#include "engine/task/Inbox.h"
#include "engine/task/Workers.h"
#include "engine/time/SystemClock.h"
#include "engine/time/Time.h"
#include "matching/MatchingSystem.h"
#include "net/MorvantiRequest.h"

namespace Zentile::Shaker {

using namespace Engine;

void Pace::Frame(double seconds) {
    StandStillWhile([this] { return IsOtherThreadAwaited(); });
    FrameAway(seconds);
}

void Pace::Wait(double seconds) {
    for (double waited = 0; !Time::HasPassed(seconds, waited); waited += Time::kLongestStep)
        Frame(Time::kLongestStep);
}

void Pace::Follow(const Hand& hand, double frameSeconds) {
    while (!hand.IsDone()) Frame(frameSeconds);
}

void Pace::AwaitReplies() {
    // A scene may send one command after the other for as long as it is shown.
    constexpr int kMostFrames = 200;
    // After the last frame it returns without a word, so a caller cannot count on the replies
    // being in.
    for (int frame = 0; frame < kMostFrames; ++frame) {
        if (!Net::MorvantiRequest::Instance().IsBusy() || _mischief.IsStalling()) return;
        Frame(Time::kLongestStep);
    }
}

void Pace::AwaitLine() {
    while (IsLineDead()) Frame(Time::kLongestStep);
}

void Pace::StandStillWhile(const std::function<bool()>& isAwaited) {
    constexpr double kPatienceSeconds = 300;
    constexpr double kGlanceSeconds = 0.002;
    const SystemClock stopwatch;
    while (isAwaited()) {
        if (stopwatch.RealSeconds() > kPatienceSeconds)
            throw TimeoutError("another thread never ends its work");
        // A transfer ends by itself; all other work needs frames.
        const bool hasWork = Inbox::OfMainThread().WaitForWork(kGlanceSeconds);
        // Asked again, since the work may have ended during the glance.
        if (hasWork || (isAwaited() && !IsTransferAwaited() && !Workers::AreBusy())) FrameAway(0);
    }
}

void Pace::SetDateStandsStill(bool standsStill) {
    _date = standsStill ? std::optional(Time::UtcNow()) : std::nullopt;
}

// With a standing date of 12:00:00 and a step of 0.5 s, the clock is set to 11:59:59.5, and the
// step brings it back to 12:00:00.
void Pace::FrameAway(double seconds) {
    // The clock moves on before the frame begins.
    if (_date) _rig.service.clock.SetUtcNow(_date->AddSeconds(-seconds));
    _rig.App().Step(seconds);
    _mischief.FollowClock();
}

bool Pace::IsOtherThreadAwaited() const {
    return Workers::AreBusy() || MatchingSystem::IsHubAwaited() || IsTransferAwaited();
}

// A stalled command needs the clock to move on, so waiting for it while the clock stands still
// would last until the patience ends.
bool Pace::IsTransferAwaited() const {
    return HttpClient::Instance().IsBusy() && !_mischief.IsStalling();
}

}  // namespace Zentile::Shaker
