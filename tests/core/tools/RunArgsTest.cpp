#include "core/tools/RunArgs.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace game {
namespace {

TEST(RunArgs, ValuesFollowTheirKeys) {
    const RunArgs args({"-in", "a", "-out", "b", "-out", "c", "-k"});
    EXPECT_EQ(args.getArg("-out", "x"), "b");
    EXPECT_EQ(args.getArg("-k", "x"), "x");
    EXPECT_EQ(args.getArg("-OUT", "x"), "x");
    EXPECT_EQ(args.getArg(1, "x"), "a");
    EXPECT_EQ(args.getArg(7, "x"), "x");

    std::vector<std::string> values;
    RunArgs({"-k", "-k", "v"}).read("-k", [&](const std::string& value) { values.push_back(value); });
    EXPECT_THAT(values, testing::ElementsAre("-k", "v"));
}

} // namespace
} // namespace game
