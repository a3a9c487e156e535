/*
 * Checks which items the auto destroy manager gives up and how it tells the server. A filter is
 * started for weapons, items are handed to checkAutoDestory, and accepted ones are asked about in
 * later frames, one request after another. What becomes of them depends on the answer, and the
 * saved choice is tied to the class of the character that logs in.
 */
#include "client/inventory/AutoDestoryManager.h"

#include "client/app/modules/ModuleManager.h"
#include "client/battle/control/HeroController.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "core/generic/EnumUtil.h"
#include "data/items/ItemFlag.h"
#include "messages/inventory/SellItems.h"
#include "records/team/items/ItemSchema.h"
#include "server/Answers.h"
#include "tests/support/SampleData.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

class AutoDestoryManagerTest : public testing::Test {
protected:
    AutoDestoryManagerTest() {
        client.canvas()->add<Component>()->start(ModuleManager::AddModule<AutoDestoryManager>());
    }
    static std::shared_ptr<ItemSchema> item(const char* name, uint64_t id, uint8_t optionSlotGrade = 0) {
        const auto item = std::make_shared<ItemSchema>(id, 0);
        item->type = static_cast<int32_t>(EnumUtil<ItemType>::Parse(name, false));
        item->optionSlotGrade = optionSlotGrade;
        return item;
    }
    static AutoDestoryManager& manager() { return *AutoDestoryManager::Instance; }
    static void start(const ItemFilter::Values& weapons) {
        ItemFilter filter;
        filter.categories[ItemFilter::CategoryType::Weapon] = weapons;
        manager().StartAutoDestroy(filter);
    }

    // The order counts: members are built from top to bottom, so the session is asked for its team
    // after data and client exist.
    const SampleData data;
    ServedClient client;
    TeamInfo& team = *Session::getTeamInfo();
};

TEST_F(AutoDestoryManagerTest, GradeClassAndOptionsDecide) {
    const auto goes = [](const std::shared_ptr<ItemSchema>& each) {
        return manager().checkAutoDestory(each);
    };
    EXPECT_FALSE(goes(item("WornSword_C", 1))) << "nothing was chosen";
    // Option_1 lets slot grade 0 go, Option_3 grade 2 and Option_0 grade 4, while grade 1 finds no
    // match and is kept.
    start({"C", "Unidentified_B", "Crusader", "Option_1", "Option_3", "Option_0"});
    EXPECT_TRUE(goes(item("WornSword_C", 1)));
    EXPECT_FALSE(goes(item("WornSword_C", 1, 1)));
    EXPECT_TRUE(goes(item("WornSword_C", 1, 2)));
    EXPECT_TRUE(goes(item("WornSword_C", 1, 4))) << "has no slots";
    EXPECT_FALSE(goes(item("WornSword_B", 1)));
    const auto hidden = item("WornSword_B", 1);
    hidden->SetFlag(ItemFlag::Unidentified);
    EXPECT_TRUE(goes(hidden));
    EXPECT_FALSE(goes(item("LeatherArmor_C", 1))) << "armour has its own list";
    EXPECT_FALSE(goes(nullptr));
    start({"C", "Option_1"});
    EXPECT_FALSE(goes(item("WornSword_C", 1))) << "no class was chosen";
    start({"C", "Crusader", "Option_1"});
    HeroController::autoBattleOver();
    EXPECT_FALSE(goes(item("WornSword_C", 1))) << "he no longer fights by himself";

    // Started anew because the end of the auto battle has ended the choice; otherwise the next
    // check would be false even without the lock.
    start({"C", "Crusader", "Option_1"});
    // Nothing below refers to closed: that it exists in this scope is enough to put the lock in
    // force.
    struct Closed : ContentLocks {
        bool isLock(ContentLockType type, bool) override { return type == ContentLockType::AutoDestroyItem; }
    } const closed;
    EXPECT_FALSE(goes(item("WornSword_C", 1))) << "the operators have closed it";
}

// The server takes them one by one. What it refuses is the player's after all.
TEST_F(AutoDestoryManagerTest, WhatTheServerRefusesGoesIntoTheBag) {
    start({"C", "Crusader", "Option_1"});
    // Id 1 is offered twice and accepted twice, yet two requests are expected, not three.
    for (const uint64_t id : {1, 2, 1}) EXPECT_TRUE(manager().checkAutoDestory(item("WornSword_C", id)));
    client.frames(1);
    EXPECT_EQ(client.asked<NetMsg::AutoDestroyItem>(1).size(), 1u);
    client.frames(5);
    const auto asked = client.asked<NetMsg::AutoDestroyItem>(2);
    ASSERT_EQ(asked.size(), 2u);
    // Item 1 is reported as destroyed and item 2 is refused, so of the two just the second may
    // turn up with the team.
    NetMsg::AutoDestroyItem::Result taken(asked[0]);
    taken.deleteItemUId = 1;
    client.tell(taken);
    client.tell(*refusal(asked[1], "not.today"));
    EXPECT_FALSE(team.findItem(1));
    EXPECT_TRUE(team.findItem(2));
}

// Wherever he has bought the other class, and whether its answer has come or not.
TEST_F(AutoDestoryManagerTest, AChoiceEndsWithTheClassForWhichItWasMade) {
    team.team.Id = 1;
    team.team.raceType = "Crusader";
    ModuleManager::OnLogIn(team);
    ItemFilter unwanted; // what wizards wear
    unwanted.set(ItemFilter::CategoryType::Weapon, "Wizard", true);
    unwanted.save(ItemFilter::WidgetType::AutoDestroy);
    // The same class logs in again first, which shows that a login by itself leaves the choice
    // alone.
    ModuleManager::OnLogIn(team);
    EXPECT_FALSE(ItemFilter::saved(ItemFilter::WidgetType::AutoDestroy).empty());
    team.team.raceType = "DarkWizard";
    ModuleManager::OnLogIn(team);
    EXPECT_TRUE(ItemFilter::saved(ItemFilter::WidgetType::AutoDestroy).empty());
}

TEST_F(AutoDestoryManagerTest, AsksNothingWithoutACharacter) {
    start({"C", "Crusader", "Option_1"});
    manager().checkAutoDestory(item("WornSword_C", 1));
    // Item 1 is waiting while there is no character for two frames. The first request afterwards
    // is for item 2, so item 1 was dropped and not kept for later.
    const auto gone = std::exchange(Session::instance()->teamInfo, nullptr);
    client.frames(2);
    Session::instance()->teamInfo = gone;
    manager().checkAutoDestory(item("WornSword_C", 2));
    EXPECT_EQ(client.asked<NetMsg::AutoDestroyItem>(1)[0]->targetItemUId, 2u);
}

} // namespace
} // namespace game
