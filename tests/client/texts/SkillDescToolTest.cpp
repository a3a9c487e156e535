/*
 * Checks how the places in a skill's text are filled with the numbers of the skill. A place names
 * a path through the skill's data, and the result depends on the owner's abilities as well. The
 * fixture therefore holds an owner and a nearly empty skill, to which each test adds the parts it
 * asks for. Two tests leave the texts made up here and read those of the sample game.
 */
#include "client/texts/SkillDescTool.h"

#include <gtest/gtest.h>

#include "battle/abilities/MonsterAbilityContext.h"
#include "data/framework/Data.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

// The look of a number that was filled in; anything not wrapped like this was left as text.
std::string value(const std::string& text) {
    return "<color=#CC6600>" + text + "</color>";
}

struct SkillDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;
    MonsterAbilityContext owner{1};
    SkillData skill;

    SkillDescToolTest() {
        // With an attack of 1000, rates are easy to follow: a damage rate of 1.5 gives 1500, and a
        // bonus of 0.0125 gives 12.5.
        owner.setAbility(MonsterAbilityType::PhysicalAttack, 1000);
        owner.setAbility(MonsterAbilityType::PhysicalAttackAttr, 1);
        // Race and number name the skill in the messages about missing parts.
        skill.raceType = RaceType::create("Crusader");
        skill.skillType = 10;
        // The tests write through this pointer, so it must not be null.
        skill.oper0 = std::make_shared<SkillOperation>();
    }
    std::string fill(const std::string& text) {
        return SkillDescTool::skillDataFmtString(owner, skill, text);
    }
};

TEST_F(SkillDescToolTest, FillsInWhatTheSkillDoes) {
    skill.maxDist = 2.5f;
    skill.applyAreaWidth = 3;
    skill.maxNumTargets = 20000000;
    skill.triggerSubInfo = {-0.3f};
    skill.oper0->damageOp = SkillDamageOpData{.attrType = AttributeType::Physical, .dmgRate = 1.5f};
    skill.oper0->specialOp = SkillSpecialOpData{.args = {1.234f, 0.125f}};
    skill.oper0->summonOp =
        SkillSummonOpData{.level = Amount::Rate(0.5f), .attackBuf = Amount::Rate(0.0125f)};
    skill.oper0->abnormalStateOp =
        SkillAbnormalStateOpData{.successChance = 0.125f, .shieldAmount = Amount::Rate(0.15f)};
    texts.set("attricon", "physical", "<sprite=5>");

    // A % turns a share into a percentage, and the sign is dropped: -0.3 becomes 30%. Decimals may
    // be asked for before or after the path, so 1.234 gives 1.23 with (2) and 1.2 with (1). An
    // unknown path keeps its braces but loses its format. The position of an unclosed brace counts
    // characters: 3 here, although the two Korean letters take six bytes.
    const std::pair<const char*, std::string> cases[] = {
        {"", ""},
        {"no places }", "no places }"},
        {"{maxDist}", value("2.5")},
        {"{applyAreaWidth}", value("3")},
        {"{maxNumTargets}", value("20000000")}, // a whole number, however large
        {"{skillData.triggerSubInfo[0]%}", value("30%")},
        {"Hits {oper0.damageOp.dmgRate} hard", "Hits <sprite=5>" + value("1500") + " hard"},
        {"{oper0.specialOp.args0}", value("1")},
        {"{oper0.specialOp.args0(2)}", value("1.23")},
        {"{(1)oper0.specialOp.args0}", value("1.2")},
        {"{oper0.specialOp.args1%(2)}", value("13%")}, // it has no say there
        {"{oper0.summonOp.level}", value("1")},
        {"{oper0.summonOp.attackBuf(1)}", value("12.5")},
        {"{oper0.abnormalStateOp.successChance}", value("12.50%")},
        {"{oper0.abnormalStateOp.shieldRate%}", value("15%")},
        {"a {nothing(1)} b", "a {nothing} b"},
        {"{MAXDIST}", "{MAXDIST}"},
        {"한국 {maxDist", "[mismatch braket pos:3] 한국 {maxDist"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(fill(text), expected) << text;
}

TEST_F(SkillDescToolTest, SaysInRedWhatTheSkillLacks) {
    // The operation is there but its list of units is empty, so an index that is out of range is
    // tested along with missing parts.
    skill.oper0->abnormalStateOp = SkillAbnormalStateOpData();
    for (const std::string key :
         {"{oper1.dotOp.count}", "{proj.dot.range}", "{oper0.abnormalStateOp.units[0].amount}"}) {
        const std::string text = fill(key + " {applyAreaWidth}");
        EXPECT_TRUE(text.starts_with("<color=#FF0000>Crusader.10#" + key + "_")) << text;
        // The places after a missing one are still filled.
        EXPECT_TRUE(text.ends_with("#</color> " + value("0"))) << text;
    }
}

TEST_F(SkillDescToolTest, ReadsTheProjectileOfTheTableToo) {
    skill.projectile = std::make_shared<SkillProjectileFireData>();
    skill.projectile->projectileName = "ChainLightning";
    // The skill has just the name of its projectile, so the number comes from the table. Once it
    // has data of its own, that goes first.
    EXPECT_EQ(fill("{proj.chain.maxbounce}"), value("4"));
    skill.projectile->projectileData = std::make_shared<ProjectileData>();
    skill.projectile->projectileData->ext_Chain.edit().maxBounce = 7; // at a level of the skill
    EXPECT_EQ(fill("{proj.chain.maxbounce}"), value("7"));
}

// What players read of every skill of the sample game.
TEST_F(SkillDescToolTest, DescribesAllSkillsOfTheSampleGame) {
    for (const SkillData* row : Data::LoadedTable<SkillTable>().GetAll()) {
        const auto monster = std::make_shared<MonsterInfo>();
        monster->raceType = row->raceType;
        monster->level = 10;
        const std::string text = SkillDescTool::buildDesc(monster, *row->Build(1));
        // The search starts at the # of the red colour itself, so a text with any red in it fails.
        // Without red the start is npos, and nothing is found from there.
        EXPECT_EQ(text.find_first_of("{}#_", text.find("#FF0000")), std::string::npos) << text;
        EXPECT_EQ(text.find('{'), std::string::npos) << text;
    }
}

TEST_F(SkillDescToolTest, TellsWhatALevelChanges) {
    // Each change is a sentence with a space after it, the last one too. Levels without a text
    // give an empty result.
    EXPECT_EQ(SkillDescTool::buildLevelEffect(skill, 2), "Needs more mana. More damage. Works more often. ");
    EXPECT_EQ(SkillDescTool::buildLevelEffect(skill, 0), "");
    EXPECT_EQ(SkillDescTool::buildLevelEffect(skill, 6), "");
    skill.skillType = 0;
    EXPECT_EQ(SkillDescTool::buildLevelEffect(skill, 1), "");
}

} // namespace
} // namespace game
