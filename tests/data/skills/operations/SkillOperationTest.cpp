/*
 * Checks how an operation is read from its row of cells and when there is one at all. Most tests
 * go through readFrom, which places a few cells at a given position and leaves the operation null
 * if they hold nothing that does something. The parts are then looked at one by one: defaults,
 * buff units, summons and abnormal states. The last test turns to the binary form.
 */
#include "data/skills/operations/SkillOperation.h"

#include <gmock/gmock.h>

#include "data/csv/CSVCells.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;

// The operation whose cells from `cell` on, counted from 1, are these. All others are empty.
std::shared_ptr<SkillOperation> readFrom(int32_t cell, const std::string& cells) {
    // Cell 1 needs no comma before it, hence one less than the number: cell 15 follows 14 commas.
    CSVLine line(std::string(cell - 1, ',') + cells);
    std::shared_ptr<SkillOperation> oper;
    CSVCells(line.reader)(oper);
    return oper;
}

TEST(SkillOperation, NeedsATimingAShakeOrAPart) {
    // The number tells at which cell the text begins. Whom the operation applies to, in cell 1, is
    // not enough to make one, and a part whose main value is missing or zero does not count
    // either.
    const struct {
        int32_t cell;
        const char* cells;
        bool exists;
    } cases[] = {
        {1, "Friend", false},       {2, "0.5", true},
        {3, "0,1,1", false},                                   // a shake without intensity
        {7, "0.1", true},           {12, "1.2,1,TRUE", false}, // damage without an attribute
        {15, "Fire", true},         {20, "None", true},        // a state that only carries buff units
        {33, "0", false},                                      // healing
        {33, "-5%", false},         {33, "30", true},
        {38, "None,Self,1", false},                                   // a movement
        {45, ";", false},                                             // summons without a race
        {54, "Taunt", true},        {56, "MaxHp,10%,MaxMp,5", false}, // buff units alone
    };
    for (const auto& [cell, cells, exists] : cases) {
        EXPECT_EQ(readFrom(cell, cells) != nullptr, exists) << cell << ": " << cells;
    }
    EXPECT_TRUE(SkillOperation::Null.empty());
}

TEST(SkillOperation, EmptyCellsOfItsPartsGiveDefaults) {
    // Fire lands in cell 11, Ice in 15 and Stun in 20, so damage, damage over time and state each
    // have nothing but their first cell.
    const auto oper = readFrom(11, "Fire,,,,Ice,,,,,Stun");
    EXPECT_EQ(oper->applyTypeOverride, MonsterSkillApplyType::All);
    EXPECT_TRUE(oper->timings.present());
    EXPECT_EQ(oper->damageOp->dmgRate, 0);
    EXPECT_EQ(oper->dotOp->dmgRate, Amount::ZeroPoint);
    EXPECT_TRUE(oper->abnormalStateOp->shieldAmount.absent());
    EXPECT_EQ(oper->abnormalStateOp->onBeAttackedStateType, MonsterStateType::None);
    EXPECT_EQ(readFrom(38, "Dash")->warpOp->targetType, MonsterWarpTargetType::Target);
}

TEST(SkillOperation, LeavesOutBuffUnitsWithoutAnAbility) {
    // Buff units are pairs from cell 56 on. The first pair has the amount 7 but no ability, so the
    // second becomes the only unit. Taunt is there because buff units alone would give no
    // operation.
    const auto oper = readFrom(54, "Taunt,,,7,MaxHp,10%");
    EXPECT_THAT(oper->units().get(),
                ElementsAre(SkillBuffUnit{MonsterAbilityType::MaxHp, Amount::Rate(0.1f)}));
}

TEST(SkillSummonOpData, SummonsAtLeastLevelOne) {
    // The summoner's level is 9. Half of it is 4.5, which is cut to 4, and an empty or negative
    // cell is raised to 1.
    for (const auto& [cell, level] : {std::pair("50%", 4), {"", 1}, {"3", 3}, {"-3", 1}}) {
        EXPECT_EQ(readFrom(45, std::string("Wolf,") + cell)->summonOp->getSummonLevel(9), level) << cell;
    }
}

TEST(SkillAbnormalStateOpData, KnowsWhetherItDoesAnything) {
    // Returns a copy, because the operation that holds the state is gone when the lambda ends.
    const auto state = [](const std::string& cells) { return *readFrom(20, cells)->abnormalStateOp; };
    EXPECT_TRUE(state("None,TRUE,1,,5,,0,,,MaxHp,0").isEmptyEffect());
    // One effect is enough. In the last case the first buff unit amounts to 0, but the second does
    // not.
    for (const char* cells : {"Stun", "None,,,,,,5", "None,,,,,,,Slow", "None,,,,,,,,,MaxHp,0,MaxMp,1"}) {
        EXPECT_FALSE(state(cells).isEmptyEffect()) << cells;
    }
}

// On the wire the count comes before the time.
TEST(SkillAbnormalStateOpData, KeepsItsNumberOfEvents) {
    SkillAbnormalStateOpData state;
    state.eventType = MonsterStateEventType::OnAttack;
    // 300 does not fit into one byte. It travels as 2C 01, low byte first, followed by 00 00 80
    // 3F, which is 1 as a float.
    state.eventCount = 300;
    state.keepTime = 1;
    EXPECT_THAT(bytesOf(state), testing::HasSubstr("01 2C 01 00 00 80 3F"));
    EXPECT_EQ(roundTrip(state)->eventCount, 300);
}

} // namespace
} // namespace game
