/*
 * Loads scenes from the sample data and checks what a player gets to see in them: roofs, people,
 * grass, and things in their places. The tests point Folders::program at the parent of the sample
 * data before loading, and run frames afterwards so that the scene is built before it is searched.
 * No battle is played; positions of hero and camera are computed from the scene or taken from
 * templates. The last test loads no scene and compares numbers of the lands' templates instead.
 */
#include "client/field/FieldScenery.h"

#include <gtest/gtest.h>

#include <cmath>
#include <filesystem>

#include "client/app/options/OptionManager.h"
#include "client/battle/presentation/camera/UprightView.h"
#include "client/battle/view/stage/CameraObstacle.h"
#include "client/battle/view/stage/CameraObstacleManager.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "engine/device/Screen.h"
#include "engine/scene/Camera.h"
#include "engine/scene/Ground.h"
#include "engine/scene/Renderer.h"
#include "engine/scene/SceneLight.h"
#include "engine/templates/Templates.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// On an upright screen the camera looks over the roof, whose gable would lie over him.
TEST(FieldScenery, ShowsTheHeroBehindARoof) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    Scenes::load("Village");
    client.frames(2);
    for (CameraObstacle* each : Scenes::all<CameraObstacle>()) {
        if (each->object()->name != "House") continue;
        // The hero stands north of the house, 4.6 metres beyond its radius, and the camera 8
        // metres south of him and 7 up, so the house lies between them.
        const Vector3 hero = each->pos() + Vector3(0, 0, each->radius + 4.6f);
        CameraObstacleManager::doUpdate(hero, hero + Vector3(0, 7, -8), 0.8f, *each);
        // An alpha below 1 means that the house has begun to clear.
        EXPECT_LT(each->object()->get<MeshRenderer>()->material()->color().a, 1);
    }
}

// An upright screen shows less of the sides.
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
        // The film has to be active and have run for some frames before its camera is asked where
        // things appear.
        film->setActive(true);
        client.frames(2);
        // Two points three metres apart at z 14, for the smith and the one he greets. Both must
        // keep a tenth of the width from either edge, on the tall screen as on the wide one.
        for (const float x : {13.0f, 16.0f}) {
            const float seen = film->child("view")->get<Camera>()->toViewport({x, 1, 14}).x;
            EXPECT_GT(seen, 0.1f) << width;
            EXPECT_LT(seen, 0.9f) << width;
        }
    }
}

TEST(FieldScenery, GrowsNoGrassForWhoWantsNone) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    const auto cornersOf = [&](int32_t grass) {
        // Set before the scene is loaded, so that the ground is built with this choice from the
        // start.
        OptionManager::options.grassVisible.set(grass);
        Scenes::load("HerbGarden");
        client.frames(2);
        std::size_t corners = 0;
        for (const MeshRenderer* each : Scenes::all<MeshRenderer>()) {
            // Grass adds corners to the ground's own meshes here, so their sum tells whether any
            // has grown. Only the two sums are compared, which leaves the field free to change its
            // shape.
            if (each->isGround) corners += each->mesh->vertices.size();
        }
        return corners;
    };
    const std::size_t with = cornersOf(1);
    EXPECT_LT(cornersOf(0), with);
}

TEST(FieldScenery, PutsEachThingWhereItIsDrawn) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    for (const char* field : {"Village", "WolfMeadow", "GoblinCamp", "OgreDen"}) {
        Scenes::load(field);
        client.frames(2);
        const auto* scenery = Scenes::find<FieldScenery>();
        ASSERT_TRUE(scenery) << field;
        const FieldDrawing drawing(scenery->drawing->text());
        std::map<std::string, int> found;
        // The name of an object and the letter that stands for it in the drawing. Children with
        // other names are passed over.
        const std::map<std::string, char> kinds{{"House", 'H'}, {"Well", 'W'}, {"Tent", 'A'},
                                                {"Fire", 'F'},  {"Tree", 'T'}, {"Stone", 'I'}};
        for (SceneObject* each : scenery->object()->children()) {
            const auto kind = kinds.find(each->name);
            if (kind == kinds.end()) continue;
            ++found[each->name];
            const Vector3 at = each->position();
            // Cutting off the fraction turns a position into its cell: x 12.5 and z 7.5 belong to
            // the letter at 12, 7.
            EXPECT_EQ(drawing.at(static_cast<int>(at.x), static_cast<int>(at.z)), kind->second)
                << field << each->name;
            // Things may stand up to 11 centimetres above or below the ground, but not float or
            // sink further.
            EXPECT_NEAR(at.y, Ground::below(at).y, 0.11f) << field << each->name;
        }
        // Without these counts a scene that built nothing would pass, as the loop would have had
        // nothing to check. A missing name counts as 0.
        if (std::string_view(field) == "Village") {
            EXPECT_EQ(found["House"], 7);
            EXPECT_EQ(found["Well"], 1);
        }
        if (std::string_view(field) == "GoblinCamp") EXPECT_EQ(found["Tent"], 7);
        if (std::string_view(field) == "OgreDen") EXPECT_EQ(found["Stone"], 4);
    }
    Scenes::clear();
    client.frames(1);
    // Where there is no ground, the point comes back at its own height, here 7.
    EXPECT_EQ(Ground::below({3, 7, 3}).y, 7) << "no ground any more";
}

// Red rings on the ground warn of blows. They would be lost on red ground in red light, and in thick air
// before an upright screen, whose camera is farther away.
TEST(FieldScenery, HidesNoWarnings) {
    TestClient client;
    Folders::program = sampleDataDir().parent_path();
    SceneObject* const nowhere = SceneObject::create("nowhere", nullptr);
    nowhere->setActive(false); // none of them needs to be built
    const ViewConfig& view = Templates::make("Misc/BattleCamera", nowhere)->get<UprightView>()->uprightConfig;
    const float blow = std::hypot(view.height, view.dist2) + 6; // metres from the camera: behind the hero
    // Goes by the folder and not by a list, so a new land is checked without a change here.
    for (const auto& file :
         std::filesystem::directory_iterator(Folders::program / "templates/Scenes/Lands")) {
        const std::string name = file.path().stem();
        SceneObject* const land = Templates::make("Scenes/Lands/" + name, nowhere);
        const Lighting& light = land->get<SceneLight>()->light;
        const Color& ground = land->get<FieldScenery>()->soil.high;
        // The ground's colour as lit by the ambient light and 0.7 of the sun. Red may be at most
        // 1.4 times green: with green at 0.3, a red of 0.42 is already too much.
        const float red = ground.r * (light.ambient.r + 0.7f * light.sun.r);
        const float green = ground.g * (light.ambient.g + 0.7f * light.sun.g);
        EXPECT_LT(red, 1.4f * green) << name;
        // The share of the view lost in the air at the distance of a blow: 0 at clearTo, 1 at
        // lostFrom. With clearTo 20 and lostFrom 60, a blow 30 metres away would give 10 / 40 =
        // 0.25 and just fail.
        EXPECT_LT((blow - light.clearTo) / (light.lostFrom - light.clearTo), 0.25f) << name;
    }
}

} // namespace
} // namespace game
