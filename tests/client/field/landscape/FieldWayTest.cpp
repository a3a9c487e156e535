/*
 * Runs the way finder over two sample drawings and checks that the way joins both side edges over
 * free cells.
 */
#include "client/field/landscape/FieldWay.h"

#include <gtest/gtest.h>

#include "client/field/landscape/FieldDrawing.h"
#include "core/tools/FileUtil.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

TEST(FieldWay, LeadsFromExitToExitAndThroughNothing) {
    for (const char* field : {"WolfMeadow", "Village"}) {
        const std::string text =
            FileUtil::readText(sampleDataDir() / "FieldDrawings" / (std::string(field) + ".txt"));
        const FieldDrawing drawing(text);
        const FieldWay way(drawing);
        ASSERT_FALSE(way.points().empty()) << field;
        // The way starts in the middle of the last column, so at 4.5 for a width of 5, and ends in
        // the first.
        EXPECT_EQ(way.points().front().x, static_cast<float>(drawing.width()) - 0.5f);
        EXPECT_EQ(way.points().back().x, 0.5f);
        for (const Vector2& each : way.points()) {
            EXPECT_EQ(drawing.at(static_cast<int>(each.x), static_cast<int>(each.y)), '0') << field;
        }
    }
    // The middle is free, but no free cell touches an edge, so there is no way.
    EXPECT_TRUE(FieldWay(FieldDrawing("TTT\nT0T\nTTT")).points().empty());
    EXPECT_TRUE(FieldWay(FieldDrawing("")).points().empty());
}

} // namespace
} // namespace game
