/*
 * Checks a component that gives a standing model the face its race's table row names, either as a
 * skinned mesh or as a thing hung on a bone. The single test edits that row between three models:
 * no face, a face among the default meshes, and a default weapon declared to be a face. Each model
 * is built from the same body, gets the component and has two frames to receive its face.
 */
#include "client/battle/presentation/character/AddFaceToModel.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "data/characters/looks/ChrModelTable.h"
#include "data/framework/Data.h"
#include "data/items/models/PartType.h"
#include "engine/scene/Renderer.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

// Models that stand in a scene are named after their race.
TEST(AddFaceToModel, GivesTheFaceOfTheRace) {
    const SampleData data;
    TestClient client;
    ModuleManager::instance().start(ModuleManager::AddModule<BattleResourcePool>());
    auto& race = changeable(*Data::ChrModelTable()->Get(RaceType("Crusader")));
    Shader dissolving;
    dissolving.setName("Body_Dissolve");
    const auto stand = [&] {
        SceneObject* const model = AssetLoader::LoadSceneObject(race.defaultbody, true, true)->make(nullptr);
        model->name = "Crusader";
        // The body's own materials get the special shader before the component is added, so that
        // the face can take it over.
        for (auto* const each : model->allInTree<SkinnedRenderer>())
            each->ownMaterials()[0]->shader = &dissolving;
        model->add<AddFaceToModel>();
        client.frames(2);
        return model;
    };
    // Whatever renderer is not on an object called Body counts as the face; null means that none
    // was added.
    const auto faceOf = [](SceneObject& model) -> Renderer* {
        for (Renderer* const each : model.allInTree<Renderer>()) {
            if (each->object()->name != "Body") return each;
        }
        return nullptr;
    };
    const LogCapture log;
    EXPECT_FALSE(stand()->get<SkinnedMeshHolder>()) << "it has none";

    race.defaultmeshes.edit().face = ResourcePath("items/fineplatecoat/FinePlateCoat");
    const auto* const mask = faceOf(*stand());
    ASSERT_TRUE(mask);
    EXPECT_EQ(mask->material()->shader, &dissolving) << "both dissolve together";

    // The mesh is cleared first, so the face found next can come from the weapon entry alone.
    race.defaultmeshes.edit().face = {};
    race.defaultWeapon.edit().partType = PartType::Face; // a thing that hangs on a bone
    const auto* const hung = faceOf(*stand());
    ASSERT_TRUE(hung);
    EXPECT_EQ(hung->object()->getInParents<BattleResource>()->object()->parent()->name,
              race.defaultWeapon->attachto[0]);
}

} // namespace
} // namespace game
