/*
 * Checks the crest window from the player's click to the state on both sides. A test prepares
 * crests, gold and materials in the client's and the server's copies, opens the window through the
 * menu, clicks, and then compares the board, the purse and the labels. Most draws go to the real
 * server, but one test puts its own answers in the way to see how the window takes a refusal or an
 * overlong reply. Table values are changed where a limit or a cost matters.
 */
#include "client/collections/crests/CrestWindow.h"

#include <gmock/gmock.h>

#include "client/collections/crests/CrestBingoLines.h"
#include "client/collections/crests/CrestBuffListWidget.h"
#include "client/collections/crests/CrestSlotsWidget.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "messages/achievements/CrestComplete.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/ShownRows.h"

namespace game {
namespace {

using NetMsg::CrestComplete;
using testing::Each;

class CrestWindowTest : public PlayedBag {
protected:
    static constexpr int32_t red = 1, blue = 3; // crests of two colours

    // The window is fetched after the click on the menu's button, so the way there is tested too.
    CrestWindow* open() {
        auto* const menu = WindowManager::open<MenuWindow>();
        click(menu->Btn_Crest);
        return WindowManager::get<CrestWindow>(false);
    }
    // Fills the crest on both sides: every slot the same, but for those that are named.
    void fill(int32_t crest, const std::vector<int32_t>& others = {}, int32_t other = blue) {
        // Client and server hold copies of their own, and changing one alone would make them
        // disagree. No event is fired here, so tests call this before they open the window.
        for (TeamInfo* each : bothSides(player)) {
            for (int32_t slot = 0; slot < 25; ++slot) {
                each->collection.SetCrestBuff(slot, std::ranges::count(others, slot) > 0 ? other : crest);
            }
        }
    }
    void enrich() {
        giveStack("CrestJewel_01", 200);
        for (TeamInfo* each : bothSides(player)) each->team.gold = 50000;
        // The gold was written straight into the teams, so a window that is already open has to be
        // told.
        Session::fireInventoryModified();
    }
    static std::vector<int32_t> board() {
        // The values start at 0, so a slot for which nothing is written reads as 0.
        std::vector<int32_t> crests(25);
        for (int32_t slot = 0; slot < 25; ++slot) mine().GetCrestValue(slot, crests[slot]);
        return crests;
    }
    static SceneObject* slot(const CrestWindow& window, int32_t i) { return window.list->grid->Objs().at(i); }
    // Counts the slots whose effect for a new crest is switched on.
    static int32_t shownEffects(const CrestWindow& window) {
        return static_cast<int32_t>(std::ranges::count_if(
            window.list->grid->Objs(),
            [](const SceneObject* each) { return each->get<CrestSlotItem>()->fxObtain->activeSelf(); }));
    }
};

TEST_F(CrestWindowTest, DrawsNewCrestsButForLockedOnes) {
    CrestWindow* const window = open();
    ASSERT_TRUE(window && window->isActive());
    // Locking is not offered before the first draw.
    EXPECT_FALSE(window->list->Tab_LockOn->object()->activeSelf());
    click(window->list->Btn_AllComplete);
    // Without jewels the click ends in a message, and nothing is drawn.
    EXPECT_EQ(toast(), "You are short of <color=#ffffff>Crest jewel</color>.");

    enrich();
    click(window->list->Btn_AllComplete);
    const auto first = board();
    EXPECT_THAT(first, Each(testing::Gt(0)));
    // A draw with no locks costs 1,000 gold and 10 jewels, out of the 50,000 and 200 given above.
    EXPECT_EQ(mine().team.gold, 49000);
    EXPECT_EQ(mine().inventory.countMaterial(21246), 190);
    // Comparing the bytes covers the whole collection, so a difference outside the 25 slots would
    // show as well.
    EXPECT_EQ(bytesOf(player.team->collection), bytesOf(player.theirs().collection));

    click(window->list->Tab_LockOn);
    // The first and the last slot are taken, so both ends of the board are covered.
    for (const int32_t i : {0, 24}) click(slot(*window, i)->get<CrestSlotItem>());
    client.frames(2);
    click(window->list->Btn_AllComplete); // not while slots are chosen
    EXPECT_EQ(board(), first);
    click(window->list->Tab_LockOn);
    // Two locked slots raise the price from 1,000 to 2,000, which takes the purse from 49,000 to
    // 47,000 below.
    EXPECT_EQ(window->list->tmp_price->text, "2,000");
    client.wait(2);
    click(window->list->Btn_AllComplete);
    EXPECT_EQ(board()[0], first[0]);
    EXPECT_EQ(board()[24], first[24]);
    EXPECT_NE(board(), first);
    EXPECT_EQ(mine().team.gold, 47000);
    EXPECT_TRUE(agrees());
}

TEST_F(CrestWindowTest, ShinesOnlyWhenTheCrestsHaveCome) {
    enrich();
    fill(red);
    CrestWindow* const window = open();
    // From here on this reply takes the place of the server's own. A refused draw must leave the
    // board as it was and light no effect.
    player.server.wire.answer<CrestComplete>(
        [](const CrestComplete& ask) { return refusal(&ask, "crest.notenough"); });
    click(window->list->Btn_AllComplete);
    EXPECT_EQ(shownEffects(*window), 0);
    EXPECT_THAT(board(), Each(red));

    client.wait(2);
    player.server.wire.answer<CrestComplete>([](const CrestComplete& ask) {
        auto reply = std::make_shared<CrestComplete::Result>(&ask);
        reply->crestBuffIds = std::vector<int32_t>(30, blue); // more than there are slots
        return reply;
    });
    click(window->list->Btn_AllComplete);
    // The reply holds 30 crests for 25 slots. The surplus has to be dropped, not written past the
    // end of the board.
    EXPECT_EQ(shownEffects(*window), 25);
    EXPECT_THAT(board(), Each(blue));
    EXPECT_EQ(slot(*window, 7)->get<CrestSlotItem>()->state().crest->id, blue);
    // The same window is closed and shown again, so effects left on from the draw would still be
    // seen.
    window->Close();
    client.frames(60);
    window->Show(true);
    EXPECT_EQ(shownEffects(*window), 0) << "they are not new any more";
}

TEST_F(CrestWindowTest, LocksNoMoreThanItMay) {
    fill(red);
    // A limit of 2 makes the third click below the one too many.
    changeable(*Data::CrestTable()).maxLockedSlot = 2;
    CrestWindow* const window = open();
    click(window->list->Tab_LockOn);
    for (const int32_t i : {3, 4, 5}) click(slot(*window, i)->get<CrestSlotItem>());
    EXPECT_EQ(window->list->txt_LockAmount->text, "2 / 2");
    // Slots 3 and 4 have used the limit up, so the click on 5 was ignored and did not push out an
    // earlier lock.
    EXPECT_FALSE(window->list->isLocked(5));
    // A second click on a locked slot frees it.
    click(slot(*window, 3)->get<CrestSlotItem>());
    EXPECT_FALSE(window->list->isLocked(3));
    click(window->list->Btn_LockRelease);
    EXPECT_EQ(window->list->lockedCount(), 0);
}

TEST_F(CrestWindowTest, ShowsCountsAndCostsTheItemOfTheTable) {
    auto& board = changeable(*Data::CrestTable());
    // The table names the material, so icon, count and cost all have to follow it and not the
    // jewel, of which enrich still gives plenty.
    board.materialItemType = itemType("IronOre");
    enrich();
    giveStack("IronOre", 12);
    CrestWindow* const window = open();
    EXPECT_EQ(window->list->materialIcon->itemType(), itemType("IronOre"));
    // Twelve are held and ten are needed, so one draw leaves two.
    EXPECT_EQ(window->list->tmp_amount->text, "12/10");
    click(window->list->Btn_AllComplete);
    EXPECT_EQ(window->list->tmp_amount->text, "2/10");

    // Without a price in the table there is nothing to show, and the label is hidden. The window
    // is redrawn in the frames after Invalidate.
    board.priceIfImprint.clear();
    window->Invalidate();
    client.frames(2);
    EXPECT_FALSE(window->list->tmp_price->object()->activeSelf());
}

TEST_F(CrestWindowTest, TellsWhatCrestsAndTheirLinesGive) {
    // Blue ones leave the second and third row, and the diagonal from the upper left corner.
    fill(blue, {5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 0, 18, 24}, red);
    CrestWindow* const window = open();
    const auto crests = rowsOf<CrestBuffListItem>(*window->buffList->grid);
    ASSERT_EQ(crests.size(), 2u);
    // The two rows make ten red ones. The diagonal is 0, 6, 12, 18 and 24, of which 6 and 12 lie
    // in those rows, so it adds three. Twelve blue ones fill the second entry.
    EXPECT_EQ(crests[0]->tmp_val->text, "65"); // 13 red ones with 5 each
    // Lines count from 0, so this is the second row.
    EXPECT_TRUE(window->list->lines->horizontalBingoLine[1]->activeSelf());
    EXPECT_TRUE(window->list->lines->diagonalBingoLine[0]->activeSelf());
    EXPECT_FALSE(window->list->lines->diagonalBingoLine[1]->activeSelf());

    click(window->Tab_JewelBuff);
    EXPECT_FALSE(window->buffList->isActive());
    const auto lines = rowsOf<CrestBingoBuffListItem>(*window->bingoBuffList->grid);
    const auto isDone = [](const CrestBingoBuffListItem* row) { return row->bingoSign->activeSelf(); };
    // Two rows and one diagonal make three lines. The list has an entry for each number of lines
    // reached, so the first three are marked and the third reads 3.
    EXPECT_EQ(std::ranges::count_if(lines, isDone), 3);
    EXPECT_TRUE(isDone(lines[2]));
    EXPECT_EQ(lines[2]->tmp_bingoCount->text, "3");
}

TEST_F(CrestWindowTest, CelebratesABoardOfOneColourOnce) {
    fill(red);
    CrestWindow* const window = open();
    CrestBingoLines& lines = *window->list->lines;
    // The board was full before the window opened, so opening it is what starts the celebration.
    EXPECT_TRUE(lines.celebrates());
    EXPECT_TRUE(client.until([&] { return !lines.celebrates(); }, 10));
    // A redraw finds the same full board again and must not start over. The title in the list of
    // lines stays lit all the same.
    WindowManager::Invalidate();
    client.frames(3);
    EXPECT_FALSE(lines.celebrates());
    click(window->Tab_JewelBuff);
    EXPECT_TRUE(window->bingoBuffList->allBingoTitle->activeSelf());
}

} // namespace
} // namespace game
