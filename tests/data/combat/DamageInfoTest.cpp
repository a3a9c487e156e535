/*
 * Checks how a hit is corrected by who deals it and who takes it. Both sides are first sorted into
 * player or monster. For a hit between players the attacker's race selects a row of the damage
 * class table, the defender's race an entry in it, and the attacker's PvP ability then raises that
 * rate. The last test covers what a hit keeps when it is sent as bytes.
 */
#include "data/combat/DamageInfo.h"

#include <gmock/gmock.h>

#include "data/combat/DamageClassAdTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using testing::ElementsAre;
using Kind = DamageInfo::CorrectionType;

TEST(DamageInfo, WhoeverIsMissingCountsAsAPlayer) {
    const TestRegistry registry;
    TestBattle battle;
    const Monster &player = battle.add(Uid::PC), &other = battle.add(Uid::AI);
    const struct {
        const Monster* attacker;
        const Monster* defender;
        Kind kind;
    } cases[] = {
        {&player, &player, Kind::P2P}, {&player, &other, Kind::P2M},  {&other, &player, Kind::M2P},
        {&other, &other, Kind::M2M},   {nullptr, nullptr, Kind::P2P}, {nullptr, &other, Kind::P2M},
        {&other, nullptr, Kind::M2P},
    };
    // A null monster is classed as a player, so a null attacker against a monster is P2M.
    for (const auto& [attacker, defender, kind] : cases) {
        EXPECT_EQ(DamageInfo::GetCorrectionType(attacker, defender), kind);
    }
}

TEST(DamageInfo, OnlyHitsBetweenPlayersDependOnTheirRaces) {
    TestRegistry registry;
    auto knights = std::make_unique<DamageClassData>();
    knights->attackerId = "Knight";
    knights->items = {{RaceType("Saint"), 0.8f}};
    registry.addTable<DamageClassAdTable>().Add(std::move(knights));

    TestBattle battle;
    Monster& knight = battle.add(Uid::PC, "Knight");
    const Monster& saint = battle.add(Uid::PC, "Saint");
    const Monster& wolf = battle.add(Uid::AI, "Saint");
    const Monster& nobody = battle.add(Uid::PC);
    knight.abilities.setAbility(MonsterAbilityType::PvPDmgRateUp, 0.5f);
    const LogCapture log;
    // The table rate 0.8 is raised by the ability of 0.5: 0.8 * (1 + 0.5) = 1.2.
    EXPECT_FLOAT_EQ(DamageInfo::GetCorrectionDamage(&knight, &saint), 1.2f);
    EXPECT_EQ(DamageInfo::GetCorrectionDamage(&knight, &wolf), 1);
    // A missing race or a missing attacker gives the neutral factor 1 without a log line, unlike a
    // pair of races that the table lacks.
    EXPECT_EQ(DamageInfo::GetCorrectionDamage(&knight, &nobody), 1);
    EXPECT_EQ(DamageInfo::GetCorrectionDamage(nullptr, &saint), 1);
    EXPECT_EQ(log.lines().size(), 0u);
    // Saint has no row as an attacker, and the row of Knight has no entry for Knight. Both give 1
    // and one log line, and the knight's own ability is left out too.
    EXPECT_EQ(DamageInfo::GetCorrectionDamage(&saint, &knight), 1);
    EXPECT_EQ(DamageInfo::GetCorrectionDamage(&knight, &knight), 1);
    EXPECT_THAT(log.lines(), ElementsAre("defenderInfo is null, attacker:Saint, defender:Knight",
                                         "defenderInfo is null, attacker:Knight, defender:Knight"));
}

TEST(DamageInfo, TheBlowStaysWithTheSender) {
    const auto received = roundTrip(DamageInfo(AttributeType::Fire, 12, true, true));
    EXPECT_EQ(received->attrType, AttributeType::Fire);
    EXPECT_EQ(received->realDmg, 12);
    EXPECT_TRUE(received->isDot);
    // isBlowaway arrives as false, so whoever receives the hit can't rely on it.
    EXPECT_FALSE(received->isBlowaway);
}

} // namespace
} // namespace game
