#include "records/units/MonsterInfo.h"

#include <gmock/gmock.h>

#include "battle/abilities/MonsterAbilityContext.h"
#include "data/characters/ChaoTable.h"
#include "data/characters/ChrTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/TeamTable.h"
#include "records/team/items/ItemSchema.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using testing::SizeIs;
using enum MonsterAbilityType;

std::shared_ptr<ItemSchema> worn(uint64_t id, ItemSlotType slot) {
    const auto item = std::make_shared<ItemSchema>(id, 1);
    item->equipedSlot = static_cast<int32_t>(slot);
    return item;
}

TEST(MonsterInfo, AddsUpBonusesOfTheSameAbilityAndType) {
    MonsterInfo info;
    const List<SkillBuffUnit> buffs = {
        {MaxHp, Amount::Point(10)}, {MaxHp, Amount::Rate(0.5f)}, {MaxMp, Amount::Point(1)}};
    info.addStaticBufs(buffs);
    info.addStaticBufs(buffs);
    ASSERT_THAT(info.staticBufs.get(), SizeIs(3));
    EXPECT_EQ(info.staticBufs[0].amount, Amount::Point(20));
    EXPECT_EQ(info.staticBufs[1].amount, Amount::Rate(1));
    EXPECT_EQ(buffs[0].amount, Amount::Point(10));
}

TEST(MonsterInfo, APreviewTakesThePlaceOfWhatIsWorn) {
    loadItemTypes("Hat,3");
    TestRegistry registry;
    auto table = std::make_unique<ItemTable>();
    auto hat = std::make_unique<ItemData>();
    hat->id = ItemType{3};
    hat->slot = ItemSlotType::Costume_Hat;
    table->Add(std::move(hat));
    Data::SetTable(typeid(ItemTable), std::move(table));

    MonsterInfo info;
    *info.items = {worn(1, ItemSlotType::Costume_Hat), worn(2, ItemSlotType::Costume_Hat),
                   worn(3, ItemSlotType::Equip_Body)};
    const auto copy = info.Clone();
    info.addPreviewEquip(ItemType{3});
    EXPECT_THAT(*info.items, SizeIs(2));
    EXPECT_EQ(info.getEquipItem(ItemSlotType::Costume_Hat)->type, 3);
    EXPECT_EQ(info.getEquipItem(ItemSlotType::Equip_Weapon), nullptr);
    EXPECT_THAT(*copy->items, SizeIs(3));
    EXPECT_NE(copy->items->back(), info.items->front());
}

TEST(MonsterInfo, APlayersCharacterWearsWhatItsBagHolds) {
    TestRegistry registry;
    registry.addTable<ChaoTable>();
    addRow(registry.addTable<ChrTable>(), RaceType("Knight")).raceGroupType = MonsterRaceGroupType::Human;
    TeamTable team;
    team.Id = 5;
    team.teamName = "Ann";
    team.raceType = "Knight";
    team.level = 12;
    const auto equips = std::make_shared<MonsterInfo::Items>();
    GuildJoinStateSchema guild;
    guild.guildId = 3;
    guild.mark = 4;
    const std::pair<GuildSchema::MemberType, uint64_t> cases[] = {{GuildSchema::MemberType::None, 0},
                                                                  {GuildSchema::MemberType::Waiting, 0},
                                                                  {GuildSchema::MemberType::Member, 3},
                                                                  {GuildSchema::MemberType::Master, 3}};
    for (const auto& [rank, guildId] : cases) {
        guild.memberType = static_cast<int32_t>(rank);
        const MonsterInfo hero(team, {}, equips, &guild);
        EXPECT_EQ(hero.guildId, guildId);
        EXPECT_EQ(hero.guildMark, guildId == 0 ? 0 : 4);
        EXPECT_TRUE(hero.guildName.present());
    }
    const MonsterInfo hero(team, {MonsterSkillInfo{20, 3}}, equips, nullptr);
    equips->push_back(worn(1, ItemSlotType::Equip_Body));
    EXPECT_EQ(hero.getEquipItem(ItemSlotType::Equip_Body), equips->front().get());
    EXPECT_EQ(hero.raceGroup, MonsterRaceGroupType::Human);
    EXPECT_EQ(hero.level, 12);
    EXPECT_EQ(hero.getSkillLevel(20), 3);
    EXPECT_EQ(hero.getSkillLevel(21), 0);
}

TEST(MonsterInfo, IsReadWithoutAbsentItems) {
    MonsterInfo info;
    *info.items = {nullptr, worn(1, ItemSlotType::Equip_Body)};
    const auto copy = info.Clone();
    EXPECT_THAT(*copy->items, SizeIs(1));
    EXPECT_EQ(copy->getEquipItem(ItemSlotType::Equip_Weapon), nullptr);
}

TEST(MonsterAbilityContext, AttacksWithAnAttribute) {
    MonsterAbilityContext abilities(5);
    EXPECT_EQ(abilities.getMaxHp(), 1);
    abilities.setAbility(MagicalAttack, 10);
    abilities.setAbility(FireAttack, 1.5f);
    abilities.setAbility(PhysicalAttack, 20);
    abilities.setAbility(PhysicalAttackAttr, 2);
    EXPECT_EQ(abilities.getAttackPower(AttributeType::Fire), 15);
    EXPECT_EQ(abilities.getAttackPower(AttributeType::Ice), 0);
    EXPECT_EQ(abilities.getAttackPower(AttributeType::Physical), 40);
    EXPECT_EQ(abilities.getAttackPower(AttributeType::Heal), 0);
    abilities.setAbility(Tenacity_Stun, 1);
    abilities.setAbility(Tenacity_Shock, 2);
    abilities.setAbility(Tenacity_All, 4);
    EXPECT_EQ(abilities.getTenacitySum(), 3);
}

} // namespace
} // namespace game
