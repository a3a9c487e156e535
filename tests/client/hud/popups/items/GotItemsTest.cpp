/*
 * Puts notices and items into the main UI of a played field and checks what the client shows for
 * them: the rising notices, the present for newly opened contents, and the offers to equip
 * something better. A test triggers something, lets a counted number of frames or seconds pass and
 * then reads the object tree, so the counts in the tests are sums that build on each other.
 * Notices are told apart by their height, offers by their place in the list of alerts. Where an
 * item is really equipped, both sides must hold it under the same id.
 */
#include <gtest/gtest.h>

#include "client/hud/popups/items/AlertEquipItemPopup.h"
#include "client/hud/popups/items/GetItemPopupController.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "data/quests/ContentType.h"
#include "data/texts/DialogTable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class GotItems : public testing::Test {
protected:
    PlayedField play{"Village"};
    MainUI& ui = play.ui();

    void get(const std::shared_ptr<ItemSchema>& item) { ui.popUpGetItem({.item = item}); }
    void tell(int32_t number) { ui.popUpMessage(TexturePath("ui/x/Gift"), toText(number)); }
    // The things that are shown, from the foot of the ladder.
    std::string shown() const {
        // The map sorts by height, so the result does not depend on the order of the tree. Two
        // notices at exactly the same height would count as one.
        std::map<float, std::string> byHeight;
        for (auto* const each : ui.getItemPopupController->object()->allInTree<GetItemPopUp>()) {
            byHeight[Rect::of(*each->object()).anchoredPosition.y] = each->tmp_desc->text;
        }
        std::string all;
        for (const auto& [height, text] : byHeight) all += text + " ";
        return all;
    }
    std::vector<AlertEquipItemPopup*> alerts() const {
        return ui.mainMenuWindow()->equipItemAlerts->object()->allInTree<AlertEquipItemPopup>();
    }
};

TEST_F(GotItems, RiseOneByOneOnceTheBattleIsSeen) {
    ui.hideMainMenu();
    // Twelve are told while the menu is hidden, but ten are kept: 1 and 2 drop out, so 3 is the
    // first to be seen.
    for (int32_t i = 1; i <= 12; ++i) tell(i);
    play.client.frames(20);
    EXPECT_EQ(shown(), "");
    ui.openMainMenu();
    play.client.frames(5);
    EXPECT_EQ(shown(), "3 ") << "there is room for ten";
    const auto after = [&](int32_t frames) {
        play.client.frames(frames);
        return shown();
    };
    // The frames add up from the opening of the menu: 3 stands alone after 5, 4 comes by 20, 5 by
    // 35, 6 by 55, and at 62 the 7 has come while 3 is gone. The newest is the lowest and
    // therefore the first in the text.
    EXPECT_EQ(after(15), "4 3 ");
    EXPECT_EQ(after(15), "5 4 3 ");
    EXPECT_EQ(after(20), "6 5 4 3 ");
    EXPECT_EQ(after(7), "7 6 5 4 ") << "whoever reaches the top fades";
    EXPECT_TRUE(play.client.until([this] { return shown().empty(); }, 10));
}

TEST_F(GotItems, StandInTheMiddleWithoutAnIcon) {
    tell(1);
    play.client.frames(5);
    auto* const popUp = ui.getItemPopupController->object()->getInTree<GetItemPopUp>();
    EXPECT_EQ(popUp->tmp_desc->alignment.x, 0);
    popUp->icon->object()->setActive(false);
    // The same pop-up is shown again without a texture: its text has to move from the left edge
    // (0) to the middle (0.5), with no offset left over from the place of the icon.
    popUp->Show(std::make_shared<GetHarvestResultInfo>(TexturePath(), "2"));
    EXPECT_EQ(popUp->tmp_desc->alignment.x, 0.5f);
    EXPECT_EQ(Rect::of(*popUp->tmp_desc->object()).anchoredPosition.x, 0);
}

TEST_F(GotItems, StandStillDuringAConversation) {
    TestTexts::load<DialogTable>();
    tell(1);
    play.client.frames(5);
    ui.dialog()->Play({"Welcome"}, nullptr, true);
    ASSERT_TRUE(ui.dialog()->isPlaying());
    // After the talk the notice is gone within 120 frames, so 200 frames would have removed it if
    // its time went on during the talk.
    play.client.frames(200);
    EXPECT_EQ(shown(), "1 ");
    ui.dialog()->Stop(true, true);
    play.client.frames(60);
    EXPECT_EQ(shown(), "1 ") << "its time goes on from there";
    play.client.frames(60);
    EXPECT_EQ(shown(), "");
}

// A conversation covers them: their time begins when it ends.
TEST_F(GotItems, ContentsThatOpenAreSeenAfterAConversation) {
    TestTexts::load<DialogTable>();
    ui.dialog()->Play({"Welcome"}, nullptr, true);
    ui.unlockPresent->Set({ContentType::Battle_Arena});
    // This is longer than the present stays open, so it is still there only because the talk holds
    // its time back. Afterwards closeDelay - 1 is too short to close it, and 2 more seconds are
    // enough.
    play.client.wait(ui.unlockPresent->closeDelay + 1);
    ASSERT_TRUE(ui.dialog()->isPlaying());
    EXPECT_TRUE(ui.unlockPresent->isActive());
    ui.dialog()->Stop(true, true);
    play.client.wait(ui.unlockPresent->closeDelay - 1);
    EXPECT_TRUE(ui.unlockPresent->isActive());
    play.client.wait(2);
    EXPECT_FALSE(ui.unlockPresent->isActive());
}

TEST_F(GotItems, WhatIsBetterCanBeUsedAtOnce) {
    // Gives the item to both sides under one id, since the client makes the offer from its own
    // copy while equipping is also checked on the other. The three frames let the offer appear.
    const auto find = [&](const char* name, uint64_t id) {
        play.player.theirs().inventory.addItem(makeItem(name, id));
        const auto item = addItem(name, id);
        get(item);
        play.client.frames(3);
        return item;
    };
    const auto sword = find("WornSword_B", 900);
    ASSERT_EQ(alerts().size(), 1u);
    // The name on the offer can carry markup, which is taken off before comparing.
    EXPECT_EQ(GUIHelper::RemoveTagOfText(alerts()[0]->tmpItemName->text), "Worn sword");
    find("WornSword_B", 901);
    EXPECT_EQ(alerts().size(), 1u) << "as good as the first";
    get(makeItem("WornSword_A", 902));
    play.client.frames(3);
    EXPECT_EQ(alerts().size(), 2u);
    // Item 902 was made but put into no inventory. Its offer still comes up at first and goes when
    // the windows are brought up to date, so the count falls from 2 to 1.
    WindowManager::Invalidate();
    play.client.frames(2);
    ASSERT_EQ(alerts().size(), 1u) << "he never got that one";

    play.client.click(alerts()[0]->btnEquip);
    // The click has to reach both copies of item 900. After that the offer goes by itself, with
    // nobody closing it.
    EXPECT_TRUE(TestPlayer::soon([&] { return sword->equipedSlot != 0; }));
    EXPECT_TRUE(play.player.theirs().inventory.findItem(900)->equipedSlot != 0);
    play.client.frames(2);
    EXPECT_TRUE(alerts().empty());
}

TEST_F(GotItems, ManyOffersWaitForTheirTurn) {
    uint64_t id = 900;
    for (const char* const name :
         {"WornSword_B", "WornShield_B", "WornPlateCoat_B", "WornPlateGloves_B", "WornPlateBoots_B"}) {
        // Both copies need the same id, so it is raised only in the second call.
        play.player.theirs().inventory.addItem(makeItem(name, id));
        get(addItem(name, id++));
        play.client.frames(3);
    }
    for (std::size_t left = 5; left > 0; --left) {
        ASSERT_EQ(alerts().size(), left);
        play.client.frames(2);
        const Ref<AlertEquipItemPopup> newest = alerts()[0];
        // The offer in front must be at least as high as its button, or the button would stick out
        // of it. The check is repeated for each of the five, as another offer comes to the front
        // after each click.
        EXPECT_GE(Rect::of(*newest->object()).size().y, Rect::of(*newest->btnEquip->object()).size().y);
        play.client.click(newest->btnEquip);
        EXPECT_TRUE(play.client.until([&] { return alerts().size() == left - 1; }, 2));
    }
}

// Another window covers the battle, and there he sells the better one.
TEST_F(GotItems, OnlyWhatHeStillHasIsOffered) {
    ui.hideMainMenu();
    get(addItem("WornSword_B", 900));
    get(addItem("WornSword_A", 901));
    // Sword 901 goes while its offer still waits behind the hidden menu. Once the menu opens, the
    // weaker 900 has to be offered in its place, not nothing at all.
    play.player.team->inventory.removeItem(901);
    ui.openMainMenu();
    play.client.frames(30);
    ASSERT_EQ(alerts().size(), 1u);
    EXPECT_EQ(alerts()[0]->Item()->got.item->Id, 900u);
}

} // namespace
} // namespace game
