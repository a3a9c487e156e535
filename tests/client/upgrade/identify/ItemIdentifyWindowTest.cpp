/*
 * Covers identifying unknown items: the way from the scholar to the window, the draw on the server
 * and the chances shown to the player. The first test clicks through a played field and compares
 * the drawn tier on both sides. The other two change the tier table's normal chances, one to check
 * the draw and one to check the display, and restore them row by row afterwards.
 */
#include "client/upgrade/identify/ItemIdentifyWindow.h"

#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemTierTable.h"
#include "messages/growth/IdentifyItem.h"
#include "tests/support/BothSides.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

TEST(ItemIdentifyWindow, TheScholarOfTheVillageLooksAtUnknownThings) {
    PlayedField play("Village", "Crusader", 12);
    for (TeamInfo* each : bothSides(play.player)) {
        for (const uint64_t id : {1, 2, 3}) {
            // Made anew inside the loop, so that each side has its own object and a change on one
            // does not show on the other by itself.
            const auto item = makeItem("WornSword_B", id);
            // Item 3 stays identified and therefore must not appear in the window's list.
            if (id != 3) item->SetFlag(ItemFlag::Unidentified);
            each->inventory.addItem(item);
        }
        each->inventory.addMaterial(itemNumber("Ticket_Identify_normal"), 5);
    }
    LobbyNpc& scholar = *play.world().npcs().findNpc("Village.Scholar");
    play.keepPeace();
    scholar.onClick();
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<ItemIdentifyWindow>(); }, 30));
    auto& window = *WindowManager::get<ItemIdentifyWindow>(false);
    const auto first = mine().findItem(1), second = mine().findItem(2);
    EXPECT_EQ(window.itemSelect->getFullResItems(), (Inventory::Items{first, second}));

    const auto tap = [&](int place) {
        play.client.frames(2);
        play.client.click(window.itemSelect->grid->Objs()[place]->get<Button>());
        play.client.frames(2);
    };
    // The second item is tapped before the first, so the details have to follow the selection both
    // ways.
    tap(1);
    EXPECT_EQ(window.detailWindow()->showingBelong(), second);
    tap(0);
    EXPECT_EQ(window.detailWindow()->showingBelong(), first);
    play.client.click(window.detailWindow()->Btn_IdentifyNormal);
    EXPECT_TRUE(play.client.until([&] { return !first->unidentified(); }, 5));
    play.client.frames(2);
    EXPECT_EQ(window.itemSelect->getFullResItems(), Inventory::Items{second});
    // The tier is drawn by chance, so the test cannot name it; it can only ask that both sides
    // hold the same one.
    EXPECT_EQ(play.player.theirs().findItem(1)->tier, first->tier);
}

// What is shown as certain was drawn one time in ten.
using IdentifyingThings = PlayedBag;
TEST_F(IdentifyingThings, TurnOutAsLikelyAsTheWindowSays) {
    std::vector<float> before;
    for (const ItemTierData* each : Data::ItemTierTable()->GetAll()) {
        auto& row = changeable(*each);
        // Only tier 3 keeps a chance, 0.1, and the sum is 0.1 too. Measured against that sum it is
        // 0.1 / 0.1 = 1, so all five swords have to become tier 3.
        before.push_back(std::exchange(row.probNormal, row.tier == 3 ? 0.1f : 0.0f));
    }
    giveStack("Ticket_Identify_normal", 9);
    NetMsg::IdentifyItem request;
    for (uint64_t id = 1; id <= 5; ++id) {
        give("WornSword_B", id, ItemFlag::Unidentified);
        request.itemUids.edit().push_back(id);
    }
    for (const auto& each : player.ask(request).result) EXPECT_EQ(each->tier, 3);
    // The old chances were stored in the order of GetAll, so walking it again pairs each row with
    // its own value.
    std::size_t place = 0;
    for (const ItemTierData* each : Data::ItemTierTable()->GetAll())
        changeable(*each).probNormal = before[place++];
}

TEST(ItemIdentifyWindow, ChancesThatAddUpToNothingAreNone) {
    const SampleData data;
    TestClient client;
    auto& tiers = changeable(*Data::ItemTierTable());
    std::vector<float> before;
    for (const ItemTierData* each : tiers.GetAll()) {
        // A sum of 0 cannot be divided by; the window has to show "0%" for it. The chances of the
        // high class are left alone and still read 8.80%.
        before.push_back(std::exchange(changeable(*each).probNormal, 0.0f));
    }
    // The confirm window is made straight from its template, so the test calls DoInvalidate itself
    // to have the grids filled.
    auto& chances = *Templates::make<ItemIdentifyConfirmWindow>("Ui/Windows/ItemIdentifyConfirmWindow",
                                                                WindowManager::instance()->root->object());
    chances.DoInvalidate();
    const auto first = [](SmartGrid& grid) {
        return grid.getFirst()->get<ItemIdentifyProbElem>()->tmp_prob->text;
    };
    EXPECT_EQ(first(*chances.probGridNormal), "0%");
    EXPECT_EQ(first(*chances.probGridHighclass), "8.80%");
    std::size_t place = 0;
    for (const ItemTierData* each : tiers.GetAll()) {
        changeable(*each).probNormal = before[place++];
    }
}

} // namespace
} // namespace game
