/*
 * Checks that the stored files of the sample fields fit their drawings and that each field can be
 * crossed. For each field the drawing is made into a grid, whose saved form must equal the stored
 * collision file; the stored jump distances are then loaded over that grid and searched.
 */
#include <gtest/gtest.h>

#include "core/text/TextUtil.h"
#include "core/tools/FileUtil.h"
#include "data/paths/PathFinder.h"
#include "sync/BinaryReader.h"
#include "tests/support/SampleData.h"

namespace game::JPSPlus {
namespace {

// Run `FieldPaths make sampledata/FieldDrawings sampledata` after a change to a drawing.
TEST(SampleFields, CanBeCrossedAsTheyAreDrawn) {
    const std::tuple<std::string, GridPos, GridPos> ways[] = {
        {"Village", {0, 12}, {50, 37}},
        {"WolfMeadow", {0, 23}, {63, 31}},
        {"GoblinCamp", {23, 47}, {12, 12}},
        {"OgreDen", {20, 50}, {20, 5}},
    };
    for (const auto& [field, from, to] : ways) {
        const std::string drawing = FileUtil::readText(sampleDataDir() / "FieldDrawings" / (field + ".txt"));
        // The last character, the line break at the end of the drawing, is cut off, as it would
        // otherwise add an empty row.
        const auto grid = std::make_shared<CollisionData>(
            split(std::string_view(drawing).substr(0, drawing.size() - 1), '\n'));
        EXPECT_EQ(FileUtil::readBytes(sampleDataDir() / "cab_collisiondata" / (field + ".bytes")),
                  grid->Save());

        const auto map = std::make_shared<PrecomputeMap>(grid);
        const std::vector<uint8_t> file =
            FileUtil::readBytes(sampleDataDir() / "cab_precomputemap" / (field + ".bytes"));
        BinaryReader reader(file);
        // The distances are loaded and not computed, so a stored file that no longer fits the
        // drawing can show up here.
        map->LoadMap(reader);
        std::vector<GridPos> path;
        EXPECT_TRUE(PathFinder(field, map).GetPath(from, to, path, true)) << field;
    }
}

} // namespace
} // namespace game::JPSPlus
