/*
 * Opens boxes through the client's panel and result window and compares what the bag, the toasts
 * and the server's copy of the player say afterwards. Boxes usually go into both copies of the
 * bag, since the server decides from its own what may be opened. Some tests silence the wire or
 * write the answer themselves, to reach cases that the server would not produce. Clicks wait for
 * the answer, so the checks can follow at once.
 */
#include "client/inventory/rewards/OpenAllItemBox.h"
#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/ui/windows/Window.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "messages/inventory/OpenBox.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using NetMsg::OpenBox;

// Boxes of a bag that the server knows as well.
class OpenBoxTest : public testing::Test {
protected:
    TestClient client;
    TestGame game;
    TestPlayer player{game, "Hunter", "Crusader"};
    const int32_t starters = itemNumber("StarterBox");
    const int32_t hunters = itemNumber("HuntersBox");
    OpenAllItemBox& panel = *Templates::make<OpenAllItemBox>("Ui/Widgets/OpenAllItemBox",
                                                             WindowManager::instance()->root->object());

    // Both sides get the same, so that their bags can be compared byte by byte after the answer.
    void give(int32_t type, int32_t num) {
        mine().inventory.addMaterial(type, num);
        player.theirs().inventory.addMaterial(type, num);
    }
    // Old toasts are skipped before the click, so that the one read afterwards belongs to it. The
    // half second leaves time for the server's answer.
    void click(Component* control) {
        client.frames(2);
        Toast::SkipToast();
        client.click(control);
        client.wait(0.5f);
    }
    OpenBoxResultWindow& result() { return *WindowManager::get<OpenBoxResultWindow>(true); }
    static std::string plainToast() { return GUIHelper::RemoveTagOfText(toast()); }
};

TEST_F(OpenBoxTest, OpensManyKindsTogetherWhileThereIsRoom) {
    give(hunters, 1);
    give(starters, 60); // with a pet in each, of which he can have 30
    panel.Show();
    // The starter boxes are added twice but make one entry, so the count is 2.
    for (const int32_t type : {hunters, starters, starters}) panel.Add(type);
    EXPECT_EQ(panel.count(), 2);
    EXPECT_FALSE(panel.btnShowReward->object()->activeSelf());
    click(panel.btnOpenBox);
    EXPECT_EQ(plainToast(), "Some boxes are still closed. You have no room, or not the level for them.");
    // Each box brings a pet and 30 fit, so 30 of the 60 boxes are opened and 30 remain.
    EXPECT_EQ(mine().inventory.countMaterial(starters), 30);
    EXPECT_EQ(mine().petList.size(), 30u);
    EXPECT_EQ(panel.openBoxItemTypeList(), std::vector{starters}) << "the others are used up";
    // The client changes its own bag from the answer, and it must end up exactly like the
    // server's.
    EXPECT_EQ(bytesOf(mine().inventory), bytesOf(player.theirs().inventory));

    EXPECT_TRUE(result().isActive());
    EXPECT_FALSE(result().objNextBtn->object()->activeSelf());
    click(result().Btn_Close);
    // Shows the last reward once more after its window was closed, without opening further boxes.
    click(panel.btnShowReward);
    EXPECT_TRUE(result().isActive());
    click(result().Btn_Close);
    panel.object()->setActive(false);
    EXPECT_EQ(panel.count(), 0) << "it forgets them";
}

TEST_F(OpenBoxTest, BoxesOfOtherLevelsStayClosed) {
    for (const int32_t type : {hunters, starters}) give(type, 1);
    for (const int32_t type : {hunters, itemNumber("WolfStew"), starters}) panel.Add(type);
    // The limit is set to his present level and then both copies of him rise by one, which puts
    // him just above it.
    changeable(*Data::GetItemData(hunters)).reqLvMax = mine().level();
    for (TeamInfo* const each : bothSides(player)) ++each->team.level;
    panel.Show();
    click(panel.btnOpenBox);
    // A kind that cannot be opened does not hold up the ones added after it.
    EXPECT_EQ(mine().inventory.countMaterial(starters), 0);
    EXPECT_EQ(mine().inventory.countMaterial(hunters), 1);
    EXPECT_EQ(plainToast(), "Some boxes are still closed. You have no room, or not the level for them.");
    EXPECT_EQ(panel.openBoxItemTypeList(), (std::vector{hunters, itemNumber("WolfStew")}))
        << "what he has not stays until he takes it out";
}

TEST_F(OpenBoxTest, GoesOnWithBoxesOfTheKind) {
    give(hunters, 12);
    // One of the 12 is opened here, which leaves 11. The next click opens another, and the last
    // one takes the remaining 10 together.
    OpenBoxResultWindow::RequestOpenBox(&panel, hunters, 1, false);
    client.until([&] { return result().isActive(); }, 2);
    EXPECT_EQ(result().tmp_nextCount->text, "Open another (11 left)");
    click(result().objNextBtn);
    EXPECT_EQ(result().tmp_allCount->text, "Open 10 of them");
    click(result().objOpenAllBtn);
    EXPECT_EQ(plainToast(), "You have opened Hunter's box × 10.");
    // With no box of the kind left there is nothing to go on with.
    EXPECT_FALSE(result().objNextBtn->object()->activeSelf());
    EXPECT_EQ(bytesOf(mine().inventory), bytesOf(player.theirs().inventory));
}

// The bag itself has room, but he can have no more than 30 pets.
TEST_F(OpenBoxTest, SaysWhyABoxStaysClosed) {
    give(starters, 31);
    // The first 30 boxes fill all places for pets, so the 31st is refused although the bag has
    // room.
    OpenBoxResultWindow::RequestOpenBox(&panel, starters, 30, false);
    client.until([&] { return result().isActive(); }, 2);
    click(result().objNextBtn);
    EXPECT_EQ(plainToast(),
              "You have no room for what is in it. Make some in your bag, or among your pets and mounts.");
    EXPECT_EQ(mine().inventory.countMaterial(starters), 1);
}

TEST_F(OpenBoxTest, ASecondPressBeforeTheAnswerSendsNothing) {
    give(hunters, 5);
    // No answer arrives, so the first request is still pending when the second press comes.
    game.server.wire.silent = true;
    for (int i = 0; i < 2; ++i) {
        OpenBoxResultWindow::RequestOpenBox(&panel, hunters, 1, false);
        client.wait(6); // the screen is free again
    }
    // The wire keeps what was sent: one message for two presses.
    EXPECT_EQ(game.server.wire.all<OpenBox>().size(), 1u);
}

TEST_F(OpenBoxTest, BearsRecordsThatAreAbsent) {
    give(hunters, 1);
    game.server.wire.answer<OpenBox>([](const OpenBox& ask) {
        auto reply = std::make_shared<OpenBox::Result>(&ask);
        // The list has an entry, but it is null. It must be passed over and count as no opened
        // box, which gives the "× 0" below.
        reply->openItemBoxList = {nullptr};
        return reply;
    });
    panel.Show();
    panel.Add(hunters);
    click(panel.btnOpenBox);
    EXPECT_EQ(plainToast(), "Some boxes are still closed. You have no room, or not the level for them.");
    OpenBoxResultWindow::RequestOpenBox(&panel, hunters, 1, true);
    EXPECT_TRUE(client.until([] { return plainToast() == "You have opened Hunter's box × 0."; }, 2));
}

// However few the bag has: else the reward would be missing.
TEST_F(OpenBoxTest, BringsWhatWasInThemFirst) {
    // Only the client's bag gets a box, and just one, while two are asked for below.
    mine().inventory.addMaterial(hunters, 1);
    game.server.wire.answer<OpenBox>([&](const OpenBox& ask) {
        auto reply = std::make_shared<OpenBox::Result>(&ask);
        reply->reward = std::make_shared<RewardInfo>();
        reply->reward->materials.edit().push_back(
            std::make_shared<MaterialSchema>(mine().Id(), itemNumber("WolfPelt"), 3));
        // Reports everything that was asked for as opened, which is more than the bag can give up.
        reply->openItemBoxList = ask.itemBoxList;
        return reply;
    });
    OpenBoxResultWindow::RequestOpenBox(&panel, hunters, 2, false);
    client.until([&] { return result().isActive(); }, 2);
    // The pelts arrive although the boxes cannot be taken out in full, and the count of boxes
    // stops at 0.
    EXPECT_EQ(mine().inventory.countMaterial(itemNumber("WolfPelt")), 3);
    EXPECT_EQ(mine().inventory.countMaterial(hunters), 0);
}

} // namespace
} // namespace game
