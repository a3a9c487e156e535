#include "client/field/FieldScenery.h"

#include <gtest/gtest.h>

#include "client/battle/view/stage/CameraObstacle.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Screen.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Renderer.h"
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

// The camera flies above it then, and its gable lay over him on an upright screen.
TEST(FieldScenery, ShowsTheHeroBehindARoof) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    Scenes::load("Village");
    client.frames(2);
    for (CameraObstacle* each : Scenes::all<CameraObstacle>()) {
        if (each->object()->name != "House") continue;
        const Vector3 hero = each->pos() + Vector3(0, 0, each->radius + 4.6f);
        CameraObstacleManager::doUpdate(hero, hero + Vector3(0, 7, -8), 0.8f, *each);
        EXPECT_LT(each->object()->get<MeshRenderer>()->material()->color().a, 1);
    }
}

// Upright they stood beside the picture.
TEST(FieldScenery, ShowsTheSmithAndWhomHeGreets) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    for (const auto& [width, height] : {std::pair(720, 1280), {1280, 720}}) {
        Screen::resize(width, height);
        Scenes::load("Village");
        client.frames(2);
        SceneObject* film = nullptr;
        for (const FieldSettingNpc* each : Scenes::all<FieldSettingNpc>()) {
            if (each->object()->name == "Village.Blacksmith") film = each->object()->child("greeting/scene");
        }
        ASSERT_TRUE(film);
        film->setActive(true);
        client.frames(2);
        for (const float x : {13.0f, 16.0f}) {
            const float seen = film->child("view")->get<Camera>()->toViewport({x, 1, 14}).x;
            EXPECT_GT(seen, 0.1f) << width;
            EXPECT_LT(seen, 0.9f) << width;
        }
    }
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

// Whether a triangle lies between two points.
bool isBetween(const Vector3& from, const Vector3& to, const Vector3& a, const Vector3& b, const Vector3& c) {
    const Vector3 way = to - from, ab = b - a, ac = c - a, side = Vector3::Cross(way, ac);
    const float turn = Vector3::Dot(ab, side);
    if (std::abs(turn) < 1e-6f) return false;
    const Vector3 away = from - a, other = Vector3::Cross(away, ab);
    const float u = Vector3::Dot(away, side) / turn, v = Vector3::Dot(way, other) / turn;
    const float at = Vector3::Dot(ac, other) / turn;
    return u >= 0 && v >= 0 && u + v <= 1 && at > 0 && at < 1;
}

// All that stands in a field and does not get clear before the hero.
class Sight {
public:
    // As in templates/Misc/BattleCamera.txt, the second one on upright screens.
    struct View {
        float height, distance;
    };
    static constexpr View views[] = {{10.2f, 12}, {15.9f, 19.2f}};

    Sight() {
        for (SceneObject* each : Scenes::find<FieldScenery>()->object()->children()) {
            const auto* renderer = each->get<MeshRenderer>();
            if (!renderer || renderer->isGround) continue;
            Thing& thing = things_.emplace_back(each->get<CameraObstacle>());
            const Shape& shape = *renderer->mesh;
            for (std::size_t i = 0; i < shape.triangles[0].size(); i += 3) {
                Triangle corners;
                for (std::size_t k = 0; k < 3; ++k)
                    corners[k] = each->toWorld(shape.vertices[shape.triangles[0][i + k]]);
                const auto [low, high] = std::minmax({corners[0].x, corners[1].x, corners[2].x});
                for (int x = static_cast<int>(std::floor(low)); static_cast<float>(x) <= high; ++x)
                    thing.columns[x].push_back(corners);
            }
        }
    }

    // Whether the usual camera over a hero does not see his chest.
    bool isHidden(const Vector3& hero) const {
        return std::ranges::any_of(views, [&](const View& view) { return isHidden(hero, view); });
    }
    bool isHidden(const Vector3& hero, const View& view) const {
        const Vector3 eye(hero.x, view.height, hero.z - view.distance);
        return std::ranges::any_of(things_, [&](const Thing& thing) {
            if (!thing.blocks(eye, hero + Vector3(0, 0.9f, 0))) return false;
            if (!thing.obstacle) return true;
            CameraObstacleManager::doUpdate(hero, eye, view.height / view.distance, *thing.obstacle);
            return thing.obstacle->object()->get<MeshRenderer>()->material()->color().a == 1;
        });
    }
    bool isInRock(const Vector3& hero) const {
        return std::ranges::any_of(things_, [&](const Thing& thing) {
            return !thing.obstacle && thing.blocks(hero + Vector3(0, 0.1f, 0), hero + Vector3(0, 4, 0.001f));
        });
    }

private:
    using Triangle = std::array<Vector3, 3>;
    struct Thing {
        CameraObstacle* obstacle = nullptr;
        std::unordered_map<int, std::vector<Triangle>> columns; // by their metres from west to east

        bool blocks(const Vector3& south, const Vector3& north) const {
            const auto column = columns.find(static_cast<int>(std::floor(north.x)));
            return column != columns.end() && std::ranges::any_of(column->second, [&](const Triangle& each) {
                       return each[0].z > south.z - 3 && each[0].z < north.z + 3 &&
                              isBetween(south, north, each[0], each[1], each[2]);
                   });
        }
    };
    std::vector<Thing> things_;
};

// Also when he has leapt among the rocks, up to five metres from free ground.
TEST(FieldScenery, HidesNobody) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    std::vector<std::string> fields{"Village", "WolfMeadow", "GoblinCamp", "OgreDen"};
    for (const auto& land :
         std::filesystem::directory_iterator(Folders::program / "templates/Scenes/Lands")) {
        fields.push_back("Lands/" + land.path().stem().string());
    }
    for (const std::string& field : fields) {
        SCOPED_TRACE(field);
        Scenes::load(field);
        client.frames(2);
        const FieldDrawing drawing(Scenes::find<FieldScenery>()->drawing->text());
        const Sight sight;
        int seen = 0;
        std::string hidden;
        for (int z = 0; z < drawing.height(); ++z) {
            for (int x = 0; x < drawing.width(); ++x) {
                const char kind = drawing.at(x, z);
                if (kind != '0' && (kind != '^' || drawing.share(x, z, "0", 5) == 0)) continue;
                const Vector3 hero =
                    Ground::below({static_cast<float>(x) + 0.5f, 0, static_cast<float>(z) + 0.5f});
                const bool isEntrance = z > drawing.height() - 3;
                if (sight.isHidden(hero) || (kind == '0' && !isEntrance && sight.isInRock(hero))) {
                    hidden += std::to_string(x) + ',' + std::to_string(z) + kind + ' ';
                } else {
                    ++seen;
                }
            }
        }
        EXPECT_GT(seen, 500);
        EXPECT_EQ(hidden, "");
    }
}

} // namespace
} // namespace game
