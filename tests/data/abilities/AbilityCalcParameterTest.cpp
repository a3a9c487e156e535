#include "data/abilities/AbilityCalcParameter.h"

#include <gmock/gmock.h>

#include "core/log/StepLog.h"
#include "core/values/Amount.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/characters/ChrTable.h"
#include "data/combat/DamageClassAdTable.h"
#include "data/combat/LevelDifferPvPCCRateTable.h"
#include "data/combat/LevelDifferPvPDamageTable.h"
#include "data/combat/LevelDifferReduceTable.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/loading/JsonLoader.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/battle/TestBattle.h"

namespace game {
namespace {

using enum MonsterAbilityType;
using Kind = DamageInfo::CorrectionType;

// Two heroes and a wolf, with the abilities that the tables give them.
class CombatFormulas : public testing::Test {
protected:
    CombatFormulas() {
        load<Data::CsvLoader, ChrTable>(
            "id,hero,classType\n"
            "Knight,true,Knight\n"
            "Saint,true,Saint\n"
            "Wolf,false,Low_Warrior,,,,,,,,,2.5,2\n");
        load<Data::CsvMultiLineLoader, BaseAbilityTable>(
            "classType\n"
            "Knight\n,30,100,40,60,80,120\n"
            "Saint\n,35,50,110,40,70,90\n"
            "Low_Warrior\n,25,70,20,50,60,80\n");
        load<Data::CsvMultiLineLoader, DamageClassAdTable>(
            "attacker\n"
            "Knight,Knight,0.7,Wolf,3\n"
            ",Saint,0.8,Saint,0.5\n");
        load<Data::CsvLoader, LevelDifferReduceTable>(
            "lvDiff,pvp,playerToMob,mobToPlayer,pvpCC,exp,partyExp\n"
            "-5,20%,30%,90%,0,0.5,0.4\n"
            "0,95%,100%,100%,0,1,1\n"
            "5,0.7,0.8,0.6,0,0.8,0.25\n");
        load<Data::CsvLoader, LevelDifferPvPDamageTable>("attackerLv\n30,1,0.7\n35,0.6\n");
        load<Data::CsvLoader, LevelDifferPvPCCRateTable>("selfLv\n30,1,0.5\n35,0.25\n");
        load<Data::JsonLoader, AbilityCalcParameter>(R"({
            "args": {"PHYATTACK_CONST_1": 0.05, "MAGATTACK_CONST_1": 0.05, "criticalMinChance": 0.01,
                     "ADJUST_ATK_CONST_1": 1, "ADJUST_ATK_CONST_P2M_1": 3, "ADJUST_ATK_CONST_P2P_1": 2,
                     "ADJUST_ATK_CONST_M2M_1": 2.5, "ADJUST_ATK_CONST_M2P_1": 1.5,
                     "PVP_CC_BASECHANCE_RATE": 0.5},
            "ranges": [{"type": "MaxHp", "min": 1000, "max": 5000}], "defRange": {"max": 200}})");
        battle.emplace();
    }

    template <template <class> class Loader, class Table>
    void load(std::string_view text) {
        auto& loader = registry.add<Loader<Table>>("Table");
        registry.write("Table.csv", text);
        registry.write("Table.txt", text);
        auto table = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
        table->OnPostLoadData(false);
        Data::SetTable(typeid(Table), std::move(table));
    }

    Monster* unit(const char* race, int32_t level, uint8_t kind) {
        Monster& unit = battle->add(kind, race, level);
        const MonsterInfo& info = *unit.getInfo();
        const BaseAbilityValues base =
            Data::GetTable<BaseAbilityTable>()->calcBaseAbility(info.data()->classType, level);
        for (const MonsterAbilityType type : EnumUtil<MonsterAbilityType>::GetValues()) {
            unit.abilities.setAbility(type, formulas().calc(type, base, base, info));
        }
        return &unit;
    }
    static const AbilityCalcParameter& formulas() { return *Data::GetTable<AbilityCalcParameter>(); }

    TestRegistry registry;
    std::optional<TestBattle> battle;
};

TEST_F(CombatFormulas, GiveTheInitialAbilitiesOfHeroesAndOthers) {
    const auto knight = unit("Knight", 30, Uid::PC);
    const auto wolf = unit("Wolf", 25, Uid::AI);
    const struct {
        MonsterAbilityType type;
        float ofKnight, ofWolf;
    } cases[] = {
        {Stamina, 120, 80},
        {MaxHp, 33231.97f, 6687.196f},
        {HpRecover, 349.2154f, 198.9448f},
        {MaxMp, 1306.064f, 1189.565f},
        {MpRecover, 49.11483f, 44.79717f},
        {PhysicalAttack, 4588.784f, 3299.463f},
        {MagicalAttack, 3463.175f, 2734.689f},
        {PhysicalDefense, 1328.921f, 686.1097f},
        {MagicalDefense, 497.531f, 321.9359f},
        {CriticalChance, 0.17f, 0.13f},
        {EvadeChance, 0.04616311f, 0.03594094f},
        {MoveSpeed, 2.321928f, 2.5f},
        {AttackSpeed, 1.946611f, 2},
        {FireResist, 1, 1},
        {PhysicalAttackAttr, 1, 1},
        {Tenacity_Shock, 1, 1},
        {Tenacity_All, 0, 0},
        {Race_Giant, 1, 1},
        {AllDamRate, 0, 0},
    };
    for (const auto& [type, ofKnight, ofWolf] : cases) {
        EXPECT_NEAR(knight->abilities.getAbility(type), ofKnight, ofKnight * 1e-5) << format("{0}", type);
        EXPECT_NEAR(wolf->abilities.getAbility(type), ofWolf, ofWolf * 1e-5) << format("{0}", type);
    }
}

TEST_F(CombatFormulas, WorkOutAHitFromTheAttackToTheLostHp) {
    const auto knight = unit("Knight", 30, Uid::PC);
    const auto saint = unit("Saint", 35, Uid::PC);
    const auto wolf = unit("Wolf", 25, Uid::AI);
    const auto boss = unit("Wolf", 25, Uid::Boss);
    knight->abilities.setAbility(PvPDmgRateUp, 0.1f);
    saint->abilities.setAbility(FireAttack, 1.3f);
    wolf->abilities.setAbility(FireResist, 1.5f);

    const struct {
        const Monster& attacker;
        const Monster& defender;
        AttributeType attribute;
        float rate;
        bool critical;
        float expected;
    } cases[] = {
        {*knight, *wolf, AttributeType::Physical, 1.2f, false, 4653.369f * 0.8f},
        {*knight, *wolf, AttributeType::Physical, 1.2f, true, 7583.358f * 0.8f},
        {*wolf, *knight, AttributeType::Physical, 1, false, 1053.385f},
        {*wolf, *boss, AttributeType::Physical, 1, false, 2002.844f},
        {*knight, *saint, AttributeType::Physical, 1, false, 1458.253f},
        {*saint, *wolf, AttributeType::Fire, 2, false, 10117.29f * 0.8f},
    };
    for (const auto& [attacker, defender, attribute, rate, critical, expected] : cases) {
        DamageInfo hit(attribute, 0, false, false);
        formulas().calcDamage(attacker.abilities, attribute, rate, hit);
        if (critical) hit.dmg = formulas().calcCriticalDamage(hit.dmg);
        formulas().calcReducedDamageByDef({DamageInfo::GetCorrectionType(&attacker, &defender),
                                           DamageInfo::GetCorrectionDamage(&attacker, &defender)},
                                          hit, attacker.Level(), defender.abilities, &attacker.abilities);
        formulas().calcDamageByLevelDiff(hit, attacker.Level(), defender.Level(), attacker.isPlayer(),
                                         defender.isPlayer());
        EXPECT_NEAR(hit.dmg, expected, expected * 1e-5)
            << attacker.getInfo()->raceType.ToString() << " against "
            << defender.getInfo()->raceType.ToString();
    }
}

TEST_F(CombatFormulas, TheChancesOfCriticalHitsAndEvasion) {
    MonsterAbilityContext attacker(1), defender(1);
    const auto critical = [&](float chance, float resist) {
        attacker.setAbility(CriticalChance, chance);
        defender.setAbility(CriticalResist, resist);
        return formulas().calcCriticalChance(attacker, defender);
    };
    EXPECT_FLOAT_EQ(critical(0.4f, 0), 0.41f);
    EXPECT_FLOAT_EQ(critical(0.4f, 0.25f), 0.31f);
    EXPECT_FLOAT_EQ(critical(0.4f, 1), 0.01f);
    EXPECT_FLOAT_EQ(critical(3, 0.5f), 0.5f);

    defender.setAbility(EvadeChance, 1.4f);
    EXPECT_FLOAT_EQ(formulas().calcEvadeChance(attacker, defender), 1);
    attacker.setAbility(Accuracy, 0.3f);
    EXPECT_FLOAT_EQ(formulas().calcEvadeChance(attacker, defender), 0.7f);
}

// A hit of 100 on a defender who has that one ability beside a defence of 300.
TEST(AbilityCalcParameter, ReducesDamageByDefenceAndResistance) {
    const AbilityCalcParameter formulas;
    const float left = 71.108f;
    const struct {
        AttributeType attribute;
        float damage;
        MonsterAbilityType ability;
        float value;
        float expected;
    } cases[] = {
        {AttributeType::Physical, 100, PhysicalResist, 1, left},
        {AttributeType::Physical, 100, PhysicalResist, 1.8f, left * 0.2f},
        {AttributeType::Physical, 100, PhysicalResist, -3, left * 2},
        {AttributeType::Physical, 100, PhysicalResist, 2.5f, 0},
        {AttributeType::Physical, 100, PhysicalDefense, 0, 600},
        {AttributeType::Physical, 100, PhysicalDefense, -50, 600},
        {AttributeType::Physical, 100, PhysicalDefense, 3e6f, 18},
        {AttributeType::Fire, 100, FireResist, 1, left},
        {AttributeType::Ice, 100, IceResist, 1, left},
        {AttributeType::Lightning, 100, LightningResist, 1, left},
        {AttributeType::Poison, 100, PoisonResist, 1, left},
        {AttributeType::Poison, 100, AllDefResRate, 0.4f, left * 2 * 0.7f},
        {AttributeType::Heal, 100, AllDefResRate, 2, 0},
        {AttributeType::Heal, 100, PhysicalResist, 2, 100},
        {AttributeType::None, -5, PhysicalResist, 2, 0},
        {AttributeType::System, -5, AllDefResRate, 0.4f, -5},
    };
    MonsterAbilityContext attacker(10);
    attacker.setAbility(AllDefResRateIgnore, 0.25f);
    for (const auto& [attribute, damage, ability, value, expected] : cases) {
        MonsterAbilityContext defender(10);
        defender.setAbility(PhysicalDefense, 300);
        defender.setAbility(MagicalDefense, 300);
        defender.setAbility(ability, value);
        DamageInfo hit(attribute, damage, false, false);
        formulas.calcReducedDamageByDef({Kind::M2M, 1}, hit, 10, defender, &attacker);
        EXPECT_NEAR(hit.dmg, expected, 0.05) << format("{0} with {1} {2}", attribute, ability, value);
    }
}

TEST(AbilityCalcParameter, DamageIsAtLeastOneBeforeTheDefence) {
    MonsterAbilityContext attacker(1);
    attacker.setAbility(PhysicalAttack, 10);
    attacker.setAbility(PhysicalAttackAttr, 1);
    for (const auto& [rate, expected] : {std::pair(0.04f, 1.0f), {0.15f, 1.5f}}) {
        DamageInfo hit;
        AbilityCalcParameter().calcDamage(attacker, AttributeType::Physical, rate, hit);
        EXPECT_FLOAT_EQ(hit.dmg, expected);
    }
}

TEST_F(CombatFormulas, OnlyBadStatesBetweenPlayersDependOnTheUnits) {
    const auto knight = unit("Knight", 30, Uid::PC);
    const auto saint = unit("Saint", 35, Uid::PC);
    const auto wolf = unit("Wolf", 25, Uid::AI);
    knight->abilities.setAbility(StateAccuracy_Stun, 0.2f);
    saint->abilities.setAbility(Tenacity_Stun, 1.5f);
    const auto rate = [&](bool isGood, MonsterStateType state, const Monster& target) {
        return formulas().calcCCSuccessRate(isGood, 0.8f, state, *knight, target);
    };
    EXPECT_FLOAT_EQ(rate(true, MonsterStateType::Stun, *saint), 0.8f);
    EXPECT_FLOAT_EQ(rate(false, MonsterStateType::Stun, *wolf), 0.8f);
    EXPECT_FLOAT_EQ(rate(false, MonsterStateType::Stun, *saint), 0.2f);
    EXPECT_FLOAT_EQ(rate(false, MonsterStateType::Immune, *saint), 0.2f) << "no tenacity against it";
}

TEST_F(CombatFormulas, HealsShieldsAndExperience) {
    const auto wolf = unit("Wolf", 25, Uid::AI);
    wolf->abilities.setAbility(MaxHp, 2000);
    const auto heal = [&](const Amount& amount) {
        return formulas().calcHeal(wolf->abilities, wolf->abilities, amount);
    };
    EXPECT_FLOAT_EQ(heal(Amount::Point(50)), 50);
    EXPECT_FLOAT_EQ(heal(Amount::Rate(0.1f)), 200);
    EXPECT_FLOAT_EQ(formulas().calcShieldAmount(*wolf, Amount::Point(50)), 50);
    EXPECT_FLOAT_EQ(formulas().calcShieldAmount(*wolf, Amount::Rate(0.1f)), 200);

    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcExpRateByLevel(10, 0), 1);
    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcExpRateByLevel(10, 15), 0.8f);
    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcExpRateByLevel(10, 5), 0.5f);
    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcExpRateByLevelForParty(10, 15), 0.25f);
    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcExpRateByLevelForParty(10, 5), 1);
    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcCraftProbability(0), 1);
    EXPECT_FLOAT_EQ(AbilityCalcParameter::calcCraftProbability(0.3f), 0.3f);
}

TEST_F(CombatFormulas, AbilitiesWithoutARangeShareOne) {
    EXPECT_FLOAT_EQ(formulas().getAbilityRange(MaxHp).calcRate(2000), 0.25f);
    EXPECT_FLOAT_EQ(formulas().getAbilityRange(MaxHp).calcRate(9000), 1);
    EXPECT_FLOAT_EQ(formulas().getAbilityRange(MaxMp).calcRate(50), 0.25f);
    EXPECT_FLOAT_EQ(formulas().getAbilityRange(MaxMp).calcRate(-1), 0);
}

TEST_F(CombatFormulas, TraceTheirSteps) {
    const LogCapture log;
    StepLog::toggle("takedamage");
    StepLog::start("takedamage");
    MonsterAbilityContext defender(12);
    defender.setAbility(MagicalDefense, 30);
    defender.setAbility(IceResist, 2);
    DamageInfo hit(AttributeType::Ice, 10, false, false);
    formulas().calcReducedDamageByDef({Kind::P2M, 1}, hit, 10, defender, nullptr);
    StepLog::end("takedamage", true);
    StepLog::toggle("takedamage");
    using testing::HasSubstr;
    EXPECT_THAT(log.lines(),
                testing::ElementsAre(testing::AllOf(
                    HasSubstr("\natk * (float)args.ADJUST_ATK_CONST_1:30\n"),
                    HasSubstr("\natk>def:False rateV1:1.75 damageRateV1:"),
                    HasSubstr("\nmagicDef: 30  registType: IceResist  registValue: 0  dmgAfter: 0"),
                    HasSubstr("\nattLv: 10  defLv: 12  damagerd_lv: 80  dmgAfter: 0"))));
}

} // namespace
} // namespace game
