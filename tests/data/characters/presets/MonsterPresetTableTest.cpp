/*
 * Builds monsters from a JSON preset and checks what comes from the preset, what from the team and
 * guild, and what from the chosen skills. The fixture holds one preset and one team, which each
 * test uses or changes for itself. The last test hands the preset over to a table, which then
 * finds it by content and creates units by preset id.
 */
#include "data/characters/presets/MonsterPresetTable.h"

#include <gmock/gmock.h>

#include "core/json/JsonSerialize.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/SampleData.h"

namespace game {
namespace {

using testing::ElementsAre;

class MonsterPresets : public testing::Test {
protected:
    MonsterPresets() {
        team.team.Id = 7;
        team.team.teamName = "Ann";
        crusader = JsonSerialize::deserializeFromJson<MonsterPresetData>(R"({
            "id": "tank", "contentTypes": ["Battle_Moba", "Battle_Arena"], "raceType": "Crusader", "level": 30,
            "itemInfos": [{"itemType": "wornsword_c", "strengthen": 5, "tier": 2}],
            "abilities": [{"abilityType": "MaxHp", "amount": {"type": "POINT", "val": 50}}],
            "usePresetShortcut": true,
            "shorcuts": [{"slot": "QuickSlot1", "itemType": "HealingPotion", "count": 9}]})");
    }

    // Declared first, so it is made before the other members and destroyed after them. The
    // constructor body, which reads the preset, runs when it is already there.
    const SampleData data;
    TeamInfo team;
    std::unique_ptr<MonsterPresetData> crusader;
};

TEST_F(MonsterPresets, MakeAPlayersCharacterForAContent) {
    GuildJoinStateSchema guild;
    guild.guildId = 3;
    guild.guildName = "Owls";
    // The middle skill is 0, meaning an empty slot. It stays in the list as an absent entry, so
    // skill 12 keeps the third place instead of moving up.
    const auto unit = crusader->CreateMonsterInfo(team, &guild, {"tank", {10, 0, 12}});
    EXPECT_EQ(unit->Id, 7u);
    EXPECT_EQ(unit->teamId, 7u);
    EXPECT_EQ(unit->teamName, "Ann");
    EXPECT_EQ(unit->guildName, "Owls");
    EXPECT_EQ(unit->level, 30);
    EXPECT_EQ(unit->presetInfo->presetId, "tank");
    EXPECT_THAT(unit->skillInfos.get(),
                ElementsAre(MonsterSkillInfo{10, 5}, Maybe<MonsterSkillInfo>(), MonsterSkillInfo{12, 5},
                            MonsterSkillInfo{0, 1}, MonsterSkillInfo{1, 1}))
        << "the chosen ones at their highest level, then the plain attacks";
    EXPECT_THAT(unit->staticBufs.get(),
                ElementsAre(SkillBuffUnit{MonsterAbilityType::MaxHp, Amount::Point(50)}));

    ASSERT_EQ(unit->items->size(), 1u);
    const ItemSchema& sword = *unit->items->front();
    EXPECT_EQ(sword.data()->id, crusader->itemInfos[0].itemType);
    EXPECT_EQ(sword.strengthen, 5);
    EXPECT_EQ(sword.tier, 2);
    EXPECT_EQ(sword.teamId, 7u);
    // A second unit from the same preset gets items with ids of their own, so the two can't be
    // confused. Without a guild the guild name stays absent instead of becoming empty text.
    const auto again = crusader->CreateMonsterInfo(team, nullptr, {"tank", {}});
    EXPECT_NE(again->items->front()->Id, sword.Id);
    EXPECT_TRUE(again->guildName.absent());
}

TEST_F(MonsterPresets, AClassThatIsNotThereMakesNoUnit) {
    const LogCapture log;
    // The class is looked up when a unit is made, so an unknown one shows up here as a single log
    // line and a null result that callers must expect.
    crusader->raceType = RaceType("Dragon");
    EXPECT_EQ(crusader->CreateMonsterInfo(team, nullptr, {"tank", {}}), nullptr);
    EXPECT_THAT(log.lines(), ElementsAre("ChrData doesn't exist Dragon"));
}

TEST_F(MonsterPresets, AreOfferedByEachOfTheirContents) {
    const auto packed = roundTrip(*crusader);
    EXPECT_EQ(packed->shorcuts[0].slot, ShortcutSlotIdx::QuickSlot1);
    EXPECT_EQ(packed->itemInfos[0].strengthen, 5);

    MonsterPresetTable table;
    // The address is taken before the preset moves into the table. The object itself stays where
    // it is, so the pointer can be compared with the table's lists afterwards.
    const MonsterPresetData* const tank = crusader.get();
    table.Add(std::move(crusader));
    table.OnPostLoadData(false);
    EXPECT_THAT(*table.getMonsterPresets(ContentType::Battle_Moba), ElementsAre(tank));
    EXPECT_THAT(*table.getMonsterPresets(ContentType::Battle_Arena), ElementsAre(tank));
    // A content without presets gives null, not an empty list, and an unknown preset id gives a
    // null unit as well.
    EXPECT_EQ(table.getMonsterPresets(ContentType::Pet), nullptr);
    EXPECT_EQ(table.createMonsterInfo({"tank", {}}, team, nullptr)->level, 30);
    EXPECT_EQ(table.createMonsterInfo({"healer", {}}, team, nullptr), nullptr);
}

} // namespace
} // namespace game
