#include "client/field/FieldScenery.h"

#include <gtest/gtest.h>

#include "core/tools/FileUtil.h"
#include "engine/scene/Ground.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

std::string readDrawing(const std::string& field) {
    return FileUtil::readText(sampleDataDir() / "FieldDrawings" / (field + ".txt"));
}

TEST(FieldDrawing, WhatLiesTogetherIsOneThing) {
    const FieldDrawing drawing(
        "00000\n"
        "0HHH0\r\n"
        "0HHH0\n"
        "000T0\n");
    EXPECT_EQ(drawing.width(), 5);
    EXPECT_EQ(drawing.height(), 4);
    const FieldDrawing::Block house = drawing.blockAt(1, 1);
    EXPECT_EQ(house.width, 3);
    EXPECT_EQ(house.height, 2);
    EXPECT_EQ(house.middleX(), 2.5f);
    EXPECT_TRUE(drawing.blockAt(2, 1).empty());
    EXPECT_TRUE(drawing.blockAt(1, 2).empty());
    EXPECT_EQ(drawing.at(-1, 0), ' ');
    EXPECT_EQ(drawing.at(5, 1), ' ');
    EXPECT_EQ(drawing.share(1, 1, "H", 1), 0.25f);
    EXPECT_EQ(drawing.beyond(8, 8), 5) << "three metres to the east, four to the north";
}

TEST(FieldWay, LeadsFromExitToExitAndThroughNothing) {
    for (const char* field : {"WolfMeadow", "Village"}) {
        const std::string text = readDrawing(field);
        const FieldDrawing drawing(text);
        const FieldWay way(drawing);
        ASSERT_FALSE(way.points().empty()) << field;
        EXPECT_EQ(way.points().front().x, static_cast<float>(drawing.width()) - 0.5f);
        EXPECT_EQ(way.points().back().x, 0.5f);
        for (const Vector2& each : way.points()) {
            EXPECT_EQ(drawing.at(static_cast<int>(each.x), static_cast<int>(each.y)), '0') << field;
        }
    }
    EXPECT_TRUE(FieldWay(FieldDrawing("TTT\nT0T\nTTT")).points().empty());
    EXPECT_TRUE(FieldWay(FieldDrawing("")).points().empty());
}

TEST(FieldScenery, PutsEachThingWhereItIsDrawn) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    for (const char* field : {"Village", "WolfMeadow", "GoblinCamp", "OgreDen"}) {
        Scenes::load(field);
        client.frames(2);
        const auto* scenery = Scenes::find<FieldScenery>();
        ASSERT_TRUE(scenery) << field;
        const std::string text = readDrawing(field);
        const FieldDrawing drawing(text);
        std::map<std::string, int> found;
        const std::map<std::string, char> kinds{{"House", 'H'}, {"Well", 'W'}, {"Tent", 'A'},
                                                {"Fire", 'F'},  {"Tree", 'T'}, {"Stone", 'I'}};
        for (SceneObject* each : scenery->object()->children()) {
            const auto kind = kinds.find(each->name);
            if (kind == kinds.end()) continue;
            ++found[each->name];
            const Vector3 at = each->position();
            EXPECT_EQ(drawing.at(static_cast<int>(at.x), static_cast<int>(at.z)), kind->second)
                << field << each->name;
            EXPECT_NEAR(at.y, Ground::below(at).y, 0.11f) << field << each->name;
        }
        if (std::string_view(field) == "Village") {
            EXPECT_EQ(found["House"], 7);
            EXPECT_EQ(found["Well"], 1);
        }
        if (std::string_view(field) == "GoblinCamp") EXPECT_EQ(found["Tent"], 7);
        if (std::string_view(field) == "OgreDen") EXPECT_EQ(found["Stone"], 4);
    }
    Scenes::clear();
    client.frames(1);
    EXPECT_EQ(Ground::below({3, 7, 3}).y, 7) << "no ground any more";
}

} // namespace
} // namespace game
