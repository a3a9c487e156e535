#include "data/quests/ContentsUnlockTable.h"

#include <gtest/gtest.h>

#include "data/loading/CsvLoader.h"
#include "tests/support/CSVLines.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

TEST(ContentsUnlockTable, TellsTheLevelsOfSkillSlots) {
    TestRegistry registry;
    auto& loader = registry.add<Data::CsvLoader<ContentsUnlockTable>>("ContentsUnlockTable");
    registry.write("ContentsUnlockTable.csv",
                   "id,type,val,type,val\nSkillSlot_04,HasGuild,,Level,30\n"
                   "SkillSlot_05,HasGuild\nPet,Level,5,Quest,7,AdultOnly\n");
    const auto packed = loader.loadBinary(loader.saveBinary(*loader.loadFromRawFiles()));
    const auto& table = dynamic_cast<const ContentsUnlockTable&>(*packed);
    for (const auto& [slot, level] : std::initializer_list<std::pair<int32_t, int32_t>>{
             {99, 0}, {17, 999}, {103, 30}, {203, 30}, {104, 1}, {105, 999}}) {
        EXPECT_EQ(table.getSkillSlotUnlockLevel(slot), level) << slot;
    }
    EXPECT_TRUE(table.isUnlockable(ContentType::Pet));
    EXPECT_FALSE(table.isUnlockable(ContentType::SkillSlot_04) || table.isUnlockable(ContentType::Craft));
    EXPECT_EQ(table.Get(ContentType::Pet)->getParamInt(UnlockParamType::Quest), 7);
    EXPECT_EQ(table.Get(ContentType::Pet)->getParamInt(3), 0);
    EXPECT_THROW(table.Get(ContentType::Pet)->getParamInt(2), FormatException);
}

TEST(ContentsUnlockData, ReadsAndWritesItsCells) {
    loadItemTypes("Ticket,1");
    const auto arena = csvRoundTrip<ContentsUnlockData>(
        "Battle_Arena,Level,20,Quest,7,None,,Icon/Menu/arena.png,Entrance,3,60,2,Ticket,5");
    EXPECT_EQ(roundTrip(*arena)->rechargePrice, 5);
    ContentsUnlockTable table;
    table.Add(std::make_unique<ContentsUnlockData>(*arena));
    EXPECT_TRUE(table.IsEntranceTicketType(ContentType::Battle_Arena));
    EXPECT_EQ(table.GetDefaultTicket(ContentType::Battle_Arena), 3);
    EXPECT_EQ(table.GetRechargeableTime(ContentType::Battle_Arena), 60);
    EXPECT_EQ(table.GetDefaultTicket(ContentType::Pet), 0);
}

} // namespace
} // namespace game
