/*
 * Covers a skill from its CSV lines to the copies built for single levels. A skill takes one line,
 * and further lines add operations to it by their marker. Build makes a separate copy for the
 * number asked for and keeps it, while the row stays as it was read. The last tests ask a skill
 * about its operations, its targets and its price, mostly on objects put together by hand.
 */
#include "data/skills/SkillData.h"

#include <gmock/gmock.h>

#include <thread>

#include "core/math/Vector3.h"
#include "data/framework/CSVTableMultiLine.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Turns a parse error into a test failure with its position, so a broken line does not merely show
// up as a missing skill.
std::vector<std::unique_ptr<SkillData>> readSkills(std::string lines) {
    const auto fail = [](const TableException& e) { ADD_FAILURE() << e.position << ": " << e.e; };
    return std::move(CSVTableMultiLine<SkillData>("SkillTable.csv", std::move(lines), false, fail).Datas);
}

// A line with a further operation, which has a timing alone: "1,All,0.5" is marker, target side and timing.
std::string operationLine(const std::string& cells, const std::string& endMark = "EEE") {
    // The 42 commas put the marker in the 43rd cell. The text in cells must hold exactly two
    // commas, as the 58 behind it then bring the end mark to the 103rd cell.
    return "\n" + std::string(42, ',') + cells + std::string(58, ',') + endMark;
}

TEST(SkillData, ReadsAndWritesAllCellsOfItsThreeLines) {
    const std::string lines =
        "Knight,3,TRUE,FALSE,slash,icons/slash.png,0.25,1,2,3,4,5,6,7%,8,9,0.5,0.6,0.7,0.1;0.2,LowHP,1;2;3,"
        "Arc,Self,1;2;3;4;5;6,Friend,10,11,12,13,MaleOnly,OnEvade,14;15,"
        "Arrow,0.1;0.3,10;20,TRUE,FALSE,TRUE,hand;foot,1;2;3,7;8;9,"
        "0,Enemy,0.5;1,1,2,3,4,5,6,7,8,Fire,1.2,0.3,TRUE,Poison,20%,4,5,TRUE,"
        "Stun,TRUE,0.4,OnAttack,5,Magic,100,Slow,2,MaxHp,10%,Strength,3,30,Physical,0.1,0.2,FALSE,"
        "Dash,TargetFromFirst,1,2,3,4,5,Wolf;Boar,50%,10,1,2,TRUE,FALSE,TRUE,40%,ConvertHpToMp,0.1;0.2,"
        "Agility,5,Stamina,6%,EEE" +
        operationLine("1,All,0.5") + operationLine("99,All,1.5");
    const auto skills = readSkills(lines);
    ASSERT_THAT(skills, SizeIs(1));
    const SkillData& skill = *skills[0];
    // The text written must equal the text read, so a column that is lost, moved or formatted
    // differently shows here; the next line asks the same after a trip through the bytes.
    EXPECT_EQ(csvOf(skill), lines);
    EXPECT_EQ(csvOf(*roundTrip(skill)), lines);

    EXPECT_EQ(skill.GetId(), "Knight.3");
    EXPECT_EQ(skill.preDelay, 2);
    EXPECT_EQ(skill.postMoveDelay, 5);
    EXPECT_EQ(skill.initCameraShake->intensity, 0.5f);
    EXPECT_EQ(skill.maxNumTargets, 13);
    EXPECT_EQ(skill.projectile->attachRot->z, 9);
    const SkillOperation& oper = *skill.oper0;
    EXPECT_EQ(oper.effPath, EffectPath::createSkill(RaceType("Knight"), 3, "0"));
    EXPECT_EQ(oper.cameraShakeOnHit->duration, 7);
    EXPECT_EQ(oper.dotOp->dmgRate, Amount::Rate(0.2f));
    EXPECT_TRUE(oper.abnormalStateOp->isGood);
    EXPECT_EQ(oper.abnormalStateOp->onBeAttackedStateType, MonsterStateType::Slow);
    EXPECT_EQ(oper.selfDamageOp->bloodsuckingRate, 0.2f);
    EXPECT_EQ(oper.warpOp->actionPenaltyDelay, 5);
    EXPECT_TRUE(oper.summonOp->isBoss);
    EXPECT_EQ(oper.units()[1].abilityType, MonsterAbilityType::Stamina);
    EXPECT_EQ(skill.oper1->timings[0], 0.5f);
    // The marker 99 stands for the operation on oneself, and its effect path ends in Self where
    // the first operation has 0.
    EXPECT_EQ(skill.operSelf->effPath.path, "skill3_Self");
}

TEST(SkillData, LinesThatAreNoSkillOrOperationChangeNothing) {
    const LogCapture log;
    // A line with no skill number or a negative one starts no skill, and the operations below it
    // are dropped rather than given to the skill before.
    const auto skills =
        readSkills("Knight,1" + operationLine("1,,0.1") + operationLine("1,,0.2") + operationLine("5,,0.3") +
                   "\nKnight," + operationLine("1,,0.4") + "\nKnight,-2" + operationLine("1,,0.5") +
                   "\nKnight,4" + operationLine("1,,0.6") + operationLine("1,,"));
    ASSERT_THAT(skills, SizeIs(2));
    // The second line with marker 1 replaces the first, so 0.2 remains. Marker 5 is ignored, and
    // 0.4 and 0.5 belong to lines that are no skills.
    EXPECT_THAT(skills[0]->oper1->timings.get(), ElementsAre(0.2f));
    EXPECT_EQ(skills[0]->operSelf, nullptr);
    EXPECT_EQ(skills[1]->skillType, 4);
    // The last line has marker 1 without a timing, which takes away the operation that 0.6 had
    // set.
    EXPECT_EQ(skills[1]->oper1, nullptr);
}

TEST(SkillData, EmptyCellsGiveDefaults) {
    const LogCapture log;
    const auto skills = readSkills("Knight,1" + operationLine("99,,1", "EE"));
    // The first line ends long before its end mark and the second has a wrong one. Both are
    // logged, but the skill is still read.
    EXPECT_THAT(log.lines(), ElementsAre("Oper0 endmark is error", "OperSelf endmark is error"));
    const SkillData& skill = *skills[0];
    EXPECT_EQ(skill.targetType, MonsterSkillTargetType::Nearest);
    EXPECT_EQ(skill.rangePivot, MonsterWarpTargetType::Target);
    EXPECT_EQ(skill.mana, Amount::ZeroPoint);
    EXPECT_EQ(skill.maxNumTargets, -1);
    EXPECT_TRUE(skill.seq.absent() && skill.initCameraShake.absent() && skill.targetPivotPos.absent() &&
                skill.rangePivotPosList.absent() && skill.triggerSubInfo.absent());
    EXPECT_FALSE(skill.projectile || skill.oper0 || skill.hasProjectile() || skill.IsTargetable());
}

// On the wire the pre-delay comes last.
TEST(SkillData, HasAnOrderOfItsOwnInThePack) {
    SkillData skill;
    // The values differ so that the bytes show their order: as little-endian floats, 1 is 00 00 80
    // 3F, 2 is 00 00 00 40 and 4 is 00 00 80 40.
    skill.postMoveDelay = 1;
    skill.preDelay = 2;
    skill.cooltime = 4;
    EXPECT_THAT(bytesOf(skill), HasSubstr("00 00 80 3F 00 00 00 40 00 00 80 40"));
}

TEST(SkillData, IsBuiltOnceForALevel) {
    const TestRegistry registry;
    SkillData row;
    row.oper0 = std::make_shared<SkillOperation>();
    const SkillData* const first = row.Build(0);
    EXPECT_EQ(first->getSkillLevel(), 1);
    EXPECT_EQ(row.Build(0), first);
    // Builds are kept by the number asked for, not by the resulting level. Build(0) has level 1
    // too, but it is another object than Build(1).
    EXPECT_NE(row.Build(1), first);
    EXPECT_EQ(row.Build(7)->getSkillLevel(), 7);
    // FindPrebuiltSkill only looks and builds nothing. A built skill does not carry the builds of
    // its row.
    EXPECT_EQ(row.FindPrebuiltSkill(8), nullptr);
    EXPECT_EQ(first->FindPrebuiltSkill(0), nullptr);

    // Without this, Build(0) would return the kept copy with no timings. The last check reads
    // first again, so this test needs copies from before the clear to stay alive.
    row.ClearPrebuiltSkill();
    row.oper0->timings = {0.5f};
    EXPECT_THAT(row.Build(0)->oper0->timings.get(), ElementsAre(0.5f));
    EXPECT_THAT(first->oper0->timings.get(), IsEmpty());
}

TEST(SkillData, ParallelBattlesBuildItsLevels) {
    const TestRegistry registry;
    const SkillData row;
    // Declared after row, so the threads have joined before the row is destroyed. Four of them ask
    // for the same levels, 1 to 49, to make them meet while building.
    std::vector<std::jthread> battles;
    for (int i = 0; i < 4; ++i) {
        battles.emplace_back([&] {
            for (uint8_t level = 1; level < 50; ++level) EXPECT_EQ(row.Build(level)->getSkillLevel(), level);
        });
    }
}

// Levels change the projectile too, so each has its own.
TEST(SkillData, ABuiltSkillHasAProjectileOfItsOwn) {
    TestRegistry registry;
    auto arrow = std::make_unique<ProjectileData>();
    arrow->name = "Arrow";
    // The address is taken before the table becomes the owner, so that the copy can be told from
    // the row further down.
    const ProjectileData* const tableRow = arrow.get();
    registry.addTable<ProjectileTable>().Add(std::move(arrow));
    SkillData row;
    row.projectile = std::make_shared<SkillProjectileFireData>();
    row.projectile->projectileName = "Arrow";

    // Build looks up the projectile by name and copies it. Cloning copies it once more, and the
    // skill row itself is left without one.
    const SkillProjectileFireData& built = *row.Build(1)->projectile;
    ASSERT_NE(built.projectileData, nullptr);
    EXPECT_EQ(built.projectileData->name, "Arrow");
    EXPECT_NE(built.projectileData.get(), tableRow);
    EXPECT_NE(built.Clone()->projectileData, built.projectileData);
    EXPECT_EQ(row.projectile->projectileData, nullptr);

    row.projectile->projectileName = "Lost";
    // Level 2 has not been built yet, so the new name is used. A name that is not found leaves the
    // projectile data null.
    EXPECT_EQ(row.Build(2)->projectile->projectileData, nullptr);
}

TEST(SkillData, NumbersItsOperations) {
    SkillData skill;
    skill.raceType = RaceType("Knight");
    skill.oper0 = std::make_shared<SkillOperation>();
    skill.operSelf = std::make_shared<SkillOperation>();
    skill.oper0->effPath = EffectPath::createEtc("smoke");
    // The number is found by comparing addresses, so getOperNum needs the very operation that the
    // skill holds. The one for oneself has number 2.
    for (const int32_t operNum : {0, 2}) EXPECT_EQ(skill.getOperNum(skill.getOper(operNum)), operNum);
    EXPECT_EQ(skill.getOper(1), nullptr);
    // A path set on the operation wins. Without one it is made from the skill number, here 0, and
    // the place of the operation.
    EXPECT_EQ(skill.getEffPath(*skill.oper0).path, "smoke");
    EXPECT_EQ(skill.getEffPath(*skill.operSelf).path, "skill0_Self");

    EXPECT_FALSE(skill.IsHeal() || skill.IsDamageSkill());
    skill.oper1 = std::make_shared<SkillOperation>();
    // One operation is enough, and it need not be the first.
    skill.oper1->healOp = SkillHealOpData{Amount::Point(1)};
    EXPECT_TRUE(skill.IsHeal());
    skill.oper1->damageOp = SkillDamageOpData{AttributeType::Fire};
    EXPECT_TRUE(skill.IsDamageSkill());
}

TEST(SkillData, LimitsItsTargets) {
    SkillData skill;
    // The limit is 20 at most, so 21 gives 20. With 0 or less no number was set, and 20 applies as
    // well.
    for (const auto& [maxNumTargets, limit] :
         {std::pair(-1, 20), {0, 20}, {1, 1}, {7, 7}, {20, 20}, {21, 20}}) {
        skill.maxNumTargets = maxNumTargets;
        EXPECT_EQ(skill.GetMaxTargetNum(), limit);
        EXPECT_EQ(skill.EffectNeedTargetListFromServer(), maxNumTargets > 0);
    }
    skill.maxNumTargets = -1;
    skill.projectile = std::make_shared<SkillProjectileFireData>();
    // A projectile alone changes nothing. It needs the list only when it is fired at several
    // targets.
    EXPECT_FALSE(skill.EffectNeedTargetListFromServer());
    skill.projectile->fireToMulti = true;
    EXPECT_TRUE(skill.EffectNeedTargetListFromServer());
}

TEST(SkillData, HasAnotherPriceForOneUnitAlone) {
    SkillData row;
    row.mana = Amount::Point(30);
    row.oper0 = std::make_shared<SkillOperation>();
    // Unlike Build, this copy shares its operations with the row. An operation already running is
    // therefore still recognised by its address.
    const std::shared_ptr<const SkillData> cheap = row.withMana(Amount::Point(10));
    EXPECT_EQ(cheap->mana, Amount::Point(10));
    EXPECT_EQ(row.mana, Amount::Point(30));
    EXPECT_EQ(cheap->getOperNum(row.oper0.get()), 0) << "what runs goes on";
}

} // namespace
} // namespace game
