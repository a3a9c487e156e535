/*
 * Checks the table that tells when contents open, from its CSV and binary forms to its answers
 * about skill slots, tickets and fields. A row holds a list of conditions, each a type with a text
 * as its parameter. checkState goes through them in order against a team and a guild state, stops
 * at the first that settles the answer, and hands back the last type it asked about, so that the
 * caller can tell what keeps a content locked.
 */
#include "data/quests/ContentsUnlockTable.h"

#include <gtest/gtest.h>

#include "core/generic/Exception.h"
#include "data/framework/Data.h"
#include "data/loading/CsvLoader.h"
#include "data/quests/QuestTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "state/TeamInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestRegistry.h"
#include "tests/support/data/CSVLines.h"

namespace game {
namespace {

TEST(ContentsUnlockTable, TellsTheLevelsOfSkillSlots) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<ContentsUnlockTable>>("ContentsUnlockTable");
    registry.write("ContentsUnlockTable.csv",
                   "id,type,val,type,val\nSkillSlot_04,HasGuild,,Level,30\n"
                   "SkillSlot_05,HasGuild\nPet,Level,5,Quest,7,AdultOnly\n");
    // The table asked below is the one read back from bytes, so the conditions must have survived
    // the way there.
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const ContentsUnlockTable&>(*packed);
    // Slots 103 and 203 share the row SkillSlot_04, whose level is its second condition. Slot 104
    // has a row without a level and gives 1, while 105 has no row and gives 999.
    for (const auto& [slot, level] : std::initializer_list<std::pair<int32_t, int32_t>>{
             {99, 0}, {17, 999}, {103, 30}, {203, 30}, {104, 1}, {105, 999}}) {
        EXPECT_EQ(table.getSkillSlotUnlockLevel(slot), level) << slot;
    }
    EXPECT_TRUE(table.isUnlockable(ContentType::Pet));
    EXPECT_FALSE(table.isUnlockable(ContentType::SkillSlot_04) || table.isUnlockable(ContentType::Craft));
    EXPECT_EQ(table.Get(ContentType::Pet)->getParamInt(UnlockParamType::Quest), 7);
    // Position 3 is past the three conditions and gives 0. Position 2 holds AdultOnly without a
    // number, and reading its empty text as one throws.
    EXPECT_EQ(table.Get(ContentType::Pet)->getParamInt(3), 0);
    EXPECT_THROW(table.Get(ContentType::Pet)->getParamInt(2), FormatException);
    EXPECT_EQ(table.Get(ContentType::SkillSlot_05)->getParamInt(2), 0) << "an empty place";
}

TEST(ContentsUnlockData, ReadsAndWritesItsCells) {
    // The row names Ticket in one of its cells, so this item type has to be known before the row
    // is read.
    loadItemTypes("Ticket,1");
    const auto arena = csvRoundTrip<ContentsUnlockData>(
        "Battle_Arena,Level,20,Quest,7,None,,Icon/Menu/arena.png,Entrance,3,60,2,Ticket,5");
    EXPECT_EQ(roundTrip(*arena)->rechargePrice, 5);
    ContentsUnlockTable table;
    table.Add(std::make_unique<ContentsUnlockData>(*arena));
    EXPECT_TRUE(table.IsEntranceTicketType(ContentType::Battle_Arena));
    EXPECT_EQ(table.GetDefaultTicket(ContentType::Battle_Arena), 3);
    EXPECT_EQ(table.GetRechargeableTime(ContentType::Battle_Arena), 60);
    // Pet has no row in this table, which gives 0 tickets.
    EXPECT_EQ(table.GetDefaultTicket(ContentType::Pet), 0);
}

TEST(ContentsUnlockTable, AContentOpensWhenAllConditionsHold) {
    const SampleData data;
    TeamInfo team; // of level 10, an adult, at quest 6 of chapter 2
    team.team.level = 10;
    team.isAdult = true;
    // Only the quest is set; its chapter follows from the sample data.
    team.quest.AddQuest(6, 0, 0);
    GuildJoinStateSchema guild(1);
    guild.memberType = static_cast<int32_t>(GuildSchema::MemberType::Member);
    GuildJoinStateSchema applicant(1);
    // An applicant has a guild record too, but a type below Member does not count as having a
    // guild.
    applicant.memberType = guild.memberType - 1;

    using enum UnlockParamType;
    // Conditions of type None are passed over and leave the last type as it was, so the second
    // case ends with Level. HasRaid without a guild reports HasGuild, because the guild is asked
    // for first. An unknown type ends the check as open, so the Maintenance after it is not
    // reached.
    const struct {
        List<UnlockParam> conditions;
        const GuildJoinStateSchema* guild;
        bool opens;
        UnlockParamType last; // that was asked
    } cases[] = {
        {{}, nullptr, true, None},
        {{{Level, "10"}, {None, {}}, {None, {}}}, nullptr, true, Level},
        {{{Level, "11"}}, nullptr, false, Level},
        {{{Level, "1"}, {Maintenance, {}}}, nullptr, false, Maintenance},
        {{{UnderDevelop, {}}}, nullptr, false, UnderDevelop},
        {{{HasGuild, {}}, {HasRaid, {}}}, &guild, true, HasRaid},
        {{{HasGuild, {}}}, &applicant, false, HasGuild},
        {{{HasRaid, {}}}, nullptr, false, HasGuild},
        {{{QuestChapter, "2"}, {Quest, "6"}, {AdultOnly, {}}}, nullptr, true, AdultOnly},
        {{{QuestChapter, "3"}}, nullptr, false, QuestChapter},
        {{{Quest, "7"}}, nullptr, false, Quest},
        {{{UnlockParamType{4}, {}}, {Maintenance, {}}}, nullptr, true, UnlockParamType{4}}, // unknown yet
    };
    for (const auto& c : cases) {
        ContentsUnlockData row;
        row.param = c.conditions;
        UnlockParamType last{};
        EXPECT_EQ(ContentsUnlockTable::checkState(team, c.guild, &row, last), c.opens);
        // The distance from the start of the array tells which case failed.
        EXPECT_EQ(last, c.last) << std::size_t(&c - cases);
    }

    UnlockParamType locked{};
    // Without a row there are no conditions, and the content is open.
    EXPECT_TRUE(ContentsUnlockTable::checkState(team, nullptr, nullptr, locked));
    ContentsUnlockData row;
    // An empty text is not read as quest 0 but throws.
    row.param = {{Quest, ""}};
    EXPECT_THROW(ContentsUnlockTable::checkState(team, nullptr, &row, locked), FormatException);
    team.isAdult = false;
    team.quest.quests.clear();
    // A team without quests still meets chapter 0 and quest 0, so the check gets as far as
    // AdultOnly and fails there.
    row.param = {{QuestChapter, "0"}, {Quest, "0"}, {AdultOnly, {}}};
    EXPECT_FALSE(ContentsUnlockTable::checkState(team, nullptr, &row, locked));
    EXPECT_EQ(locked, AdultOnly);
}

TEST(ContentsUnlockTable, OneOfItsRowsIsForTheSecondSetOfSkillSlots) {
    ContentsUnlockTable table;
    TeamInfo team;
    team.team.level = 10;
    // Asks the table anew on each call, so that it sees the changes made through row below.
    const auto unlock = [&] { return table.getSkillPresetUnlock(team); };
    EXPECT_EQ(unlock(), std::pair(false, UnlockParamType::UnderDevelop));
    ContentsUnlockData& row = addRow(table, ContentType::SkillSlotPanel2);
    row.param = {{UnlockParamType::AdultOnly, {}}};
    // A row with AdultOnly as its sole condition gives the same answer as no row at all.
    EXPECT_EQ(unlock(), std::pair(false, UnlockParamType::UnderDevelop));
    row.param = {{UnlockParamType::Level, "11"}};
    EXPECT_EQ(unlock(), std::pair(false, UnlockParamType::Level));
    row.param = {{UnlockParamType::Level, "10"}};
    // Level 10 meets the condition exactly; the type is handed back even when the slots are open.
    EXPECT_EQ(unlock(), std::pair(true, UnlockParamType::Level));
}

TEST(ContentsUnlockTable, FieldsBelongToContents) {
    const SampleData data;
    const ContentsUnlockTable& table = *Data::ContentsUnlockTable();
    ASSERT_TRUE(table.GetByFieldId("Village"));
    // Village leads to the content of a quest chapter, while Hill leads to none and gives null.
    EXPECT_EQ(table.GetByFieldId("Village")->id, ContentType::QuestChapter01);
    EXPECT_EQ(table.GetByFieldId("Hill"), nullptr);
}

} // namespace
} // namespace game
