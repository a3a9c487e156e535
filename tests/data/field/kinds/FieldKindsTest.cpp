/*
 * Checks how the kinds of field differ in what they allow and compute: player limits, content
 * locks, tower and storm lookups, team places, kill buffs, team levels and respawn times. Most
 * tests build a bare field, hang NPC points or rows on it, and ask questions whose answers follow
 * from the type and order of what was added. No table is loaded here, so a field without settings
 * answers with its built-in defaults.
 */
#include <gmock/gmock.h>

#include <set>

#include "data/field/kinds/CastleBattleData.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/locks/ContentLockType.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

// The n-th call, counted from 0, makes npcs[n], and the tests lean on that index for towers,
// storms and teams. The id comes from the field itself, which keeps points of the same type apart
// by uid.
void add(FieldData& field, NpcType type, const Vector3& pos = {}) {
    auto npc = std::make_shared<NpcPointData>();
    npc->id = field.createNewNpcId("npc");
    npc->npcType = type;
    npc->pos = pos;
    field.npcs.edit().push_back(npc);
}

TEST(FieldKinds, HoldAsManyPlayersAsTheyAreFor) {
    FieldData field;
    WorldBossData boss;
    GlobalFieldData global;
    EXPECT_EQ(field.maxUserPerInstance(), 60);
    EXPECT_EQ(boss.maxUserPerInstance(), 30);
    EXPECT_EQ(global.maxUserPerInstance(), 30);
    // A limit set by hand replaces the default of each kind, hence 5 + 5 + 5 = 15.
    field.maxUser = boss.maxUser = global.maxUser = 5;
    EXPECT_EQ(field.maxUserPerInstance() + boss.maxUserPerInstance() + global.maxUserPerInstance(), 15);
}

TEST(FieldKinds, LockAllButTheChatBetweenServers) {
    const GlobalFieldData global;
    EXPECT_TRUE(global.CheckContentLock(ContentLockType::Battle));
    EXPECT_FALSE(global.CheckContentLock(ContentLockType::Chat));
    EXPECT_FALSE(FieldData().CheckContentLock(ContentLockType::Battle));
}

TEST(CastleBattleData, CountsItsTowers) {
    CastleBattleData castle;
    // Towers are numbered among themselves: points 0 and 2 are towers, so npcs[2] has index 1,
    // while the gate at npcs[1] gets -1.
    for (const NpcType type : {NpcType::CastleBattleTowerPoint, NpcType::CastleBattleGate,
                               NpcType::CastleBattleTowerPoint, NpcType::CastleBattleStartArea}) {
        add(castle, type);
    }
    EXPECT_EQ(castle.towers().size(), 2);
    EXPECT_EQ(castle.GetTowerIdx(castle.npcs[2]->uid()), 1);
    EXPECT_EQ(castle.GetTowerIdx(castle.npcs[1]->uid()), -1);
}

TEST(ShowDownSingleData, SendsTheStormToOneOfItsAreas) {
    ShowDownSingleData field;
    EXPECT_EQ(field.GetStormPosition(), nullptr);
    add(field, NpcType::DropBox);
    add(field, NpcType::Storm);
    add(field, NpcType::Storm);
    std::set<const NpcPointData*> chosen;
    // If both storms are equally likely, 200 draws miss one of them with a chance of 1 in 2^199.
    // The DropBox at npcs[0] must not turn up.
    for (int i = 0; i < 200; ++i) chosen.insert(field.GetStormPosition());
    EXPECT_THAT(chosen, testing::UnorderedElementsAre(field.npcs[1].get(), field.npcs[2].get()));
}

TEST(QuestDungeonData, ProtectsItsVips) {
    QuestDungeonDefenseData dungeon;
    EXPECT_FALSE(dungeon.isVip(7));
    dungeon.vipIds = {5, 7};
    EXPECT_TRUE(dungeon.isVip(7));
}

TEST(MobaData, PutsEachMemberOfATeamInItsPlace) {
    MobaData arena;
    arena.centerPos = Vec3{1, 2, 3};
    add(arena, NpcType::CastleBattleStartArea, {100, 5, 0});
    add(arena, NpcType::CastleBattleStartArea, {200, 5, 0});
    // Only teams 0 and 1 have a start area, so team 2 falls back to the centre.
    EXPECT_EQ(arena.GetTeamSpawnPoint(2, 0), (Vector3{1, 2, 3}));
    EXPECT_EQ(arena.GetTeamSpawnPoint(1, 0), (Vector3{200, 5, 0})); // for teams of any size
    arena.maxTeamMemberCount = 4;
    // Once the team size is known, members stand on a circle of radius 3 around their area. Of
    // four, member 0 is at x + 3 and member 1 a quarter turn further at z + 3, which rounding
    // makes inexact.
    EXPECT_EQ(arena.GetTeamSpawnPoint(1, 0), (Vector3{203, 5, 0}));
    EXPECT_LT((arena.GetTeamSpawnPoint(1, 1) - Vector3{200, 5, 3}).magnitude(), 0.001f);

    GlobalMobaData global;
    add(global, NpcType::CastleBattleStartArea, {100, 5, 0});
    EXPECT_EQ(global.GetTeamSpawnPoint(0), (Vector3{100, 5, 0}));
}

TEST(MobaData, GivesABuffForAKill) {
    MobaData arena;
    arena.monsterBuffs.edit().resize(2);
    // This reference serves as the expected address below, so the list must not be resized after
    // this line.
    MobaSkillBuffList& buff = arena.monsterBuffs.edit()[1];
    buff.monsterIds = {7};
    buff.duration = 30;
    buff.isTeamBuff = true;
    for (const auto type : {MonsterStateType::PK, MonsterStateType::Peace}) {
        buff.buffs.edit().emplace_back().buffType = type;
    }
    EXPECT_EQ(arena.FindMonsterKillBuff(7), &buff);
    EXPECT_EQ(arena.FindMonsterKillBuff(8), nullptr);
    std::set<MonsterStateType> given;
    for (int i = 0; i < 200; ++i) {
        // The result is a copy that holds one entry drawn from the list and keeps the duration and
        // the team flag.
        const MobaSkillBuffList one = MobaData::GetRandomBuff(buff);
        ASSERT_EQ(one.buffs.size(), 1);
        EXPECT_EQ(std::pair(one.duration, one.isTeamBuff), std::pair(30.f, true));
        given.insert(one.buffs[0].buffType);
    }
    EXPECT_EQ(given.size(), 2);
}

TEST(GlobalMobaData, RaisesTheLevelOfATeam) {
    GlobalMobaData arena;
    EXPECT_EQ(arena.GetTeamLevel(0), -1);
    for (const float exp : {0, 100, 250}) arena.turretUpgradeInfo.edit().emplace_back().exp = exp;
    // Rows start at 0, 100 and 250 exp. With 120 the level is 1, of which 120 - 100 = 20 is earned
    // and 250 - 100 = 150 needed. The last level has no row after it and reports 1 of 1.
    const struct {
        float exp;
        int32_t level;
        float current, needed;
    } cases[] = {{0, 0, 0, 100}, {99, 0, 99, 100}, {100, 1, 0, 150}, {120, 1, 20, 150}, {300, 2, 1, 1}};
    for (const auto& c : cases) {
        EXPECT_EQ(arena.GetTeamLevel(c.exp), c.level) << c.exp;
        EXPECT_EQ(arena.GetCurrentLevelExp(c.exp), c.current) << c.exp;
        EXPECT_EQ(arena.GetNeededExp(c.level), c.needed) << c.exp;
    }
    EXPECT_EQ(arena.GetNextLvUpgradeInfo(1), &arena.turretUpgradeInfo[2]);
    EXPECT_EQ(arena.GetNextLvUpgradeInfo(2), nullptr);
}

TEST(GlobalMobaData, BringsMonstersBackSoonerWithEachGrade) {
    GlobalMobaData arena; // without settings of its own
    // Ten seconds less two for each grade, held at two: grade 4 gives 10 - 8 = 2, and grade 9
    // stays there.
    for (const auto& [grade, seconds] : {std::pair(0, 10), {1, 8}, {4, 2}, {9, 2}}) {
        EXPECT_EQ(arena.GetSpawnCooldownByGrade(grade), seconds);
    }
    const DateTimeOffset now{0};
    EXPECT_EQ(arena.GetNextSpawnReduceTick(now) - now, 60 * DateTimeOffset::ticksPerSecond);
    arena.mobaMonsterSpawnInfo.edit().maxRespawnTimeInSec = 20;
    EXPECT_EQ(arena.GetSpawnCooldownByGrade(1), 18);
}

} // namespace
} // namespace game
