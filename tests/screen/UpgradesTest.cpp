/*
 * Takes pictures of item strengthening and rune making over a played field. SetUp fills the bag
 * and the purse before any window opens. The tests then set the windows' fields and call their
 * methods directly instead of clicking, and picture each stage through the fixture's look.
 */
#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/runes/RuneCreateWindow.h"
#include "client/upgrade/strengthening/ItemStrengthenResultEff.h"
#include "client/upgrade/strengthening/ItemStrengthenWindow.h"
#include "data/items/ItemSlotType.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using EngineHelper::setActive;

class Upgrades : public testing::Test {
protected:
    // Must stand before window, which is built from its client and has to be destroyed first.
    PlayedField play{"WolfMeadow", "Crusader", 12};
    TestWindow window{play.client};

    void SetUp() override {
        if (!window) GTEST_SKIP() << "no display";
        for (const char* each : {"StrengthenStone_Weapon_01", "FineWhetstone", "GuardianStone",
                                 "RuneStone_Might", "RuneStone_Life", "SmallHealingPotion"}) {
            addMaterial(each, 12);
        }
        mine().team.gold = 1234567;
        // The condition is never true, so this is a plain wait that lasts the whole limit.
        play.client.until([] { return false; }, 4); // the name of the field has been told
    }
    void look(const char* name) {
        play.client.until([] { return false; }, 0.6f);
        window.lookUprightToo(name);
    }
};

TEST_F(Upgrades, StrengthenASword) {
    const auto sword = mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon);
    sword->strengthen = 14;
    WindowManager::open<CharacterWindow>()->showItemDetail(sword);
    auto* const smith = WindowManager::open<ItemStrengthenWindow>(false, sword);
    look("strengthen-empty");
    smith->selectGrid->setSelectItem(itemType("FineWhetstone"));
    smith->guardGrid->setSelectItem(itemType("GuardianStone"));
    look("strengthen");
    // The damaged state is switched on by hand, as no attempt was made, and off again below so
    // that the results are pictured without it.
    setActive(smith->damagedEff, true);
    setActive(smith->btnDamaged, true);
    GUIHelper::setFormat(smith->damagedEff, 15);
    look("strengthen-damaged");
    setActive(smith->damagedEff, false);
    setActive(smith->btnDamaged, false);
    auto* const result = WindowManager::open<ItemStrengthenResultEff>();
    result->Play(ItemStrengthenResult::Success, 13, sword, itemType("FineWhetstone"));
    play.client.until([] { return false; }, 3);
    look("strengthen-success");
    // The same effect object plays a second outcome, so the first must have been pictured by now.
    result->Play(ItemStrengthenResult::Destroyed, 14, sword, itemType("FineWhetstone"));
    play.client.until([] { return false; }, 3);
    look("strengthen-destroyed");
}

TEST_F(Upgrades, MakeRunes) {
    auto* const runes = WindowManager::open<RuneCreateWindow>();
    look("runes-empty");
    runes->onSelected(mine().inventory.findMaterial(static_cast<int32_t>(itemType("RuneStone_Might"))));
    look("runes");
}

} // namespace
} // namespace game
