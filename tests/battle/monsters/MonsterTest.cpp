#include "battle/monsters/Monster.h"

#include <gmock/gmock.h>

#include "battle/monsters/IAggro.h"
#include "battle/monsters/MonsterLink.h"
#include "battle/skills/Skill.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/DrawnField.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using testing::ElementsAre;

class MonsterTest : public testing::Test {
protected:
    const TestRegistry registry;
    TestBattle battle;
    Monster& wolf = battle.add();
    Monster& knight = battle.add(Uid::PC);
};

TEST_F(MonsterTest, AnOwnedUnitIsNoPlayer) {
    Monster& pet = battle.add(Uid::PC);
    pet.getInfo()->monsterType = MonsterType::Pet;
    knight.getInfo()->guildId = 5;
    EXPECT_TRUE(pet.isPlayer());
    pet.setOwner(&knight);
    EXPECT_FALSE(pet.isPlayer());
    EXPECT_TRUE(pet.IsPlayerOrOwnedByPlayer());
    EXPECT_EQ(pet.getGuildId(), 5u);
    EXPECT_EQ(battle.world.findMyPet(knight.getUid()), &pet);
    EXPECT_TRUE(pet.isInvalidTarget());

    battle.world.removeEntity(knight.getUid());
    EXPECT_FALSE(pet.isPlayer());
    EXPECT_FALSE(pet.IsPlayerOrOwnedByPlayer());
    EXPECT_EQ(pet.getGuildId(), 0u);
}

TEST_F(MonsterTest, EachSideControlsItsOwn) {
    const struct {
        bool server;
        const Monster& unit;
        bool skill, move;
    } cases[] = {{true, knight, true, false},
                 {true, wolf, true, true},
                 {false, knight, true, true},
                 {false, wolf, false, false}};
    for (const auto& [server, unit, skill, move] : cases) {
        battle.world.isServer = server;
        EXPECT_EQ(unit.controlOwner_Skill(), skill);
        EXPECT_EQ(unit.controlOwner_Move(), move);
    }
}

TEST_F(MonsterTest, IsSharedWithAllWhenItIsAGateOrObserves) {
    const struct {
        MonsterType type;
        int32_t teamFlag;
        EntitySyncRange range;
    } cases[] = {{MonsterType::Gate, 3, EntitySyncRange::Global},
                 {MonsterType::Monster, -1, EntitySyncRange::Global},
                 {MonsterType::Pet, 0, EntitySyncRange::Near}};
    for (const auto& [type, teamFlag, range] : cases) {
        wolf.getInfo()->monsterType = type;
        wolf.teamFlag = teamFlag;
        EXPECT_EQ(wolf.syncRange(), range) << static_cast<int32_t>(type);
    }
}

TEST_F(MonsterTest, KnowsFriendsAndEnemies) {
    Monster& bear = battle.add(Uid::AI, "", 1, 1);
    Monster& pet = battle.add();
    pet.getInfo()->monsterType = MonsterType::Pet;
    EXPECT_EQ(wolf.getRelation(&wolf), Relation::Friend);
    EXPECT_EQ(wolf.getRelation(nullptr), Relation::Neutral);
    EXPECT_EQ(wolf.getRelation(&pet), Relation::Neutral);
    EXPECT_TRUE(wolf.isEnemy(&bear));
    EXPECT_FALSE(wolf.isEnemy(&knight)) << "they are of one side";
    EXPECT_EQ(wolf.getEnemyTeamFlag(), 1);
}

TEST_F(MonsterTest, AimsAtTheLiving) {
    std::vector<uint64_t> told;
    battle.world.events.onSetMainTarget.add([&](Monster&, uint64_t target) { told.push_back(target); });
    Monster& pet = battle.add();
    pet.getInfo()->monsterType = MonsterType::Pet;

    wolf.SetMainTarget(&knight);
    wolf.SetMainTarget(&pet);
    EXPECT_EQ(wolf.mainTarget(), &knight);
    EXPECT_THAT(told, ElementsAre(knight.getUid()));
    wolf.aggro().AddAggro(wolf, &pet, AggroType::Taunt);
    EXPECT_EQ(wolf.mainTarget(), &knight);

    knight.setCurHp(0);
    EXPECT_EQ(wolf.mainTarget(), nullptr);
    knight.setCurHp(1);
    EXPECT_EQ(wolf.mainTarget(), nullptr) << "forgotten";

    wolf.SetMainTarget(&knight);
    wolf.SetMainTarget(nullptr);
    EXPECT_EQ(wolf.prevTarget(), &knight);
    wolf.setCurHp(0);
    wolf.SetMainTarget(&knight);
    EXPECT_THAT(told, ElementsAre(knight.getUid(), knight.getUid(), 0, 0));
}

TEST_F(MonsterTest, ItsLinkEndsWithIt) {
    const std::shared_ptr<MonsterLink> link = wolf.getLink();
    EXPECT_EQ(link, wolf.getLink());
    EXPECT_TRUE(MonsterLinkInterface::IsLinkOf(link.get(), &wolf));
    battle.world.removeEntity(wolf.getUid());
    EXPECT_FALSE(MonsterLinkInterface::IsValid(link.get()));
    EXPECT_FALSE(MonsterLinkInterface::IsValid(nullptr));
}

TEST_F(MonsterTest, ReachesAsFarAsItSays) {
    const struct {
        float maxDist, dist;
        bool inDist;
        float remain;
    } cases[] = {{5, 4, true, 0},   {5, 7, false, 2},     {5, 5, false, 0},
                 {-1, 99, true, 0}, {0, 0.005f, true, 0}, {0, 1.01f, false, 1}};
    for (const auto& [maxDist, dist, inDist, expected] : cases) {
        float remain = -1;
        EXPECT_EQ(Monster::isTargetPosInDist({0, 9, 0}, {dist, 0, 0}, maxDist, remain), inDist) << dist;
        EXPECT_FLOAT_EQ(remain, expected) << dist;
    }
    knight.setCurHp(0);
    float remain = -1;
    EXPECT_TRUE(Monster::isTargetInDist({99, 0, 0}, &knight, 1, remain)) << "nobody has to go to the dead";
    EXPECT_EQ(remain, 0);
}

TEST_F(MonsterTest, StaysInTheWorldWhenItStepsAside) {
    const DrawnField field({"00000", "00000", "00000", "00000", "00000"});
    BattleWorld world(field.data);
    Monster bear(world);
    bear.init(wolf.getInfo(), 0, {4.5f, 0, 2.5f}, 0);
    const struct {
        Vector3 dir;
        float len;
        Vector3 pos;
    } cases[] = {{{-3, 0, 0}, 2, {2.5f, 0, 2.5f}},
                 {{1, 0, 0}, 2, {4.5f - 0.347296f, 0, 2.5f - 1.969616f}}, // after two turns of 50 degrees
                 {{1, 0, 0}, 99, {0.5f, 0, 4.5f}}};                       // after five, at the edge
    for (const auto& [dir, len, pos] : cases) {
        const Vector3 found = bear.getTargetPosTo(dir, len);
        EXPECT_NEAR(found.x, pos.x, 1e-4) << len;
        EXPECT_NEAR(found.z, pos.z, 1e-4) << len;
    }
}

TEST_F(MonsterTest, ShowsWhoItIs) {
    wolf.getInfo()->raceType = RaceType("Wolf");
    EXPECT_EQ(wolf.ToString(), format("[Monster] {0}:Wolf ", wolf.getUid()));
    wolf.setOwner(&knight);
    EXPECT_EQ(wolf.ToString(), format("[Monster] {0}:Wolf ownedBy:{1}", wolf.getUid(), knight.getUid()));
}

} // namespace
} // namespace game
