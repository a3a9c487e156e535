/*
 * Follows the client's battle from the making of its scene parameter to its end, and over changes
 * of field between. Most tests play against the sample server and compare what the client holds
 * with what was asked for or with the server's own world. Objects that a change should remove are
 * held by a Ref, which turns false when they are destroyed, while those that should stay are
 * compared by identity. Faults and endings are read from the captured log.
 */
#include "client/battle/view/BattleController.h"

#include <gmock/gmock.h>

#include "battle/entities/Entity.h"
#include "battle/entities/TempObject.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/loading/SceneLoader.h"
#include "client/net/session/CurrentBattle.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemType.h"
#include "messages/travel/Warps.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using testing::Contains;

// Scale and pause are shared by the whole game, so a destroyed battle scene has to set them back
// to 1 and running.
TEST(BattleController, LeavesTheGamesTimeAsItWas) {
    PlayedField play("WolfMeadow");
    BattleTime::setTimeScale(0.5f);
    BattleTime::setPause(true);
    const int64_t tick = BattleScene::instance()->elapsedTicks();
    play.client.frames(3);
    EXPECT_EQ(BattleScene::instance()->elapsedTicks(), tick) << "it stands still";
    // Neither value may replace the 0.5. NAN needs its own case, because each ordered comparison
    // with it is false and a plain test for negative numbers would let it through.
    for (const float scale : {-1.0f, NAN}) BattleTime::setTimeScale(scale);
    EXPECT_EQ(BattleTime::timeScale(), 0.5f);
    BattleScene::instance()->destroy(false);
    EXPECT_EQ(BattleTime::timeScale(), 1);
    EXPECT_FALSE(BattleTime::Paused());
}

// The answer for the first field comes when the second one is on its way.
TEST(BattleController, TakesOnlyTheBattleThatItAskedFor) {
    PlayedField play("WolfMeadow");
    // Holds back the answer for GoblinCamp, so that it is still under way when the journey to
    // OgreDen begins.
    play.game.server.wire.lag = 5;
    SceneLoader::LoadBattle("GoblinCamp");
    play.client.frames(8);
    play.game.server.wire.lag = 0;
    play.travel("OgreDen");
    EXPECT_EQ(CurrentBattle::getFieldId(), "OgreDen");
    // A late answer that was accepted as well could leave a second controller beside the first.
    EXPECT_EQ(Scenes::all<BattleController>().size(), 1u);
}

// A warp to the same field replaces the world but keeps the scene and its stage, so nothing has to
// be loaded again.
TEST(BattleController, AnotherBattleOnTheSameMapKeepsTheScene) {
    PlayedField play("WolfMeadow");
    const Ref<Scene> scene = &Scenes::active();
    // The id is kept and not the pointer, because a new stage might lie at the old address.
    const uint64_t stage = BattleStage::instance()->object()->id;
    const Ref<WorldProxy> before = WorldProxy::instance();
    NetMsg::WarpToField warp;
    warp.fieldId = "WolfMeadow";
    play.player.ask(warp);
    // The old world has to be gone and the hero has to stand in the new one; either alone would be
    // too early for the checks below.
    EXPECT_TRUE(TestPlayer::soon([&] { return !before && CurrentBattle::hero(); }));
    EXPECT_TRUE(scene);
    EXPECT_EQ(BattleStage::instance()->object()->id, stage);
    EXPECT_EQ(play.difference(), "");
}

// The hero comes into a battle that has lasted longer than these things will.
TEST(BattleController, WhatIsThereIsAsOldAsTheServerHasIt) {
    PlayedField play("Village");
    BattleWorld& village = play.player.there().battle->world();
    play.travel("WolfMeadow");
    // The village grows old before the fire is made. A client that took the fire's age from the
    // beginning of the battle would find it burnt out on arrival.
    play.client.frames(2400);
    const auto fire = std::make_shared<TempObject>(village, Vector3(), ItemType::None, 40.0f);
    village.addEntity(fire);
    play.travel("Village");
    // The server's world is checked first: if the fire had ended there, its absence from the
    // client would prove nothing.
    EXPECT_TRUE(village.findEntity(fire->getUid()));
    EXPECT_TRUE(play.world().world().findEntity(fire->getUid()));
}

// The filter returns true for what is to be left out. A shop without a creator (0) stays, that of
// a stranger (7) is left out, and one with the player's own team id stays.
TEST(BattleController, OnlyOwnEventShopsAreThere) {
    PlayedField play("WolfMeadow");
    struct Shop : Entity {
        using Entity::Entity;
        uint64_t creator = 0;
        EntityType entityType() const override { return EntityType::EventShop; }
        uint64_t getUid() const override { return 5; }
        uint64_t creatorID() const override { return creator; }
    } shop(play.world().world());
    EXPECT_FALSE(BattleSimulation::filterAddEntity(shop));
    shop.creator = 7;
    EXPECT_TRUE(BattleSimulation::filterAddEntity(shop));
    shop.creator = play.player.team->Id();
    EXPECT_FALSE(BattleSimulation::filterAddEntity(shop));
}

TEST(BattleController, EndsWhenTheBattleIsOver) {
    PlayedField play("WolfMeadow");
    BattleController& controller = *BattleController::instance();
    // Found by its name, so the spelling has to match that of the object exactly.
    EXPECT_TRUE(Scenes::findObject("BatttleSimulationUpdator"));
    const LogCapture log;
    // Sets the result directly in the simulation, without a fight. The updating object is gone
    // after two frames, and after one more the controller has taken over the winner.
    controller.simulation()->setResult(1);
    play.client.frames(2);
    EXPECT_FALSE(Scenes::findObject("BatttleSimulationUpdator"));
    play.client.frames(1);
    EXPECT_EQ(controller.winTeamFlag, controller.simulation()->winTeamFlag);
    // Exactly once, although several frames pass after the end.
    EXPECT_THAT(log.lines(), Contains("simul.isGameOver").Times(1));
}

// Whoever begins a new one reads which classes it still lacks.
TEST(BattleController, NamesWhatAKindOfBattleLacks) {
    PlayedField play("Village");
    // An enum class can hold a number that has no name, so 55 stands for a kind that nobody has
    // written yet.
    changeable(*Data::FieldTable()->Get("MoonGarden")).type = BattleType{55};
    const LogCapture log(Logger::levelError);
    play.player.there().goTo("MoonGarden");
    play.player.there().pushWaiting();
    EXPECT_THROW(play.arrive("MoonGarden"), InvalidOperationException);
    // The first line names the class that the client lacks, the second the place where the server
    // lacks its course.
    EXPECT_THAT(log.lines(), Contains("No template and no class: 55BattleSceneParam"));
    EXPECT_THAT(log.lines(), Contains(testing::HasSubstr("server/courses/ has no Course for 55")));
}

// An engine is enough here, since making the parameter needs no server and no field.
TEST(BattleController, MakesTheKindOfEachBattle) {
    TestEngine engine;
    const LogCapture log;
    auto* const field = BattleController::createSceneParam(BattleType::Field);
    ASSERT_TRUE(dynamic_cast<FieldBattleSceneParam*>(field));
    EXPECT_EQ(field->object()->name, "FieldBattleSceneParam");
    // An unknown kind gives null and a line in the log, so whoever calls this has to check the
    // result.
    EXPECT_FALSE(BattleController::createSceneParam(BattleType{7}));
    EXPECT_THAT(log.lines(), Contains("sceneParam is null 7"));
}

} // namespace
} // namespace game
