/*
 * Checks the values that single levels put over a skill's own. The helpers do the groundwork:
 * levelLine writes a CSV line with one filled cell, and skillWith reads such a line and applies it
 * to a skill that has a place for many of the fields. Setters that find no place log a line and
 * leave the skill usable, which is why several tests capture the log. The later tests load whole
 * rows, write them back and build skills from them, ending with the sample data.
 */
#include "data/skills/levels/SkillLevelValueTable.h"

#include <gmock/gmock.h>

#include "core/text/Format.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/levels/Setters.h"
#include "data/skills/levels/SkillLevelValueSetters.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre, testing::IsEmpty;

// The line of a level that sets one field, which is named by its key: "cooltime", "oper1 damageOp.dmgRate".
std::string levelLine(int32_t level, std::string_view field, std::string_view cell) {
    // The race and skill cells stay empty, which marks the line as a level of the row above it.
    std::string line = format(",,{0}", level);
    const auto addCells = [&](std::span<const SetterField> fields, const std::string& prefix) {
        for (const SetterField& each : fields) {
            line += ',';
            if (prefix + std::string(each.key) == field) line += cell;
        }
    };
    addCells(SetterField::ofSkill, "");
    // The operation fields are repeated for each operation, in the order in which the setters read
    // them. Another order here would put the cell under a different field.
    for (const char* oper : {"oper0 ", "oper1 ", "operSelf "}) addCells(SetterField::ofOperation, oper);
    // Trailing commas are cut, as in the lines that a row writes, so that the two can be compared
    // as text. The level number ensures that something is left.
    return line.substr(0, line.find_last_not_of(',') + 1);
}

// A knight's skill with a level that sets this field.
std::shared_ptr<SkillData> skillWith(std::string_view field, std::string_view cell) {
    SkillData skill;
    skill.raceType = RaceType("Knight");
    skill.skillType = 5;
    skill.cooltime = 9;
    skill.mana = Amount::Rate(0.1f);
    skill.projectile = std::make_shared<SkillProjectileFireData>();
    skill.projectile->timings = {1.0f};
    skill.projectile->projectileData = std::make_shared<ProjectileData>();
    // The parts are created here because a setter changes only a part that exists. There is
    // deliberately no oper1, no warp and no multi-missile: the test of the log messages relies on
    // that.
    skill.projectile->projectileData->ext_Chain.edit();
    skill.oper0 = std::make_shared<SkillOperation>();
    skill.oper0->damageOp.edit().dmgRate = 1;
    skill.oper0->dotOp.edit();
    skill.oper0->specialOp.edit();
    skill.oper0->operBuffUnits = {{MonsterAbilityType::MaxHp, Amount::Rate(1)}};
    // The clone gives operSelf operations of its own, so that a value set on one side can be told
    // from the other.
    skill.operSelf = skill.oper0->Clone();

    SkillLevelValueData values;
    CSVLine line(levelLine(1, field, cell));
    values.Add(line.reader);
    // The values go into a new skill that is returned. The local one only serves as the base.
    return values.SetToSkillData(skill, 1);
}

TEST(SkillLevelValueTable, ACellSetsItsField) {
    const LogCapture log;
    EXPECT_EQ(skillWith("cooltime", "0.5")->cooltime, 0.5f);
    // A zero counts as not set, so the skill keeps its own 9.
    EXPECT_EQ(skillWith("cooltime", "0")->cooltime, 9);
    EXPECT_EQ(skillWith("maxNumTargets", "3")->maxNumTargets, 3);
    EXPECT_EQ(skillWith("mana", "15%")->mana, Amount::Rate(0.15f));
    // The number is taken over, but the kind of amount stays with the skill: 15 without a percent
    // sign becomes a rate of 15, not 15 points.
    EXPECT_EQ(skillWith("mana", "15")->mana, Amount::Rate(15)) << "a rate stays one";

    EXPECT_EQ(skillWith("proj.timings", "0.1;0.3")->projectile->timings, List<float>({0.1f, 0.3f}));
    // A lone semicolon is an empty list and clears the timings, while an empty cell leaves them as
    // they are.
    EXPECT_EQ(skillWith("proj.timings", ";")->projectile->timings, List<float>(std::vector<float>()));
    EXPECT_EQ(skillWith("proj.timings", "")->projectile->timings, List<float>({1.0f}));
    EXPECT_EQ(skillWith("proj.chain.maxbounce", "7")->projectile->projectileData->ext_Chain->maxBounce, 7);

    EXPECT_EQ(skillWith("oper0 dotOp.dmgRate", "20%")->oper0->dotOp->dmgRate, Amount::Rate(0.2f));
    // Setting the argument at index 1 lengthens the list and fills index 0 with 0.
    EXPECT_EQ(skillWith("oper0 specialOp.args1", "5")->oper0->specialOp->args, List<float>({0.0f, 5.0f}));
    EXPECT_EQ(skillWith("oper0 operBuf[0].amount", "2")->oper0->operBuffUnits[0].amount, Amount::Rate(2));
    const auto self = skillWith("operSelf damageOp.dmgRate", "4");
    EXPECT_EQ(self->operSelf->damageOp->dmgRate, 4);
    EXPECT_EQ(self->oper0->damageOp->dmgRate, 1);
    EXPECT_THAT(log.lines(), IsEmpty());
}

TEST(SkillLevelValueTable, WhatTheSkillHasNoPlaceForIsLogged) {
    const LogCapture log;
    for (const char* field : {"proj.multimissle.count", "oper1 damageOp.dmgRate", "operSelf warpOp.dist",
                              "oper0 operBuf[1].amount"}) {
        // The other values survive a setter without a place: the skill is still built, with its
        // cooltime of 9.
        EXPECT_EQ(skillWith(field, "1")->cooltime, 9);
    }
    EXPECT_THAT(log.lines(),
                ElementsAre("[Knight.5 oper99 proj.multimissle.count] The skill has no such part",
                            "[Knight.5 oper1 damageOp.dmgRate] The skill has no such part",
                            "[Knight.5 oper2 warpOp.dist] The skill has no such part",
                            "[Knight.5 oper0 operBuf[1].amount] The skill has no such buff unit"));
}

TEST(SkillLevelValueTable, ValuesAsPlayersSeeThem) {
    std::string shown;
    for (const auto& [field, cell] : std::initializer_list<std::pair<const char*, const char*>>{
             {"cooltime", "2.5"}, {"mana", "25%"}, {"maxNumTargets", "3"}, {"proj.angles", "1;2"}}) {
        SkillLevelValueSetters setters;
        CSVLine line(levelLine(1, field, cell));
        // Skips the race, skill and level cells. The setters expect the reader at the first field.
        for (int32_t i = 0; i < 3; ++i) line.reader.Next();
        setters.Read(line.reader);
        int32_t fields = 0;
        setters.Foreach([&](const SetterBase* setter) {
            ++fields;
            // Empty cells are visited too, with null in place of a setter, so the count comes to
            // 93 however few are filled.
            if (setter) shown += std::string(setter->key) + ' ' + setter->dispvalue() + ' ';
        });
        EXPECT_EQ(fields, 93);
    }
    EXPECT_EQ(shown, "cooltime 2.5 mana 25% maxNumTargets 3 proj.angles 2 ");
}

TEST(SkillLevelValueTable, LevelsOfASkill) {
    TestRegistry registry;
    registry.add<Data::CsvMultiLineLoader<SkillLevelValueTable>>("SkillLevelValueTable");
    registry.write("SkillLevelValueTable.csv",
                   "race,skill,level\n"
                   "Knight,5\n" +
                       levelLine(4, "proj.timings", ";") + '\n' + levelLine(1, "mana", "15%") + '\n' +
                       levelLine(3, "cooltime", "7") + '\n' + levelLine(3, "oper1 dotOp.count", "3") + '\n' +
                       levelLine(0, "cooltime", "8") + '\n' + levelLine(-2, "cooltime", "8") + '\n' +
                       levelLine(2000000000, "cooltime", "8") + '\n');
    const LogCapture log;
    Data::loadTable<SkillLevelValueTable>();
    EXPECT_THAT(log.lines(),
                ElementsAre("[SkillLevelValueTable] Knight.5 has no place for level -2",
                            "[SkillLevelValueTable] Knight.5 has no place for level 2000000000"));

    const SkillLevelValueTable& table = Data::LoadedTable<SkillLevelValueTable>();
    const SkillLevelValueData& levels = *table.getValue(RaceType("Knight"), 5);
    EXPECT_EQ(table.getMaxLevel(&levels), 4);
    EXPECT_EQ(table.getMaxLevel(RaceType("Knight"), 6), 0);
    EXPECT_EQ(table.getMaxLevel(nullptr), 0);

    const std::string text = csvOf(levels);
    // Level 2 was not in the file, but it is written as a line with its number alone, which keeps
    // levels 3 and 4 in their places.
    EXPECT_EQ(text, "Knight,5\n" + levelLine(1, "mana", "15%") + "\n,,2\n" +
                        levelLine(3, "oper1 dotOp.count", "3") + '\n' + levelLine(4, "proj.timings", ";"));
    EXPECT_EQ(csvOf(*roundTrip(levels)), text);
    SkillLevelValueData again = levels;
    CSVLine line("Knight,6");
    EXPECT_TRUE(again.Set(line.reader));
    EXPECT_EQ(csvOf(again), "Knight,6") << "without the levels of the row that it was";

    SkillData skill;
    skill.mana = Amount::Rate(0.5f);
    // Each level is applied to the base skill and not to the level below: the mana of level 1 does
    // not carry over to level 2, which has the skill's 0.5 again. Level 0 is built as level 1.
    // Level 5 lies beyond the highest, so it has no values of its own but keeps its number.
    const float rates[] = {0.15f, 0.15f, 0.5f, 0.5f, 0.5f, 0.5f};
    for (int32_t level = 0; level < 6; ++level) {
        const auto built = levels.SetToSkillData(skill, level);
        EXPECT_EQ(built->mana.val, rates[level]) << level;
        EXPECT_EQ(built->getSkillLevel(), std::max(level, 1));
    }
}

TEST(SkillLevelValueTable, SkillsAreBuiltAnewAfterAChange) {
    TestRegistry registry;
    SkillTable& skills = registry.addTable<SkillTable>();
    SkillLevelValueTable& levels = registry.addTable<SkillLevelValueTable>();
    auto skill = std::make_unique<SkillData>();
    skill->SetId("Knight.5");
    const SkillData& row = *skill;
    skills.Add(std::move(skill));
    // This first build happens before there are level values, so a kept result would still show 0
    // at the end.
    EXPECT_EQ(row.Build(1)->cooltime, 0);

    auto values = std::make_unique<SkillLevelValueData>();
    values->SetId("Knight.5");
    CSVLine line(levelLine(1, "cooltime", "7"));
    values->Add(line.reader);
    levels.Add(std::move(values));
    // The level table's own post-load step has to make the skill build anew. The skill table's
    // step is not run again.
    levels.OnPostLoadData(false);
    EXPECT_EQ(row.Build(1)->cooltime, 7);
}

TEST(SkillLevelValueTable, SampleLevelsFitTheirSkills) {
    const SampleData data;
    // Capturing starts after the sample data is loaded, so the log holds only what building the
    // levels reports, such as a value for a part that its skill lacks.
    const LogCapture log;
    Data::SkillTable()->ensureSkillsPrebuilt();
    EXPECT_THAT(log.lines(), IsEmpty());
    EXPECT_EQ(Data::SkillTable()->GetSkillByLevel("Crusader.10", 5)->oper0->damageOp->dmgRate, 2.2f);
}

} // namespace
} // namespace game
