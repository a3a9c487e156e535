#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>

#include "core/random/MersenneTwister.h"
#include "state/rewards/RewardInfoHelper.h"
#include "tests/support/TestLog.h"

namespace game {
namespace {

// A test draws the same whenever it runs. With --gtest_shuffle that is what belongs to the seed, which is
// printed and --gtest_random_seed gives again.
class SameDraws : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override {
        const int32_t seed = 1 + testing::UnitTest::GetInstance()->random_seed();
        MersenneTwister::instance.Initialize(seed);
        RewardInfoHelper::randomStatic.Initialize(seed);
    }
};

} // namespace
} // namespace game

int main(int argc, char** argv) {
    // The sample game's days begin at the device's midnight, and tests name hours. TestClock has other zones.
    setenv("TZ", "UTC0", 1);
    tzset();
    testing::InitGoogleMock(&argc, argv);
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    listeners.Append(new game::TestLog);
    listeners.Append(new game::SameDraws);
    return RUN_ALL_TESTS();
}
