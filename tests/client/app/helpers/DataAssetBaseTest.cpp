/*
 * Checks that a data asset fills its fields from the template file that bears its class name when
 * its instance is first used, and keeps that result: a file added later is not read any more.
 */
#include "client/app/helpers/DataAssetBase.h"

#include <gtest/gtest.h>

#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

struct View {
    float distance = 5;
    void authored(Authored& fields);
};
AUTHORED_RECORD(View, distance)

class CameraViewData : public DataAssetBase<CameraViewData>, public View {};
class FaultyData : public DataAssetBase<FaultyData>, public View {};
class MissingData : public DataAssetBase<MissingData>, public View {};

TEST(DataAssetBase, ReadsItsFileOnceOrHasDefaults) {
    TestEngine engine;
    LogCapture log;
    Templates::addFile("Data/CameraViewData", "CameraViewData:\n  distance 12\n");
    Templates::addFile("Data/FaultyData", "FaultyData:\n  distance 12\n  width 3\n");
    EXPECT_EQ(CameraViewData::Instance().distance, 12);
    EXPECT_TRUE(log.lines().empty());
    // The unknown field width spoils the whole file, so distance keeps its default of 5 although
    // its own line is fine.
    EXPECT_EQ(FaultyData::Instance().distance, 5);
    EXPECT_FALSE(log.lines().empty());

    EXPECT_EQ(MissingData::Instance().distance, 5);
    Templates::addFile("Data/MissingData", "MissingData:\n  distance 12\n");
    EXPECT_EQ(MissingData::Instance().distance, 5);
}

} // namespace
} // namespace game
