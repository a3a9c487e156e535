/*
 * Fills a skill table by hand and checks what it hands out: rows by race, finished skills by
 * level, the skills a character brings to a battle, and the log of faulty rows. Rows go in through
 * addSkill, whose returned reference lets a test go on changing a row that the table already owns.
 * Lookups follow the post-load step, which takes true for the first load and false after a patch.
 * Tests that ask for skills by level hold a TestRegistry as well.
 */
#include "data/skills/SkillTable.h"

#include <gmock/gmock.h>

#include "data/skills/MonsterSkillInfo.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/team/skills/SkillInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

const RaceType knight("Knight"), wolf("Wolf");

SkillData& addSkill(SkillTable& table, const RaceType& race, int32_t skillType) {
    auto skill = std::make_unique<SkillData>();
    skill->raceType = race;
    skill->skillType = skillType;
    // The reference is taken before the move, which leaves the pointer empty. It stays valid
    // because the row itself does not move, only its ownership.
    SkillData& added = *skill;
    table.Add(std::move(skill));
    return added;
}

TEST(SkillTable, FindsSkillsByRace) {
    const TestRegistry registry;
    SkillTable table;
    const SkillData& bite = addSkill(table, wolf, 1);
    const SkillData& slash = addSkill(table, knight, 2);
    const SkillData& howl = addSkill(table, wolf, 2);
    table.OnPostLoadData(true);
    EXPECT_THAT(table.GetSkills(wolf), ElementsAre(&bite, &howl));
    EXPECT_THAT(table.GetSkills(RaceType("Owl")), IsEmpty());
    EXPECT_EQ(table.GetSkill(knight, 2), &slash);
    EXPECT_EQ(table.GetSkill(knight, 1), nullptr);
    // An id is the race, a dot and the skill type. Both ways of asking must lead to the same
    // object, and an id without a type finds nothing.
    EXPECT_EQ(table.GetSkillByLevel(knight, 2, 5), table.GetSkillByLevel("Knight.2", 5));
    EXPECT_EQ(table.GetSkillByLevel(knight, 1, 5), nullptr);
    EXPECT_EQ(table.GetSkillByLevel("Knight", 5), nullptr);

    std::vector<std::string> races;
    table.foreachSkills([&](const RaceType& race, const auto&) { races.push_back(race.rtype()); });
    // Races come in the order in which their first skills were added, not by name: bite put Wolf
    // ahead of Knight.
    EXPECT_THAT(races, ElementsAre("Wolf", "Knight"));
}

// The post-load step also follows a patch. A battle goes on with the skills that it has.
TEST(SkillTable, BuildsSkillsAnewAfterAPatch) {
    const TestRegistry registry;
    SkillTable table;
    SkillData& slash = addSkill(table, knight, 2);
    slash.cooltime = 5;
    table.OnPostLoadData(true);
    // This pointer is held across the second post-load step, so the table has to keep the skills
    // it built before. Freeing them there would leave running battles with dangling pointers. The
    // row's new cooltime of 3 shows only in a skill fetched afterwards.
    const SkillData* const inBattle = table.GetSkillByLevel(knight, 2, 1);
    slash.cooltime = 3;
    table.OnPostLoadData(false);
    EXPECT_EQ(table.GetSkillByLevel(knight, 2, 1)->cooltime, 3);
    EXPECT_EQ(inBattle->cooltime, 5);
}

TEST(SkillTable, BuildsAllLevelsAhead) {
    TestRegistry registry;
    SkillTable table;
    const SkillData& slash = addSkill(table, knight, 2);
    auto levels = std::make_unique<SkillLevelValueData>();
    levels->SetId("Knight.2");
    // Three empty entries are enough to give the skill levels 1 to 3, so level 4 is not built
    // ahead.
    levels->settersByLevel.resize(3);
    auto& levelTable = registry.addTable<SkillLevelValueTable>();
    levelTable.Add(std::move(levels));
    levelTable.OnPostLoadData(true);

    table.ensureSkillsPrebuilt();
    EXPECT_EQ(slash.FindPrebuiltSkill(3)->getSkillLevel(), 3);
    EXPECT_EQ(slash.FindPrebuiltSkill(4), nullptr);
}

std::shared_ptr<ShortcutSchema> shortcut(int32_t slot, int32_t value) {
    auto row = std::make_shared<ShortcutSchema>(1, ShortcutSlotIdx{slot});
    row->value = value;
    return row;
}

// Skills 1 and 2 are plain attacks, 3 and 4 passive, 5 to 7 active. The character has not learned 4 and 7.
TEST(SkillTable, GivesCharactersWhatTheyFightWith) {
    SkillTable table;
    for (int32_t skillType = 1; skillType <= 7; ++skillType) {
        SkillData& skill = addSkill(table, knight, skillType);
        skill.isDefault = skillType <= 2;
        if (skillType == 3 || skillType == 4) skill.triggerType = MonsterSkillTriggerType::OnDamaged;
        // This trigger does not make a skill passive: skill 5 is listed only through a shortcut.
        if (skillType == 5) skill.triggerType = MonsterSkillTriggerType::OnCC;
    }
    table.OnPostLoadData(true);
    SkillInfo learned;
    // The learned level is 10 plus the type, which tells it apart from the level 1 that plain
    // attacks get: skill 2 shows up as both {2, 1} and {2, 12}.
    for (const int32_t skillType : {2, 3, 5, 6}) learned.SetSkillLevel(skillType, 10 + skillType);
    const List<std::shared_ptr<ShortcutSchema>> shortcuts = {shortcut(101, 5), shortcut(0, 5),
                                                             shortcut(200, 5), shortcut(100, 6),
                                                             shortcut(102, 7), shortcut(150, 2)};

    using Info = MonsterSkillInfo;
    // Plain attacks come first at level 1, then learned passives, then shortcuts by slot. Set 0
    // takes slots 100, 101 and 150, which hold skills 6, 5 and 2. Slot 102 drops out because skill
    // 7 is not learned, and slots 0 and 200 lie outside the set.
    EXPECT_THAT(table.BuildMonsterSkillInfos(knight, learned, shortcuts, 0),
                ElementsAre(Info{1, 1}, Info{2, 1}, Info{3, 13}, Info{6, 16}, Info{5, 15}, Info{2, 12}));
    // Set 1 takes slot 200 instead, so of the shortcuts only skill 5 is left.
    EXPECT_THAT(table.BuildMonsterSkillInfos(knight, learned, shortcuts, 1),
                ElementsAre(Info{1, 1}, Info{2, 1}, Info{3, 13}, Info{5, 15}));
    EXPECT_THAT(table.BuildMonsterSkillInfos(wolf, learned, shortcuts, 0), IsEmpty());
}

TEST(SkillTable, LogsWhatItsRowsGetWrong) {
    SkillTable table;
    SkillData& skill = addSkill(table, knight, 2);
    skill.triggerType = MonsterSkillTriggerType::OnBattleStarted;
    skill.projectile = std::make_shared<SkillProjectileFireData>();
    skill.cooltime = 1;
    skill.postActionDelay = 1.5f;
    skill.oper0 = std::make_shared<SkillOperation>();
    skill.oper0->damageOp = SkillDamageOpData{AttributeType::Poison};
    skill.operSelf = std::make_shared<SkillOperation>();
    skill.operSelf->damageOp = SkillDamageOpData{AttributeType::System};
    skill.operSelf->dotOp = SkillDotOpData{AttributeType::None};
    // A delay of 2 without a cooltime is not reported. The comparison concerns skills that have
    // one, like Knight.2 with 1 against 1.5.
    addSkill(table, knight, 3).postActionDelay = 2;

    const LogCapture log;
    EXPECT_TRUE(table.CheckTableError());
    EXPECT_THAT(log.lines(),
                ElementsAre("Knight.2 passive skill (OnBattleStarted) can not have a projectile",
                            "Knight.2.operSelf.damageOp attr is invalid System",
                            "Knight.2.operSelf.dotOp attr is invalid None",
                            "Knight.2 cooltime is shorter than postActionDelay. postActionDelay:1.5 "
                            "cooltime:1"));
}

} // namespace
} // namespace game
