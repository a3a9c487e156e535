/*
 * Plays a level 10 hero in a whole field, with client and server running together, and works the
 * bar of quick slots by taps, keys and direct calls. A tap uses what a slot holds while the bag is
 * closed and rearranges the slot while it is open, whereas a digit key uses it either way. Results
 * are read from the widgets, from the slots and from the messages that reached the server. A
 * changed potion threshold takes effect on the client at once and goes to the server later, so the
 * tests let frames pass before they look there.
 */
#include "client/hud/shortcuts/ShortcutItemWidget.h"

#include "client/hud/shortcuts/ShortcutManageWindow.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_Preset.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/lists/SmartGrid_Magnetic.h"
#include "client/ui/sliders/NumPad.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/framework/Data.h"
#include "engine/device/Input.h"
#include "messages/character/Settings.h"
#include "messages/character/Shortcuts.h"
#include "messages/inventory/UseItem.h"
#include "server/GameServer.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/PlayedField.h"
#include "tests/support/PressKey.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using Slot = ShortcutSlotIdx;
using Slots = ShortcutSlotDataMgr;

// Each test gets a field of its own, but the drag state is static and would outlive it. That is
// why the destructor resets it: a thing still picked up would change what a tap means in the next
// test.
class ShortcutItemWidgetTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    // Has to stay below play, because members are initialised in the order of their declaration
    // and this one reads play.
    ShortcutItemWidget& bar = *play.control().shortcutItemWidget;
    ShortcutItemWidgetTest() { play.keepPeace(); }
    ~ShortcutItemWidgetTest() {
        DragHandler::SetDragMode(false);
        DragHandler::SetPickedDragging(0);
    }

    // Looks the button up anew at each call and always in the first group of the grid. Places
    // count from 0, so button(0) belongs to QuickSlot0.
    ShortcutItemBtn& button(int place) const {
        return *bar.grid->getFirst()->get<ShortcutItemBtnGroup>()->apBtnsList[place];
    }
    // Counts over the whole test so far, not since the last call. A second expectation in the same
    // test therefore has to give the total.
    template <class Message>
    std::size_t sent() const {
        return play.game.server.wire.all<Message>().size();
    }
};

TEST_F(ShortcutItemWidgetTest, ATapDrinksAndALongPressLeavesItToTheHero) {
    ShortcutItemBtn& potion = button(0);
    EXPECT_EQ(potion.num->text, "10");
    EXPECT_TRUE(potion.autoIcon->active());
    // Thirty frames between press and release make this a long press, which switches automatic use
    // off and drinks nothing.
    Pointer::press(Rect::of(*potion.object()).center());
    play.client.frames(30);
    Pointer::release();
    EXPECT_TRUE(play.client.until([&] { return !potion.autoIcon->active(); }, 1));
    EXPECT_TRUE(potion.longTouchEff->active());
    EXPECT_TRUE(play.client.until([&] { return !potion.longTouchEff->active(); }, 2));
    // At half life a potion would be of use, so the missing UseItem shows that the long press
    // really stopped the hero from drinking by himself.
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setCurHp(hero->getMaxHp() / 2);
    play.client.frames(20);
    EXPECT_EQ(sent<UseItem>(), 0u);
    play.client.click(&potion);
    // The number falls from 10 to 9 only some frames after the tap, hence the wait with a limit.
    EXPECT_TRUE(play.client.until([&] { return potion.num->text == "9"; }, 1));
    EXPECT_GT(potion.cooltimeSlider->value(), 0.5f);
    play.client.click(&button(4));
    EXPECT_EQ(toast(), "There is nothing to use in this slot.");
    play.player.team->inventory.setMaterial(itemNumber("SmallHealingPotion"), 0);
    // The stock was changed behind the bar's back, so the bar has to be told. A slot whose potions
    // are used up keeps its icon and loses only its number.
    Slots::refreshSlotUI();
    EXPECT_TRUE(potion.icon->object()->active());
    EXPECT_FALSE(potion.num->object()->active());
}

TEST_F(ShortcutItemWidgetTest, ItsSecondPageHasTheNextSlots) {
    // Pages hold six slots: on the second page digit 2 means place 1, and 6 + 1 = 7.
    Slots::setSlot(Slot::QuickSlot7, itemNumber("SmallHealingPotion"));
    bar.object()->getInTree<SmartGrid_Magnetic>()->nextPageMove();
    play.client.frames(60);
    EXPECT_EQ(bar.pageNumUI->text, "2");
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setCurHp(hero->getMaxHp() / 2);
    pressKey(Key::digit2);
    play.client.frames(5);
    EXPECT_EQ(sent<UseItem>(), 1u);
    // Places run from 0 to 5, so 6 and -1 lie just outside on either side. Both calls have to
    // return without touching a button.
    bar.UseShortcutItem(6);
    bar.UseShortcutItem(-1);
}

// The bag lies beside it.
TEST_F(ShortcutItemWidgetTest, TapsArrangeTheSlots) {
    auto& bag = *WindowManager::open<CharacterWindow>();
    play.client.frames(3);
    EXPECT_TRUE(button(1).minus->active());
    EXPECT_FALSE(button(3).minus->active());
    // With the bag open, a tap on a filled slot empties it.
    play.client.click(&button(1));
    EXPECT_FALSE(Slots::getDataUnit(Slot::QuickSlot1));
    const Inventory& things = play.player.team->inventory;
    // Once a potion is chosen in the bag, empty slots offer to take it.
    bag.showMaterialDetail(things.findMaterial(itemNumber("SmallManaPotion")));
    play.client.frames(3);
    EXPECT_TRUE(button(3).plus->active());
    play.client.frames(10);
    play.client.click(&button(3));
    ASSERT_TRUE(Slots::getDataUnit(Slot::QuickSlot3));
    // Ore is picked up here without a real drag. The slot refuses it with a message and stays
    // empty.
    DragHandler::SetPickedDragging(itemNumber("IronOre"));
    play.client.frames(10);
    play.client.click(&button(4));
    EXPECT_EQ(toast(), "That does not go into a quick slot.");
    EXPECT_FALSE(Slots::getDataUnit(Slot::QuickSlot4));
}

// His way may lead him there while he looks into his bag. Taps would drink what is in the slots.
TEST_F(ShortcutItemWidgetTest, TapsArrangeTheSlotsAlsoInTheNextField) {
    auto& bag = *WindowManager::open<CharacterWindow>();
    bag.showMaterialDetail(play.player.team->inventory.findMaterial(itemNumber("SmallManaPotion")));
    // The same bar is used on both sides of the journey, so it has to outlive the change of field,
    // and the choice made in the bag has to survive with it.
    play.travel("Village");
    play.client.frames(10);
    EXPECT_TRUE(button(3).plus->active());
    play.client.click(&button(3));
    EXPECT_TRUE(Slots::getDataUnit(Slot::QuickSlot3));
    bag.Close(); // only what tells of the potion
    play.client.frames(10);
    EXPECT_TRUE(button(0).minus->active());
    play.client.click(&button(0));
    EXPECT_FALSE(Slots::getDataUnit(Slot::QuickSlot0));
}

// Also of whoever is attacked while he looks into his bag, where taps arrange the slots.
TEST_F(ShortcutItemWidgetTest, KeysUseWhatIsInThem) {
    play.player.team->options.useHpPotionRate = 0; // he does not drink by himself
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setCurHp(hero->getMaxHp() / 2);
    WindowManager::open<CharacterWindow>();
    play.client.frames(3);
    pressKey(Key::digit1);
    play.client.frames(5);
    EXPECT_EQ(sent<UseItem>(), 1u);
    EXPECT_TRUE(Slots::getDataUnit(Slot::QuickSlot0));
    // Unlike the key, this call follows the rule for taps, so with the bag open it empties the
    // slot instead of drinking.
    bar.UseShortcutItem(0);
    EXPECT_FALSE(Slots::getDataUnit(Slot::QuickSlot0)) << "which is a tap";
}

// Another window may cover both.
TEST_F(ShortcutItemWidgetTest, TapsUseThemAgainWithoutTheBag) {
    // The first key opens the bag, the second lays another window over it, and the two escapes
    // close them one after the other. The minus is checked only after the first key, while nothing
    // covers the bar.
    for (const Key key : {Key::i, Key::m, Key::escape, Key::escape}) {
        Input::press(key);
        play.client.frames(1);
        Input::release(key);
        play.client.frames(5);
        if (key == Key::i) EXPECT_TRUE(button(1).minus->active());
    }
    EXPECT_FALSE(WindowManager::isOpened<CharacterWindow>());
    EXPECT_TRUE(button(1).object()->active() && !button(1).minus->active());
}

TEST_F(ShortcutItemWidgetTest, OnlyThePlayerChangesWhenPotionsAreDrunk) {
    OptionSchema& options = play.player.team->options;
    for (int percent = 0; percent <= 100; ++percent) { // whatever is shown and taken again stays
        // Most hundredths have no exact float, so a panel that cut off instead of rounding could
        // show one percent less and store that on closing.
        options.useHpPotionRate = static_cast<float>(percent) * 0.01f;
        play.client.click(bar.ctrlBtn);
        ASSERT_TRUE(bar.controlPanel->active());
        EXPECT_EQ(bar.hpPortionRate->value(), percent);
        play.client.click(bar.ctrlBtn);
    }
    // Opening and closing the panel 101 times without moving a slider must send nothing.
    EXPECT_EQ(sent<ChangeOption>(), 0u);
    play.client.click(bar.ctrlBtn);
    bar.hpPortionRate->setValue(35);
    bar.mpPortionRate->setValue(20);
    // The client's own options change with the slider, before anything is sent.
    EXPECT_FLOAT_EQ(options.useHpPotionRate, 0.35f);
    play.client.frames(2);
    play.client.click(bar.ctrlBtn);
    play.client.frames(10);
    // Both sliders travel in one message, sent when the panel closes.
    EXPECT_EQ(sent<ChangeOption>(), 1u);
    EXPECT_FLOAT_EQ(play.player.theirs().options.useMpPotionRate, 0.2f);
}

TEST_F(ShortcutItemWidgetTest, AnotherWindowClosesItsPanel) {
    const float before = play.player.theirs().options.useHpPotionRate;
    play.client.click(bar.ctrlBtn);
    bar.hpPortionRate->setValue(50);
    WindowManager::open<CharacterWindow>();
    play.client.frames(10);
    EXPECT_FALSE(bar.controlPanel->active());
    // Closing the panel this way does not send the choice yet. It goes out once the bar itself is
    // switched off, so it is not lost.
    EXPECT_FLOAT_EQ(play.player.theirs().options.useHpPotionRate, before) << "the bar is still there";
    bar.object()->setActive(false);
    play.client.frames(10);
    EXPECT_FLOAT_EQ(play.player.theirs().options.useHpPotionRate, 0.5f);
}

// Who leaves the game does not close it first.
TEST_F(ShortcutItemWidgetTest, AChoiceIsKeptWhileItsPanelIsOpen) {
    // Each choice starts the delay again. After 30 and 35 there have been 1.4 seconds since the
    // first choice but only 0.7 since the last, so nothing is sent; another 0.7 is enough.
    const auto choose = [this](int64_t rate) {
        bar.hpPortionRate->setValue(rate);
        play.client.wait(0.7f);
    };
    play.client.click(bar.ctrlBtn);
    choose(30);
    choose(35);
    EXPECT_EQ(sent<ChangeOption>(), 0u) << "he is still at it";
    play.client.wait(0.7f);
    EXPECT_FLOAT_EQ(play.player.theirs().options.useHpPotionRate, 0.35f);
    play.client.click(bar.ctrlBtn);
    play.client.wait(2);
    // Closing the panel does not send again what has already been saved.
    EXPECT_EQ(sent<ChangeOption>(), 1u);
}

TEST_F(ShortcutItemWidgetTest, PotionsOfAReadyMadeCharacterCanBeTapped) {
    Slots::init(
        std::make_shared<ShortcutSlotDataSource_Preset>(*Data::MonsterPresetTable()->Get("ArenaCrusader")));
    play.hero().setCurHp(play.hero().getMaxHp() / 2);
    // The bag holds none of these potions, so the 10 on the button can only come from the preset.
    ASSERT_EQ(play.player.team->inventory.countMaterial(itemNumber("HealingPotion")), 0);
    EXPECT_EQ(button(0).num->text, "10");
    play.client.click(&button(0));
    play.client.frames(5);
    EXPECT_EQ(sent<UseItem>(), 1u);
}

TEST_F(ShortcutItemWidgetTest, TheSlotsAreArrangedInAWindow) {
    play.client.click(bar.ctrlBtn);
    play.client.click(bar.Btn_Arrange);
    play.client.frames(3);
    auto& window = *WindowManager::get<ShortcutManageWindow>(false);
    ASSERT_TRUE(window.isOpened());
    EXPECT_EQ(sent<ChangeOption>(), 0u);
    EXPECT_EQ(window.count(), 2) << "potions, but no stones";
    EXPECT_TRUE(window.btnAutouseStop->object()->active());
    play.client.click(window.shortcutManageSlots[4]->btnSelect);
    // Slot 4 is selected but still empty, so there is nothing to remove.
    EXPECT_FALSE(window.btnRemoveSlot->object()->get<ButtonHandler>()->interactable());
    // A potion put into the selected slot leaves its old one: slot 0 is empty afterwards and slot
    // 4 is filled.
    play.client.click(window.grid->getFirst()->get<ItemIconWidget>());
    EXPECT_FALSE(Slots::getDataUnit(Slot::QuickSlot0));
    ASSERT_TRUE(Slots::getDataUnit(Slot::QuickSlot4));
    EXPECT_TRUE(window.shortcutManageSlots[4]->icon->object()->active());
    play.client.frames(10);
    play.client.click(window.btnAutouse);
    EXPECT_TRUE(play.client.until([] { return Slots::IsSlotAutoUse(Slot::QuickSlot4); }, 1));
    EXPECT_TRUE(window.btnAutouseStop->object()->active());
    play.client.frames(5);
    play.client.click(window.btnRemoveSlot);
    EXPECT_FALSE(Slots::getDataUnit(Slot::QuickSlot4));
    // This slider sets the same threshold as the one in the bar's panel, and the server has it
    // after the window closes.
    window.hpPortionRate->setValue(10);
    play.client.frames(10);
    window.Close();
    play.client.frames(10);
    EXPECT_FLOAT_EQ(play.player.theirs().options.useHpPotionRate, 0.1f);
}

TEST_F(ShortcutItemWidgetTest, CountsPotionsThatComeAsAReward) {
    RewardInfo reward;
    reward.materials.edit().push_back(
        std::make_shared<MaterialSchema>(play.player.team->Id(), itemNumber("SmallHealingPotion"), 5));
    // Nobody refreshes the slots by hand here; applying the reward has to do it, and 10 + 5 makes
    // 15.
    Session::instance()->applyReward(&reward);
    play.client.frames(3);
    EXPECT_EQ(button(0).num->text, "15");
}

TEST_F(ShortcutItemWidgetTest, DigitsOfANumberPadDrinkNothing) {
    // Some life is missing, so a digit could drink, but not so much that the hero drinks by
    // himself.
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setCurHp(hero->getMaxHp() * 9 / 10);
    SceneObject* const object = SceneObject::create("pad", WindowManager::instance()->overlayRoot->object());
    Rect::of(*object).place("left 0 width 600 top 0 height 600");
    auto& pad = object->need<NumPad>();
    int64_t entered = 0;
    pad.Show(
        {}, [&](int64_t number) { entered = number; }, 7, 1000);
    play.client.frames(2);
    // The digits make 123, backspace leaves 12 and enter hands that over. The 7 given to Show is
    // replaced by the first digit.
    for (const Key key : {Key::digit1, Key::digit2, Key::digit3, Key::backspace, Key::enter}) {
        Input::press(key);
        play.client.frames(1);
        Input::release(key);
        play.client.frames(1);
    }
    EXPECT_EQ(entered, 12);
    EXPECT_EQ(sent<UseItem>(), 0u);
    // Enter has closed the pad, so the same key reaches the quick slot again.
    Input::press(Key::digit1);
    play.client.frames(5);
    Input::release(Key::digit1);
    EXPECT_EQ(sent<UseItem>(), 1u) << "without the pad";
}

} // namespace
} // namespace game
