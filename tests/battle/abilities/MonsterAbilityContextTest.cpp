/*
 * Checks how buffs, limits and equipment change a monster's abilities, and that taking a buff away
 * restores the earlier values. AbilityBuffs uses round numbers, so its results can be worked out
 * by hand; HeroAbilities uses the sample data and compares results with a bare or earlier state. A
 * change to the info counts after Init or applyAndCalcAll, while a buff added to the context
 * counts at once.
 */
#include "battle/abilities/MonsterAbilityContext.h"

#include <gmock/gmock.h>

#include <cstring>

#include "battle/abilities/MonsterAbilityContextFactory.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/abilities/MonsterAbilityTypeUtil.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/states/IMutableBuffDebuff.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using enum MonsterAbilityType;

// A buff with a single unit. The object's identity matters as well as its content: removing takes
// the same object that was added.
struct Buff : IMutableBuffDebuff {
    Buff(MonsterAbilityType type, const Amount& amount) {
        list = std::vector<SkillBuffUnit>(1);
        list.edit()[0].abilityType = type;
        list.edit()[0].amount = amount;
    }
    const List<SkillBuffUnit>& units() const override { return list; }
    List<SkillBuffUnit> list;
};

std::vector<float> valuesOf(const MonsterAbilityContext& abilities) {
    std::vector<float> values;
    for (const MonsterAbilityType type : MonsterAbilityTypeUtil::GetTypes()) {
        values.push_back(abilities.getAbility(type));
        values.push_back(abilities.getAbilityDisp(type));
    }
    return values;
}

// A monster that has 100 HP by itself.
class AbilityBuffs : public testing::Test {
protected:
    AbilityBuffs() {
        registry.addTable<AbilityCalcParameter>().args.HP_BASE = 200;
        info->Id = 7;
        abilities.Init(info);
    }

    TestRegistry registry;
    const std::shared_ptr<MonsterInfo> info = std::make_shared<MonsterInfo>();
    MonsterAbilityContext abilities;
};

TEST_F(AbilityBuffs, AddUpAndGoAgain) {
    info->addStaticBufs(MaxHp, Amount::Point(20));
    info->addStaticBufs(MaxHp, Amount::Rate(0.1f));
    // Needed because the static buffs were added after Init. The rate counts from the monster's
    // own 100 HP: 100 + 20 + 100 * 0.1 = 130, not 120 * 1.1 = 132.
    abilities.applyAndCalcAll();
    EXPECT_FLOAT_EQ(abilities.getMaxHp(), 130);

    const Buff tenth(MaxHp, Amount::Rate(0.1f)), five(MaxHp, Amount::Point(5));
    abilities.addMutableBuffDebuff(tenth);
    abilities.addMutableBuffDebuff(five);
    // The same object counts once for each time it is added. The mutable rate works on the 130
    // that include the static buffs: 130 + 2 * 5 + 130 * 0.1 = 153.
    abilities.addMutableBuffDebuff(five);
    EXPECT_FLOAT_EQ(abilities.getMaxHp(), 153);
    abilities.applyAndCalcAll();
    EXPECT_FLOAT_EQ(abilities.getMaxHp(), 153) << "they stay";
    float point = 0, rate = 0;
    abilities.getAbility(MaxHp, point, rate);
    EXPECT_FLOAT_EQ(point, 30);
    EXPECT_FLOAT_EQ(rate, 0.2f);

    // Takes away one of the two fives, so 130 + 5 = 135 is left after both removals; Init then
    // drops the other five too, while the static buffs stay with the info.
    abilities.removeMutableBuffDebuff("", 0, five);
    abilities.removeMutableBuffDebuff("", 0, tenth);
    EXPECT_FLOAT_EQ(abilities.getMaxHp(), 135);
    abilities.Init(info);
    EXPECT_FLOAT_EQ(abilities.getMaxHp(), 130);
}

TEST_F(AbilityBuffs, LeaveNothingBehind) {
    const Buff first(AllPhysicalDamReflectRate, Amount::Rate(0.1f)),
        second(AllPhysicalDamReflectRate, Amount::Rate(0.2f));
    abilities.addMutableBuffDebuff(first);
    abilities.addMutableBuffDebuff(second);
    abilities.removeMutableBuffDebuff("", 0, first);
    // EXPECT_EQ compares exactly, so a rounding error left over from adding and subtracting 0.1
    // would fail here.
    EXPECT_EQ(abilities.getAbility(AllPhysicalDamReflectRate), 0.2f);
    abilities.removeMutableBuffDebuff("", 0, second);
    EXPECT_EQ(abilities.getAbility(AllPhysicalDamReflectRate), 0);
}

TEST_F(AbilityBuffs, AreToldApartByWhereTheyComeFrom) {
    // Equal in content, but two objects. Removing the one that was never added logs a line with
    // the monster's id 7 and leaves 100 + 5 HP.
    const Buff own(MaxHp, Amount::Point(5)), equal(MaxHp, Amount::Point(5));
    abilities.addMutableBuffDebuff(own);
    const LogCapture log;
    abilities.removeMutableBuffDebuff("onEnd", 3, equal);
    EXPECT_THAT(log.lines(), ElementsAre("$[doRemoveMutableBuffDebuff] invalid units 7 onEnd 3"));
    EXPECT_EQ(abilities.getMaxHp(), 105);
}

TEST_F(AbilityBuffs, SomeAbilitiesHaveALimit) {
    const struct {
        MonsterAbilityType type;
        float buff, value;
    } cases[] = {{FireResist, 1.5f, 1.8f},    {Accuracy, 2, 0.7f},          {AllDamAbsorbRate, 2, 0.8f},
                 {AllDefResRate, 0.5f, 0.5f}, {PhysicalAttackAttr, 2, 3.f}, {CriticalResist, 0.5f, 0.5f}};
    for (const auto& [type, buff, value] : cases) {
        // Nothing is removed between the cases, so each has an ability of its own. origin is the
        // sum before the limit: Accuracy gets 2 more, yet comes out at 0.7.
        abilities.addMutableBuffDebuff(Buff(type, Amount::Point(buff)));
        float origin = 0;
        EXPECT_FLOAT_EQ(abilities.GetAbilityWithOriginValue(type, origin), value);
        EXPECT_FLOAT_EQ(origin, abilities.getInitialAbility(type) + buff);
    }
    EXPECT_EQ(abilities.getAbility(None), 0);
}

// A character of the sample data.
class HeroAbilities : public testing::Test {
protected:
    HeroAbilities() {
        info->raceType = RaceType("Crusader");
        info->level = 10;
    }

    std::shared_ptr<ItemSchema> wear(std::string_view type, ItemSlotType slot) {
        const auto item = std::make_shared<ItemSchema>();
        item->type = static_cast<int32_t>(EnumUtil<ItemType>::Parse(type, false));
        item->equipedSlot = static_cast<int32_t>(slot);
        info->items->push_back(item);
        return item;
    }
    float with(MonsterAbilityType type) {
        MonsterAbilityContext abilities;
        abilities.Init(info);
        return abilities.getAbility(type);
    }

    const SampleData data;
    const std::shared_ptr<MonsterInfo> info = std::make_shared<MonsterInfo>();
};

TEST_F(HeroAbilities, AChangeGivesWhatWorkingOutAllOfThemGives) {
    MonsterAbilityContext abilities;
    abilities.Init(info);
    const std::vector<float> before = valuesOf(abilities);
    for (const MonsterAbilityType type : MonsterAbilityTypeUtil::GetTypes()) {
        const Buff rate(type, Amount::Rate(0.13f)), point(type, Amount::Point(0.7f));
        abilities.addMutableBuffDebuff(rate);
        abilities.addMutableBuffDebuff(point);
        const std::vector<float> changed = valuesOf(abilities);
        EXPECT_TRUE(type == None || changed != before) << EnumUtil<MonsterAbilityType>::ToString(type);
        // Working out all abilities again must give exactly the values that the two additions
        // gave. After the removals they must equal before, which also gives the next type an
        // unbuffed start.
        abilities.recalcAbilities();
        EXPECT_EQ(valuesOf(abilities), changed) << EnumUtil<MonsterAbilityType>::ToString(type);
        abilities.removeMutableBuffDebuff("", 0, rate);
        abilities.removeMutableBuffDebuff("", 0, point);
        EXPECT_EQ(valuesOf(abilities), before) << EnumUtil<MonsterAbilityType>::ToString(type);
    }
}

TEST_F(HeroAbilities, EquipmentAddsToThem) {
    const float bare = with(PhysicalAttack);
    const auto sword = wear("WornSword_C", ItemSlotType::Equip_Weapon);
    EXPECT_FLOAT_EQ(with(PhysicalAttack), bare + 150);
    sword->option1 = 2;
    // The option counts from the bare value, not from the sum with the sword: with a bare 1000
    // this is 1000 + 150 + 20 = 1170, not 1150 * 1.02 = 1173.
    EXPECT_FLOAT_EQ(with(PhysicalAttack), bare + 150 + bare * 0.02f) << "an option of 2 %";
    sword->equipedSlot = static_cast<int32_t>(ItemSlotType::Costume_Set_Sub);
    EXPECT_FLOAT_EQ(with(PhysicalAttack), bare) << "only shown";
}

TEST_F(HeroAbilities, AnItemThatTheTablesLackStaysWithTheCharacter) {
    wear("WornSword_C", ItemSlotType::Equip_Weapon);
    const auto lost = std::make_shared<ItemSchema>();
    lost->type = 123456789;
    info->items->push_back(lost);
    // Holds on to the list as it was: Init gives info a shorter one without the unknown item
    // instead of erasing from this one.
    const std::shared_ptr<MonsterInfo::Items> ofCharacter = info->items;
    with(PhysicalAttack);
    EXPECT_EQ(ofCharacter->size(), 2u);
    EXPECT_EQ(info->items->size(), 1u);
}

TEST_F(HeroAbilities, WindowsShareContexts) {
    using namespace MonsterAbilityContextFactory;
    EXPECT_EQ(Alloc(nullptr), nullptr);
    const auto first = Alloc(info);
    EXPECT_GT(first->getMaxHp(), 7000);
    EXPECT_GT(first->getBattlePower(), 0);
    Release(first);
    // If this gave the context back a second time, the two calls of Alloc below could return the
    // same one.
    first->Dispose(); // has no effect any more
    const auto again = Alloc(info), other = Alloc(info);
    EXPECT_EQ(again, first);
    EXPECT_NE(other, first);
    // Without an earlier Release, Dispose does give the context back, and the next Alloc hands it
    // out again.
    other->Dispose();
    EXPECT_EQ(Alloc(info), other);
    Clear();
}

} // namespace
} // namespace game
