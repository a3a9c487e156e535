/*
 * Checks the answers to the question where an item, a pet or a mount can be had, compared as lines
 * of text in their order. The manager draws them from the tables of stores, recipes, fields and
 * the like, but also from running events and store locks, so the fixture starts the modules for
 * those as well. An answer is kept once it has been given: a test that adds rows does so before
 * its first question about an item, or has the old answer dropped.
 */
#include "client/inventory/sources/AcquirableInfoManager.h"

#include "client/app/modules/ModuleManager.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/store/StoreLockManager.h"
#include "core/text/TextUtil.h"
#include "data/collections/CollectionTable.h"
#include "data/craft/CraftTable.h"
#include "data/encyclopedia/EncyclopediaEquipTable.h"
#include "data/events/EventDataInfo.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/pets/PetTable.h"
#include "data/rewards/RewardTable.h"
#include "data/store/StoreTable.h"
#include "server/Player.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

class AcquirableInfoManagerTest : public PlayedBag {
protected:
    // The base class is built first, so client is ready when this member asks it for the canvas.
    Component& modules = *client.canvas()->add<Component>();

    AcquirableInfoManagerTest() {
        modules.start(ModuleManager::AddModule<AcquirableInfoManager>());
        modules.start(ModuleManager::AddModule<SpecialInfoManager>());
        modules.start(ModuleManager::AddModule<StoreLockManager>());
    }

    using Lines = std::vector<std::string>;
    // Keeps the order of the sources, so a comparison with the result checks the sorting along
    // with the content.
    static Lines lines(const AcquirableInfoManager::Sources& sources) {
        Lines all;
        for (const auto& each : sources) all.push_back(each->BuildString());
        return all;
    }
    static Lines waysTo(const char* item) {
        return lines(AcquirableInfoManager::GetAcquirableDatasItem(itemType(item)));
    }

    template <class T>
    static T& table() {
        // The cast is to a reference, so a table of another type throws std::bad_cast here and
        // does not lead to a null pointer later.
        return dynamic_cast<T&>(*Data::GetTable(typeid(T)));
    }
    // Puts a store row into the loaded table. The name is stored under the id in lower case, which
    // lets a line such as "Store: Cape" be built. OnPostLoadData runs by hand after menu and item
    // are set, since the table was loaded before the row came. Callers may still change the row
    // through the reference, as they do with its category.
    StoreData& sell(const char* id, const char* item, StoreMenuCategory menu) {
        client.texts.set("storenames", toLower(id), id);
        StoreData& goods = addRow(table<StoreTable>(), id);
        goods.menu = {menu};
        goods.itemType = itemType(item);
        table<StoreTable>().OnPostLoadData(false);
        return goods;
    }
};

TEST_F(AcquirableInfoManagerTest, KnowsWhereThingsComeFrom) {
    // Every list is complete and in order. Lines are grouped by the kind of source and sorted by
    // name within a group: the stores run from "Adventurer's pack" to "Starter's pack", and
    // "Goblin Camp", "Village" and "Wolf Meadow" follow as open fields. A recipe beyond the
    // character's skill says "needs", as for FineSword_C. RedCape has no source at all, which
    // other tests build on.
    const std::pair<const char*, Lines> cases[] = {
        {"SmallHealingPotion",
         {"Endless tower", "[Resource dungeon] Crystal Cave", "[Resource dungeon] Herb Garden",
          "[Dungeon] Deep Mine", "[Dungeon] Old Mine", "[Guild training] Goblin Barrow",
          "[Guild training] Guild Cellar", "[Borderland] Borderland", "Craft it: Alchemy 1",
          "Store: Adventurer's pack", "Store: Small healing potions", "Store: Starter's pack", "Goblin Camp",
          "Village: shop of Blacksmith", "Wolf Meadow"}},
        {"WolfPelt",
         {"[Resource dungeon] Crystal Cave", "[Dungeon] Old Mine", "[Guild training] Guild Cellar",
          "[Borderland] Borderland", "Wolf Meadow"}},
        {"OgreTusk", {"[Guild raid] The Lair", "[World boss] Ogre", "[Borderland] Borderland", "Ogre Den"}},
        {"HealingHerb", {"Herb Garden: gather it", "Wolf Meadow: gather it"}},
        {"FineSword_C", {"Craft it: needs Blacksmithing 5"}},
        {"RedCape", {}}};
    for (const auto& [item, expected] : cases) EXPECT_EQ(waysTo(item), expected) << item;
    // A number that belongs to no item gives an empty list, not an error.
    EXPECT_TRUE(AcquirableInfoManager::GetAcquirableDatasItem(ItemType{987654}).empty());
}

// Sets count every slot, and the strength of what is in each.
TEST_F(AcquirableInfoManagerTest, AllThatASetBonusTakesCanBeHad) {
    for (const char* each :
         {"CopperRing", "CopperNecklace", "CopperEarring", "HuntersBelt", "StrengthenStone_Weapon_01",
          "StrengthenStone_Cloth_01", "StrengthenStone_Acc_01"})
        EXPECT_FALSE(waysTo(each).empty()) << each;
}

// Also for those who did not begin with it.
TEST_F(AcquirableInfoManagerTest, AllThatCollectorsLookForCanBeHad) {
    for (const EncyclopediaEquipData* const page : Data::LoadedTable<EncyclopediaEquipTable>().GetAll())
        EXPECT_FALSE(AcquirableInfoManager::GetAcquirableDatasItem(page->id).empty())
            << Data::GetItemData(page->id)->strId.get();
    for (const CollectionData* const collection : Data::CollectionTable()->GetAll()) {
        if (collection->type != CollectionType::Item) continue;
        for (const CollectionMaterial& each : collection->materials)
            EXPECT_FALSE(AcquirableInfoManager::GetAcquirableDatasItem(each.getItemType()).empty())
                << collection->id;
    }
}

// A source must come back equal after being written and read. One without a field must come back
// with a null field, not with an empty one in its place.
TEST_F(AcquirableInfoManagerTest, SourcesTravelWithTheirFields) {
    const auto& herb = *AcquirableInfoManager::GetAcquirableDatasItem(itemType("HealingHerb")).at(0);
    EXPECT_EQ(*roundTrip(herb), herb);
    EXPECT_EQ(roundTrip(AcquirableData(ContentType::Battle_InfTower))->fieldData, nullptr);
}

// A field with all that can have a thing, and a dungeon of a quest with the same.
TEST_F(AcquirableInfoManagerTest, LooksIntoEveryCornerOfAField) {
    const auto point = [](const char* id, NpcType type, const char* name) {
        const auto made = std::make_shared<NpcPointData>();
        made->id = id;
        made->npcType = type;
        made->dispName = name;
        return made;
    };
    const auto smith = point("Smith", NpcType::NpcShop, "Blacksmith");
    const auto farmer = point("Farmer", NpcType::NpcShop, "Farmer");
    // Two points with the same resource, and below two equal spawns and two equal bosses, check
    // that a field names each source once: "Isle: gather it" stands in the result a single time.
    const auto herbs = point("Herbs", NpcType::Resource, ""), more = point("More", NpcType::Resource, "");
    smith->shopCategory = StoreMenuCategory::NpcShop8;
    farmer->shopCategory = StoreMenuCategory::NpcShop9;
    herbs->resourceId = more->resourceId = "HealingHerbs";
    const auto quested = point("Quested", NpcType::NpcShop, "Farmer");
    // Shares the smith's goods but belongs to a quest. If it were counted, a line "shop of Farmer"
    // would turn up.
    quested->shopCategory = smith->shopCategory;
    quested->questId = 1001;
    const auto wolf = std::make_shared<SpawnPointData>();
    wolf->spawnInfoId = "WolfMeadow.Wolf";
    const auto boss = std::make_shared<FieldBossPointData>();
    boss->spawnInfoId = "WolfMeadow.Wolf";
    // Both fields get the same content, so a difference between their lines can come from the
    // battle type alone.
    const auto fill = [&](FieldData& field, const char* id, BattleType type) {
        field.id = id;
        field.type = type;
        field.setNpcs(std::vector{smith, farmer, quested, herbs, more});
        field.setSpawns(std::vector{wolf, wolf});
        field.setFieldBosses(std::vector{boss, boss});
        client.texts.set("fieldnames", toLower(id), id);
    };
    const auto isle = std::make_shared<FieldData>();
    fill(*isle, "Isle", BattleType::Field);
    table<FieldTable>().Add(isle);
    const auto trial = std::make_shared<QuestDungeonData>();
    fill(*trial, "Trial", BattleType::QuestDungeon);
    table<FieldTable>().Add(trial);
    addRow(table<FieldInfoTable>(), "Trial");
    sell("Herb", "HealingHerb", StoreMenuCategory::NpcShop8);
    // Sold by the smith like the row before it, so "Isle: shop of Blacksmith" covers both and no
    // "recipe from Blacksmith" is added. The farmer has nothing but the recipe below, and gets
    // "recipe from Farmer".
    sell("HerbRecipe", "HealingHerb", StoreMenuCategory::NpcShop8).category = StoreCategory::CraftRecipe;
    sell("HerbRecipe2", "HealingHerb", StoreMenuCategory::NpcShop9).category = StoreCategory::CraftRecipe;
    EXPECT_EQ(waysTo("HealingHerb"),
              (Lines{"Trial: gather it", "Trial: recipe from Farmer", "Trial: shop of Blacksmith",
                     "Herb Garden: gather it", "Isle: gather it", "Isle: recipe from Farmer",
                     "Isle: shop of Blacksmith", "Wolf Meadow: gather it"}));
    // The wolves give "Isle" and "Isle: Wolf", one line each for the doubled spawns and bosses.
    // Trial has the same wolves and is missing here, although its herbs and shops were listed
    // above.
    EXPECT_EQ(waysTo("WolfPelt"),
              (Lines{"[Resource dungeon] Crystal Cave", "[Dungeon] Old Mine", "[Guild training] Guild Cellar",
                     "[Borderland] Borderland", "Isle", "Isle: Wolf", "Wolf Meadow"}))
        << "monsters of quests belong to their quests";
}

TEST_F(AcquirableInfoManagerTest, KeepsAnAnswerUntilItIsForgotten) {
    const Lines before = waysTo("RedCape");
    const StoreData& cape = sell("Cape", "RedCape", StoreMenuCategory::Package);
    // An empty answer is kept like any other, so the new store stays unseen until the item's
    // answer is dropped.
    EXPECT_EQ(waysTo("RedCape"), before);
    AcquirableInfoManager::invalideCache(itemType("RedCape"));
    EXPECT_EQ(waysTo("RedCape"), Lines{"Store: Cape"});

    CraftData& recipe = addRow(table<CraftTable>(), itemType("RedCape"));
    // A recipe of this job counts while an event asks for it. The event names it by a SpecialCraft
    // task whose condition is the number of the item made.
    recipe.job = JobType::Event;
    const auto event = std::make_shared<EventDataInfo>();
    event->eventType = EventDataType::Achievement;
    event->rewards.edit().push_back(std::make_shared<EventRewardItemUnit>());
    event->rewards[0]->achievementTaskType = AchievementTaskType::SpecialCraft;
    event->rewards[0]->condition = itemNumber("RedCape");
    SpecialInfoManager::Instance->updateAllspecialInfoList(std::vector{event});
    // One line for the store and one for the recipe. No invalideCache stands between: a change of
    // the event list has to renew the answers by itself, both when the event comes and when it
    // goes.
    EXPECT_EQ(waysTo("RedCape").size(), 2u) << "the event has opened its recipe";
    SpecialInfoManager::Instance->updateAllspecialInfoList({});
    EXPECT_EQ(waysTo("RedCape"), Lines{"Store: Cape"});

    NetMsg::StoreLockInfo lock;
    lock.storeLockInfo = std::make_shared<StoreLockInfoScheme>();
    lock.storeLockInfo->storeId = cape.id;
    lock.storeLockInfo->lockType = 1;
    player.there().push(lock);
    // The lock travels from the server to the client, so the test waits up to a second until the
    // client knows of it.
    client.until([&] { return StoreLockManager::isLock(cape.id); }, 1);
    // The answer given just before still names the store. Dropping what is kept makes the next
    // question take the lock into account.
    AcquirableInfoManager::Instance->OnLowMemory();
    EXPECT_EQ(waysTo("RedCape"), Lines{}) << "the operators have closed it";
}

// Owl and Fox come from the same five stores, but Fox can also be combined from lesser pets, which
// adds a sixth line at the end. Dragon has no source and gives an empty list. Pets and mounts are
// asked for by name, each kind through a method of its own.
TEST_F(AcquirableInfoManagerTest, KnowsWherePetsComeFrom) {
    EXPECT_EQ(lines(AcquirableInfoManager::GetAcquirableDatasPet("Owl")),
              (Lines{"Store: A friend for the road", "Store: Adventurer's pack", "Store: Call a pet",
                     "Store: Call ten pets", "Store: Starter's pack"}));
    EXPECT_EQ(lines(AcquirableInfoManager::GetAcquirableDatasPet("Fox")),
              (Lines{"Store: A friend for the road", "Store: Adventurer's pack", "Store: Call a pet",
                     "Store: Call ten pets", "Store: Starter's pack", "Combine lesser pets: grade B"}));
    EXPECT_TRUE(AcquirableInfoManager::GetAcquirableDatasPet("Dragon").empty());
    EXPECT_EQ(lines(AcquirableInfoManager::GetAcquirableDatasVehicle("Pony")),
              (Lines{"Store: Call a mount", "Store: Call ten mounts"}));
}

} // namespace
} // namespace game
