/*
 * Derives the server's time from the last reply's time plus the seconds the device has counted
 * since. `Update` moves both reference points together, and `Get` keeps the highest value it has
 * given.
 */
#include "net/request/ServerTime.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/lifetime/Services.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace Net::ServerTime {
namespace {

constexpr int kServerOffsetSeconds = 9 * 60 * 60;
/// The start of the year 9999, which leaves the clock room to run.
constexpr std::int64_t kLatestTime = 253'370'764'800;

struct State {
    std::int64_t serverLatestTime = 0;
    DateTime clientLatestTime = Time::UtcNow();
    std::int64_t before = 0;
};

}  // namespace

std::int64_t Get() {
    State& clock = Services::State<State>();
    const auto elapsed = static_cast<std::int64_t>(Time::UtcNow().SecondsSince(clock.clientLatestTime));
    // If 1000 was given and a reply then says 990, four seconds later the sum is 994 and the
    // result is still 1000.
    clock.before = std::max(clock.before, clock.serverLatestTime + elapsed);
    return clock.before;
}

std::int64_t OfLastReply() {
    return Services::State<State>().serverLatestTime;
}

DateTime GetDateTime() {
    return DateTime::FromUnixSeconds(Get()).WithOffset(kServerOffsetSeconds);
}

std::int64_t DayAt(std::int64_t unixSeconds) {
    constexpr std::int64_t kSecondsInDay = 24 * 60 * 60;
    // For 54000, which is 15:00 UTC, the sum is 86400 and the day is 1; one second earlier it is
    // 0.
    return (unixSeconds + kServerOffsetSeconds) / kSecondsInDay;
}

void Update(std::int64_t unixSeconds) {
    if (unixSeconds < DateTime().UnixSeconds() || unixSeconds > kLatestTime)
        throw OutOfRangeError("the server's time is no date");
    State& clock = Services::State<State>();
    clock.serverLatestTime = unixSeconds;
    clock.clientLatestTime = Time::UtcNow();
}

}  // namespace Net::ServerTime
