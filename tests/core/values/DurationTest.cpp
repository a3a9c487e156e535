#include "core/values/Duration.h"

#include <gmock/gmock.h>

#include "core/generic/Exception.h"

namespace game {
namespace {

TEST(Duration, ReadsACountAndAUnitLetter) {
    const std::pair<const char*, uint32_t> cases[] = {
        {"90", 90}, {"90s", 90}, {"5m", 300}, {"2H", 7200}, {"3d", 259200}, {"50000d", 50000u * 86400u},
    };
    for (const auto& [text, seconds] : cases)
        EXPECT_EQ(Duration::ToSec(Duration::Parse(text)), seconds) << text;
}

TEST(Duration, NoneTakesNoTime) {
    const Maybe<Duration> none = Duration::Parse("");
    EXPECT_TRUE(none.absent());
    EXPECT_EQ(Duration::CalcEndTime(none, 1000), 1000);
    EXPECT_EQ(Duration::CalcEndTime({Duration::Type::Min, 2}, 1000), 1120);
}

TEST(Duration, RefusesWhatIsNone) {
    for (const char* text : {"d", "5.5h", "5 weeks"}) {
        EXPECT_THROW(Duration::Parse(text), FormatException) << text;
    }
    for (const char* text : {"-1", "4294967296"}) {
        EXPECT_THROW(Duration::Parse(text), OverflowException) << text;
    }
    EXPECT_THAT([] { Duration::Parse("5X"); },
                testing::ThrowsMessage<FormatException>("Unsupported type letter X"));
    EXPECT_THROW(Duration::ToSec({Duration::Type{4}, 1}), ArgumentException);
}

} // namespace
} // namespace game
