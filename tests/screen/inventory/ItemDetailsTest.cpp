/*
 * Fills the player's inventory with things in different states and shows them one after another in
 * the same detail window, with a picture of each. The player's race and level, the worn weapon and
 * the two modules are set up before the window is made. Two of the things, the unidentified ring
 * and the power stone, also get a second picture with their chances.
 */
#include "client/app/modules/ModuleManager.h"
#include "client/inventory/details/ItemDetailWindow.h"
#include "client/inventory/sources/CraftInfoManager.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemSlotType.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/MakeDetails.h"

namespace game {
namespace {

TEST(ItemDetails, TellWhatCanBeDone) {
    const SampleData data;
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    mine().team.raceType = "Crusader";
    mine().team.level = 10;
    // The worn sword has number 1, by which findItem(1) fetches it again for "details-worn".
    mine().inventory.equip(addItem("WornSword_B", 1), ItemSlotType::Equip_Weapon);
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<AcquirableInfoManager>());
    client.canvas()->add<Component>()->start(ModuleManager::AddModule<CraftInfoManager>());
    CraftInfoManager::Instance->OnLogIn(mine());
    auto& details = makeDetails();
    // Two frames run between the change and the picture, so the window gets time to take on the
    // new row.
    const auto look = [&](const ItemDetailWindow::Row& row, const char* name) {
        details.ShowRow(row);
        client.frames(2);
        window.look(name);
    };
    const auto sword = addItem("FineSword_A", 2);
    sword->strengthen = 7;
    sword->tier = 3;
    sword->optionSlotGrade = 1;
    sword->option0 = 1;
    sword->durabilityDamaged = 30;
    sword->SetFlag(ItemFlag::NoTrade);
    look(sword, "details-sword");
    look(mine().inventory.findItem(1), "details-worn");
    const auto ring = addItem("CopperRing", 3);
    ring->SetFlag(ItemFlag::Unidentified);
    // The ticket is added before the ring is shown, so it is already owned when the window draws
    // the ring.
    addMaterial("Ticket_Identify_normal", 3);
    look(ring, "details-unidentified");
    details.OnIdentifyShowProbs();
    client.frames(2);
    window.look("details-chances");
    // The chances are closed here, or they would still be open over the cape and the rows after
    // it.
    Modal::instance()->Close();
    look(addItem("RedCape", 4), "details-cape");
    look(addMaterial("WolfStew", 5), "details-stew");
    look(addMaterial("IronOre", 5), "details-ore");
    look(addMaterial("SmallHealingPotion", 5), "details-potion");
    look(addMaterial("PowerStone", 5), "details-stone");
    details.OnOptionStoneRateShowProbs();
    client.frames(2);
    window.look("details-stone-chances");
}

} // namespace
} // namespace game
