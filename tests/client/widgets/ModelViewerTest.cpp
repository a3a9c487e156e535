/*
 * Checks the viewer that stands a character, vehicle or pet under the pivot of a ModelViewerHelper
 * and shows it as a picture in the interface. A load either keeps the model that already stands
 * there or replaces it, and the result is not there at once, so the tests let frames pass before
 * they look. The helper can be hidden, removed or made again, so it is searched for anew when it
 * is needed.
 */
#include "client/widgets/ModelViewer.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/Vehicle.h"
#include "data/characters/looks/SeqTable.h"
#include "data/framework/Data.h"
#include "data/pets/PetTable.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class ModelViewerTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    ModelViewer* viewer = nullptr;

    ModelViewerTest() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<BattleResourcePool>());
        viewer = SceneObject::create("viewer", client.canvas())->add<ModelViewer>();
        viewer->object()->need<Image>();
        Rect::of(*viewer->object()).setSize({400, 600});
    }

    static MonsterInfo hero(std::initializer_list<std::shared_ptr<ItemSchema>> items) {
        MonsterInfo info;
        info.raceType = RaceType("Crusader");
        *info.items = items;
        return info;
    }
    static SceneObject* pivot() { return Scenes::find<ModelViewerHelper>()->modelPos; }
    // Who stands there.
    SceneObject* model() {
        // Frames pass first so that a new model is in place and a replaced one is gone; one left
        // behind would make the count two.
        client.frames(2);
        const auto all = pivot()->children();
        EXPECT_EQ(all.size(), 1u);
        return all.at(0);
    }
};

TEST_F(ModelViewerTest, KeepsWhoWearsTheSameThings) {
    const auto sword = makeItem("WornSword_A", 1), other = makeItem("WornSword_A", 2);
    viewer->LoadCharacter(hero({sword}), "LobbyAni_stand");
    SceneObject* const first = model();
    sword->strengthen = 7;
    viewer->LoadCharacter(hero({sword}), "LobbyAni_stand");
    EXPECT_EQ(model(), first);
    // Here only the number given to makeItem differs, and in the next load the number stays 2
    // while the name changes; either is enough for a new model, though strengthen was not.
    viewer->LoadCharacter(hero({other}), "LobbyAni_stand");
    SceneObject* const second = model();
    EXPECT_NE(second, first);
    viewer->LoadCharacter(hero({makeItem("FineSword_A", 2)}), "LobbyAni_stand");
    EXPECT_NE(model(), second) << "it became another thing";

    viewer->Hide();
    EXPECT_FALSE(Scenes::find<ModelViewerHelper>()) << "its camera rests";
    viewer->Show();
    EXPECT_TRUE(model()->active());
    viewer->Cleanup();
    client.frames(1);
    // The wider search must find nothing either, so Cleanup has to remove the helper and not just
    // switch it off.
    EXPECT_FALSE(Scenes::find<ModelViewerHelper>(true));
    EXPECT_EQ(RenderTexture::count(), 0);
}

TEST_F(ModelViewerTest, ShowsOnlyTheNewPictureAfterAnotherScene) {
    for (int scene = 0; scene < 2; ++scene) {
        viewer->LoadCharacter(hero({}), "LobbyAni_stand");
        client.frames(1);
        EXPECT_THAT(viewer->object()->children(), testing::SizeIs(1));
        // Takes the helper away behind the viewer's back. The next load has to make another and
        // must not leave the old picture beside the new one.
        Scenes::find<ModelViewerHelper>()->object()->destroy();
        client.frames(1);
    }
}

TEST_F(ModelViewerTest, AVehicleThatComesTooLateComesNowhere) {
    viewer->LoadVehicle(VehicleSchema(5, 1, "Pony"));
    viewer->LoadCharacter(hero({}), "LobbyAni_stand");
    // Long enough for the late pony to show up, if it were still wanted.
    client.frames(30);
    EXPECT_EQ(model()->name, "Crusader");
    EXPECT_FALSE(Scenes::find<Vehicle>(true));

    viewer->LoadVehicle(VehicleSchema(5, 1, "Pony"));
    SceneObject* const pony = model();
    EXPECT_TRUE(pony->getInTree<Animation>()->playing("Stand"));
    // Another number with the same name keeps the vehicle, unlike the items of a hero.
    viewer->LoadVehicle(VehicleSchema(6, 1, "Pony"));
    EXPECT_EQ(model(), pony);
    EXPECT_FALSE(viewer->HasSequence("LobbyAni_stand"));
    viewer->LoadVehicle(VehicleSchema(6, 1, "Dragon"));
    client.frames(1);
    EXPECT_TRUE(pivot()->children().empty());
}

TEST_F(ModelViewerTest, PetsAreAsLargeAsTheirRowSays) {
    auto& row = changeable(*Data::PetTable()->Get("Fox"));
    row.windowScale = Vec3{2, 2, 2};
    row.windowPos = Vec3{0, 1, 0};
    viewer->LoadPet(PetSchema(5, 1, "Fox"));
    SceneObject* const fox = model();
    EXPECT_EQ(fox->localScale(), Vector3::one * 2);
    EXPECT_EQ(fox->localPosition(), Vector3(0, 1, 0));
    viewer->LoadPet(PetSchema(6, 1, "Fox"));
    EXPECT_EQ(model(), fox);
}

TEST_F(ModelViewerTest, TurnsUnderTheFingerAndByItself) {
    viewer->LoadCharacter(hero({}), "LobbyAni_stand");
    client.frames(1);
    const auto yaw = [] { return pivot()->localRotation().eulerAngles().y; };
    const Vector2 center = Rect::of(*viewer->object()).center();
    viewer->autoRotate = true;
    Pointer::press(center);
    // A hundredth of the screen's width turns him by -12.5 degrees at any resolution, which reads
    // as 347.5 since angles run from 0 to 360.
    Pointer::move(center + Vector2(static_cast<float>(Screen::width()) / 100, 0));
    EXPECT_NEAR(yaw(), 360 - 12.5f, 0.01f);
    client.frames(30);
    EXPECT_NEAR(yaw(), 360 - 12.5f, 0.01f) << "the finger holds him";
    Pointer::release();
    // Left alone he turns one degree a frame: 30 frames take 347.5 to 317.5.
    client.frames(30);
    EXPECT_NEAR(yaw(), 360 - 12.5f - 30, 0.1f);
}

TEST_F(ModelViewerTest, MovesNowAndThenUntilHeIsTurned) {
    viewer->LoadCharacter(hero({}), "LobbyAni_stand");
    const auto moves = [&] {
        const auto* const animation = Scenes::find<ModelViewerHelper>()->object()->getInTree<Animation>();
        // Ends as soon as he leaves Idle, so a false answer means that he kept to it until the
        // time ran out.
        return client.until([&] { return !animation->playing("Idle"); }, 12);
    };
    client.frames(2);
    viewer->StartLobbyAni("LobbyAni_stand", "LobbyAni_nothing{0}");
    EXPECT_FALSE(moves());
    viewer->StartLobbyAni("LobbyAni_stand", "select_ani_{0}");
    EXPECT_TRUE(moves());
    client.wait(4);
    const Vector2 center = Rect::of(*viewer->object()).center();
    // Turning him by hand ends the movements that StartLobbyAni began, so the last wait must run
    // out.
    client.drag(center, center + Vector2(30, 0));
    EXPECT_FALSE(moves());
}

} // namespace
} // namespace game
