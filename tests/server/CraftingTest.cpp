// What the sample game's server makes of requests to craft.
#include <gtest/gtest.h>

#include "data/craft/CraftTable.h"
#include "data/craft/SpecialCraftTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "data/rewards/RewardTable.h"
#include "messages/craft/CraftItem.h"
#include "messages/craft/ExtractItem.h"
#include "messages/inventory/ItemCheats.h"
#include "server/Player.h"
#include "server/subjects/LostThings.h"
#include "server/subjects/operators/Managers.h"
#include "state/quests/QuestProgress.h"
#include "sync/SynchronizerMem.h"
#include "tests/support/Changeable.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using namespace NetMsg;

// bag is the server's own inventory, so add puts materials there without any request, and count
// sees what crafting has really taken.
class ServerCrafting : public testing::Test {
protected:
    TestEngine engine;
    TestGame game;
    TestPlayer player{game, "Smith", "Crusader", 12};
    Inventory& bag = player.theirs().inventory;

    void add(const char* what, int32_t number) { bag.addMaterial(itemNumber(what), number); }
    int32_t count(const char* what) { return bag.countMaterial(itemNumber(what)); }
    // The row comes from the loaded table that the server goes by, so a change made through this
    // reference holds for the requests that follow.
    static CraftData& recipe(const char* makes) {
        return changeable(*Data::LoadedTable<CraftTable>().Get(itemType(makes)));
    }
    static CraftItem make(const char* what, int32_t number) {
        CraftItem request;
        request.itemType = itemType(what);
        request.count = number;
        return request;
    }
};

TEST_F(ServerCrafting, TakesNothingForWhatItRefuses) {
    player.theirs().team.gold = 100;
    for (const char* const each : {"IronOre", "OakWood", "WolfPelt", "GoblinEar"}) add(each, 200);
    add("HealingHerb", 9);
    // The herb now stands in two rows of 2. Three potions need 3 * 4 = 12 of the 9 herbs, while
    // each row alone would want only 6 and seem to be covered. So the server must add up rows of
    // the same material before it compares.
    recipe("SmallManaPotion").materials.push_back({itemType("HealingHerb"), 2}); // so it takes 4 of them
    recipe("WornLeatherCoat").hide = true;
    recipe("WornLeatherBoots").SetContentLock(LockedValue::Lock);
    // The count of 2147483647 is the largest int32_t, and times the 3 pieces of wood for a
    // campfire it is far beyond 32 bits. It must end as too little material and not wrap round to
    // a small or negative need. The last case has enough material and fails for its price alone.
    const std::tuple<const char*, int32_t, const char*> cases[] = {
        {"IronOre", 1, "craft.unknown"},
        {"RuneOfMight", 1, "craft.unknown"},
        {"WornLeatherCoat", 1, "craft.unknown"},
        {"WornLeatherBoots", 1, "craft.unknown"},
        {"FineShield_C", 1, "craft.needlevel"},
        {"SmallHealingPotion", 0, "craft.needmaterials"},
        {"SmallHealingPotion", -1, "craft.needmaterials"},
        {"SmallHealingPotion", 5, "craft.needmaterials"},
        {"SmallManaPotion", 3, "craft.needmaterials"},
        {"Campfire", 2147483647, "craft.needmaterials"},
        {"WornLeatherGloves", 21, "craft.needmaterials"},
        {"WornSword_B", 3, "store.notenough"}};
    // The copy is made after all preparations and compared after the last refusal, so even a
    // single coin or herb taken would show.
    const auto before = SynchronizerMem::Save(player.theirs());
    for (const auto& [what, number, refusal] : cases) {
        EXPECT_EQ(player.refused(make(what, number)), refusal) << what << ' ' << number;
    }
    CheatCraft cheat;
    cheat.itemType = itemType("SmallHealingPotion");
    cheat.count = 1;
    EXPECT_EQ(player.refused(cheat), "craft.unknown") << "only for game masters";
    EXPECT_EQ(SynchronizerMem::Save(player.theirs()), before);
    managers.of(player.there()) = true;
    EXPECT_EQ(player.ask(cheat).succeedCount, 1);
    EXPECT_EQ(player.ask(make("SmallManaPotion", 1)).succeedCount, 1);
    // The cheat's potion took 2 herbs and the mana potion 2 + 2, which leaves 3. The cheat thus
    // pays with materials like any other crafting.
    EXPECT_EQ(count("HealingHerb"), 9 - 2 - 4);
}

TEST_F(ServerCrafting, CountsForQuestsAndMissions) {
    auto& quest = changeable(*Data::QuestTable()->Get(101));
    // The task must be changed before the QuestInfo is made from the quest, so that the player
    // accepts it in its new form.
    quest.tasks[0].type = QuestTaskType::CraftItem;
    quest.tasks[0].reqValue = 3;
    TeamInfo& team = player.theirs();
    QuestProgress::accept(team.quest, team.scrollQuest, std::make_shared<QuestInfo>(quest));
    add("HealingHerb", 20);
    EXPECT_EQ(player.ask(make("SmallHealingPotion", 2)).succeedCount, 2);
    EXPECT_EQ(team.quest.findQuest(101)->cur, 2);
    EXPECT_EQ(player.ask(make("SmallHealingPotion", 1)).succeedCount, 1);
    // Two potions bring the task to 2 of 3, and the third ends it, so the quest moves on to task
    // 1. The daily mission also stands at 3: it counts pieces, not the two requests.
    EXPECT_EQ(team.quest.findQuest(101)->taskIdx, 1);
    constexpr int32_t madeToday = 104;
    EXPECT_EQ(team.dailymission.getProgress(madeToday), 3);
}

TEST_F(ServerCrafting, EachPieceBringsItsExperience) {
    const RewardData& lesson = **Data::RewardTable()->GetAll().begin();
    changeable(lesson).points = {{RewardType::Exp, 3, 3}};
    recipe("Campfire").rewardId = lesson.id;
    add("OakWood", 300);
    player.theirs().team.gold = 1000;
    const int64_t before = player.theirs().team.exp;
    ASSERT_EQ(player.ask(make("Campfire", 10)).succeedCount, 10);
    // The reward gives 3 points for each piece, so ten pieces in one request bring 10 * 3 = 30.
    // Given once for the request it would be 3.
    EXPECT_EQ(player.theirs().team.exp, before + 30);
}

// Failures cost as much, and teach nothing.
TEST_F(ServerCrafting, SomeWorkFails) {
    recipe("Campfire").prob = 0.5f;
    add("OakWood", 300);
    player.theirs().team.gold = 1000;
    const auto reply = player.ask(make("Campfire", 100));
    // About 50 of 100 should succeed, give or take 5, so bounds at 20 and 80 are practically never
    // missed by chance. One throw of the dice for the whole request would give 0 or 100 and fail
    // here.
    EXPECT_GT(reply.succeedCount, 20);
    EXPECT_LT(reply.succeedCount, 80);
    EXPECT_EQ(count("Campfire"), reply.succeedCount);
    // All 300 pieces of wood are gone, 3 for each try, and 500 gold, 5 for each. Only the
    // experience follows the successes, with 2 points apiece.
    EXPECT_EQ(count("OakWood"), 0);
    EXPECT_EQ(reply.exp, 2 * reply.succeedCount);
    EXPECT_EQ(player.theirs().team.gold, 500);
}

TEST_F(ServerCrafting, AnItemIsRemadeOnce) {
    player.theirs().team.gold = 1000;
    add("IronOre", 12);
    add("OgreTusk", 2);
    bag.addItem(makeItem("WornSword_B", 900));
    bag.addItem(makeItem("WornSword_C", 901));
    SpecialCraftItem request;
    request.craftId = 3;
    // The recipe takes exactly one WornSword_B. In turn it gets nothing, the same sword twice,
    // another kind of sword, a number that is not in the bag, and the right sword with one too
    // many.
    for (const std::vector<uint64_t>& ids : {std::vector<uint64_t>{}, {900, 900}, {901}, {902}, {900, 901}}) {
        request.resItemUIds = ids;
        EXPECT_EQ(player.refused(request), "craft.needitem") << ids.size();
    }
    request.resItemUIds = {900};
    // The old sword gets an end to its time, which the new one must take over. Otherwise a rented
    // item would become a lasting one by being remade.
    const uint32_t end = bag.findItem(900)->periodEndTime = UINT32_MAX;
    const auto reply = player.ask(request);
    constexpr int32_t makeGradeA = 2, makeSomethingToday = 104;
    EXPECT_EQ(player.theirs().achievement.getProgress(makeGradeA), 1);
    EXPECT_EQ(player.theirs().dailymission.getProgress(makeSomethingToday), 1);
    ASSERT_EQ(reply.resultUids.size(), 1u);
    ASSERT_TRUE(bag.findItem(reply.resultUids[0]->newuid));
    EXPECT_EQ(bag.findItem(reply.resultUids[0]->newuid)->periodEndTime, end) << "it was rented";
    EXPECT_EQ(count("IronOre"), 6);
    // Ore and tusks were given for two rounds, so it is the missing sword that stops the second
    // request.
    EXPECT_EQ(player.refused(request), "craft.needitem");
}

// The item is treated like one that was destroyed in any other way.
TEST_F(ServerCrafting, AnItemWhoseRemakingFailsMayBeBroughtBack) {
    const auto& row = *Data::LoadedTable<SpecialCraftTable>().Get(3);
    // With no chance of success the outcome does not hang on luck. The request itself is still
    // accepted: it is the work that fails, and the sword is gone.
    changeable(row).successProb = 0;
    player.theirs().team.gold = 1000;
    add("IronOre", 6);
    add("OgreTusk", 1);
    bag.addItem(makeItem("WornSword_B", 900));
    SpecialCraftItem request;
    request.craftId = 3;
    request.resItemUIds = {900};
    player.ask(request);
    EXPECT_FALSE(bag.findItem(900));
    EXPECT_EQ(lostThings.of(player.there()).items->size(), 1u);
}

// The player has the parts of which the thing was made.
TEST_F(ServerCrafting, WhatIsTakenApartIsNotBroughtBack) {
    player.theirs().team.gold = 1000;
    bag.addItem(makeItem("WornSword_B", 900));
    ExtractItem request;
    request.type = ExtractType::Equipment;
    request.ids = {900};
    player.ask(request);
    // The bag had no ore before, so what is there now came out of the sword. If the sword could be
    // brought back as well, the player would have both the thing and its parts.
    EXPECT_GT(count("IronOre"), 0);
    EXPECT_FALSE(bag.findItem(900));
    EXPECT_TRUE(lostThings.of(player.there()).items.empty());
}

} // namespace
} // namespace game
