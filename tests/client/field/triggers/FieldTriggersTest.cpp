/*
 * Places triggers on a field, walks the hero to them and checks what goes off, what is sent to the
 * server and which position comes next. Triggers must be placed before the field is entered again,
 * because that is when the manager collects them. The tests then read the manager, the objects
 * below the triggers and the messages on the server's wire. One test uses a boss dungeon with its
 * own triggers instead.
 */
#include "battle/monsters/MonsterGenerator.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/triggers/FieldTriggerManager.h"
#include "core/generic/Exception.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

// A field with triggers to the right of the hero, five metres from each other.
class FieldTriggers : public testing::Test {
protected:
    using enum TriggerType;
    PlayedField play{"Village"};
    // Taken once at the start, so places stay fixed while the hero walks about.
    const Vector3 home = play.hero().getPos();

    Vector3 placeOf(int32_t nodeIndex) const {
        return home + Vector3(5 * static_cast<float>(nodeIndex), 0, 0);
    }
    // With a range of 2 and 5 metres between neighbours, the hero is within reach of one trigger
    // at a time. Node 0 is his starting place.
    FieldSettingTrigger& place(int32_t nodeIndex, std::vector<TriggerType> condition, bool oneTime) {
        TriggerPoint point;
        point.condition = std::move(condition);
        point.pos = placeOf(nodeIndex);
        point.nodeIndex = nodeIndex;
        point.range = 2;
        point.oneTime = oneTime;
        return *FieldSettingTrigger::create(BattleStage::instance()->object(), point);
    }
    FieldTriggerManager& begin() {
        play.travel("Village"); // which finds what stands on the stage
        return *play.world().triggerMgr();
    }
    void walkTo(int32_t nodeIndex) {
        play.walkTo(placeOf(nodeIndex));
        // Two seconds for the trigger to notice the hero and for its messages to reach the server.
        play.client.frames(60);
    }
    // Indices in the order the messages arrived, repeats included, since the number of messages
    // matters to the tests.
    std::vector<int32_t> sent() const {
        std::vector<int32_t> all;
        for (const auto& each : play.game.server.wire.all<NetMsg::ActivateTrigger>()) {
            all.push_back(each->triggerIndex);
        }
        return all;
    }
};

TEST_F(FieldTriggers, GoOffWhereTheHeroComesAndLeadHimOn) {
    place(1, {HeroInRange}, true);
    place(2, {HeroInRange}, false);
    place(3, {None}, true);
    FieldTriggerManager& triggers = begin();
    EXPECT_EQ(triggers.triggers().size(), 2u) << "the third one waits for nothing";
    EXPECT_FALSE(triggers.GetNextPosition({}));

    walkTo(1);
    EXPECT_EQ(sent(), (std::vector{1, 1})) << "once as he comes, once as it goes off";
    // Trigger 1 has gone off, so the way leads to node 2, at 2 * 5 = 10 metres from home.
    EXPECT_NEAR(triggers.GetNextPosition({})->x, home.x + 10, 0.01f);
    walkTo(2);
    walkTo(1);
    // The walk gives 1, 1, 2, 2, and the return to node 1 adds nothing. Node 2 is not for one
    // time, so the next visit adds another pair.
    EXPECT_EQ(sent().size(), 4u) << "the first one was for one time";
    walkTo(2);
    EXPECT_EQ(sent(), (std::vector{1, 1, 2, 2, 2, 2}));
    EXPECT_THROW(FieldTriggerManager::Add(*triggers.triggers()[0]), NotImplementedException);
}

TEST_F(FieldTriggers, ChangeWhatIsBelowThem) {
    std::vector<SceneObject*> lights;
    for (const int32_t node : {1, 2}) {
        // Node 1 can go off repeatedly and its light goes out when the hero leaves. Node 2 is for
        // one time and its light stays on, even back at node 0.
        FieldSettingTrigger& setting = place(node, {HeroInRange}, node == 2);
        lights.push_back(SceneObject::create("light", setting.object()));
        lights.back()->add<TriggerableOnOff>();
        // The lights start switched off, so a lit one must have been switched on by its trigger.
        lights.back()->setActive(false);
    }
    begin();
    for (const int32_t node : {1, 2, 0}) {
        walkTo(node);
        EXPECT_EQ(lights[0]->activeSelf(), node == 1);
        EXPECT_EQ(lights[1]->activeSelf(), node != 1) << "once for all";
    }
}

// The way to the ogre is shown, and his hall lights up.
TEST(OgreHall, WaitsForTheHero) {
    PlayedBattle play(BattleType::BossDungeon);
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    const FieldTriggerManager& triggers = *play.world().triggerMgr();
    // The first trigger has to go off before there is a next position to read, so this wait must
    // come before the dereference below.
    EXPECT_TRUE(play.client.until([&] { return !triggers.triggers()[0]->isActive(); }, 5));
    const Vector3 hall = *triggers.GetNextPosition({});
    // The fire is still switched off, and the argument lets the search find inactive objects too.
    const auto* const fire = Scenes::find<TriggerableOnOff>(true);
    ASSERT_TRUE(fire);
    EXPECT_FALSE(fire->object()->activeSelf());
    play.walkTo(hall + Vector3(0, 0, 3));
    EXPECT_TRUE(play.client.until([&] { return fire->object()->activeSelf(); }, 5));
}

TEST_F(FieldTriggers, WaitUntilNoMonsterIsNear) {
    place(1, {HeroInRange, MonsterNotInRange}, true);
    const FieldTrigger& trigger = *begin().triggers()[0];
    const auto wolf = std::make_shared<Monster>(play.hero().world);
    wolf->init(MonsterGenerator::generateAI(0, RaceType("Wolf"), 1, false), 1, {}, 0);
    // The wolf stands on the trigger itself and joins the world before the hero sets out. He is
    // then in range, but the second condition still holds the trigger back.
    wolf->setPos(placeOf(1));
    play.hero().world.addEntity(wolf);
    walkTo(1);
    EXPECT_TRUE(trigger.isActive());
    play.world().destroyAllCombatants([](const Combatant& each) { return !each.isUser(); });
    play.client.frames(60);
    // The hero has not moved: with the wolf gone both conditions are met, and a trigger for one
    // time is inactive after going off.
    EXPECT_FALSE(trigger.isActive());
}

// Members hear from the server that a trigger has gone off, and do not tell it again.
TEST_F(FieldTriggers, GoOffForAWholeParty) {
    place(1, {HeroInRange}, true);
    FieldTriggerManager& triggers = begin();
    NetMsg::ActivateTrigger::Notify notify;
    notify.teamId = play.world().myTeamId;
    // No trigger has index 7, so that message changes nothing, while 1 sets off the placed one and
    // yields a next position.
    for (const int32_t node : {7, 1}) {
        notify.triggerIndex = node;
        play.player.client.OnMsg(notify);
        EXPECT_EQ(triggers.GetNextPosition({}).has_value(), node == 1);
    }
    play.client.frames(5);
    // The hero stayed at home, so a message here could only be an echo of the notification.
    EXPECT_TRUE(sent().empty());
}

} // namespace
} // namespace game
