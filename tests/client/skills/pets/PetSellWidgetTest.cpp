/*
 * Checks the sale of pets and vehicles, from the choice in the list to the gold on both sides. A
 * chosen companion moves from the window's list into the grid of the sale, which goes to the
 * server in batches limited by MaxSellItemCount. The tests follow what happens between these
 * steps: companions that may not go, a batch that is refused, and changes that come in while the
 * sale is open. State set by hand goes to client and server alike, except where the server is
 * meant to know more than the client.
 */
#include "client/skills/pets/PetSellWidget.h"

#include <gmock/gmock.h>

#include "client/inventory/filter/ItemFilter.h"
#include "client/inventory/filter/ItemFilterTab.h"
#include "client/skills/pets/PetSummonWindow.h"
#include "client/skills/pets/PetWindow.h"
#include "client/skills/pets/VehicleWindow.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"
#include "data/pets/PetTable.h"
#include "messages/pets/Pets.h"
#include "messages/pets/Vehicles.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/client/PlayedCompanions.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

class PetSellWidgetTest : public PlayedCompanions {
protected:
    // Opens the window, presses its sell button and finds the widget in its tree. A window other
    // than PetWindow is taken for the vehicles' one.
    template <class Window>
    auto& openSale() {
        auto* const window = WindowManager::open<Window>();
        click(window->Btn_Sell);
        using Widget =
            std::conditional_t<std::is_same_v<Window, PetWindow>, PetSellWidget, VehicleSellWidget>;
        return *window->object()->template getInTree<Widget>(true);
    }
    // The ids run from 1 to count, and the tests name the owls by them.
    void bringOwls(uint64_t count) {
        for (uint64_t id = 1; id <= count; ++id) bringPet("Owl", id);
    }
    // Changes the shared game parameters, so it has to come before the sale is confirmed.
    void sellInBatchesOf(int32_t size) { changeable(*Data::GameParameters()).MaxSellItemCount = size; }
    // Reads the requests recorded on the wire. It counts those for pets, so a sale of vehicles
    // leaves it empty.
    std::vector<std::size_t> batches() const { // since the test began
        std::vector<std::size_t> sizes;
        for (const auto* each : game.server.wire.all<NetMsg::SellPet>()) sizes.push_back(each->petIds.size());
        return sizes;
    }
};

TEST_F(PetSellWidgetTest, PetsGoFromTheListIntoTheSaleAndBack) {
    bringOwls(5);
    // The first is with the player, the second is out on a search and the third is locked. The
    // server needs the same state for the refusals at the end.
    for (TeamInfo* each : bothSides(player)) {
        each->team.selectedPetId = 1;
        each->findPet(2)->searchEndTime = TimeUtil::GetCurrentUSec() + 500;
        TeamInfo::lockPet(*each->findPet(3), true);
    }
    PetSellWidget& sale = openSale<PetWindow>();
    PetWindow& window = *WindowManager::get<PetWindow>(false);
    // A locked pet is not shown during a sale, while the chosen and the searching one are shown
    // but answer a tap with a reason.
    EXPECT_THAT(idsOf<PetBtn>(*window.list), ElementsAre(1, 2, 4, 5)) << "the locked one stays";
    tap(*window.list, 1);
    EXPECT_EQ(toast(), textOf("toasts", "sellpet.cantsellselected"));
    tap(*window.list, 2);
    EXPECT_EQ(toast(), textOf("toasts", "sellpet.searching"));
    tap(*window.list, 4);
    tap(*window.list, 5);
    EXPECT_THAT(idsOf<PetBtn>(*window.list), ElementsAre(1, 2));
    // Two owls at 100 each. A tap on number 5 in the sale then puts it back into the list, which
    // leaves 100 to be earned.
    EXPECT_EQ(sale.tmp_price_gold->text, "200");
    tap(*sale.grid, 5);
    EXPECT_THAT(idsOf<PetBtn>(*window.list), ElementsAre(1, 2, 5));
    const int64_t gold = mine().team.gold;
    click(sale.Btn_Sell);
    EXPECT_FALSE(sale.isActive());
    // With the sale closed the list shows the locked pet again. Number 4 is sold.
    EXPECT_THAT(idsOf<PetBtn>(*window.list), ElementsAre(1, 2, 3, 5));
    EXPECT_EQ(mine().team.gold, gold + 100);
    EXPECT_EQ(player.theirs().team.gold, mine().team.gold);
    EXPECT_FALSE(player.theirs().findPet(4));

    // The server has to refuse by itself what the widget does not let through: with the player,
    // searching, locked, and already sold. The first pair sets the type, so the others can be
    // written as plain braces.
    for (const auto& [id, why] : {std::pair(1, "companion.cannotsell"),
                                  {2, "companion.cannotsell"},
                                  {3, "companion.cannotsell"},
                                  {4, "companion.notfound"}}) {
        NetMsg::SellPet unfair;
        unfair.petIds = {static_cast<uint64_t>(id)};
        EXPECT_EQ(player.refused(unfair), why) << id;
        // Number 5 is still there and free to go, so it is the repetition that makes the server
        // refuse.
        unfair.petIds = {5, 5};
        EXPECT_EQ(player.refused(unfair), "companion.notfound") << "nobody is sold twice";
    }
}

TEST_F(PetSellWidgetTest, AFilterChoosesWhoMayGo) {
    bringOwls(3);
    bringPet("Fox", 4);
    for (TeamInfo* each : bothSides(player)) each->team.selectedPetId = 1;
    ItemFilter filter;
    // Lets the owls through but not the fox. Number 1 fits the filter too, yet it is with the
    // player and is passed over.
    filter.set(ItemFilter::CategoryType::Pet, "C", true);
    filter.save(ItemFilter::WidgetType::PetSell);
    PetSellWidget& sale = openSale<PetWindow>();
    // Clears older messages, so that an empty toast further down means that the filter itself said
    // nothing.
    Toast::SkipToast();
    sale.filterTab->containAction();
    client.frames(2);
    EXPECT_THAT(idsOf<PetBtn>(*sale.grid), ElementsAre(2, 3));
    EXPECT_EQ(toast(), "") << "the one that he has with him stays without a word";
}

TEST_F(PetSellWidgetTest, ManyAreSoldInBatches) {
    bringOwls(5);
    sellInBatchesOf(2);
    PetSellWidget& sale = openSale<PetWindow>();
    int told = 0;
    // The widget's own callback is kept and called from the new one, since it does the window's
    // work after a sale, and the end of this test relies on that.
    const auto chooseAnother = sale.onSoldCallback;
    sale.onSoldCallback = [&](const PetSellWidget::List& sold) {
        ++told;
        EXPECT_THAT(sold, SizeIs(5));
        chooseAnother(sold);
    };
    // Runs over a copy of the list, so a change to petList on the way could not upset the loop.
    for (const auto& each : std::vector(mine().petList)) sale.AddSelected(each);
    click(sale.Btn_Sell);
    client.until([&] { return told > 0; }, 5);
    // A few more frames after the first call, in which a second one would show up. The callback
    // comes once for the whole sale with all five, not once for each batch.
    client.frames(3);
    EXPECT_EQ(told, 1);
    EXPECT_THAT(batches(), ElementsAre(2, 2, 1));
    EXPECT_TRUE(player.theirs().petList.empty());
    EXPECT_TRUE(WindowManager::isOpened<PetSummonWindow>(false)) << "he has none any longer";
}

TEST_F(PetSellWidgetTest, ABatchHasAtLeastOne) {
    bringOwls(3);
    // A limit of 0 is treated as 1, so the two owls go in two requests. Taken literally, it would
    // leave no room for anybody in a batch.
    sellInBatchesOf(0);
    PetSellWidget& sale = openSale<PetWindow>();
    sale.AddSelected(mine().findPet(2));
    sale.AddSelected(mine().findPet(3));
    click(sale.Btn_Sell);
    client.wait(1);
    EXPECT_THAT(batches(), ElementsAre(1, 1));
    EXPECT_THAT(mine().petList, SizeIs(1));
}

// What was sold is gone, and all others are still there.
TEST_F(PetSellWidgetTest, ARefusedBatchEndsTheSale) {
    for (uint64_t id = 1; id <= 4; ++id) bringVehicle("Pony", id);
    sellInBatchesOf(2);
    VehicleSellWidget& sale = openSale<VehicleWindow>();
    for (const auto& each : std::vector(mine().vehicleList)) sale.AddSelected(each);
    // Locked on the server after the choice, so the client still sends it. The batch of 1 and 2
    // goes through, and the one of 3 and 4 is refused as a whole.
    TeamInfo::lockVehicle(*player.theirs().findVehicle(4), true);
    click(sale.Btn_Sell);
    client.wait(1);
    EXPECT_TRUE(sale.isActive());
    // Both of the refused batch stay chosen, and the sale stays open for another try.
    EXPECT_THAT(idsOf<VehicleBtn>(*sale.grid), ElementsAre(3, 4));
    EXPECT_THAT(mine().vehicleList, SizeIs(2));
    EXPECT_EQ(WindowManager::get<VehicleWindow>(false)->selected()->Id, 3u)
        << "the first one is no longer his";
    // Takes the locked one out of the sale. Number 3 then goes alone and the sale can close.
    tap<VehicleBtn>(*sale.grid, 4);
    click(sale.Btn_Sell);
    EXPECT_FALSE(sale.isActive());
    EXPECT_THAT(player.theirs().vehicleList, SizeIs(1));
    EXPECT_EQ(mine().team.gold, player.theirs().team.gold);
}

TEST_F(PetSellWidgetTest, WhoIsGoneOrNeededByNowIsNotSold) {
    bringOwls(5);
    PetSellWidget& sale = openSale<PetWindow>();
    const PetWindow& window = *WindowManager::get<PetWindow>(false);
    for (const uint64_t id : {2, 3, 4, 5}) tap(*window.list, id);
    // Happens while all four lie in the sale: one is taken along, one is locked and one
    // disappears. Number 5 is left as it was.
    for (TeamInfo* each : bothSides(player)) {
        each->team.selectedPetId = 2;
        TeamInfo::lockPet(*each->findPet(3), true);
        each->removePet(4);
    }
    // The choice is checked again when the windows are refreshed, which takes some frames. Without
    // this the sale would still hold all four.
    WindowManager::Invalidate();
    client.frames(2);
    EXPECT_THAT(idsOf<PetBtn>(*sale.grid), ElementsAre(5));
    click(sale.Btn_Sell);
    EXPECT_FALSE(mine().findPet(5));
    EXPECT_TRUE(mine().findPet(2) && mine().findPet(3));
}

TEST_F(PetSellWidgetTest, PreciousOnesNeedAWord) {
    bringOwls(2);
    // Raises the grade of the shared row, and with it that of both owls, before the sale opens.
    changeable(*Data::PetTable()->Get("Owl")).grade = GradeType::RS;
    PetSellWidget& sale = openSale<PetWindow>();
    sale.AddSelected(mine().findPet(2));
    click(sale.Btn_Sell);
    // The click has only brought up the question. Nothing is sold until it is answered with yes.
    EXPECT_THAT(mine().petList, SizeIs(2));
    answerBox(&MessageWindow::Btn_Yes);
    EXPECT_THAT(mine().petList, SizeIs(1));
}

} // namespace
} // namespace game
