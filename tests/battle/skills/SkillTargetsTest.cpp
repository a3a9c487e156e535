/*
 * Checks whom a skill aims at, whom its area then takes, and when a unit should use it at all. The
 * tests change fields of one shared skill row and ask again, so a setting lasts until a later line
 * replaces it. findSkillTarget searches by itself, updateSkillTarget judges a given main target,
 * and getSkillTargetMobs turns an aim into the units hit. The helpers give answers as text, where
 * "unit" marks an aim that holds a monster and bare coordinates mean a fixed place.
 */
#include "battle/world/ClientMonsterList.h"
#include "data/states/AbnormalStateInfo.h"
#include "records/units/MonsterInfo.h"
#include "tests/battle/skills/SkillBattle.h"

namespace game {
namespace {

using RangeType = MonsterSkillRangeType;
using ApplyType = MonsterSkillApplyType;
using TargetType = MonsterSkillTargetType;

// The wolf stands at the origin, faces z and hunts the bear, 4 m before it.
class SkillTargetsTest : public SkillBattle {
protected:
    SkillTargetsTest() {
        battle.world.setMonsterList(std::make_shared<ClientMonsterList>(battle.world));
        wolf.getInfo()->partyId = 5;
        bear.setPos({0, 0, 4});
    }

    Monster& unitAt(const Vector3& pos, bool enemy) {
        Monster& unit = battle.add(Uid::AI, "", 1, enemy);
        prepare(unit);
        unit.setCurHp(1000);
        unit.getInfo()->partyId = 5;
        unit.setPos(pos);
        return unit;
    }

    // Places to a decimal, "0.0,4.0", with a mark for units.
    static std::string at(const Vector3& pos) {
        const auto rounded = [](float value) { return std::round(value * 10) / 10 + 0.0f; };
        return format("{0},{1}", rounded(pos.x), rounded(pos.z));
    }
    std::string at(const SkillTarget& target) const {
        if (target.IsNone()) return "none";
        return (target.hasMonster() ? "unit " : "") + at(target.getPos(battle.world));
    }
    std::string find(float maxdist = 10, const Vector3& dir = {}) {
        return at(skill.findSkillTarget(wolf, maxdist, dir));
    }
    // Lists the units hit in the order the skill returns them. Each place is followed by a space,
    // so the expected texts end with one, and nobody hit gives an empty string.
    std::string units(const SkillTarget& aim, bool includeDisappear = false) {
        Skill::Targets found{nullptr};
        skill.getSkillTargetMobs(wolf, aim, includeDisappear, 0, found);
        std::string places;
        for (const Monster* const unit : found) places += at(unit->getPos()) + " ";
        return places;
    }
    static void give(Monster& unit, MonsterStateType state) {
        unit.addLegacyState(1, state, false, {}, 10, nullptr);
    }
};

TEST_F(SkillTargetsTest, AUnitByItselfFindsItsTarget) {
    EXPECT_EQ(find(), "unit 0,4");
    EXPECT_EQ(find(3), "none");
    Monster& beside = unitAt({3, 0, 0}, true);
    EXPECT_EQ(find(10, {1, 0, 0}), "unit 3,0");
    unitAt({0, 0, -9}, true);
    wolf.SetMainTarget(&beside);
    EXPECT_EQ(find(), "unit 3,0") << "its main target comes first";
    row->applyType = ApplyType::Friend;
    // The main target is an enemy, so the search goes on, and the wolf counts as its own nearest
    // friend.
    EXPECT_EQ(find(), "unit 0,0") << "unless it is of the wrong side";

    row->applyType = ApplyType::Enemy;
    wolf.SetMainTarget(nullptr);
    wolf.setRot(90);
    row->targetPivotPos = Vec3{0, 0, 3};
    // The offset starts at the bear, (0, 4), and runs against the wolf's facing of +x, which gives
    // (-3, 4). With an offset the aim is a place and no longer a unit.
    EXPECT_EQ(find(10, {0, 0, 1}), "-3,4") << "turned the other way";
    row->targetType = TargetType::Self;
    // From the caster itself the same offset runs along the facing, from (0, 0) to (3, 0).
    EXPECT_EQ(find(), "3,0");
    row->targetType = TargetType::Owner;
    EXPECT_EQ(find(), "none");
    bear.setRot(180);
    wolf.setOwner(&bear);
    // The owner's facing counts here, not the wolf's: 3 m from (0, 4) towards -z is (0, 1).
    EXPECT_EQ(find(), "0,1");
    row->targetPivotPos = {};
    EXPECT_EQ(find(), "unit 0,4");

    row->targetType = TargetType::Nearest;
    // With oper0 gone the search finds nobody, though enemies stand within reach.
    row->oper0 = nullptr;
    EXPECT_EQ(find(), "none");
}

TEST_F(SkillTargetsTest, ShapesWithADirectionNeedNobody) {
    for (const auto& [rangeType, expected] : {std::pair(RangeType::MultiTargetInBox, "1,0"),
                                              {RangeType::Arc, "1,0"},
                                              {RangeType::MultiTargetInCircle, "none"}}) {
        row->rangeType = rangeType;
        // The bear is 4 m away and out of reach at 1. A box or an arc still aims 1 m along the
        // direction, whose length of 5 does not matter, while a circle gets no aim.
        EXPECT_EQ(find(1, {5, 0, 0}), expected);
    }
}

TEST_F(SkillTargetsTest, AimsAnewAtTheMainTarget) {
    Monster& ally = unitAt({1, 0, 0}, false);
    // No search replaces an unfit main target: with Enemy the ally gives none, although the bear
    // stands near. Friend falls back to the caster instead, and All without a main target gives
    // none.
    const struct {
        TargetType targetType;
        ApplyType applyType;
        Monster* mainTarget;
        const char* expected;
    } cases[] = {{TargetType::Self, ApplyType::Enemy, &bear, "unit 0,0"},
                 {TargetType::Owner, ApplyType::Enemy, &bear, "none"},
                 {TargetType::Nearest, ApplyType::Enemy, &bear, "unit 0,4"},
                 {TargetType::Nearest, ApplyType::Enemy, &ally, "none"},
                 {TargetType::Nearest, ApplyType::Friend, &ally, "unit 1,0"},
                 {TargetType::Nearest, ApplyType::Friend, &bear, "unit 0,0"},
                 {TargetType::Nearest, ApplyType::All, &bear, "unit 0,4"},
                 {TargetType::Nearest, ApplyType::All, nullptr, "none"}};
    for (const auto& [targetType, applyType, mainTarget, expected] : cases) {
        row->targetType = targetType;
        row->applyType = applyType;
        EXPECT_EQ(at(skill.updateSkillTarget(wolf, mainTarget)), expected) << format("{0}", applyType);
    }
}

TEST_F(SkillTargetsTest, TheAreaLiesOffItsCentre) {
    // Offsets follow the line from the caster to the target, not the caster's facing. Towards +x,
    // 2 ahead is (2, 0) and 1 to the right is (0, -1).
    row->rangePivotPosList = std::vector{Vec3{0, 0, 2}, Vec3{1, 0, 0}};
    const Vector3 target{8, 0, 0};
    EXPECT_EQ(at(skill.getRangePivotPos(0, target)), "2,0");
    EXPECT_EQ(at(skill.getRangePivotPos(1, target)), "0,-1");
    EXPECT_EQ(at(skill.getRangePivotPos(2, target)), "2,0") << "begins again";
    row->rangePivot = MonsterWarpTargetType::Target;
    EXPECT_EQ(at(skill.getRangePivotPos(0, target)), "6,0") << "back towards the caster";
}

TEST_F(SkillTargetsTest, AreasTakeTheUnitsInThem) {
    unitAt({0, 0, 2}, false);
    // This unit is 3.16 m from the bear but 4.24 from the wolf. The circles of 3.6 leave it out,
    // so they lie round the caster and not round the aim. They do take units 4 m away, so a unit
    // counts a little before its centre is reached.
    unitAt({3, 0, 3}, true);
    unitAt({4, 0, 0}, true);
    unitAt({0, 0, 12}, true);
    // The caster's own place gives no direction, so the box aimed there follows the wolf's facing
    // along z.
    const SkillTarget ahead(bear), here(Vector3::zero);
    // For a box the height is its length from the caster. For an arc the width is the radius and
    // the height the full angle: the unit at 45 degrees is outside half of 80 but inside half of
    // 100. An arc with All takes enemies only. A limit of 0 means no limit; otherwise the nearest
    // units are kept.
    const struct {
        RangeType rangeType;
        ApplyType applyType;
        float width, height;
        int32_t limit;
        const SkillTarget& aim;
        const char* expected;
    } cases[] = {{RangeType::MultiTargetInCircle, ApplyType::Enemy, 3.6f, 0, 0, ahead, "0,4 4,0 "},
                 {RangeType::MultiTargetInCircle, ApplyType::Friend, 3.6f, 0, 0, ahead, "0,0 0,2 "},
                 {RangeType::MultiTargetInCircle, ApplyType::All, 3.6f, 0, 3, ahead, "0,0 0,2 0,4 "},
                 {RangeType::MultiTargetInCircle, ApplyType::All, 3.6f, 0, 2, ahead, "0,0 0,2 "},
                 {RangeType::MultiTargetInCircle, ApplyType::All, 3.6f, 0, 3, SkillTarget::None, ""},
                 {RangeType::MultiTargetInBox, ApplyType::Enemy, 2, 5, 0, ahead, "0,4 "},
                 {RangeType::MultiTargetInBox, ApplyType::All, 2, 5, 0, ahead, "0,0 0,2 0,4 "},
                 {RangeType::MultiTargetInBox, ApplyType::Enemy, 2, 13, 0, here, "0,4 0,12 "},
                 {RangeType::Arc, ApplyType::Enemy, 5, 80, 0, ahead, "0,4 "},
                 {RangeType::Arc, ApplyType::All, 5, 100, 0, ahead, "0,4 3,3 "},
                 {RangeType::Arc, ApplyType::Friend, 5, 100, 0, ahead, "0,0 0,2 "}};
    for (const auto& [rangeType, applyType, width, height, limit, aim, expected] : cases) {
        row->rangeType = rangeType;
        row->applyType = applyType;
        row->applyAreaWidth = width;
        row->applyAreaHeight = height;
        row->maxNumTargets = limit;
        EXPECT_EQ(units(aim), expected) << format("{0} {1} {2}", rangeType, applyType, limit);
    }
}

TEST_F(SkillTargetsTest, ASingleTargetIsHitAfterItVanished) {
    const SkillTarget aim(bear);
    give(bear, MonsterStateType::Disappear);
    EXPECT_EQ(units(aim), "");
    EXPECT_EQ(units(aim, true), "0,4 ");
    EXPECT_FALSE(skill.isValidTarget(battle.world, aim)) << "nobody aims at it anew";
    row->rangeType = RangeType::MultiTargetInCircle;
    row->applyAreaWidth = 10;
    EXPECT_EQ(units(aim, true), "") << "areas leave it out";

    row->rangeType = RangeType::SingleTarget;
    // The bear now has both states, and CheatHide keeps it out even where includeDisappear would
    // let it pass.
    give(bear, MonsterStateType::CheatHide);
    EXPECT_EQ(units(aim, true), "");
    row->targetType = TargetType::Self;
    // A Self skill hits its caster even when it is given no aim.
    EXPECT_EQ(units(SkillTarget::None), "0,0 ");
}

TEST_F(SkillTargetsTest, KeepsSkillsForTheRightMoment) {
    const SkillTarget aim(bear);
    row->maxDist = 3;
    EXPECT_FALSE(skill.hasEnemyInRangeNow(wolf, aim));
    // A target at exactly the maximum distance is still in range.
    row->maxDist = 4;
    EXPECT_TRUE(skill.hasEnemyInRangeNow(wolf, aim));
    EXPECT_TRUE(skill.inValidSituation(wolf, aim));

    row->oper0->healOp = heal(10);
    EXPECT_FALSE(skill.inValidSituation(wolf, aim)) << "all are healthy";
    bear.setCurHp(500);
    EXPECT_TRUE(skill.inValidSituation(wolf, aim));
    // The heal condition stays met, as the bear still has 500 health, so the answers below depend
    // on the trigger alone.
    row->triggerType = MonsterSkillTriggerType::OnCC;
    EXPECT_FALSE(skill.inValidSituation(wolf, aim));
    AbnormalStateInfo stun;
    row->oper0->abnormalStateOp.edit().abnormalStateType2 = MonsterStateType::Stun;
    stun.skillData = row;
    // This is a plain pointer into the row, so oper0 must not be replaced while the state lasts.
    stun.skillOperation = row->oper0.get();
    stun.keepTime = 10;
    // OnCC looks at the caster, so the stun goes on the wolf and not on the target.
    wolf.addSkillState(stun);
    EXPECT_TRUE(skill.inValidSituation(wolf, aim));
}

} // namespace
} // namespace game
