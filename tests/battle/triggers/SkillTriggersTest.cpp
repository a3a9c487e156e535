/*
 * Checks when a passive skill's trigger speaks up. The row gets a trigger type and its numbers, a
 * Skill is built from it for the wolf, and then HP updates, damage or executed operations are fed
 * in. Most tests read the outcome from onPassiveTriggered, whose calls are kept as short texts
 * naming the invoker and on or off. The exceptions are OnOtherSkill, judged by the result of an
 * operation, and the types that get no trigger object.
 */
#include "battle/skills/OperationExecution.h"
#include "battle/triggers/AttackTriggers.h"
#include "battle/triggers/TriggerFactory.h"
#include "core/time/GameTime.h"
#include "tests/battle/skills/SkillBattle.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using Type = MonsterSkillTriggerType;
using testing::ElementsAre;
using testing::IsEmpty;

// The wolf has the skill and is hit by the bear.
class SkillTriggersTest : public SkillBattle {
protected:
    SkillTriggersTest() {
        battle.world.events.onPassiveTriggered.add(
            [this](Monster&, Skill&, const SkillTarget& target, Monster* invoker, bool on) {
                // The target told to listeners has to be the same unit as the invoker.
                EXPECT_EQ(target.getMonster(battle.world), invoker);
                announced.push_back((invoker == &wolf ? "wolf " : "bear ") + std::string(on ? "on" : "off"));
            });
    }

    // The row is shared between the skills of a test, so type and numbers are set before the Skill
    // is built from it. Earlier announcements are dropped, which lets a loop count from zero for
    // each case.
    std::shared_ptr<Skill> reaction(Type type, std::vector<float> subInfo = {}) {
        announced.clear();
        row->triggerType = type;
        row->triggerSubInfo = std::move(subInfo);
        return std::make_shared<Skill>(wolf, row);
    }
    void hit(float dmg, bool isDot = false, float shieldDmg = 0) {
        DamageInfo info(AttributeType::Physical, dmg, isDot, false);
        info.realDmg = dmg;
        info.shieldDmg = shieldDmg;
        // Reports the damage to the skills directly, without going through takeDamage.
        wolf.skillMgr->fireOnDamage(&bear, info);
    }

    std::vector<std::string> announced;
};

TEST_F(SkillTriggersTest, WatchTheHitPoints) {
    const struct {
        Type type;
        std::vector<float> subInfo;
        float hp;
        int32_t times;
    } cases[] = {{Type::HpTrigger, {}, 1000, 0},
                 {Type::HpTrigger, {}, 999, 1},
                 {Type::HpTrigger, {0.25f, 0.5f}, 250, 0},
                 {Type::HpTrigger, {0.25f, 0.5f}, 400, 1},
                 {Type::HpTrigger, {0.25f, 0.5f}, 500, 0},
                 {Type::LowHpOrDeadTrigger, {0.5f}, 500, 0},
                 {Type::LowHpOrDeadTrigger, {0.5f}, 499, 1},
                 {Type::LowHpOrDeadTrigger, {0.5f}, 0, 0}}; // the dead rest
    for (const auto& [type, subInfo, hp, times] : cases) {
        const auto skill = reaction(type, subInfo);
        wolf.setCurHp(hp);
        skill->updateTrigger(0.1f, 0.1f);
        EXPECT_EQ(announced.size(), times) << hp;
        // A mana cost beyond the wolf's means keeps the skill from being ready. It is set back
        // below because the next case uses the same row.
        row->mana = Amount::Point(1000);
        skill->updateTrigger(0.1f, 0.1f);
        EXPECT_EQ(announced.size(), times) << "not ready";
        row->mana = Amount::Point(0);
    }
}

TEST_F(SkillTriggersTest, SwitchASkillOnAndOff) {
    const auto skill = reaction(Type::HpTriggerOnOff, {0, 0.5f});
    const auto step = [&](float hp) {
        announced.clear();
        wolf.setCurHp(hp);
        skill->updateTrigger(0.1f, 0.1f);
        return announced;
    };
    EXPECT_THAT(step(600), IsEmpty());
    EXPECT_THAT(step(400), ElementsAre("wolf on"));
    // The trigger just announces; the test has to switch the passive on itself before the trigger
    // can report the way back.
    skill->activatePassive(3, SkillTarget(wolf));
    EXPECT_THAT(step(400), IsEmpty());
    EXPECT_THAT(step(600), ElementsAre("wolf off"));
}

TEST_F(SkillTriggersTest, CountHits) {
    const auto skill = reaction(Type::EveryDamage, {3});
    for (int32_t i = 0; i < 2; ++i) hit(1);
    hit(1, true);
    row->mana = Amount::Point(1000);
    hit(1);
    row->mana = Amount::Point(0);
    EXPECT_THAT(announced, IsEmpty()) << "neither poison nor what came while it was not ready";
    // Two hits counted before, so the first of these is the third and fires. The other three make
    // a full new round, which gives the second announcement.
    for (int32_t i = 0; i < 4; ++i) hit(1);
    EXPECT_THAT(announced, ElementsAre("bear on", "bear on"));
}

TEST_F(SkillTriggersTest, FeelAStrongHitThroughShields) {
    const auto skill = reaction(Type::StrongDamage, {0.5f});
    hit(499);
    EXPECT_THAT(announced, IsEmpty());
    // Damage to HP and to the shield is added up: 100 + 400 = 500 reaches half of 1000, while 499
    // fell short.
    hit(100, false, 400);
    EXPECT_THAT(announced, ElementsAre("bear on"));
    wolf.skillMgr->fireOnDamage(nullptr, DamageInfo(AttributeType::Physical, 900, false, false));
    EXPECT_EQ(announced.size(), 1u);
}

TEST_F(SkillTriggersTest, NobodyStrikesBackAtHimself) {
    for (const Type type : {Type::EveryDamage, Type::StrongDamage}) {
        const auto skill = reaction(type, {0.5f});
        // At 900 the hit is well above half of the HP, so it is the wolf being its own attacker
        // that keeps StrongDamage silent.
        wolf.skillMgr->fireOnDamage(&wolf, DamageInfo(AttributeType::System, 900, false, false));
        EXPECT_THAT(announced, IsEmpty()) << "another unit has reflected that";
    }
}

TEST_F(SkillTriggersTest, FeelARapidLoss) {
    const TestClock clock(TestClock::utc(2026, 1, 1));
    const auto skill = reaction(Type::DropHpRapidly);
    const auto after = [&](float seconds, float dmg) {
        // The negated value makes the given seconds pass on the test clock.
        GameTime::AddTestLocalTick(-GameTime::secToTicks(seconds));
        hit(dmg);
        skill->updateTrigger(0.1f, 0.1f);
        return announced.size();
    };
    EXPECT_EQ(after(0, 200), 0u);
    EXPECT_EQ(after(1.5f, 200), 0u) << "the first is forgotten";
    // The last two hits lie half a second apart and make 200 + 100 = 300, which is enough; 200
    // alone was not. Firing clears the sum, or the next 200 would fire again.
    EXPECT_EQ(after(0.5f, 100), 1u);
    EXPECT_EQ(after(0.25f, 200), 1u) << "it begins anew";
}

TEST_F(SkillTriggersTest, SeeAnAttackOnMany) {
    const auto skill = reaction(Type::MultiHit, {2});
    auto& trigger = dynamic_cast<IAttackTrigger&>(*skill->trigger);
    SkillOperation attack;
    // Two targets, but the operation does no damage yet, so it is no attack to count.
    trigger.onExecuteOperation(wolf, *skill, attack, {&bear, &bear});
    attack.damageOp = damage(1);
    trigger.onExecuteOperation(wolf, *skill, attack, {&bear});
    EXPECT_THAT(announced, IsEmpty());
    // Entries are counted, not different units: the same bear twice makes the two that are asked
    // for.
    trigger.onExecuteOperation(wolf, *skill, attack, {&bear, &bear});
    EXPECT_THAT(announced, ElementsAre("wolf on"));
}

TEST_F(SkillTriggersTest, LendAnOperationToAnotherSkill) {
    row->oper0->dotOp = SkillDotOpData{AttributeType::Physical, Amount::Rate(1), 3, 3};
    const auto attack = std::make_shared<SkillData>();
    attack->skillType = 8;
    attack->oper0 = operation({});
    attack->oper1 = operation({});
    attack->oper0->damageOp = attack->oper1->damageOp = damage(1);
    Skill other(wolf, attack);
    const auto hasDot = [&](Skill& skill, const SkillOperation& operation) {
        const SkillTarget aim(bear);
        OperationExecution execution{
            OperationExecuteFlag::CalcOper, 1, 0, aim, nullptr, wolf, operation, 0, bear};
        const auto result = skill.DoExecuteOperation(execution);
        // Lending adds the damage over time but must not change whether the operation deals direct
        // damage.
        EXPECT_EQ(result->dmgInfo != nullptr, operation.damageOp.present());
        return result->dot != nullptr;
    };
    // The numbers name the skill type and the index of its operation: type 8, operation 1. Its
    // operation 0 therefore gets nothing.
    const auto lender = reaction(Type::OnOtherSkill, {8, 1});
    EXPECT_FALSE(hasDot(other, *attack->oper0));
    EXPECT_TRUE(hasDot(other, *attack->oper1));

    // Here the skill lends to its own operation, which must not send it round in circles.
    const auto toItself = reaction(Type::OnOtherSkill, {7, 0});
    EXPECT_TRUE(hasDot(*toItself, *row->oper0)) << "and comes to an end";
}

TEST_F(SkillTriggersTest, BelongToTheTypesThatWatchSomething) {
    for (const Type type :
         {Type::Normal, Type::OnCC, Type::OnDead, Type::OnDamaged, Type::OnBattleStarted, Type::OnEvade}) {
        // For these types no trigger object is made, so code that uses skill->trigger has to
        // expect null.
        EXPECT_FALSE(reaction(type)->trigger) << static_cast<int32_t>(type);
    }
}

} // namespace
} // namespace game
