/*
 * Builds a TeamInfo from the rows of a generated level 5 team and checks what it makes of them:
 * which rows it keeps, what it writes and reads back, whom new rows belong to, and how pets,
 * tickets, shortcuts and events are looked up and changed. Each test moves the fixture's rows into
 * its team, so anything a test wants to alter in them has to be altered before that move, and rows
 * must not be used afterwards.
 */
#include "state/TeamInfo.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/characters/ChrData.h"
#include "data/collections/CrestBuffTable.h"
#include "data/framework/Data.h"
#include "data/quests/ContentType.h"
#include "data/tutorials/TutorialInfoType.h"
#include "records/events/EventDataSchema.h"
#include "records/quests/AchievementSchema.h"
#include "records/quests/DailyMissionSchema.h"
#include "records/quests/QuestScrollSchema.h"
#include "records/team/TeamGenerator.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/skills/ShortcutSchema.h"
#include "records/tickets/TicketSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamRows.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class TeamInfoTest : public testing::Test {
protected:
    SampleData data;
    // Declared after the sample data, so that the data is there when the team is generated.
    TeamRows rows = rowsOf(TeamGenerator::generateInitialTeam(7, "Hero", RaceType("Crusader"), 5));
};

TEST_F(TeamInfoTest, IsMadeFromItsRows) {
    const auto unknown = std::make_shared<ItemSchema>(1, 7), waiting = std::make_shared<ItemSchema>(2, 7);
    // A type the tables don't know: the item is left out altogether and isn't found among the
    // waiting ones either.
    unknown->type = 123'456;
    waiting->type = rows.items.at(0)->type;
    // An item with an expiry goes to the waiting items, where findItem looks only if its second
    // argument is true.
    waiting->expiredTick = 2;
    // Copied before the move below. The copy shares its pointers with the rows, so the check can
    // ask for the very same object.
    const auto worn = rows.items;
    rows.items.push_back(unknown);
    rows.items.push_back(waiting);

    const TeamInfo team(std::move(rows));
    EXPECT_EQ(team.findItem(1, true), nullptr);
    EXPECT_EQ(team.findItem(2), nullptr);
    EXPECT_EQ(team.findItem(2, true), waiting);
    EXPECT_EQ(team.findItem(worn.at(0)->Id), worn[0]);
    // No row was given for this one, yet it already carries the team's id.
    EXPECT_EQ(team.showDownSingle.teamId, 7);
    EXPECT_EQ(team.cashInfo.GetUnifiedTotalCash(), 0);
}

TEST_F(TeamInfoTest, IsReadWithoutAbsentRows) {
    TeamInfo sent(std::move(rows));
    sent.addPet(std::make_shared<PetSchema>(1, 7, "Owl"));
    // Folds over the comma to add one null to each list it is given, whatever its element type.
    const auto damage = [](auto&... lists) { (lists.push_back(nullptr), ...); };
    damage(sent.petList, sent.vehicleList, sent.worldBoss, sent.itemSkillBuffs, sent.purchases,
           sent.shortcuts, sent.tickets, sent.teamEvents);
    damage(sent.tempInventory.items, sent.tempInventory.materials, sent.warehouse.items,
           sent.warehouse.costumes, sent.warehouse.materials, sent.scrollQuest.list);
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(sent);
    SynchronizerMem s(bytes);
    TeamInfo team;
    team.sync(s);
    // All bytes are used up: a null that was written but not read, or the other way round, would
    // shift everything behind it.
    EXPECT_EQ(s.position(), bytes.size());
    const auto countAbsent = [](const auto&... lists) { return (std::ranges::count(lists, nullptr) + ...); };
    EXPECT_EQ(countAbsent(team.petList, team.vehicleList, team.worldBoss, team.itemSkillBuffs, team.purchases,
                          team.shortcuts, team.tickets, team.teamEvents, team.tempInventory.items,
                          team.tempInventory.materials, team.warehouse.items, team.warehouse.costumes,
                          team.warehouse.materials, team.scrollQuest.list),
              0);
    // The owl is still there, so the nulls were dropped without taking real rows along.
    EXPECT_THAT(team.petList, SizeIs(1));
    // One less than was sent, because the sent list still counts its null.
    EXPECT_THAT(team.shortcuts, SizeIs(sent.shortcuts.size() - 1));
}

TEST_F(TeamInfoTest, OwnsWhatItGainsAlsoOnceItWasRead) {
    // One team is built from rows, the other starts empty and learns its id only by reading. Both
    // have to pass that id on to their parts, or rows gained later would belong to nobody.
    TeamInfo sent(std::move(rows)), read;
    const std::vector<uint8_t> bytes = SynchronizerMem::Save(sent);
    SynchronizerMem s(bytes);
    read.sync(s);
    for (TeamInfo* const team : {&sent, &read}) {
        // Made anew for each team with owner 0. A shared pet would already carry 7 from the first
        // round and prove nothing for the second.
        const auto pet = std::make_shared<PetSchema>(1, 0, "Owl");
        team->addPet(pet);
        team->scrollQuest.Add(3, 1);
        EXPECT_EQ(pet->teamId, 7);
        EXPECT_EQ(team->achievement.addProgress(1, 1)->teamId, 7);
        EXPECT_EQ(team->dailymission.addProgress(1, 1)->teamId, 7);
        EXPECT_EQ(team->scrollQuest.list.back()->teamId, 7);
        EXPECT_EQ(team->tempInventory.addMaterial(1, 1)->teamId, 7);
        EXPECT_EQ(team->warehouse.addMaterial(1, 1)->teamId, 7);
    }
}

TEST_F(TeamInfoTest, ItsHeroWearsWhatItWears) {
    TeamInfo team(std::move(rows));
    const auto hero = team.CreateHero();
    EXPECT_EQ(hero->Id, 7);
    EXPECT_EQ(hero->level, 5);
    EXPECT_EQ(hero->items, team.inventory.equips);
    EXPECT_FALSE(hero->skillInfos.empty());
    EXPECT_GT(team.getBattlePower(), 0);

    team.team.raceType = "Nobody";
    EXPECT_EQ(team.chrData()->GetId(), RaceType("Crusader")); // as it was when this was first asked
}

TEST_F(TeamInfoTest, WhatIsCollectedHelpsUntilItIsRemoved) {
    constexpr int32_t crest = 5'000'000;
    constexpr uint32_t longAgo = 1;
    TeamInfo team(std::move(rows));
    const std::size_t before = team.CreateHero()->staticBufs.size();
    // The time lies far back, yet the crest counts: age doesn't end its help. Any id from the
    // table will do, as only the number of buffs is compared.
    team.collection.AddCollected(crest, Data::GetTable<CrestBuffTable>()->getIds()[0], longAgo);
    EXPECT_EQ(team.CreateHero()->staticBufs.size(), before + 1);
    team.collection.RemoveCollected(crest);
    EXPECT_EQ(team.CreateHero()->staticBufs.size(), before);
}

TEST_F(TeamInfoTest, OnlyTheSelectedPetHelps) {
    TeamInfo team(std::move(rows));
    const auto first = std::make_shared<PetSchema>(1, 7, "Owl"),
               second = std::make_shared<PetSchema>(2, 7, "Owl");
    team.addPet(first);
    team.addPet(second);
    EXPECT_EQ(team.getSelectedPet(), nullptr);
    EXPECT_EQ(team.getSelectedPetOrDefault(), first);
    // With no pet selected, even one of the same kind as the default counts as better.
    EXPECT_TRUE(team.isBetterThanCurPet(*second));

    team.team.selectedPetId = 2;
    EXPECT_EQ(team.getSelectedPetOrDefault(), second);
    // Now an equal pet is selected, and equal is not better.
    EXPECT_FALSE(team.isBetterThanCurPet(*first));
    EXPECT_EQ(team.removePet(2), second);
    // Removing the selected pet also clears the selection, so the id never points to a pet that is
    // gone.
    EXPECT_EQ(team.team.selectedPetId, 0);
    EXPECT_EQ(team.removePet(2), nullptr);
}

TEST_F(TeamInfoTest, TicketsAreMadeWhenTheyAreUsed) {
    TeamInfo team(std::move(rows));
    constexpr auto tower = ContentType::Battle_InfTower;
    const int32_t free = team.GetTicketRemain(tower, 100);
    // Asking for the remaining tickets adds no row; only adding or using one does.
    EXPECT_THAT(team.tickets, IsEmpty());
    team.AddTicketPaid(tower, 100, 3);
    // Uses up the free tickets and one of the 3 paid ones, which leaves 2.
    team.UseSimpleTicket(tower, 100, free + 1);
    EXPECT_THAT(team.tickets, SizeIs(1));
    EXPECT_EQ(team.GetTicketRemain(tower, 100), 2);
    // At 101 the free tickets are back and the 2 paid ones remain. This shows that free ones go
    // first: had the paid ones gone first, fewer would be left here.
    EXPECT_EQ(team.GetTicketRemain(tower, 101), free + 2);

    const auto news = std::make_shared<TicketSchema>(7, tower, 101);
    news->remainPaid = 9;
    // The values are copied into the row that is there. The team doesn't keep the object it was
    // given, so later changes to it have no effect.
    team.SetTicket(news);
    EXPECT_THAT(team.tickets, SizeIs(1));
    EXPECT_EQ(team.FindTicket(tower)->remainPaid, 9);
    EXPECT_NE(team.FindTicket(tower), news);
}

TEST_F(TeamInfoTest, ASkillLeavesTheSlotsOfOnePreset) {
    TeamInfo team(std::move(rows));
    // The generated team brings shortcuts of its own, which would spoil the count at the end.
    team.shortcuts.clear();
    team.addShortcutSlot(ShortcutSlotIdx::SkillSlot_1_0, 10, false);
    team.addShortcutSlot(ShortcutSlotIdx::SkillSlot_1_2, 10, false);
    team.addShortcutSlot(ShortcutSlotIdx::SkillSlot_2_0, 10, false);
    team.addShortcutSlot(ShortcutSlotIdx::QuickSlot0, 10, true);
    // Presets count from 0 while the slot names start at 1, so preset 0 means the slots 1_x. The
    // slot of the other preset and the quick slot stay, though both hold 10 as well.
    EXPECT_THAT(team.removeShortcutSlotsBySkill(0, 10),
                ElementsAre(ShortcutSlotIdx::SkillSlot_1_0, ShortcutSlotIdx::SkillSlot_1_2));
    EXPECT_THAT(team.shortcuts, SizeIs(2));
}

TEST_F(TeamInfoTest, TakesOverTheProgressOfAnEvent) {
    TeamInfo team(std::move(rows));
    const auto first = std::make_shared<EventDataSchema>(7, 30, 1),
               next = std::make_shared<EventDataSchema>(7, 30, 1);
    next->day = 2;
    next->progressValues[27] = 5;
    EXPECT_EQ(team.updateEventDataSchema(nullptr), nullptr);
    // The first row for an event is adopted as it is. A later one for the same event is copied
    // into it, so pointers to the first stay good and show the new values.
    EXPECT_EQ(team.updateEventDataSchema(first), first);
    EXPECT_EQ(team.updateEventDataSchema(next), first);
    EXPECT_EQ(first->day, 2);
    EXPECT_EQ(first->progressValues[27], 5);
}

TEST_F(TeamInfoTest, PointsAndMarksComeFromItsRow) {
    // Set in the row before the team is built from it.
    rows.team.level = 34;
    rows.team.tutorialState = 1;
    const TeamInfo team(std::move(rows));
    EXPECT_EQ(team.getSkillPoint(), 34);
    EXPECT_EQ(team.getMasteryPoint(), 6);
    EXPECT_TRUE(team.IsTutorialPassed(TutorialInfoType::IntroScene));
    EXPECT_FALSE(team.IsTutorialPassed(TutorialInfoType::Info_01));
    // None stands for no tutorial and so never counts as passed.
    EXPECT_FALSE(team.IsTutorialPassed(TutorialInfoType::None));
}

} // namespace
} // namespace game
