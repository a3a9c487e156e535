/*
 * Builds the short and the detailed view of a team from its table row, worn items, collections,
 * guild and family, and checks what each lets others see. Both views are also written to bytes and
 * read back, so a field missing on either side of that path shows up in the copy. Item types must
 * be in the registry before the short view is made, as flags on the type can hide an item.
 */
#include <gmock/gmock.h>

#include "data/characters/ChaoTable.h"
#include "data/collections/CollectionTable.h"
#include "data/items/ItemTable.h"
#include "records/collections/CollectionSchema.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/social/LicenseInfo.h"
#include "records/team/DetailTeamInfo.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/team/TeamTable.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::ElementsAre;

std::shared_ptr<ItemSchema> worn(int32_t type, ItemSlotType slot) {
    auto item = std::make_shared<ItemSchema>();
    item->type = type;
    // The strengthen value follows from the type, so a result of 14 and 11 shows that it still
    // belongs to items 4 and 1.
    item->strengthen = static_cast<uint8_t>(type + 10);
    item->equipedSlot = static_cast<int32_t>(slot);
    return item;
}

TEST(SimpleTeamInfo, ShowsWhatIsSeenOfTheEquipment) {
    TestRegistry registry;
    auto& types = registry.addTable<ItemTable>();
    for (int32_t type = 1; type <= 5; ++type) {
        auto row = std::make_unique<ItemData>();
        row->id = ItemType{type};
        // An item can be hidden in two ways: type 5 hides every item of its kind, while item 3
        // below carries the flag itself.
        row->SetFlag(ItemFlag::HideCostume, type == 5);
        types.Add(std::move(row));
    }
    const auto hidden = worn(3, ItemSlotType::Costume_Wing);
    hidden->SetFlag(ItemFlag::HideCostume);

    TeamTable team;
    team.Id = 8;
    team.created = 100;
    team.savedFieldId = "forest";
    // Of six items two remain. The Costume_Hat_Sub 4 takes the place of the Costume_Hat 2, 3 and 5
    // are hidden, and the boots are not part of this view. The strengthens keep the order of the
    // equips.
    const auto info = SimpleTeamInfo::create(
        team, {worn(4, ItemSlotType::Costume_Hat_Sub), worn(2, ItemSlotType::Costume_Hat), hidden,
               worn(5, ItemSlotType::Costume_Mask), worn(6, ItemSlotType::Equip_Boots),
               worn(1, ItemSlotType::Equip_Weapon)});
    EXPECT_THAT(info->equips.get(), ElementsAre(ItemType{4}, ItemType{1}));
    EXPECT_THAT(info->strengthens.get(), ElementsAre(14, 11));
    // Without a login yet, the time of creation stands in; once lastLoginTime is set, it wins.
    EXPECT_EQ(info->lastLoginTime, 100u);
    EXPECT_EQ(info->lastSavedField, "forest");
    roundTrip(*info);

    team.lastLoginTime = 200;
    EXPECT_EQ(SimpleTeamInfo::create(team, {})->lastLoginTime, 200u);
}

TEST(DetailTeamInfo, ShowsTheUnitWithAllBuffsAndItsGuildIfItIsAMember) {
    TestRegistry registry;
    registry.addTable<ChaoTable>();
    auto collection = std::make_unique<CollectionData>();
    collection->id = 1;
    collection->buffs = {{MonsterAbilityType::MaxHp, Amount::Point(5)}};
    registry.addTable<CollectionTable>().Add(std::move(collection));
    const DetailTeamInfo::Collections collected = {std::make_shared<CollectionSchema>(8, 1)};

    TeamTable team;
    team.Id = 8;
    team.teamName = "Mia";
    team.pref0 = 3;
    team.pref2 = 5;
    const auto guild = std::make_shared<GuildJoinStateSchema>();
    guild->guildId = 9;
    DetailTeamInfo::AvataFamilyStatus family{7, true, false};

    // Someone still waiting to join has a join state too, but must not appear as a member: both
    // the state and the guildId of the unit stay empty.
    for (const auto& [grade, shown] : {std::pair(GuildSchema::MemberType::Waiting, false),
                                       {GuildSchema::MemberType::Member, true},
                                       {GuildSchema::MemberType::Master, true}}) {
        guild->memberType = static_cast<int32_t>(grade);
        const DetailTeamInfo info(team, {}, {}, {worn(1, ItemSlotType::Equip_Weapon)}, guild, family);
        EXPECT_EQ(info.guildJoinState != nullptr, shown);
        EXPECT_EQ(info.monsterInfo->guildId, shown ? 9u : 0u);
    }

    // The same collections go in for both parameters, so the buff of 5 points counts twice and
    // makes 10.
    const DetailTeamInfo info(team, collected, collected, {worn(1, ItemSlotType::Equip_Weapon)}, nullptr,
                              family);
    const auto copy = roundTrip(info);
    EXPECT_EQ(copy->teamName(), "Mia");
    EXPECT_EQ(copy->monsterInfo->items->at(0)->type, 1);
    EXPECT_EQ(copy->monsterInfo->staticBufs[0].amount, Amount::Point(10));
    // pref1 is unset, so the count ends after pref0 although pref2 has a value.
    EXPECT_EQ(copy->license->getPrefsCount(), 1);
    EXPECT_EQ(copy->avataFamilyStatus->WeddingRingItemType, 7);
    EXPECT_FALSE(copy->allowCheckStat || copy->guildJoinState);
}

} // namespace
} // namespace game
