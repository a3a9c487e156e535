#include "battle/actions/MoveToTargetAction.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/StateManager.h"
#include "battle/world/RectBoundCollider.h"
#include "data/combat/SpecialEffectInfo.h"
#include "data/skills/WarpInfo.h"
#include "data/states/AbnormalStateInfo.h"
#include "data/states/Dot.h"
#include "tests/battle/skills/KnownSkillBattle.h"
#include "tests/support/Filler.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"

namespace game {
namespace {

using testing::ElementsAre;

class MonsterSyncTest : public KnownSkillBattle {
protected:
    static std::vector<uint8_t> bytesFrom(Monster& unit) { return Entity::Write(unit); }
};

TEST_F(MonsterSyncTest, TravelsAsAWhole) {
    Monster& unit = archer();
    unit.setPos({1, 2, 3});
    unit.setRot(45);
    unit.teamFlag = 3;
    unit.setActionDelay(0.5f);
    unit.setMoveDelay(0.25f);
    unit.setSpawnKeepDuration(9);
    unit.setSummonSkill("Call");
    unit.setOwner(&bear);
    unit.setMoveDir(5);
    unit.SetCollision(4, 5, 1, 2);
    unit.addCooltime(7, 30, false);
    Dot venom;
    venom.dmg = 2;
    venom.interval = 1;
    venom.count = 4;
    unit.addDot(&bear, venom);
    unit.selectMoveToTarget(SkillTarget(bear), 2, nullptr);
    prepare(unit);
    unit.setCurHp(777);
    unit.setCurMp(55);

    const auto copy = std::dynamic_pointer_cast<Monster>(Entity::Read(bytesFrom(unit), battle.world));
    ASSERT_TRUE(copy);
    EXPECT_EQ(copy->getUid(), unit.getUid());
    EXPECT_EQ(copy->getPos(), unit.getPos());
    EXPECT_EQ(copy->getCurHp(), 777) << "though its maximum is lower here";
    EXPECT_EQ(copy->getCurMp(), 55);
    EXPECT_EQ(copy->ownerId(), bear.getUid());
    EXPECT_EQ(copy->getDots().size(), 1u);
    EXPECT_EQ(copy->GetCooltimes().at(0).type, 7);
    EXPECT_TRUE(copy->moveToTargetAction->IsActive());
    EXPECT_TRUE(copy->collider());
    EXPECT_TRUE(copy->findSkill(7));
    EXPECT_EQ(bytesFrom(*copy), bytesFrom(unit));
}

TEST_F(MonsterSyncTest, ReadingReplacesWhatRunsAndFlies) {
    known->projectile->timings = std::vector{0.0f, 1.0f};
    known->projectile->fireToMulti = true;
    Monster& unit = archer();
    Skill& running = *unit.findSkill(7);
    running.activate(5, SkillTarget(bear));
    running.update(0.25f, 0.25f);
    ASSERT_EQ(unit.getProjectiles().size(), 1u);
    const std::vector<uint8_t> bytes = bytesFrom(unit);
    for (int32_t i = 0; i < 2; ++i) {
        heard->events.clear();
        ASSERT_TRUE(Entity::Sync(unit, bytes));
        EXPECT_THAT(heard->events, ElementsAre("ended 0"));
    }
    ASSERT_EQ(unit.getProjectiles().size(), 1u);
    EXPECT_EQ(unit.getProjectiles()[0]->target().getMonster(battle.world), &bear);
    EXPECT_EQ(unit.findSkill(7)->SkillRunId(), 5);
    unit.SetAttackSpeed(1);
    unit.skillMgr->update(0.01f, 1);
    EXPECT_EQ(unit.getProjectiles().size(), 2u) << "one run goes on, not one for each reading";
}

TEST_F(MonsterSyncTest, ReadCommandsComeAfterTheWaitingOnes) {
    const auto order = std::make_shared<UsePotionCmd>();
    Monster& unit = archer();
    unit.addCmd(order);
    const std::vector<uint8_t> one = bytesFrom(unit);
    const auto copy = std::dynamic_pointer_cast<Monster>(Entity::Read(one, battle.world));
    for (int32_t i = 0; i < 2; ++i) {
        EXPECT_TRUE(Entity::Sync(unit, one));
        copy->addCmd(order);
    }
    EXPECT_EQ(bytesFrom(unit), bytesFrom(*copy));
    EXPECT_GT(bytesFrom(unit).size(), one.size());
}

// Nobody would find the unit again under another id.
TEST_F(MonsterSyncTest, AUnitBecomesNoOther) {
    Monster& unit = archer();
    const uint64_t uid = unit.getUid();
    const LogCapture log;
    EXPECT_FALSE(Entity::Sync(unit, bytesFrom(bear)));
    EXPECT_EQ(unit.getUid(), uid);
}

TEST_F(MonsterSyncTest, AUnitWhoseSkillsAreUnknownIsRefused) {
    known->projectile->fireToMulti = true;
    Monster& unit = archer();
    Skill& skill = *unit.findSkill(7);
    unit.skillMgr->createProjectile(skill, *skill.getData().projectile, SkillTarget(bear), 1, 0);
    const std::vector<uint8_t> bytes = bytesFrom(unit);
    auto unskilled = describe(unit.getUid());
    unskilled->skillInfos = {};
    unit.resetInfo(unskilled);
    EXPECT_TRUE(Entity::Read(bytesFrom(unit), battle.world)) << "without the projectile of a lost skill";

    registry.addTable<SkillTable>();
    TableHolder<SkillTable>::instance().tbl = nullptr; // look it up again
    const LogCapture log;
    EXPECT_FALSE(Entity::Read(bytes, battle.world));
    EXPECT_FALSE(Entity::Sync(unit, bytes));
    EXPECT_EQ(log.lines().size(), 2u);
}

// They may come from any server. What goes on by them reads its row and its way points.
TEST_F(MonsterSyncTest, DamagedBytesLeaveNeitherHalfARunNorAPlaceBeforeTheWay) {
    Monster& unit = archer();
    Skill& skill = *unit.findSkill(7);
    skill.activate(5, SkillTarget(bear));
    std::vector<uint8_t> run;
    {
        SynchronizerMem written = SynchronizerMem::CreateWrite(run);
        skill.sync(written);
    }
    skill.deactivate(true);
    for (std::size_t size = 0; size < run.size(); ++size) {
        SynchronizerMem cut(std::span<const uint8_t>(run).first(size));
        EXPECT_THROW(skill.sync(cut), Exception);
        EXPECT_FALSE(skill.isActivated()) << size;
    }

    Filler wrong(1);
    wrong.numbers = {-1};
    ASSERT_TRUE(wrong.fillIn(*unit.moveToTargetAction));
    EXPECT_EQ(unit.getPathIdx(), 0);
}

// --- What skills did ---

class OperationResultsTest : public SkillBattle {};

TEST_F(OperationResultsTest, AMissHurtsNobody) {
    OperationResult result;
    result.dmgInfo = std::make_shared<DamageInfo>(AttributeType::Physical, 100, false, false);
    result.dmgInfo->miss = true;
    bear.executeOperationResult(&wolf, &result, true);
    EXPECT_EQ(bear.getCurHp(), 1000);
    result.dmgInfo->miss = false;
    bear.executeOperationResult(&bear, &result, true);
    EXPECT_EQ(bear.getCurHp(), 1000) << "its own hit";
    bear.executeOperationResult(&wolf, &result, true);
    EXPECT_EQ(bear.getCurHp(), 900);
    bear.executeOperationResult(&wolf, nullptr, true);
}

TEST_F(OperationResultsTest, ADeadlyHitEndsWhatCameWithIt) {
    OperationResult result;
    result.dmgInfo = std::make_shared<DamageInfo>(AttributeType::Physical, 5000, false, false);
    result.dot = std::make_shared<Dot>();
    result.dot->count = 3;
    result.healAmount = 300;
    bear.executeOperationResult(&wolf, &result, true);
    EXPECT_TRUE(bear.IsDead()) << "a heal does not bring it back";
    EXPECT_TRUE(bear.getDots().empty());
}

TEST_F(OperationResultsTest, StatesComeToTheLivingAsTheyAreTold) {
    OperationResult result;
    result.dmgInfo = std::make_shared<DamageInfo>(AttributeType::Physical, 20, false, false);
    result.abnormalState = std::make_shared<AbnormalStateInfo>();
    result.abnormalState->keepTime = 5;
    result.abnormalState->shield = std::make_shared<MonsterShield>();
    result.abnormalState->shield->hp = 50;
    bear.executeOperationResult(&wolf, &result, true);
    EXPECT_EQ(bear.getCurHp(), 1000);
    EXPECT_EQ(result.abnormalState->shield->hp, 50) << "the hit is told beside it";

    result.selfDmg = std::make_shared<DamageInfo>(AttributeType::System, 5000, false, false);
    bear.executeOperationResult(&wolf, &result, true);
    EXPECT_TRUE(bear.IsDead());
    EXPECT_TRUE(bear.getAllState().empty());
}

TEST_F(OperationResultsTest, AWarpDelaysAtLeastAsLongAsItSays) {
    OperationResult result;
    result.warpInfo = std::make_shared<WarpInfo>();
    result.warpInfo->actionDelay = 0.4f;
    bear.setActionDelay(0.6f);
    bear.executeOperationResult(&wolf, &result, true);
    EXPECT_EQ(bear.getActionDelay(), 0.6f);
    EXPECT_EQ(bear.getMoveDelay(), 0.4f);
}

TEST_F(OperationResultsTest, SpecialEffects) {
    bear.addDot(&wolf, Dot());
    bear.setCurMp(10);
    const auto special = [&](SpecialEffectType type, float arg0 = 0, float arg1 = 0) {
        SpecialEffectInfo info;
        info.type = type;
        info.arg0 = arg0;
        info.arg1 = arg1;
        bear.ExecuteSpecial(&wolf, info);
    };
    special(SpecialEffectType::RemoveAllDotDmg);
    EXPECT_TRUE(bear.getDots().empty());
    special(SpecialEffectType::ConvertHpToMp, 0.25f, 0.5f);
    EXPECT_EQ(bear.getCurHp(), 750);
    EXPECT_EQ(bear.getCurMp(), 60);
    special(SpecialEffectType::Taunt);
    EXPECT_EQ(bear.mainTarget(), &wolf);
}

} // namespace
} // namespace game
