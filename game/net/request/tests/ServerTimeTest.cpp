/*
 * Moves a test clock by hand and checks what ServerTime makes of it: a count of whole seconds that
 * each Update rebases and that runs with the device's UTC clock, and a calendar time held at
 * UTC+9.
 */
#include "net/request/ServerTime.h"

#include <gtest/gtest.h>

#include "engine/testing/TestApplication.h"

using namespace Engine;

namespace Net {
namespace {

TEST(ServerTime, CountsWholeSecondsAndNeverGoesBack) {
    Testing::TestApplication app;
    EXPECT_EQ(ServerTime::Get(), 0);
    app.clock.Advance(5.5);
    EXPECT_EQ(ServerTime::Get(), 5);

    ServerTime::Update(1000);
    app.clock.Advance(2.9);
    EXPECT_EQ(ServerTime::Get(), 1002);

    // The count has reached 1002.9 by now. The new base gives 902 + 100 = 1002, so it takes one
    // more second to reach 1003.
    ServerTime::Update(902);
    app.clock.Advance(100);
    EXPECT_EQ(ServerTime::Get(), 1002) << "it stands still after an earlier server time";
    app.clock.Advance(1);
    EXPECT_EQ(ServerTime::Get(), 1003);

    // This gives 1003 - 3600 + 3000 = 403, so 1003 is held; 602 seconds more make 1005.
    app.clock.SetUtcNow(app.clock.UtcNow().AddSeconds(-3600));
    app.clock.Advance(3000);
    EXPECT_EQ(ServerTime::Get(), 1003) << "and after the device's clock was set back";
    app.clock.Advance(602);
    EXPECT_EQ(ServerTime::Get(), 1005);
}

TEST(ServerTime, ShowsUtcPlusNineInEveryZoneAndAcrossTheEndOfDaylightSaving) {
    // In New York the clocks go back from 2:00 to 1:00 half an hour later.
    const DateTime start = DateTime::FromCivil({2026, 11, 1, 5, 30}, 0);
    for (const char* zone : {"Asia/Tokyo", "Asia/Kolkata", "America/New_York"}) {
        Testing::TestApplication app;
        app.clock.SetLocalZone(TimeZone(zone));
        app.clock.SetUtcNow(start);
        ServerTime::Update(start.UnixSeconds());
        app.clock.Advance(3600);
        EXPECT_EQ(ServerTime::GetDateTime().Civil(), (CivilTime{2026, 11, 1, 15, 30})) << zone;
    }
}

}  // namespace
}  // namespace Net
