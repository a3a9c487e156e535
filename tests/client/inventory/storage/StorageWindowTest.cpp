/*
 * Works the warehouse window as a player would and compares what it shows with the records of the
 * client and the server. A test opens the window, waits until the warehouse is loaded, taps a row
 * to bring up its detail, and presses a button there that moves the thing, asks how many, or leads
 * to sending it away. The second fixture adds further characters to the account who can receive a
 * sealed item. Capacities are set as an amount added to 20 places.
 */
#include "client/inventory/storage/StorageWindow.h"

#include <gmock/gmock.h>

#include "client/app/modules/ModuleManager.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/picking/ItemSplitWidget.h"
#include "client/net/login/LoginModule.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "messages/inventory/Warehouse.h"
#include "records/team/SimpleTeamInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Account.h"
#include "server/accounts/NewCharacter.h"
#include "state/bag/Storing.h"
#include "tests/support/BothSides.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

using namespace NetMsg;

class StorageWindowTest : public PlayedBag {
protected:
    StorageWindowTest() {
        for (TeamInfo* each : bothSides(player)) {
            each->inventory.stackables.clear();
            each->inventory.craftMaterials.clear();
        }
        give("WornSword_C", 901);
        give("FineSword_A", 902);
        give("RedCape", 903);
        giveStack("SmallHealingPotion", 5);
        giveStack("OakWood", 1);
        // Put on the server's record alone. The client learns of the bow and the seven pelts by
        // loading the warehouse, so a test that skips open() does not have them on its side.
        WarehouseInfo& stored = player.theirs().warehouse;
        stored.addItem(makeItem("WornBow_A", 801));
        stored.addMaterial(itemNumber("WolfPelt"), 7);
    }
    // Sets window, which details() and the tests follow, so it has to run before them. The two
    // frames after the load let the lists fill before they are read.
    StorageWindow& open() {
        window = WindowManager::open<StorageWindow>();
        EXPECT_TRUE(TestPlayer::soon(StorageWidget::IsWarehouseLoaded));
        client.frames(2);
        return *window;
    }
    StorageWindow* window = nullptr;
    StorageItemDetailWindow& details() const {
        return *window->detailWindowPivot->getInTree<StorageItemDetailWindow>(true);
    }

    static std::string nameOf(const BagWidget::Row& row) {
        return row ? EnumUtil<ItemType>::ToString(ItemType{row->itemType()}) : "-";
    }
    // What the first places show, and how many there are.
    std::string seen(const BagWidget& panel, std::size_t places) {
        client.frames(2);
        std::string all;
        for (SceneObject* each : panel.grid->Objs()) {
            // The number runs down after the comparison: places = 2 adds two names and stops at
            // the third object. A shorter grid just ends earlier, and count() is appended in
            // either case.
            if (places-- == 0) break;
            all += nameOf(each->get<ItemIconWidget>()->GetBelong()) + " ";
        }
        return all + toText(panel.count());
    }
    void tap(const BagWidget& panel, const char* name) {
        client.frames(2);
        for (SceneObject* each : panel.grid->Objs()) {
            auto* const icon = each->get<ItemIconWidget>();
            if (icon->GetBelong() && nameOf(icon->GetBelong()) == name) return client.click(icon);
        }
        ADD_FAILURE() << name;
    }
    bool storedAlike() const {
        const auto names = [](const WarehouseInfo& all) {
            std::string text;
            // Items and stacks are written in the order of their lists, so the same contents in
            // another order would count as different.
            for (const auto& item : all.items) text += toText(item->Id) + " ";
            for (const auto& stack : all.materials) text += format("{0}x{1} ", stack->num, stack->type());
            return text;
        };
        return agrees() && names(mine().warehouse) == names(player.theirs().warehouse);
    }
};

TEST_F(StorageWindowTest, LeavesTheMarksOnShortcutsToTheBagBelow) {
    CharacterWindow* const bag = WindowManager::open<CharacterWindow>();
    open().Close();
    EXPECT_TRUE(DragHandler::dragMode());
    bag->Close();
    EXPECT_FALSE(DragHandler::dragMode());
}

TEST_F(StorageWindowTest, ShowsBothSidesByTheirTabs) {
    open();
    // Five places are read: four hold something, the fifth is empty and shows as a dash, and 20 is
    // the size of the whole grid.
    EXPECT_EQ(seen(*window->inventoryWidget, 5), "FineSword_A WornSword_C SmallHealingPotion OakWood - 20");
    EXPECT_EQ(seen(*window->storageWidget, 3), "WornBow_A WolfPelt - 20");
    EXPECT_EQ(window->storageWidget->tmp_inventoryCount->label()->text, "2 / 20");
    EXPECT_EQ(window->inventoryWidget->tmp_tabCountEtc->text, "1");
    click(window->inventoryWidget->Tab_SortDesc);
    EXPECT_EQ(seen(*window->inventoryWidget, 5), "OakWood SmallHealingPotion WornSword_C FineSword_A - 20");

    click(window->storageWidget->Tab_Etc);
    EXPECT_EQ(seen(*window->storageWidget, 2), "WolfPelt - 20");
    EXPECT_EQ(seen(*window->inventoryWidget, 2), "OakWood - 20") << "the bag follows the warehouse";
    click(window->inventoryWidget->Tab_Equip);
    EXPECT_EQ(seen(*window->storageWidget, 2), "WolfPelt - 20") << "and not the other way round";

    // These 20 come on top of the first 20 and give the 40 named below. The bows go straight onto
    // the client's record, so DoInvalidate has to run before the grid is counted.
    mine().team.maxWarehouse = 20;
    click(window->storageWidget->Tab_All);
    // Ids 1 to 21 make 23 rows together with the bow and the pelts, and the grid then has 30
    // places. The eight that follow make 31 rows and 35 places, still fewer than the 40 allowed.
    for (uint64_t id = 1; id < 22; ++id) mine().warehouse.addItem(makeItem("WornBow_A", id));
    window->storageWidget->DoInvalidate();
    EXPECT_EQ(window->storageWidget->count(), 30) << "of 40 places";
    for (uint64_t id = 22; id < 30; ++id) mine().warehouse.addItem(makeItem("WornBow_A", id));
    window->storageWidget->DoInvalidate();
    EXPECT_EQ(window->storageWidget->count(), 35) << "full lines";

    click(window->storageWidget->Tab_Etc);
    window->Close();
    open();
    EXPECT_TRUE(window->storageWidget->Tab_All->selected() && window->inventoryWidget->Tab_All->selected());
}

TEST_F(StorageWindowTest, AsksOnceAndOnlyWhenItIsLoaded) {
    // Opened without open(), so nothing waits for the load and the detail is asked for too early.
    window = WindowManager::open<StorageWindow>();
    window->showDetail(mine().findItem(901), false);
    EXPECT_EQ(toast(), "The warehouse is still being opened.");
    open();

    tap(*window->inventoryWidget, "WornSword_C");
    client.frames(2);
    EXPECT_FALSE(details().Btn_SendItemToOther->object()->activeSelf());
    int asked = 0;
    // Stands in for the server's own handling: a request is counted and refused, so the sword has
    // to stay in the bag.
    game.server.wire.answer<WarehouseItem>([&](const WarehouseItem& ask) {
        ++asked;
        return refusal(&ask, "storage.full");
    });
    // No frame passes between the two calls, so the second comes before the first can have its
    // answer.
    for (int i = 0; i < 2; ++i) window->OnTransfer(details().showingBelong());
    EXPECT_TRUE(TestPlayer::soon([&] { return asked > 0; }));
    client.frames(10);
    EXPECT_EQ(asked, 1) << "a second press waits for the answer";
    EXPECT_TRUE(mine().findItem(901));
}

TEST_F(StorageWindowTest, IsReadAgainWithTheCharacter) {
    open();
    // Emptying the record makes it count as not loaded, and Invalidate lets the open window ask
    // for the contents again.
    mine().warehouse.Clear(); // as after a lost line, which leaves the window open
    WindowManager::Invalidate();
    EXPECT_TRUE(TestPlayer::soon(StorageWidget::IsWarehouseLoaded));
    EXPECT_EQ(seen(*window->storageWidget, 2), "WornBow_A WolfPelt 20");
}

TEST_F(StorageWindowTest, MovesWhatThePlayerSays) {
    open();
    tap(*window->inventoryWidget, "WornSword_C");
    Session::fireInventoryModified(); // something else has come
    EXPECT_TRUE(details().isActive());
    click(details().Btn_TransferItem);
    EXPECT_TRUE(mine().findWarehouseItem(901) && !mine().findItem(901));
    EXPECT_FALSE(details().isActive());
    tap(*window->storageWidget, "WornBow_A");
    Session::fireInventoryModified();
    EXPECT_TRUE(details().isActive());
    click(details().Btn_TransferItem);
    EXPECT_TRUE(mine().findItem(801) && !mine().findWarehouseItem(801));
    EXPECT_TRUE(storedAlike());

    tap(*window->inventoryWidget, "OakWood"); // a single one
    {
        const LogCapture log;
        click(details().Btn_TransferItem);
        EXPECT_THAT(log.lines(), testing::Contains(testing::HasSubstr("StorageWidgetType:Inventory")));
    }
    tap(*window->storageWidget, "WolfPelt");
    click(details().Btn_TransferItem);
    auto* const asking = WindowManager::get<ItemSplitWidget>(false);
    ASSERT_TRUE(asking && asking->isActive());
    EXPECT_EQ(asking->countSlider->value(), 7);
    // The slider starts at the whole stack of 7; taking 3 leaves 4 in the warehouse.
    asking->countSlider->setValue(3);
    asking->Confirm();
    const auto type = itemNumber("WolfPelt");
    EXPECT_TRUE(client.until([&] { return mine().inventory.countMaterial(type) == 3; }, 1));
    EXPECT_EQ(mine().warehouse.countMaterial(type), 4);
    EXPECT_TRUE(storedAlike());

    tap(*window->storageWidget, "WolfPelt");
    click(details().Btn_TransferItem);
    // Two of the four pelts vanish on both sides while the question is open. Confirming moves the
    // two that are left, and 3 + 2 makes the 5 in the bag.
    for (TeamInfo* each : bothSides(player)) each->warehouse.removeMaterial(type, 2);
    asking->Confirm();
    EXPECT_TRUE(client.until([&] { return mine().inventory.countMaterial(type) == 5; }, 1)) << "what is left";

    tap(*window->inventoryWidget, "SmallHealingPotion");
    click(details().Btn_TransferItem);
    // All five potions are gone before the answer, and confirming must then pass without the toast
    // of a failed move.
    for (TeamInfo* each : bothSides(player))
        each->inventory.removeMaterial(itemNumber("SmallHealingPotion"), 5);
    click(asking->Btn_Confirm);
    EXPECT_NE(toast(), "That cannot be moved.") << "he has drunk the last one";
}

TEST_F(StorageWindowTest, SaysWhatCannotGo) {
    open();
    giveStack("WrappingPaper", 1);
    give("WornShield_B", 904, ItemFlag::NoStorage);
    const auto refusal = [this](const BagWidget::Row& row, bool isStored) {
        window->showDetail(row, isStored);
        click(details().Btn_TransferItem);
        return toast();
    };
    EXPECT_EQ(refusal(mine().inventory.findMaterial(Storing::wrappingPaper), false),
              "That cannot be stored.");
    EXPECT_EQ(refusal(mine().findItem(904), false), "That cannot be stored.");
    // 20 - 18 leaves two places, which the bow and the pelts fill. For the bag below, 20 - 20
    // leaves none.
    mine().team.maxWarehouse = -18;
    EXPECT_EQ(refusal(mine().findItem(901), false), "Your warehouse is full.");
    mine().team.maxInventory = -20;
    EXPECT_EQ(refusal(mine().findWarehouseItem(801), true), "Your bag is full.");
}

TEST_F(StorageWindowTest, NothingComesOutThatIsNotThere) {
    const auto type = itemNumber("WolfPelt");
    // The window is not opened here, so the client's record holds these two pelts and not the
    // server's seven. Taking out three has to throw before the bag receives a piece.
    mine().warehouse.addMaterial(type, 2);
    EXPECT_ANY_THROW((Storing{type, 3, true}.settle(mine())));
    EXPECT_EQ(mine().inventory.countMaterial(type), 0);
}

// --- To another character ---

class SendSealedItemTest : public StorageWindowTest {
protected:
    // Adds three characters to the server's account and to the client's login list, since the
    // panel offers who is in the list and the server's record receives the item. The player's own
    // character is listed too, so the panel has to leave it out. One sheet of wrapping paper is
    // enough for one sending.
    SendSealedItemTest() {
        SceneObject::create("modules")->add<Component>()->start(ModuleManager::AddModule<LoginModule>());
        const auto list = std::make_shared<LoginStep::TeamList>();
        for (const auto& [name, level] : {std::pair{"Child", 1}, {"Sister", 25}, {"Brother", 40}}) {
            const auto team = createCharacter(name, RaceType("ShadowArrow"), level);
            player.there().account->teams.push_back(team);
            list->teamlist.push_back(SimpleTeamInfo::create(team->team, {}));
        }
        list->teamlist.push_back(SimpleTeamInfo::create(mine().team, {}));
        LoginModule::Instance->SetStep(list);
        giveStack("WrappingPaper", 1);
        open();
    }

    SendSealedItemWidget& choose() {
        tap(*window->storageWidget, "WornBow_A");
        click(details().Btn_SendItemToOther);
        return *window->sendSealedItemWidget;
    }
    // The player's own character is number 0, so Child is 1, Sister 2 and Brother 3.
    TeamInfo& fellow(std::size_t number) const { return *player.there().account->teams.at(number); }
};

TEST_F(SendSealedItemTest, SendsToWhoIsChosen) {
    auto& panel = choose();
    EXPECT_FALSE(details().isActive());
    // Child at level 1 and the player himself are left out. Sister at 25 and Brother at 40 remain,
    // and the first of them is chosen beforehand.
    ASSERT_EQ(panel.teams().size(), 2u) << "who has a warehouse, and is somebody else";
    EXPECT_EQ(panel.selectedTeamID, fellow(2).Id());
    client.click(panel.grid->Objs().at(1)->get<Component>());
    EXPECT_EQ(panel.selectedTeamID, fellow(3).Id());

    // Takes all 20 places from Brother on the server. The refusal has to leave the bow where it
    // was, though the panel closes.
    fellow(3).team.maxWarehouse = -20;
    click(panel.Btn_Send);
    EXPECT_EQ(toast(), "The other warehouse is full.");
    EXPECT_TRUE(mine().findWarehouseItem(801) && !panel.isActive());
    fellow(3).team.maxWarehouse = 0;

    choose();
    EXPECT_EQ(panel.selectedTeamID, fellow(2).Id()) << "chosen anew";
    click(panel.Btn_Send);
    EXPECT_EQ(toast(), "It is in the other warehouse now.");
    EXPECT_TRUE(fellow(2).findWarehouseItem(801) && !mine().findWarehouseItem(801));
    EXPECT_EQ(mine().getWrappingPaperPoint(), 0);
    EXPECT_TRUE(storedAlike());
}

TEST_F(SendSealedItemTest, NeedsPaperAndSomebody) {
    auto& panel = choose();
    // Emptied while the panel is open: the choice made at the first opening must not survive into
    // the second.
    LoginModule::Instance->teamList()->teamlist.clear();
    click(panel.Btn_Cancel);
    choose();
    EXPECT_EQ(panel.selectedTeamID, 0u) << "nobody who was there earlier";
    click(panel.Btn_Send);
    EXPECT_TRUE(panel.isActive() && mine().findWarehouseItem(801));
    // Removed on the client's record alone, so the client has to notice the lack by itself.
    mine().inventory.removeMaterial(Storing::wrappingPaper, 1);
    click(panel.Btn_Send);
    EXPECT_EQ(toast(), "You have no wrapping paper.");

    mine().findWarehouseItem(801)->SetFlag(ItemFlag::NoWrapping);
    CloseBtn::DoClick();
    EXPECT_TRUE(window->isActive() && !panel.isActive()) << "the back key leads to the warehouse";
    choose();
    EXPECT_EQ(toast(), "That cannot be sent.");
    EXPECT_FALSE(panel.isActive());
}

} // namespace
} // namespace game
