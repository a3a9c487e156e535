/*
 * Takes pictures of item icons, tooltips, rewards and a sale in progress, all on sample data with
 * no field being played. Two small windows are declared here for the purpose: one holds a grid of
 * icons, the other joins a list of items to a cart. The tests build their items by hand, hand them
 * to the widgets, let two frames pass and then take the picture. Texts and the player's race are
 * set before the widgets that show them are filled.
 */
#include "client/inventory/details/ItemTooltip.h"
#include "client/inventory/picking/ItemSelectWidget.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/inventory/rewards/RewardWidget.h"
#include "client/inventory/selling/SellWidget.h"
#include "data/framework/Data.h"
#include "data/items/ItemFlag.h"
#include "data/rewards/RewardType.h"
#include "engine/templates/Authored.h"
#include "engine/ui/layout/GridLayout.h"
#include "records/team/pets/PetSchema.h"
#include "state/rewards/RewardInfo.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

// The line below the class ties the grid to rows of ItemIconWidget, so the window needs no code of
// its own.
class IconsWindow : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    COMPONENT
};
AUTHORED(IconsWindow, WidgetWindow, rows<ItemIconWidget>(grid))

// The bag beside a cart.
class PickWindow : public WidgetWindow, public ItemSelectWidget::Handler<ItemSchema> {
public:
    Ref<ItemSelectWidget> select;
    Ref<SellWidget> cart;
    // Both answers are left to the cart: it judges whether an item of the list can be picked and
    // receives the one that is. The cart must therefore be in place before this window is given to
    // the list as its handler.
    int32_t filter(const ItemSchema& item) override { return cart->filterItem(item); }
    void onSelected(const std::shared_ptr<ItemSchema>& item) override { cart->addItem(item); }
    COMPONENT
};
AUTHORED(PickWindow, WidgetWindow, select, cart)

std::shared_ptr<ItemSchema> item(const char* name, uint8_t strengthen = 0, uint8_t tier = 0,
                                 ItemFlag flag = ItemFlag::None) {
    // The item comes from makeItem and is not put into the inventory here. The flag replaces the
    // whole flag field, so an item made here carries the one flag passed or none; more have to be
    // set by the caller.
    const auto made = makeItem(name);
    made->strengthen = strengthen;
    made->tier = tier;
    made->flag = static_cast<int32_t>(flag);
    return made;
}

TEST(ItemIcons, TellWhatTheThingIs) {
    const SampleData data;
    TestClient client;
    // The title text is set before the window of that name is opened further down.
    client.texts.set("windownames", "IconsWindow", "Icons");
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    Session::getTeamInfo()->team.raceType = "Crusader";
    // Each entry is a function that fills one icon, which lets a single list mix items, materials,
    // pets, a vehicle and points although they go through different calls. The order here is the
    // order in the grid.
    const std::function<void(ItemIconWidget&)> icons[] = {
        [](auto& icon) { icon.Set(item("WornSword_C"), true); },
        [](auto& icon) { icon.Set(item("WornSword_B", 3, 10), true); },
        [](auto& icon) { icon.Set(item("FineSword_A", 12, 3), true); },
        [](auto& icon) {
            // The option is set before the item is given to the icon, and the mark for worn items
            // is put on afterwards, as it belongs to the icon and not to the item.
            const auto sword = item("FineSword_A", 7, 0, ItemFlag::Locked);
            sword->optionSlotGrade = 1;
            sword->option0 = 1;
            icon.Set(sword, true);
            icon.SetEquipedMark(true);
        },
        [](auto& icon) { icon.Set(item("FineShield_B", 0, 0, ItemFlag::Broken), true); },
        [](auto& icon) { icon.Set(item("CopperRing", 0, 0, ItemFlag::Unidentified), true); },
        [](auto& icon) { icon.Set(std::shared_ptr<IBelongItem>(item("FineBow_A"))); },
        [](auto& icon) {
            const auto cape = item("RedCape");
            // The end is reckoned when the grid runs this function, not when the list is built. It
            // lies 200,000 microseconds ahead, a fifth of a second, so the cape has very little
            // time left in the picture.
            cape->periodEndTime = TimeUtil::GetCurrentUSec() + 200'000;
            icon.Set(cape, true);
        },
        [](auto& icon) { icon.Set(itemType("SmallHealingPotion"), 120, true); },
        [](auto& icon) { icon.Set(itemType("IronOre"), 5, true); },
        [](auto& icon) { icon.Set(itemType("WolfStew"), 2, true); },
        [](auto& icon) { icon.Set(itemNumber("OakWood"), 3, true); },
        [](auto& icon) { icon.Set(itemNumber("OakWood"), 3, false); },
        [](auto& icon) { icon.Set(itemNumber("OakWood"), 0, false); },
        [](auto& icon) { icon.Set(std::make_shared<PetSchema>(1, 1, "Fox")); },
        [](auto& icon) { icon.SetVehicle("Pony", 1, 0); },
        [](auto& icon) { icon.SetPoint(RewardType::Gold, 1500); },
        [](auto& icon) { icon.SetPoint(RewardType::Crystal, 30); },
        [](auto& icon) { icon.SetPoint(RewardType::Exp, 300); },
        [](auto& icon) { icon.SetPoint(RewardType::Topaz, 0); },
        [](auto& icon) { icon.SetPoint(RewardType::Mileage, 0); },
        [](auto& icon) { icon.SetPoint(RewardType::WarpPoint, 0); },
        [](auto& icon) { icon.SetPoint(RewardType::ArenaPoint, 0); },
        [](auto& icon) { icon.SetPoint(RewardType::SkyLight, 0); },
        [](auto& icon) {
            icon.Set(itemType("HealingHerb"), 9, true);
            icon.SetSelected(true);
        },
        [](auto& icon) { icon.Clear(ItemIconWidget::State::Empty1); },
    };
    auto* const shown = WindowManager::open<IconsWindow>();
    // The functions themselves are the data of the grid: for each one it supplies an icon, and the
    // last argument calls the function with it.
    shown->grid->SetData2<ItemIconWidget>(std::vector(std::begin(icons), std::end(icons)),
                                          [](const auto& show, ItemIconWidget& icon, bool) { show(icon); });
    client.frames(2);
    window.look("item-icons");
}

TEST(ItemIcons, OpenDetails) {
    const SampleData data;
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    Session::getTeamInfo()->team.raceType = "Crusader";
    // The root of all windows serves both as the tooltip's parent and as the object it is shown
    // for.
    SceneObject* const windows = WindowManager::instance()->root->object();
    auto* const details = Templates::make<ItemTooltip>("Ui/ItemTooltip", windows);
    // One tooltip is used three times, for an item, a material and a pet. Nothing is closed in
    // between, so each call has to replace what the one before it showed.
    details->ShowItemWnd(item("FineSword_A", 7, 3), windows);
    client.frames(2);
    window.look("item-details");
    details->Show(itemType("WolfStew"), windows);
    client.frames(2);
    window.look("item-details-food");
    details->ShowPet(*Data::GetPetData("Fox"), windows);
    client.frames(2);
    window.look("item-details-pet");
}

TEST(ItemIcons, ListWhatIsWon) {
    const SampleData data;
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    auto& grid = client.canvas()->need<GridLayout>();
    // The cell size is set before the rewards are put in, so they are laid out at 76 by 76.
    grid.cellSize = {76, 76};
    RewardInfo reward;
    reward.exp.edit().gainExp = 12'500;
    reward.points.edit().vals.edit() = {{RewardType::Gold, 450'000}, {RewardType::Topaz, 5}};
    // The same sword is given twice as two separate items, which puts a repeated kind into the
    // picture.
    reward.items.edit() = {item("FineSword_A"), item("FineSword_A"), item("CopperRing")};
    reward.materials.edit() = {addMaterial("OakWood", 7)};
    reward.pets.edit() = {std::make_shared<PetSchema>(1, 1, "Fox")};
    // The reward is passed by address and lives on the stack, but it stays there until the test
    // ends, after the picture.
    RewardWidget::Set(&reward, &grid, RewardWidget::GridOption::All, true, true);
    client.frames(2);
    window.look("item-rewards");
}

TEST(ItemIcons, LieInTheBagAndInTheCart) {
    const SampleData data;
    TestClient client;
    client.texts.set("windownames", "PickWindow", "Sell");
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    Session::getTeamInfo()->team.raceType = "Crusader";
    // Raised before use, the number runs from 1 for the worn sword to 5 for the cape. findItem(2)
    // below is therefore the shield.
    uint64_t id = 0;
    for (const char* each : {"WornSword_B", "FineShield_A", "WornPlateCoat", "CopperRing", "RedCape"})
        addItem(each, ++id);
    const auto potions = addMaterial("HealingPotion", 12);
    auto* const shop = WindowManager::open<PickWindow>();
    // The cart already holds the shield and 5 of the 12 potions when the list gets its handler.
    // The list asks that handler, and so the cart, about its items, and should meet the cart in
    // this state.
    shop->cart->Show(true);
    shop->cart->addItem(Session::getTeamInfo()->inventory.findItem(2));
    shop->cart->addMaterial(potions, 5);
    shop->select->SetHandler(shop->select->Tab_All, shop, {}, false);
    client.frames(2);
    window.look("item-cart");
    // The question about the number comes up while the sale is still open, so it is seen above it.
    // The 12 is the size of the whole pile of potions.
    ItemSplitWidget::Ask(potions, 3, 12, nullptr);
    client.frames(2);
    window.look("item-count");
}

} // namespace
} // namespace game
