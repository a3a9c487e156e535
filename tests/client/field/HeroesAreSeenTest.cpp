// Whether the ground of a field hides heroes from their players.
#include <gtest/gtest.h>

#include "client/battle/view/stage/CameraObstacle.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "client/field/FieldScenery.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Renderer.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// Whether a triangle lies between two points.
bool isBetween(const Vector3& from, const Vector3& to, const Vector3& a, const Vector3& b, const Vector3& c) {
    // Solves from + at * way = a + u * ab + v * ac. For the triangle (0, 0, 0), (1, 0, 0), (0, 1,
    // 0) and a way from (0.25, 0.25, -1) to (0.25, 0.25, 1), u and v are 0.25 and at is 0.5, so it
    // lies between.
    const Vector3 way = to - from, ab = b - a, ac = c - a, side = Vector3::Cross(way, ac);
    const float turn = Vector3::Dot(ab, side);
    // Near 0 the way runs along the triangle's plane. Such a triangle is seen edge on and hides
    // nothing, and dividing by turn would give useless numbers.
    if (std::abs(turn) < 1e-6f) return false;
    const Vector3 away = from - a, other = Vector3::Cross(away, ab);
    const float u = Vector3::Dot(away, side) / turn, v = Vector3::Dot(way, other) / turn;
    const float at = Vector3::Dot(ac, other) / turn;
    // The first three conditions keep the crossing inside the triangle, edges included. The last
    // two keep it strictly between the points, so a triangle that touches an end does not count.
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

    // Reads the scene that is loaded now, so it must be made after the field is built. It keeps
    // pointers to the obstacles and must not be used after the next load.
    Sight() {
        for (SceneObject* each : Scenes::find<FieldScenery>()->object()->children()) {
            const auto* renderer = each->get<MeshRenderer>();
            if (!renderer || renderer->isGround) continue;
            // The obstacle stays null for things that have none, such as rocks. These can never
            // clear.
            Thing& thing = things_.emplace_back(each->get<CameraObstacle>());
            const Shape& shape = *renderer->mesh;
            for (std::size_t i = 0; i < shape.triangles[0].size(); i += 3) {
                Triangle corners;
                for (std::size_t k = 0; k < 3; ++k)
                    corners[k] = each->toWorld(shape.vertices[shape.triangles[0][i + k]]);
                // A triangle is filed under each metre it touches from west to east: one from x
                // 2.3 to 4.1 goes into columns 2, 3 and 4. A line of sight then has to look
                // through a single column, which keeps thousands of heroes affordable.
                const auto [low, high] = std::minmax({corners[0].x, corners[1].x, corners[2].x});
                for (int x = static_cast<int>(std::floor(low)); static_cast<float>(x) <= high; ++x)
                    thing.columns[x].push_back(corners);
            }
        }
    }

    // Whether the usual camera over a hero does not see his chest.
    bool isHidden(const Vector3& hero) const {
        // Being hidden on one kind of screen is enough.
        return std::ranges::any_of(views, [&](const View& view) { return isHidden(hero, view); });
    }
    bool isHidden(const Vector3& hero, const View& view) const {
        // The eye is straight south of the hero, with the same x; blocks() depends on that. Its
        // height counts from zero, not from his feet.
        const Vector3 eye(hero.x, view.height, hero.z - view.distance);
        return std::ranges::any_of(things_, [&](const Thing& thing) {
            if (!thing.blocks(eye, hero + Vector3(0, 0.9f, 0))) return false;
            if (!thing.obstacle) return true;
            // The obstacle is updated for this very hero and eye, and then its alpha is read. If
            // it is still 1, the thing stays solid and he is hidden; anything less shows him.
            CameraObstacleManager::doUpdate(hero, eye, view.height / view.distance, *thing.obstacle);
            return thing.obstacle->object()->get<MeshRenderer>()->material()->color().a == 1;
        });
    }
    bool isInRock(const Vector3& hero) const {
        return std::ranges::any_of(things_, [&](const Thing& thing) {
            // Looks almost straight up from his feet: a rock he is stuck in has a side or top
            // above him. The millimetre to the north keeps the line from running exactly along
            // upright walls. Things that clear are left out.
            return !thing.obstacle && thing.blocks(hero + Vector3(0, 0.1f, 0), hero + Vector3(0, 4, 0.001f));
        });
    }

private:
    using Triangle = std::array<Vector3, 3>;
    struct Thing {
        CameraObstacle* obstacle = nullptr;
        std::unordered_map<int, std::vector<Triangle>> columns; // by their metres from west to east

        bool blocks(const Vector3& south, const Vector3& north) const {
            // Only north.x is looked up, since both points lie in the same column.
            const auto column = columns.find(static_cast<int>(std::floor(north.x)));
            return column != columns.end() && std::ranges::any_of(column->second, [&](const Triangle& each) {
                       // A cheap test first, by the first corner alone. The 3 metres of margin
                       // suffice as long as no triangle reaches farther than that from its first
                       // corner.
                       return each[0].z > south.z - 3 && each[0].z < north.z + 3 &&
                              isBetween(south, north, each[0], each[1], each[2]);
                   });
        }
    };
    std::vector<Thing> things_;
};

// Not even a hero who has leapt among the rocks, up to five metres from free ground.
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
                // Heroes stand on cells marked 0, and on cells marked ^ only if some 0 is found
                // within 5 cells of them.
                if (kind != '0' && (kind != '^' || drawing.share(x, z, "0", 5) == 0)) continue;
                const Vector3 hero =
                    Ground::below({static_cast<float>(x) + 0.5f, 0, static_cast<float>(z) + 0.5f});
                // The last two rows: with a height of 60 these are z 58 and 59. There a hero may
                // have rock above him, but must still be seen.
                const bool isEntrance = z > drawing.height() - 3;
                if (sight.isHidden(hero) || (kind == '0' && !isEntrance && sight.isInRock(hero))) {
                    // Collects the cells instead of failing at each, so that one message lists all
                    // bad places of a field, such as "12,40^".
                    hidden += std::to_string(x) + ',' + std::to_string(z) + kind + ' ';
                } else {
                    ++seen;
                }
            }
        }
        // Guards against a field whose drawing has hardly any free ground, where an empty list of
        // hidden cells would prove little.
        EXPECT_GT(seen, 500);
        EXPECT_EQ(hidden, "");
    }
}

} // namespace
} // namespace game
