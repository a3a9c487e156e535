/*
 * Plays through the character window with the widgets that share it: worn equipment, the bag with
 * its cart, the waiting items, the item details and the wardrobe. Tests give items by id, open the
 * window, press its buttons and then read both the widgets and the team's own records. Changes
 * such as wearing or moving go to a server that a test can make refuse, and layouts are read after
 * a few frames because widgets are drawn later than they are changed.
 */
#include "client/inventory/bag/CharacterWindow.h"

#include "client/inventory/bag/CostumeWindow.h"
#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/social/chat/ChatWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/buttons/CloseWindowBtn.h"
#include "data/items/ItemData.h"
#include "data/skills/operations/SkillOperation.h"
#include "messages/inventory/Equipment.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

class CharacterWindowTest : public PlayedBag {
protected:
    CharacterWindow* open() {
        auto* const window = WindowManager::open<CharacterWindow>();
        client.frames(2);
        return window;
    }
    // slotOf must know the slot, as its result is used unchecked; the place itself may be empty.
    static std::string wornIn(const SlotPanelWidget& panel, ItemSlotType slot) {
        const auto item = panel.slotOf(slot)->item();
        return item ? EnumUtil<ItemType>::ToString(ItemType{item->type}) : "";
    }
    // Must find a closed window too, since tests ask it whether it is still active after closing
    // it. A window has to exist by then, because the result is dereferenced at once.
    static ItemDetailWindow& details() { return *Scenes::find<ItemDetailWindow>(true); }
};

TEST_F(CharacterWindowTest, TakesOffAndWearsTheBest) {
    give("FineSword_A", 901); // too strong for him
    give("WornSword_A", 902);
    give("CopperRing", 903);
    // Not identified yet, so the automatic choice must leave the belt place empty.
    give("HuntersBelt", 904, ItemFlag::Unidentified);
    auto* const window = open();
    ItemSlotWidget* const weapon = window->equip->slotOf(ItemSlotType::Equip_Weapon);
    const std::string first = wornIn(*window->equip, ItemSlotType::Equip_Weapon);
    EXPECT_NE(first, "");
    click(weapon);
    EXPECT_TRUE(weapon->icon->selected->activeSelf());
    click(details().Btn_UnEquip);
    EXPECT_FALSE(weapon->item());
    click(details().Btn_Close);
    EXPECT_EQ(details().isActive(), false);

    // The weapon place is empty now and FineSword_A is beyond him, so WornSword_A is the best he
    // can wear.
    click(window->equip->autoEquip);
    EXPECT_EQ(wornIn(*window->equip, ItemSlotType::Equip_Weapon), "WornSword_A");
    EXPECT_EQ(wornIn(*window->equip, ItemSlotType::Acc_Ring), "CopperRing");
    EXPECT_EQ(wornIn(*window->equip, ItemSlotType::Acc_Belt), "");
    EXPECT_TRUE(agrees());
    int asked = 0;
    // Counts the requests and refuses them: a second press with the best already worn must not
    // reach the server.
    game.server.wire.answer<NetMsg::EquipItems>([&](const auto& ask) {
        ++asked;
        return refusal(&ask, "item.cannotequip");
    });
    click(window->equip->autoEquip);
    EXPECT_EQ(asked, 0) << "there is nothing better";
}

// What he wears would lie over the button that folds the chat.
TEST(CharacterWindow, LeavesTheChatInReach) {
    PlayedField play("Village");
    ChatWindow::Show();
    auto* const window = WindowManager::open<CharacterWindow>();
    play.client.frames(3);
    EXPECT_FALSE(window->chrPanel->active());
    play.client.click(WindowManager::get<ChatWindow>(false)->Btn_Hide);
    play.client.frames(3);
    EXPECT_FALSE(ChatWindow::isFullOpened());
    EXPECT_TRUE(window->chrPanel->active());
}

TEST_F(CharacterWindowTest, ClosesWhatIsOnTopFirst) {
    const auto sword = give("WornSword_A", 901);
    auto* const window = open();
    window->inventory->OnSell();
    window->OnShowInfoBtn();
    window->showItemDetail(sword);
    // Read from the outside in: window, abilities, cart, item details.
    const auto layers = [&] {
        return std::vector{window->isActive(), window->info->isActive(), window->inventory->isSelling(),
                           details().isActive()};
    };
    EXPECT_EQ(layers(), (std::vector{true, true, true, true}));
    // Close takes one layer at a time: first the details, then the cart, while the abilities stay.
    window->Close();
    EXPECT_EQ(layers(), (std::vector{true, true, true, false}));
    window->Close();
    EXPECT_EQ(layers(), (std::vector{true, true, false, false}));
    // The button in the bag is different: it shuts the whole window although the abilities are
    // still open.
    click(window->inventory->object()->getInTree<CloseWindowBtn>());
    EXPECT_EQ(layers(), std::vector(4, false));
}

TEST_F(CharacterWindowTest, TheCartOpensInPlaceOfHisAbilities) {
    auto* const window = open();
    click(window->Btn_showInfo);
    click(window->inventory->Btn_Sell);
    EXPECT_TRUE(window->inventory->isSelling());
    EXPECT_FALSE(window->info->isActive());
    click(window->Btn_showInfo); // he wants to see them now
    EXPECT_TRUE(window->info->isActive());
}

TEST(CharacterWindow, TellsWhatTheHeroIsLikeNow) {
    PlayedField play("Village", "Crusader", 12);
    auto* const window = WindowManager::open<CharacterWindow>();
    window->OnShowInfoBtn();
    play.client.frames(2);
    // defense is a reference to the label and changes with it, while before is a copy; two
    // references would be equal however the text changed.
    const std::string& defense = window->info->desc->tmp_defense->text;
    const std::string before = defense;
    SkillOperation blessing;
    blessing.operBuffUnits = std::vector{SkillBuffUnit{MonsterAbilityType::PhysicalDefense, Amount::Rate(1)}};
    play.hero().abilities.addMutableBuffDebuff(blessing);
    window->Invalidate();
    play.client.frames(2);
    EXPECT_NE(defense, before);
    play.hero().abilities.removeMutableBuffDebuff("", 0, blessing);
}

TEST_F(CharacterWindowTest, WhatWaitsStaysOpenUntilItIsMoved) {
    // Both sides get items of the same ids, because the move is asked of the server and must find
    // them there as well.
    for (TeamInfo* each : bothSides(player)) {
        each->tempInventory.addItem(makeItem("CopperRing", 905));
        each->tempInventory.addItem(makeItem("WornBow_A", 906));
    }
    auto* const window = open();
    EXPECT_EQ(window->tmp_tabTempInvenCount->text, "2");
    click(window->Tab_tempInven);
    ASSERT_TRUE(window->tempInventoryWidget->isActive());
    click(window->tempInventoryWidget->grid->getFirst()->get<ItemIconWidget>());
    ASSERT_TRUE(details().isActive());
    giveStack("OakWood", 1);
    Session::fireInventoryModified();
    client.frames(2);
    EXPECT_TRUE(details().isActive()) << "something else has come into the bag";
    click(details().Btn_MoveToInventory);
    EXPECT_FALSE(details().isActive());
    // One of the two has been moved by itself, so this takes the one that is left.
    click(window->tempInventoryWidget->Btn_MoveAll);
    EXPECT_TRUE(mine().inventory.findItem(905) && mine().inventory.findItem(906));
    EXPECT_TRUE(agrees());
    window->tempInventoryWidget->Close();
    window->OnShowTempInventory();
    EXPECT_EQ(toast(), "Nothing is waiting there.");
}

// Beside what he wears in its place there is less room for it.
TEST_F(CharacterWindowTest, UprightAThingIsDescribedInLettersOfTheSameSize) {
    Screen::resize(720, 1280);
    open()->showItemDetail(give("WornSword_A", 901));
    client.frames(2);
    ASSERT_TRUE(details().equipedInfo->isActive());
    // A scale below 1 would mean letters shrunk to make both descriptions fit.
    EXPECT_GE(details().tmp_name->object()->scale().y, 1);
    EXPECT_GE(details().equipedInfo->object()->scale().y, 1);
}

TEST_F(CharacterWindowTest, WhatWaitedTooLongIsNotShownAnyLonger) {
    const auto ring = makeItem("CopperRing", 905);
    mine().tempInventory.addItem(ring);
    auto* const window = open();
    window->showItemDetail(ring);
    // Set after the details are open and 2 ahead of the clock, so the window has to notice by
    // itself that the time has run out. Three frames are too short for that, and until gives it a
    // limit.
    ring->expiredTick = TimeUtil::GetCurrentUSec() + 2;
    client.frames(3);
    EXPECT_TRUE(details().isActive());
    EXPECT_TRUE(client.until([] { return !details().isActive(); }, 5));
}

TEST_F(CharacterWindowTest, WhatHeWearsLeavesTheCart) {
    give("WornSword_A", 901);
    give("WornBow_C", 902);
    auto* const window = open();
    const SellWidget& cart = *window->inventory->sellWidget;
    window->inventory->OnSell();
    // Both go into the cart first; wearing 901 then takes it out, 2 - 1 = 1, and the sale must
    // touch nothing but 902.
    for (const uint64_t id : {901, 902}) window->inventory->OnItemClicked(mine().findItem(id));
    click(window->equip->autoEquip);
    EXPECT_EQ(cart.count(), 1);
    click(cart.Btn_Sell);
    EXPECT_TRUE(mine().inventory.isEquiped(901));
    EXPECT_FALSE(mine().findItem(902));
}

// The player takes a thing off and sells it, with other things in the cart.
TEST_F(CharacterWindowTest, WhatHeTakesOffJoinsTheCart) {
    give("WornSword_A", 901);
    give("WornBow_C", 902);
    auto* const window = open();
    click(window->equip->autoEquip);
    window->inventory->OnSell();
    window->inventory->OnItemClicked(mine().findItem(902));
    click(window->equip->slotOf(ItemSlotType::Equip_Weapon));
    click(details().Btn_UnEquip);
    // Adds to the open cart instead of starting a new one: 902 is in it, 901 makes two.
    click(details().Btn_Sell);
    EXPECT_TRUE(window->inventory->isSelling());
    EXPECT_EQ(window->inventory->sellWidget->count(), 2);
}

TEST_F(CharacterWindowTest, OpensBoxes) {
    const auto boxes = giveStack("StarterBox", 3);
    auto* const window = open();
    window->showMaterialDetail(boxes);
    ASSERT_TRUE(MessageWindow::isMessageWindowActive());
    MessageWindow::GetMessageWindow()->OnYes();
    EXPECT_TRUE(client.until([&] { return boxes->num == 2; }, 1));
    EXPECT_TRUE(WindowManager::isOpened<OpenBoxResultWindow>());
    WindowManager::get<OpenBoxResultWindow>(false)->Close();

    window->showMaterialDetail(boxes);
    MessageWindow::GetMessageWindow()->OnOther();
    client.frames(2);
    ASSERT_TRUE(window->inventory->isOpenAllBox());
    for (const auto& row : window->inventory->rows()) EXPECT_NE(row, boxes) << "it is in the other panel";

    const OpenAllItemBox& panel = *window->inventory->openAllItemBoxWidget;
    // Two boxes are left, but they are one stack and count once.
    EXPECT_EQ(panel.count(), 1);

    window->Show(false); // another one covers it
    open();
    EXPECT_FALSE(window->inventory->isOpenAllBox()) << "taps explain things again";
}

TEST_F(CharacterWindowTest, BoxesAreForSomeLevels) {
    ItemData box = *Data::GetItemData(itemType("StarterBox"));
    // The first two ranges lie right above and right below a hero of level 12: he lacks one level
    // for 13 to 20 and has one too many for 1 to 11.
    const std::tuple<int32_t, int32_t, const char*> cases[] = {
        {13, 20, "You need level 13 to open "}, {1, 11, " is for characters up to level 11."}, {12, 12, ""}};
    for (const auto& [least, most, expected] : cases) {
        // Removes the message of the case before, which messageText() might otherwise still find.
        MessageWindow::CloseWnd();
        box.reqLvMin = least;
        box.reqLvMax = most;
        EXPECT_EQ(CharacterWindow::CheckBoxLevel(box), *expected == 0);
        EXPECT_NE(messageText().find(expected), std::string::npos) << least;
    }
}

// --- Places on a character ---

TEST_F(CharacterWindowTest, OtherPlayersSeeOnlyWhatTheyMay) {
    auto& panel = *Templates::make<EquipPanelWidget>("Ui/Widgets/EquipPanelWidget",
                                                     WindowManager::instance()->root->object());
    MonsterInfo other;
    other.teamId = 77;
    other.raceType = RaceType("ShadowArrow"); // without a shield
    const auto bow = makeItem("WornBow_A", 5);
    bow->strengthen = 9;
    bow->equipedSlot = static_cast<int32_t>(ItemSlotType::Equip_Weapon);
    other.items->push_back(bow);
    const int32_t ring = itemNumber("CopperRing");
    // The third argument decides whether the strengthening is shown, the second which ring is
    // drawn in the wedding place; 0 below means no ring.
    panel.Set(other, ring, false, nullptr);
    ItemSlotWidget& weapon = *panel.slotOf(ItemSlotType::Equip_Weapon);
    EXPECT_EQ(weapon.item(), bow);
    EXPECT_FALSE(weapon.icon->tmp_strengthen->object()->activeSelf());
    EXPECT_TRUE(panel.slotOf(ItemSlotType::Equip_Shield)->locked->activeSelf());
    EXPECT_EQ(panel.slotOf(ItemSlotType::Wedding_Ring)->icon->itemType(), itemType("CopperRing"));
    panel.Set(other, 0, true, nullptr);
    EXPECT_EQ(weapon.icon->tmp_strengthen->text, "+9");
    EXPECT_FALSE(panel.slotOf(ItemSlotType::Wedding_Ring)->icon->object()->activeSelf());
}

// --- The wardrobe ---

TEST_F(CharacterWindowTest, CostumesAreWornForTheirEffectOrOnlySeen) {
    give("FeatherWings", 901);
    give("RavenWings", 902);
    give("Lantern", 903);
    auto* const wardrobe = WindowManager::open<CostumeWindow>();
    client.frames(2);
    // Looks for the id among the drawn places; an icon is clicked when it is found, and the
    // details window that this opens does the rest. It is closed at the end so that the next call
    // starts fresh.
    const auto wear = [&](uint64_t id) {
        for (SceneObject* each : wardrobe->grid->Objs()) {
            auto* const icon = each->get<ItemIconWidget>();
            if (icon->ID() == id) click(icon);
        }
        click(details().Btn_Equip);
        details().Close();
        client.frames(2);
    };
    wear(901);
    EXPECT_EQ(wornIn(*wardrobe->equipedCostumes, ItemSlotType::Costume_Wing), "FeatherWings");
    // From here on costumes go to the second panel, where they change the look: the feather wings
    // stay worn and are marked as copied over.
    click(wardrobe->Tab_costumeType);
    wear(902);
    EXPECT_EQ(wornIn(*wardrobe->subCostumes, ItemSlotType::Costume_Wing_Sub), "RavenWings");
    EXPECT_TRUE(
        wardrobe->equipedCostumes->slotOf(ItemSlotType::Costume_Wing)->appearanceCopied->activeSelf());
    EXPECT_EQ(wardrobe->rows().size(), 1u) << "the lantern";
    // One row is fewer than 13 places, so the rest is filled with empty ones.
    wardrobe->itemEmptyCount = 13;
    EXPECT_EQ(wardrobe->count(), 13) << "as in the bag";
    EXPECT_TRUE(agrees());

    // Despite its name, this call is what brings up the details of the worn wings, with the button
    // to take them off.
    wardrobe->OnDeselect(*wardrobe->subCostumes->slotOf(ItemSlotType::Costume_Wing_Sub));
    click(details().Btn_UnEquip);
    EXPECT_EQ(wardrobe->rows().size(), 2u);
    EXPECT_TRUE(agrees());

    details().Close();
    client.frames(2);
    wear(902);
    wear(903);
    // With the last things worn, the mark of the tapped icon must not remain on the place it
    // leaves behind.
    for (const SceneObject* each : wardrobe->grid->Objs())
        EXPECT_FALSE(each->get<ItemIconWidget>()->selected->activeSelf()) << "an empty place";
}

} // namespace
} // namespace game
