/*
 * Checks which Relation, Friend, Neutral or Enemy, getRelation gives for two monsters of a battle.
 * Each test puts players and AI monsters into a TestBattle, sets the team, party, guild, owner,
 * type or chaoGrade that should matter, and asks a field about pairs of them. Plain FieldData is
 * asked first, then one whose table row sets pkField, then the classes for other kinds of field,
 * where the same pair may come out differently.
 */
#include <gtest/gtest.h>

#include "core/definitions/MonsterTeamFlagType.h"
#include "data/characters/ChaoTable.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/GuildFieldData.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using enum Relation;

class FieldRelations : public testing::Test {
protected:
    Monster& player(int32_t team) { return battle.add(Uid::PC, "", 1, team); }
    Monster& monster(int32_t team) { return battle.add(Uid::AI, "", 1, team); }

    // Declared before battle, so that it is built first and destroyed last, and the battle with
    // its monsters never outlives it.
    TestRegistry registry;
    TestBattle battle;
};

TEST_F(FieldRelations, FollowTeamsAndParties) {
    const FieldData field;
    Monster &one = player(0), &other = player(0);
    EXPECT_EQ(field.getRelation(one, one), Friend);
    EXPECT_EQ(field.getRelation(one, other), Neutral);
    EXPECT_EQ(field.getRelation(one, monster(1)), Enemy);
    EXPECT_EQ(field.getRelation(one, monster(2)), Neutral);
    EXPECT_EQ(field.getRelation(one, monster(MonsterTeamFlagType::Observer)), Enemy);
    // Both stay on team 0, so the shared party alone turns their Neutral from above into Friend.
    one.getInfo()->partyId = other.getInfo()->partyId = 7;
    EXPECT_EQ(field.getRelation(one, other), Friend);
}

TEST_F(FieldRelations, LetPlayersFightWhereThatIsAllowed) {
    class AllUnited : public IUnionChecker {
        bool IsUnion(const Monster&, const Monster&) const override { return true; }
    };
    FieldData field;
    field.id = "arena";
    // The permission to fight is in the table, not in the field, so this row must carry the
    // field's id.
    addRow(registry.addTable<FieldInfoTable>(), "arena").pkField = true;
    Monster &one = player(0), &other = player(0);
    one.getInfo()->teamId = 1;
    other.getInfo()->teamId = 2;
    // Teams 1 and 2 do not make players enemies even here, whereas a monster of team 2, Neutral on
    // a plain field, now is one.
    EXPECT_EQ(field.getRelation(one, other), Neutral);
    EXPECT_EQ(field.getRelation(one, monster(2)), Enemy);
    EXPECT_EQ(field.getRelation(monster(2), monster(2)), Friend);

    FieldData::unionChecker = std::make_unique<AllUnited>();
    EXPECT_EQ(field.getRelation(one, other), Friend);
    // The checker is static and would outlast this test. It has to go before the guild is tried
    // too, or its answer would hide whether the shared guild 3 counts.
    FieldData::unionChecker = nullptr;
    one.getInfo()->guildId = other.getInfo()->guildId = 3;
    EXPECT_EQ(field.getRelation(one, other), Friend);
}

TEST_F(FieldRelations, DependOnTheKindOfField) {
    Monster &red = player(0), &blue = player(1), &redTower = monster(0), &blueTower = monster(1),
            &bluePet = monster(1), &box = monster(MonsterTeamFlagType::DropBox);
    redTower.getInfo()->monsterType = MonsterType::CastleTower;
    // The owner is all that tells bluePet from blueTower: to redTower in moba the tower is a
    // Friend, the pet an Enemy.
    bluePet.setOwner(&blue);
    red.getInfo()->guildId = 3;

    const CastleBattleData castle;
    const MobaData moba;
    const GlobalMobaData globalMoba;
    const GuildRaidData raid;
    const GuildPvPData guildPvP;
    const struct {
        const FieldData& field;
        const Monster &m1, &m2;
        Relation relation;
    } cases[] = {{castle, red, blue, Enemy},
                 {castle, red, redTower, Neutral},
                 {castle, blue, bluePet, Friend},
                 {castle, blue, redTower, Enemy},
                 {moba, redTower, blueTower, Friend},
                 {moba, red, blueTower, Enemy},
                 {moba, redTower, bluePet, Enemy},
                 {moba, red, redTower, Friend},
                 {globalMoba, box, redTower, Friend},
                 {globalMoba, box, red, Enemy},
                 {globalMoba, redTower, blueTower, Enemy},
                 {raid, blue, bluePet, Friend},
                 {raid, red, bluePet, Enemy},
                 {guildPvP, red, redTower, Friend},
                 {guildPvP, red, blue, Enemy}};
    // Each pair is asked both ways round, since a relation must not depend on who asks. A failure
    // prints the index of its case, counted from 0.
    for (const auto& c : cases) {
        EXPECT_EQ(c.field.getRelation(c.m1, c.m2), c.relation) << &c - cases;
        EXPECT_EQ(c.field.getRelation(c.m2, c.m1), c.relation) << &c - cases;
    }
}

TEST_F(FieldRelations, LetGuardsPunishTheChaotic) {
    const GuildBattleFieldData field;
    Monster &guard = monster(MonsterTeamFlagType::Guard), &good = player(0), &chaotic = player(0);
    // The two players differ in this grade alone, and only the guard minds it: between themselves
    // they stay Neutral.
    chaotic.getInfo()->chaoGrade = ChaoGrade::Step_2;
    EXPECT_EQ(field.getRelation(guard, good), Neutral);
    EXPECT_EQ(field.getRelation(guard, chaotic), Enemy);
    EXPECT_EQ(field.getRelation(good, monster(1)), Enemy);
    EXPECT_EQ(field.getRelation(good, chaotic), Neutral);
}

} // namespace
} // namespace game
