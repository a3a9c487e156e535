/*
 * Drives the pad that asks the server for an item with chosen qualities, and reads the request
 * back from the wire. show() opens the pad for an item type, clicks and sliders set the qualities,
 * and the confirm button sends them. Three kinds of items show which controls the pad offers and
 * which choices it keeps from one item to the next.
 */
#include "client/tools/console/ItemCheatPad.h"

#include "client/ui/sliders/OptionSlider.h"
#include "client/ui/tabs/TabMenu.h"
#include "data/items/ItemData.h"
#include "messages/inventory/ItemCheats.h"
#include "records/team/items/ItemSchema.h"
#include "server/GameServer.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestPlayer.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/TestConsole.h"

namespace game {
namespace {

TEST(ItemCheatPad, AsksForAnItemWithTheChosenQualities) {
    TestClient client;
    TestGame game;
    const DeveloperServer developers;
    TestPlayer player(game, "Hunter", "Crusader");
    const TestConsole master;
    ItemCheatPad& pad = *master.console.itemCheatPad;
    const auto show = [&](const char* type) {
        Console::Show(true);
        Console::ShowCheatItemPad(*Data::GetItemData(itemType(type)));
        client.frames(2);
    };
    // Copies the newest request. One must have been sent before, as back() has nothing to give on
    // an empty list; the waits after each confirmation see to that.
    const auto last = [&] { return *game.server.wire.all<NetMsg::CheatItem>().back(); };
    const auto asked = [&] { return game.server.wire.all<NetMsg::CheatItem>().size(); };

    const std::size_t had = player.team->inventory.items.size();
    show("WornSword_A");
    for (const auto& each : {pad.Damaged, pad.NoStorage, pad.Gotcha}) client.click(each);
    // One step up from the start gives the strengthen value 1 that is expected below.
    client.click(pad.strengthen->plus);
    pad.optionSlotNum->setValue(4);
    client.click(pad.Btn_Confirm);
    EXPECT_FALSE(pad.object()->activeSelf());
    EXPECT_TRUE(client.soon([&] { return player.team->inventory.items.size() > had; }));
    EXPECT_EQ(last().itemFlag, 20482);
    EXPECT_EQ(last().strengthen, 1);
    EXPECT_EQ(last().optionSlotNum, OptionSlotNum::Num4);

    show("RedCape");
    // The controls follow the kind of item: the cape can be bound but not strengthened, and the
    // potion has no choice of binding.
    EXPECT_TRUE(pad.Belong->object()->active());
    EXPECT_FALSE(pad.strengthen->object()->active());
    show("SmallHealingPotion");
    EXPECT_FALSE(pad.Belong->object()->active());
    pad.count->setValue(7);
    client.click(pad.Btn_Confirm);
    EXPECT_TRUE(client.soon([&] { return asked() == 2; }));
    EXPECT_EQ(last().count, 7);
    EXPECT_EQ(last().itemFlag, 20482) << "what was chosen stays";
    show("WornSword_A");
    // Unlike the toggles, the count begins anew: the 7 chosen for the potions must not ask for
    // seven swords.
    EXPECT_EQ(pad.count->value(), 1);
}

} // namespace
} // namespace game
