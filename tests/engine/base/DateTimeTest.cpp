/*
 * Checks dates and time spans through calendar arithmetic, sums that run past the range, and text
 * written and parsed back. The date tests share a fixture that pins the local zone to -03:30, so
 * local results do not depend on the machine. One of them lifts the pin to follow the TZ variable
 * instead.
 */
#include <cstdlib>
#include <ctime>

#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "engine/base/Errors.h"
#include "engine/base/Global.h"

namespace Orvane {
namespace {

struct Dates : testing::Test {
    Dates() { TimeZone::SetFixedOffset(TimeSpan::FromMinutes(-210)); }
    ~Dates() override { DropGlobals(); }
};

TEST_F(Dates, KnowTheCalendar) {
    const DateTime date = DateTime::Utc(2024, 2, 29, 23, 59, 58);
    EXPECT_EQ(date.UnixSeconds(), 1709251198);
    EXPECT_EQ(DateTime::FromUnixSeconds(1709251198), date);
    EXPECT_EQ(date.ToLocal().UnixSeconds(), date.UnixSeconds());
    EXPECT_EQ(date.ToString("dddd d MMM yy, h:mm tt 'sharp'"), "Thursday 29 Feb 24, 11:59 PM sharp");
    EXPECT_EQ(date.AddSeconds(2).ToString(), "2024-03-01T00:00:00Z");
    // 1900 divides by 100 but not by 400, so it has no 29 February.
    EXPECT_THROW(DateTime(1900, 2, 29), ArgumentOutOfRangeError);
}

TEST_F(Dates, SumsStopAtTheEnds) {
    EXPECT_EQ(DateTime::UnixEpoch() + TimeSpan::Max(), DateTime::Max());
    // TimeSpan::Min() has no positive counterpart, so it cannot simply be negated and added; the
    // result still has to stop at the maximum.
    EXPECT_EQ(DateTime::UnixEpoch() - TimeSpan::Min(), DateTime::Max());
    EXPECT_EQ(DateTime::UnixEpoch().AddDays(-1e300), DateTime::Min());
    EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime::Max());
    EXPECT_EQ(TimeSpan::Min() - TimeSpan(1), TimeSpan::Min());
    EXPECT_FALSE(DateTime().ToUtc().IsSet());
}

TEST_F(Dates, ReadBackAsTheyWereWritten) {
    for (const char* text : {"0001-01-01T00:00:00", "0001-01-01T00:00:00-03:30", "9999-12-31T23:59:59.9999999Z",
                             "2024-03-01T12:00:10.25", "2024-03-01T12:00:00.0000001-03:30"}) {
        EXPECT_EQ(DateTime::Parse(text).value().ToString(), text);
    }
    // 02:00 at +01:00 is 01:00 UTC, and 3:30 earlier is 21:30 on the leap day.
    EXPECT_EQ(DateTime::Parse("2024-03-01T02:00:00+0100")->ToString(), "2024-02-29T21:30:00-03:30");
    // Digits past the seventh are cut, not rounded: rounding would end in 568.
    EXPECT_EQ(DateTime::Parse("2024-03-01 02:00:00.123456789Z")->ToString(), "2024-03-01T02:00:00.1234567Z");
    EXPECT_EQ(DateTime::Parse("2024-03-01"), DateTime(2024, 3, 1));

    for (const char* wrong : {"", "2024", "0000-01-01", "2023-02-29", "2024-13-01", "2024-01-01T", "2024-01-01T24:00",
                              "2024-01-01T00:00:00.", "2024-01-01T00:00:00Zx", "2024-01-01T00:00:00+1"}) {
        EXPECT_FALSE(DateTime::Parse(wrong)) << wrong;
    }
}

TEST_F(Dates, FollowTheSystemIntoSummerTime) {
    TimeZone::SetFixedOffset(std::nullopt);
    // POSIX counts offsets westwards, so CET-1 is one hour ahead of UTC. Summer time starts on the
    // last Sunday of March, the 31st in 2024, so the two times lie on either side of the jump from
    // 02:00 to 03:00.
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
    for (const char* local : {"2024-03-31T01:30:00+01:00", "2024-03-31T03:30:00+02:00"}) {
        EXPECT_EQ(DateTime::Parse(local)->ToUtc().ToLocal().ToString(), local);
    }
    unsetenv("TZ");
    tzset();
}

TEST(TimeSpan, ReadsBackAsItWasWritten) {
    const std::pair<TimeSpan, const char*> cases[] = {
        {TimeSpan::FromSeconds(90), "00:01:30"},
        {TimeSpan::FromDays(1.5), "1.12:00:00"},
        {TimeSpan::FromSeconds(-0.25), "-00:00:00.2500000"},
        {TimeSpan::Min(), "-10675199.02:48:05.4775808"},
    };
    for (const auto& [span, text] : cases) {
        EXPECT_EQ(span.ToString(), text);
        EXPECT_EQ(TimeSpan::Parse(text), span) << text;
    }
    // Hours stop at 23 because days have their own part, and 99999999 days exceed the roughly 10.7
    // million that a span can hold.
    for (const char* wrong : {"", "1.5", "00:60:00", "24:00:00", "99999999.00:00:00"}) {
        EXPECT_FALSE(TimeSpan::Parse(wrong)) << wrong;
    }
    EXPECT_EQ(TimeSpan::FromMinutes(125).ToString("h\\h\\ mm\\m"), "2h 05m");
}

}  // namespace
}  // namespace Orvane
