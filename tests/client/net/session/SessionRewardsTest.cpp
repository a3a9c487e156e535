/*
 * Applies rewards to the session and compares, as one string, what the player is told and in which
 * order. The fixture listens to hero news, sounds, the message log, pushes and bag changes, and
 * each listener adds a word to a shared log. apply() runs Session::applyReward and returns the
 * words it caused. The later tests look at the team, the event data and an open window instead.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/net/GameClient.h"
#include "client/net/session/HeroNews.h"
#include "client/news/IngamePushManager.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/news/SystemMsgStore.h"
#include "client/news/events/EventDataManager.h"
#include "client/ui/windows/Window.h"
#include "messages/events/EventDataList.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

std::string log; // what the player sees and hears, in order

std::string logged() {
    return std::exchange(log, "");
}

// Without a pet or an item, the material is read unchecked, so one of the three must be set.
std::string nameOf(const GetItemInfo& got) {
    if (got.pet) return "pet ";
    return toText(ItemType{got.item ? got.item->type : got.mat->subId}) + " ";
}

// Finds the thing behind a log line by the line's dynamic type, so that a thing has the same name
// in "!" and "line:" words. A line of another type counts as experience.
std::string nameOf(const NetMsg::SystemMsgBase& line) {
    GetItemInfo got;
    if (const auto* const item = dynamic_cast<const LocalGetItemLog*>(&line)) got.item = item->item;
    if (const auto* const stack = dynamic_cast<const LocalGetMaterialLog*>(&line)) got.mat = stack->mat;
    if (const auto* const pet = dynamic_cast<const LocalGetPetLog*>(&line)) got.pet = pet->Pet;
    return got.item || got.mat || got.pet ? nameOf(got) : "exp ";
}

class SessionRewardsTest : public testing::Test {
protected:
    // How to read the log: "!" marks a thing shown as hero news and "line:" an entry of the
    // message log. Sounds, pushes and points stand without a prefix.
    SessionRewardsTest() {
        Component* listener = SceneObject::create("listener")->add<Component>();
        listener->listen(heroNews.thing, [](const GetItemInfo& got) { log += "!" + nameOf(got); });
        listener->listen(heroNews.exp, [](int64_t exp, float) { log += "exp" + toText(exp) + " "; });
        listener->listen(heroNews.points,
                         [](RewardType type, int64_t amount) { log += toText(type) + toText(amount) + " "; });
        listener->listen(heroNews.power, [](const auto&, const auto&) { log += "stronger "; });
        listener->listen(heroNews.expiringThing, [] { log += "waits "; });
        listener->listen(SoundPlayer::sfxWanted, [](const std::string& sound) { log += sound + " "; });
        // The store must be in place before the next statement listens to its onLogAdded.
        SystemMsgStore::Instance = listener->object()->add<SystemMsgStore>();
        listener->listen(SystemMsgStore::Instance->onLogAdded,
                         [](const SystemMsgContainer& entry) { log += "line:" + nameOf(*entry.msg); });
        listener->listen(IngamePushManager::pushed,
                         [](PushType type, const auto&) { log += toText(type) + " "; });
        listener->listen(session.onModifiedInventory, [] { log += "bag "; });
        // The log is global and outlives a test, so whatever is left in it is dropped before the
        // first reward.
        logged();
        session.teamInfo->team.raceType = "Crusader";
    }

    static std::shared_ptr<ItemSchema> item(const char* name) {
        return ItemSchema::createTmp(itemNumber(name));
    }
    static std::shared_ptr<MaterialSchema> stack(const char* name, int32_t num) {
        const auto stack = std::make_shared<MaterialSchema>();
        stack->subId = itemNumber(name);
        stack->num = num;
        return stack;
    }
    std::string apply(const RewardInfo& reward, const RewardDisplay& display = {}) {
        session.applyReward(&reward, display);
        return logged();
    }

    const SampleData data;
    TestClient client;
    Session& session = *Session::instance();
};

// A box ends a quest: its reward was made first, but what the quest has brought is told before the reply.
TEST_F(SessionRewardsTest, ExperienceDoesNotSink) {
    // The second reward is the older one, with level 2 and 200 experience. Applying it must leave
    // level 3 and 300 as they are.
    for (const auto& [level, exp] : {std::pair(3, 300), {2, 200}}) {
        RewardInfo reward;
        reward.exp.edit().gainExp = 100;
        reward.exp.edit().newLevel = level;
        reward.exp.edit().newExp = exp;
        apply(reward);
        EXPECT_EQ(session.teamInfo->level(), 3);
        EXPECT_EQ(session.teamInfo->team.exp, 300);
    }
}

TEST_F(SessionRewardsTest, ThePlayerHearsOfEachThing) {
    RewardInfo loot;
    loot.exp.edit().expRate = 0.5f;
    // Both items get a log line, but only the sword is also shown as news. The getitem sound comes
    // once, after the last thing.
    loot.items = {{item("WornSword_C"), item("SmallHealingPotion")}};
    loot.materials = {{stack("WolfPelt", 2)}};
    loot.points.edit().Add(RewardType::Gold, 500);
    EXPECT_EQ(apply(loot),
              "exp0 !WornSword_C line:WornSword_C line:SmallHealingPotion !WolfPelt line:WolfPelt "
              "getitem bag getmoney Gold500 ");
    EXPECT_EQ(session.teamInfo->getPoint(RewardType::Gold), 500);
    loot.points.edit().Add(RewardType::Topaz, 1);
    loot.exp.edit().expRate = 0; // too far below the hero's level
    // Switching the display off removes the "!" words and the amount of the points. Log lines,
    // sounds and the bag event remain.
    EXPECT_EQ(apply(loot, {.showGetItem = false, .showGetPoint = false}),
              "line:exp line:WornSword_C line:SmallHealingPotion line:WolfPelt getitem bag getmoney ");

    // Materials alone bring neither the getitem sound nor the bag event; the pet below behaves the
    // same way.
    RewardInfo pelts;
    pelts.materials = {{stack("WolfPelt", 2)}};
    EXPECT_EQ(apply(pelts), "exp0 !WolfPelt line:WolfPelt ");

    RewardInfo pets;
    pets.pets = {{std::make_shared<PetSchema>()}};
    EXPECT_EQ(apply(pets), "exp0 !pet line:pet ");
    // A missing reward is allowed and gives null back.
    EXPECT_EQ(session.applyReward(nullptr), nullptr);
}

TEST_F(SessionRewardsTest, ALevelBringsItsOwnNews) {
    RewardInfo reward;
    reward.exp = GainExpInfo{1, 150, 2, 150, true, 1};
    // The experience comes first, then what the new level opens, and the gain in power last.
    EXPECT_EQ(apply(reward),
              "line:exp exp150 levelup Character_SkillPointAvailable Character_UnlockSkillSlot stronger ");
    EXPECT_EQ(session.getHeroLevel(), 2);
}

TEST_F(SessionRewardsTest, TheFirstThingThatExpiresIsAnnounced) {
    RewardInfo reward;
    reward.materials = {{stack("WolfPelt", 2)}};
    // Without an expiry, the same pelts bring no "waits" in the tests above.
    reward.materials[0]->expiredTick = 4'000'000'000;
    // The hint comes before the rest of the news, hence starts_with. The same reward applied again
    // no longer brings it.
    EXPECT_TRUE(apply(reward).starts_with("waits "));
    EXPECT_FALSE(apply(reward).starts_with("waits "));
}

TEST_F(SessionRewardsTest, RoomRecipesAndEventsAreTheCharacters) {
    RewardInfo reward;
    using Support = SystemSupport;
    // The source decides which counter grows: the 5 from ItemBuy go to maxInventory and leave
    // purchaseInventory at 0, while the 3 from Reward go to purchaseWarehouse and leave
    // maxWarehouse at 0.
    reward.systemSupports = {Support{Support::SupportType::ExpandInventory, 5, {}, Support::SrcType::ItemBuy},
                             Support{Support::SupportType::ExpandWarehouse, 3, {}, Support::SrcType::Reward}};
    reward.craftRecipes = {ItemType{42}};
    const auto progress = std::make_shared<EventDataSchema>();
    progress->subId = 9;
    const auto unknown = std::make_shared<EventDataSchema>();
    unknown->subId = 10;
    // Only 9 will be in the event list sent below. The empty entry must be skipped, and 10 must
    // not end up with the team.
    reward.contentOpen.edit().eventSchemas = {progress, nullptr, unknown};

    GameClient& server = GameClient::CreateTestGameClient();
    // The module has to be running before the server sends the list, since it is asked for the
    // events afterwards.
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<EventDataManager>());
    NetMsg::GetEventDataList::Result_EventData list;
    list.eventInfolist = {std::make_shared<EventDataInfo>(), nullptr};
    list.eventInfolist[0]->eventId = 9;
    list.eventInfolist[0]->restrictType = EventRestrictType::Character;
    list.eventInfolist[0]->eventType = EventDataType::StarterPack;
    list.eventInfolist[0]->endTime = TimeUtil::GetCurrentUSec() + 9;
    // The list may come in parts. Event 9 stays hidden after this one and counts only when the
    // message with listState 2 closes the list, even though that message is empty itself.
    server.OnMsg(list);
    EXPECT_EQ(EventDataManager::Instance->getEventData(9), nullptr) << "more of the list follows";
    list.listState = 2;
    list.eventInfolist = {};
    server.OnMsg(list);

    // The reward is applied once event 9 is known, so its progress can be told apart from that of
    // the unknown event 10.
    apply(reward);
    const TeamInfo& team = *session.teamInfo;
    EXPECT_EQ(toast(), "Your bag has grown by 5.");
    EXPECT_TRUE(team.team.maxInventory == 5 && team.team.purchaseInventory == 0);
    EXPECT_TRUE(team.team.maxWarehouse == 0 && team.team.purchaseWarehouse == 3);
    EXPECT_TRUE(team.IsCraftAvailable(ItemType{42}));
    EXPECT_TRUE(team.findEventDataSchema(9) && !team.findEventDataSchema(10));
    EXPECT_TRUE(EventDataManager::Instance->isHasStarterPack()) << "whatever the store shows of it";
}

// The reward of a quest, for example, comes while the player looks at what his next sword needs.
TEST_F(SessionRewardsTest, OpenWindowsFollow) {
    struct Purse : WidgetWindow {
        int64_t gold = 0;
        // The purse copies the gold only when it is invalidated, so its number shows whether the
        // reward reached the open window.
        void DoInvalidate() override { gold = mine().team.gold; }
    };
    WidgetWindow& root = *WindowManager::instance()->root;
    auto* const purse = SceneObject::create("purse", root.object())->add<Purse>();
    root.addChildWindow(purse);
    RewardInfo reward;
    reward.points.edit().Add(RewardType::Gold, 40);
    // These frames let the window open with no gold. The 40 can then come only from an
    // invalidation after the reward, for which the frames below make room.
    client.frames(2);
    apply(reward);
    client.frames(2);
    EXPECT_EQ(purse->gold, 40);
}

} // namespace
} // namespace game
