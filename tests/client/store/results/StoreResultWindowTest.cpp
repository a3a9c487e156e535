/*
 * Shows rewards as cards that turn over, with the rest in a panel below that appears once the
 * cards are done. The tests fill a reward, open the window on it, then let time pass and tap,
 * counting the open cards and the messages sent to the server. Timing matters throughout, as the
 * same tap may skip the beginning, open a card, send it back or close the window. The last test
 * shows a package's contents in a window of its own.
 */
#include "client/store/results/StoreResultWindow.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/store/rebuy/StoreRebuyWidget.h"
#include "client/store/results/PackageBuyResultWindow.h"
#include "client/ui/windows/Window.h"
#include "data/pets/PetData.h"
#include "data/store/StoreTable.h"
#include "messages/chat/Chat.h"
#include "messages/store/BuyItem.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "server/GameServer.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/client/ShownRows.h"
#include "tests/support/steps/TapTwice.h"

namespace game {
namespace {

class StoreResultWindowTest : public PlayedBag {
protected:
    const std::shared_ptr<RewardInfo> reward = std::make_shared<RewardInfo>();

    void addThing(const char* thing, int32_t num) {
        const auto type = itemNumber(thing);
        reward->materials.edit().push_back(std::make_shared<MaterialSchema>(0, type, num));
    }
    void addPet(const char* kind, uint64_t id, GradeType grade) {
        // The teams get copies of the pet while the reward keeps this one. Its grade is set before
        // they are made.
        const auto pet = std::make_shared<PetSchema>(id, mine().Id(), kind);
        changeable(*pet->data()).grade = grade;
        for (TeamInfo* each : bothSides(player)) each->addPet(std::make_shared<PetSchema>(*pet));
        reward->pets.edit().push_back(pet);
    }
    // A card counts as open when its front is showing.
    static int open(const StoreResultWindow& window) {
        return static_cast<int>(std::ranges::count_if(
            window.cards(), [](const Ref<StoreResultItem>& each) { return each->front->activeSelf(); }));
    }
    void wait(float time) { client.wait(time); }
    // Wherever there is nothing else.
    void tap() {
        client.frames(2);
        auto& window = *WindowManager::get<StoreResultWindow>(false);
        SceneObject* const over = window.fullScreenBlockButton->fullScreenBlockButton;
        // While the block covers the window it takes the taps, otherwise the window itself does.
        client.click(over->activeSelf() ? over : window.object());
    }
};

TEST_F(StoreResultWindowTest, GoodCardsWaitForATap) {
    addPet("Owl", 71, GradeType::A);
    addPet("Fox", 72, GradeType::U);
    addThing("HerbTea", 3);
    StoreResultWindow& window = *StoreResultWindow::showResultEff(reward, 0);
    wait(3);
    EXPECT_EQ(window.cards().size(), 3u);
    // The Owl and the tea turn over by themselves, while the Fox of grade U stays closed until it
    // is tapped.
    EXPECT_EQ(open(window), 2);
    EXPECT_FALSE(window.bottomPanelObj->activeSelf());
    // Announcing it earlier would give away what the closed card holds.
    EXPECT_TRUE(game.server.wire.all<NetMsg::GachaSystemMsgNotify>().empty());
    tap();
    wait(1.5f);
    ASSERT_EQ(game.server.wire.all<NetMsg::GachaSystemMsgNotify>().size(), 1u) << "all hear of it";
    // Just the Fox is announced, not the Owl of grade A.
    EXPECT_EQ(game.server.wire.all<NetMsg::GachaSystemMsgNotify>()[0]->itemUid, 72u);
    tap(); // it flies back
    wait(1);
    EXPECT_EQ(open(window), 3);
    EXPECT_TRUE(window.bottomPanelObj->activeSelf());
    tap();
    EXPECT_FALSE(window.isActive());
}

TEST_F(StoreResultWindowTest, ATapSkipsTheBeginning) {
    addThing("HerbTea", 3);
    addThing("PetCookie", 2);
    bool isClosed = false;
    StoreResultHow how;
    how.onClosed = [&] { isClosed = true; };
    // Sends the two cookies to the bottom panel, which leaves the tea as the one card. It reads
    // the material unasked, so it suits rewards made of materials alone.
    how.checkBottom = [](const StoreResultElem& each) { return each.material->num == 2; };
    StoreResultWindow& window = *StoreResultWindow::showResultEff(reward, mine().Id(), how);
    // The mail went to the player's own team id, so the text for him shows and not the one for
    // others.
    EXPECT_TRUE(window.mailSentToMe->activeSelf());
    EXPECT_FALSE(window.mailSendToOthers->activeSelf());
    wait(0.1f);
    // Comes before the card is open. Without a wait for the full sequence, it is open 0.6 seconds
    // later.
    tap();
    wait(0.6f);
    EXPECT_EQ(window.cards().size(), 1u);
    EXPECT_EQ(open(window), 1);
    tap();
    EXPECT_TRUE(isClosed);
}

// Who taps on while they turn must not meet the button that comes up below them.
TEST_F(StoreResultWindowTest, ATapForTheCardsDoesNotBuyAgain) {
    for (TeamInfo* each : bothSides(player)) each->addCrystal({Platform::Character, {}, 60});
    addThing("HerbTea", 3);
    StoreResultWindow& window = *StoreResultWindow::showResultEff(reward, 0);
    window.SetRebuy(*Data::LoadedTable<StoreTable>().Get("CallPet"));
    const auto& again = dynamic_cast<const StoreRebuyWidget&>(*window.rebuyPanel);
    // Stops at the first frame that shows the panel, because the button must still ignore taps
    // then.
    ASSERT_TRUE(client.until([&] { return window.bottomPanelObj->activeSelf(); }, 5));
    // Qualified, since the fixture's own tap hides the function of that name.
    game::tap(again.Btn_Confirm);
    EXPECT_TRUE(game.server.wire.all<NetMsg::BuyItem>().empty());
    // After a second the same button works, so it was merely held back.
    wait(1);
    game::tap(again.Btn_Confirm);
    EXPECT_EQ(game.server.wire.all<NetMsg::BuyItem>().size(), 1u);
}

TEST_F(StoreResultWindowTest, OneGoodCardIsAll) {
    addPet("Fox", 72, GradeType::S);
    const StoreResultWindow& window = *StoreResultWindow::showResultEff(reward, 0);
    wait(2);
    tap();
    wait(1.5f);
    // With several cards a tap sends the good one back first. Here the second tap already closes
    // the window.
    tap();
    EXPECT_FALSE(window.isActive());
}

TEST_F(StoreResultWindowTest, WithoutCardsThereIsOnlyTheRest) {
    // An empty reward and none at all must both lead straight to the bottom panel.
    for (const auto& given : {reward, std::shared_ptr<RewardInfo>()}) {
        const StoreResultWindow& window = *StoreResultWindow::showResultEff(given, 0);
        wait(2);
        EXPECT_TRUE(window.bottomPanelObj->activeSelf());
        tap();
        EXPECT_FALSE(window.isActive());
    }
}

// As what is left of pets that did not combine, above the button to combine more.
TEST_F(StoreResultWindowTest, HasRoomForAWholeTileBelowTheCards) {
    addThing("HerbTea", 3);
    addThing("PetCookie", 2);
    StoreResultHow how;
    how.checkBottom = [](const StoreResultElem& each) { return each.material->num == 2; };
    const StoreResultWindow& window = *StoreResultWindow::showResultEff(reward, 0, how);
    // Takes room from the grid, which must still be at least one cell high.
    window.recombinePanel->object()->setActive(true);
    wait(3);
    ASSERT_TRUE(window.bottomPanelObj->activeSelf());
    EXPECT_GE(window.bottomGrid->Scroll()->view().size().y, window.bottomGrid->cellSize.y);
}

TEST_F(StoreResultWindowTest, PackagesShowEachThingOnce) {
    addThing("HerbTea", 3);
    addThing("PetCookie", 1);
    addThing("HerbTea", 5);
    auto& window = *WindowManager::open<PackageBuyResultWindow>(false, reward);
    client.frames(2);
    std::string shown;
    for (const auto* const each : rowsOf<ItemIconWidget>(*window.itemGrid))
        shown += each->tmp_num->text + " ";
    // The two lots of tea make one entry, 3 + 5 = 8, in the place of the first.
    EXPECT_EQ(shown, "8 1 ");
    // The sum must not be written into the reward's own entries.
    EXPECT_EQ(reward->materials[0]->num, 3) << "what the character got stays as it is";
}

} // namespace
} // namespace game
