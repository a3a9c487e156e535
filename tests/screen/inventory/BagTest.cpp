/*
 * Fills a bag with gear in many states and pictures what the player sees of it: the things that
 * wait for room, the bag with its details, sets and stats, and the wardrobe. The fixture prepares
 * the stock, and the tests refer to single items by the ids given there. Within a test the steps
 * build on each other, so panels are closed again before the next is opened.
 */
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/bag/CostumeWindow.h"
#include "client/inventory/bag/ItemSetBuffDescWidget.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "engine/objects/Scenes.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class Bag : public PlayedScreen {
protected:
    Bag() : PlayedScreen("WolfMeadow") {}

    // The ids follow the order of the list, and the tests and the lines below rely on them, so new
    // things belong at its end.
    void prepare() override {
        const char* const things[] = {"FineSword_A", "WornShield_B", "FinePlateCoat", "CopperRing",
                                      "WornBow_A",   "HuntersBelt",  "WornSword_C",   "FeatherWings",
                                      "RavenWings",  "Lantern",      "WornRobeCoat",  "FinePlateBoots"};
        uint64_t id = 9000;
        // The id counts up before use, so FineSword_A gets 9001 and WornShield_B 9002. The
        // strength comes from the id: 9001 % 4 * 3 is 3, 9002 gives 6, 9003 gives 9 and 9004 gives
        // 0, then it starts over.
        for (const char* each : things) addItem(each, ++id)->strengthen = static_cast<uint8_t>(id % 4 * 3);
        addItem("RedCape", 9100)->SetFixed(true);
        mine().inventory.findItem(9002)->SetFixed(true);
        // 9004 is CopperRing and 9007 is WornSword_C, so one item is unidentified and another one
        // locked.
        mine().inventory.findItem(9004)->SetFlag(ItemFlag::Unidentified);
        mine().inventory.findItem(9007)->SetFlag(ItemFlag::Locked);
        for (const char* each :
             {"SmallManaPotion", "HealingPotion", "StarterBox", "StrengthenStone_Weapon_01", "PowerStone",
              "IronOre", "OakWood", "WolfPelt"}) {
            addMaterial(each, 12);
        }
        // 9008 is FeatherWings, worn in the second slot for wings, while RavenWings stay in the
        // bag.
        mine().inventory.equip({9008}, {static_cast<int32_t>(ItemSlotType::Costume_Wing_Sub)});
        mine().team.gold = 1234567;
    }
};

TEST_F(Bag, TellsWhatWaitsForRoom) {
    mine().tempInventory.addItem(makeItem("CopperRing", 9200));
    mine().tempInventory.addItem(makeItem("FineBow_A", 9201));
    // The type is taken from a stack that the bag already holds, so it relies on the materials
    // from prepare.
    mine().tempInventory.addMaterial(mine().inventory.stackables.front()->type(), 3);
    play.ui().OnTempInventoryActivated();
    play.client.frames(2);
    MainMenuWindow& menu = *play.ui().mainMenuWindow();
    look("bag-waiting-menu");
    play.client.click(menu.Btn_tempInven.object()->get<Button>());
    look("bag-waiting");
}

TEST_F(Bag, LiesBesideTheHero) {
    auto* const bag = WindowManager::open<CharacterWindow>();
    look("bag");
    bag->showItemDetail(mine().inventory.findItem(9001));
    look("bag-details");
    play.client.click(Scenes::find<ItemAvailableClassesWidget>());
    look("bag-classes");
    // The list of classes lies over the details, so it goes first and the details after it.
    Modal::instance()->AllClose();
    bag->CloseDetailWindow();
    play.client.frames(2);
    play.client.click(bag->Btn_ItemSetBuff);
    look("bag-sets");
    play.client.click(bag->itemSetBuffDesc->strengthenEffectTab);
    look("bag-sets-strength");
    play.client.click(bag->itemSetBuffDesc->Btn_Close);
    play.client.frames(2);
    bag->OnShowInfoBtn();
    look("bag-stats");
    // The same call that showed the stats puts them away again before the tab is pictured.
    bag->OnShowInfoBtn();
    play.client.click(bag->inventory->Tab_Equip);
    look("bag-gear");
    bag->linkInventoryCtrl(false);
    bag->inventory->OnSell();
    // A click on an item while selling picks it for the sale, so OnSell has to come first.
    bag->inventory->OnItemClicked(mine().inventory.findItem(9001));
    look("bag-selling");
}

TEST_F(Bag, HasAWardrobe) {
    auto* const wardrobe = WindowManager::open<CostumeWindow>();
    look("wardrobe");
    wardrobe->OnItemClicked(wardrobe->rows().front(), ItemSlotType::Costume_Wing);
    look("wardrobe-details");
}

} // namespace
} // namespace game
