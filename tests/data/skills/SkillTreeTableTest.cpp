/*
 * Checks the skill tree: how its nodes are read, what keeps a character from raising a skill, and
 * which skills lead to which. The fixture's constructor fills the level, settings and tree tables
 * and sets up a character who may just learn skill 3. Each test then changes the character, the
 * skill or the tree and asks again. The answer of isUpgradable is a single flag, so the order of
 * its checks matters when several things are missing.
 */
#include "data/skills/SkillTreeTable.h"

#include <gmock/gmock.h>

#include "data/parameters/SettingsTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "state/TeamInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

using testing::ElementsAre;
using enum SkillUpgradeCheckFlag;

TEST(SkillTreeData, ReadsAndWritesItsCells) {
    const auto node = csvRoundTrip<SkillTreeData>("Knight,3,10,SideDown,0.5,1,2");
    EXPECT_EQ(roundTrip(*node)->GetId(), "Knight.3");
    EXPECT_EQ(node->reqLevel, 10);
    EXPECT_EQ(node->lineType, SkillTreeData::LineType::SideDown);
    EXPECT_THAT(node->reqSkills, ElementsAre(1, 2));

    // Empty cells give a required level of -1 and a direct line. The -1 among the required skills
    // ends their list, so the 5 behind it is not read. A row lacking its race or its skill type is
    // refused.
    CSVLine ended("Knight,3,,,,4,-1,5"), unnumbered("Knight,,10"), raceless(",3,10");
    SkillTreeData row;
    ASSERT_TRUE(row.Set(ended.reader));
    EXPECT_EQ(row.reqLevel, -1);
    EXPECT_EQ(row.lineType, SkillTreeData::LineType::Direct);
    EXPECT_THAT(row.reqSkills, ElementsAre(4));
    EXPECT_FALSE(row.Set(unnumbered.reader) || row.Set(raceless.reader));
}

// Skill 3 needs character level 10 and skills 1 and 2. Skills 1 and 3 have two levels, skill 2 has none.
class SkillTree : public testing::Test {
protected:
    SkillTree() {
        for (const int32_t skillType : {1, 3}) {
            auto row = std::make_unique<SkillLevelValueData>();
            row->raceType = knight;
            row->skillType = skillType;
            row->settersByLevel.resize(2);
            levels.Add(std::move(row));
        }
        levels.OnPostLoadData(true);
        auto& settings = registry.addTable<SettingsTable>();
        // These are the points that the first and second levels cost. The list of sums, 1 and 5,
        // is built from them and so has to follow.
        settings.skill = {1, 4};
        settings.buildAccumedList();
        addNode(3, {1, 2});
        tree.OnPostLoadData(true);
        skill.raceType = knight;
        skill.skillType = 3;
        team.team.level = 10;
        team.skillInfo.SetSkillLevel(1, 2);
    }

    void addNode(int32_t skillType, std::vector<int32_t> reqSkills) {
        auto node = std::make_unique<SkillTreeData>();
        node->raceType = knight;
        node->skillType = skillType;
        node->reqLevel = 10;
        node->reqSkills = std::move(reqSkills);
        tree.Add(std::move(node));
    }

    const RaceType knight{"Knight"};
    TestRegistry registry;
    // Members are initialized in the order of their declaration, so the registry must stand above
    // this reference to one of its tables.
    SkillLevelValueTable& levels = registry.addTable<SkillLevelValueTable>();
    SkillTreeTable tree;
    SkillData skill;
    TeamInfo team;
};

TEST_F(SkillTree, TellsWhatForbidsTheNextLevel) {
    // A required skill counts once it is at its highest level. Skill 1 is at 2 of 2, and skill 2,
    // without levels, is fulfilled at 0.
    EXPECT_EQ(tree.isUpgradable(team, skill, All), None);
    EXPECT_TRUE(tree.hasUpgradable(team, {&skill}, All));
    EXPECT_FALSE(tree.hasUpgradable(team, {}, All));

    team.skillInfo.SetSkillLevel(3, 2);
    EXPECT_EQ(tree.isUpgradable(team, skill, All), MaxLevel);
    team.skillInfo.SetSkillLevel(1, 1);
    // Skill 3 is still at its highest level here, yet the missing requirement is reported: it is
    // checked first. The character level, lowered next, comes before both. A check left out of the
    // flags is passed over.
    EXPECT_EQ(tree.isUpgradable(team, skill, All), ReqSkill);
    team.team.level = 9;
    EXPECT_EQ(tree.isUpgradable(team, skill, All), ReqLevel);
    EXPECT_EQ(tree.isUpgradable(team, skill, ReqSkill | MaxLevel), ReqSkill);
    EXPECT_EQ(tree.isUpgradable(team, skill, None), None);

    skill.skillType = 4;
    // A skill without a node in the tree is invalid even when no check is asked for.
    EXPECT_EQ(tree.isUpgradable(team, skill, None), InvalidSkill);
    EXPECT_FALSE(tree.hasUpgradable(team, {&skill}, All));
}

// The two levels of skill 1 took 5 of the points, the first one of skill 3 takes 1 and its second 4.
TEST_F(SkillTree, TakesSkillPoints) {
    for (const auto& [level, ownLevel, result] :
         {std::tuple(5, 0, SkillPoint), {6, 0, None}, {9, 1, SkillPoint}, {10, 1, None}}) {
        team.team.level = level;
        team.skillInfo.SetSkillLevel(3, ownLevel);
        EXPECT_EQ(tree.isUpgradable(team, skill, SkillPoint), result) << level;
    }
}

TEST_F(SkillTree, KnowsWhatASkillNeedsInTheEnd) {
    addNode(4, {3});
    // Skills 5 and 6 need each other, so the search must come to an end in a circle, also when it
    // looks for a skill outside it, as with 1 and 5.
    addNode(5, {6});
    addNode(6, {5});
    tree.OnPostLoadData(false);
    for (const auto& [parent, child, result] :
         {std::tuple(1, 4, true), {4, 4, true}, {9, 9, true}, {4, 1, false}, {6, 5, true}, {1, 5, false}}) {
        EXPECT_EQ(tree.IsParentOf(knight, parent, child), result) << parent << " of " << child;
    }
}

} // namespace
} // namespace game
