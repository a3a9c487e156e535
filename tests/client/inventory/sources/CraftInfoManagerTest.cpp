/*
 * Follows the list of things that can be made of one material, from login through a learned recipe
 * to an event that comes and goes. The recipes are added before OnLogIn, which gets the team whose
 * knowledge decides what is marked as known. After that the lists have to follow rewards and
 * events without another login.
 */
#include "client/inventory/sources/CraftInfoManager.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/news/events/SpecialInfoManager.h"
#include "client/ui/windows/IMainUI.h"
#include "data/craft/CraftTable.h"
#include "data/events/EventDataInfo.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Takes the place of the main screen through IMainUI::instance and keeps each message, so a test
// can read what the player would have been told.
class Told : public Component, public IMainUI {
public:
    std::vector<std::string> messages;

    void popUpMessage(const TexturePath&, const std::string& message) override {
        messages.push_back(message);
    }
};

class CraftInfoManagerTest : public PlayedBag {
protected:
    Component& modules = *client.canvas()->add<Component>();

    CraftInfoManagerTest() {
        modules.start(ModuleManager::AddModule<CraftInfoManager>());
        modules.start(ModuleManager::AddModule<SpecialInfoManager>());
    }

    // Makes one material entry for each name, so a name given twice gives two entries. The caller
    // sets further fields through the reference.
    static CraftData& addRecipe(ItemType makes, std::initializer_list<const char*> materials) {
        CraftData& recipe = addRow(dynamic_cast<CraftTable&>(*Data::GetTable(typeid(CraftTable))), makes);
        for (const char* each : materials) recipe.materials.emplace_back().type = itemType(each);
        return recipe;
    }
    // "HealingPotion WornBow_C!": what the character does not know has a mark.
    static std::string made(const char* material) {
        std::string all;
        for (const auto& each : CraftInfoManager::GetCraftable(itemType(material))) {
            if (!all.empty()) all += ' ';
            all += toText(each->itemType) + (each->enable ? "" : "!");
        }
        return all;
    }
};

TEST_F(CraftInfoManagerTest, KnowsWhatAMaterialIsGoodFor) {
    addRecipe(itemType("FineBow_B"), {"PowerStone"});
    addRecipe(ItemType{987654}, {"PowerStone"}); // no such item: it comes last
    addRecipe(itemType("WornBow_C"), {"PowerStone", "PowerStone"}).hide = true;
    addRecipe(itemType("WornStaff_C"), {"PowerStone"}).SetContentLock(LockedValue::Lock);
    addRecipe(itemType("RedCape"), {"PowerStone"}).job = JobType::Event;
    CraftInfoManager::Instance->OnLogIn(*player.team);
    // Three of five recipes are left. The locked staff and the cape of an event are missing, and
    // the bow stands there once though it takes the stone twice. Its mark comes from being hidden
    // and not yet learned.
    EXPECT_EQ(made("PowerStone"), "WornBow_C! FineBow_B 987654");
    EXPECT_EQ(made("RestoreStone"), "");

    // Fetched before the lesson and read after it: the entry itself has to change, not just the
    // next list.
    const auto list = CraftInfoManager::GetCraftable(itemType("PowerStone"));
    RewardInfo lesson;
    lesson.craftRecipes = {itemType("WornBow_C")};
    auto* const screen = client.canvas()->add<Told>();
    IMainUI::instance = screen;
    Session::instance()->applyReward(&lesson);
    // Told belongs to this test, so the global pointer is set for this one call and cleared right
    // after it.
    IMainUI::instance = nullptr;
    EXPECT_THAT(screen->messages, testing::ElementsAre(testing::HasSubstr("Worn bow")));
    EXPECT_TRUE(list[0]->enable) << "lists that are shown know it, too";

    const auto event = std::make_shared<EventDataInfo>();
    event->eventType = EventDataType::Achievement;
    event->rewards.edit().push_back(std::make_shared<EventRewardItemUnit>());
    event->rewards[0]->achievementTaskType = AchievementTaskType::SpecialCraft;
    event->rewards[0]->condition = itemNumber("RedCape");
    SpecialInfoManager::Instance->updateAllspecialInfoList(std::vector{event});
    EXPECT_NE(made("PowerStone").find("RedCape"), std::string::npos);
    SpecialInfoManager::Instance->updateAllspecialInfoList({});
    // The cape leaves with its event, while the bow keeps what the lesson gave it and has no mark
    // any more.
    EXPECT_EQ(made("PowerStone"), "WornBow_C FineBow_B 987654");
}

} // namespace
} // namespace game
