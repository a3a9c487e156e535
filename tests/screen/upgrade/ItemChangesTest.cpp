/*
 * Looks at the windows in which equipment is identified, inherited from, given options, restored
 * and taken apart. The fixture fills the bag with tickets, stones and things with fixed ids, and
 * the tests pick the things by these ids. The windows are driven by real clicks as far as choosing
 * goes. Several effects and results are then switched on or filled in by hand, so those looks do
 * not depend on an answer from the server.
 */
#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "client/upgrade/extraction/ExtractWindow.h"
#include "client/upgrade/identify/ItemIdentifyWindow.h"
#include "client/upgrade/inheritance/ItemInheritWindow.h"
#include "client/upgrade/options/ItemOptionWindow.h"
#include "client/upgrade/restoration/ItemRestoreWindow.h"
#include "data/items/ItemSlotType.h"
#include "tests/screen/PlayedScreen.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

using EngineHelper::setActive;

// What players make of their equipment.
class ItemChanges : public PlayedScreen {
protected:
    ItemChanges() : PlayedScreen("WolfMeadow", 16) {}

    // The weapon the hero already wears, fetched once the base class is ready. It is shared with
    // the inventory, so what a test sets on it shows up in the windows too.
    std::shared_ptr<ItemSchema> sword = mine().inventory.getEquipItem(ItemSlotType::Equip_Weapon);

    void prepare() override {
        for (const char* each : {"Ticket_Identify_normal", "Ticket_Identify_super", "Percent_Up_Inherite",
                                 "Percent_Up_InheriteAll", "PowerStone", "KeenStone", "WardStone",
                                 "RestoreStone", "HealingPotion", "SmallHealingPotion"}) {
            addMaterial(each, 12);
        }
        // The id is raised before it is used, so the things get 1001 to 1008 in the order of the
        // list. The tests name them by number: 1001 is WornSword_A and 1004 is FineSword_B. A new
        // thing belongs at the end, or the numbers shift.
        uint64_t id = 1000;
        for (const char* each : {"WornSword_A", "WornSword_B", "WornShield_C", "FineSword_B", "FineSword_C",
                                 "FineShield_C", "WornBow_B", "WornPlateBoots"}) {
            addItem(each, ++id);
        }
        mine().team.gold = 1234567;
        mine().team.topaz = 4321;
    }
    // Waits two frames on either side of the click, so that the control is in place before it and
    // the change is drawn after it.
    template <class Control>
    void click(Control* control) {
        play.client.frames(2);
        play.client.click(control);
        play.client.frames(2);
    }
};

TEST_F(ItemChanges, Identify) {
    // Marks WornSword_B, WornShield_C, FineSword_B and WornBow_B as unidentified; the others stay
    // as they are.
    for (const uint64_t id : {1002, 1003, 1004, 1007}) mine().findItem(id)->SetFlag(ItemFlag::Unidentified);
    auto* const sage = WindowManager::open<ItemIdentifyWindow>();
    look("identify-empty");
    sage->onSelected(mine().findItem(1004));
    look("identify");
    click(sage->detailWindow()->Btn_ShowIdentifyProbs.get());
    look("identify-chances");
}

TEST_F(ItemChanges, HandOn) {
    // Gives the three worn things different levels: 1001 becomes +7, 1002 +8 and 1003 +9. The
    // window is opened for 1001, so +7 is what gets handed on.
    for (const uint64_t id : {1001, 1002, 1003}) mine().findItem(id)->strengthen = id - 994;
    auto* const heir = WindowManager::open<ItemInheritWindow>(false, mine().findItem(1001));
    look("inherit-empty");
    heir->OnSelectTargetItem(mine().findItem(1004));
    heir->selectBoostGrid->setSelectItem(itemType("Percent_Up_Inherite"));
    look("inherit");
    click(heir->btnConfirm.get());
    play.client.wait(1.5f);
    // Goes to the display directly, because the moment has already been chosen by the wait above
    // and the effect should be caught while it runs.
    window.lookUprightToo("inherit-works");
    // The result is written into the window by hand and shown as a modal. The name therefore has
    // to be kept in step with the +7 of thing 1001.
    heir->resultWord->setText(textOf("inheritance", "done"));
    heir->resultIcon->Set(mine().findItem(1004), true);
    heir->resultName->setText("Fine sword +7");
    Modal::instance()->Show(*heir->resultRoot, heir->object(), {}, true);
    look("inherit-done");
}

TEST_F(ItemChanges, Options) {
    // The option and the grade of its slot are set before the windows open, so that they are there
    // when the sword is first drawn.
    sword->option0 = 1;
    sword->optionSlotGrade = 1;
    WindowManager::open<CharacterWindow>()->showItemDetail(sword);
    auto* const smith = WindowManager::open<ItemOptionWindow>(false, sword);
    look("options-empty");
    click(smith->optionItems->Objs()[1]->get<Button>());
    smith->ability->options[0]->SetEnableEff(true);
    setActive(smith->stoneEff, true);
    look("options");
}

TEST_F(ItemChanges, Mend) {
    // Damage gives the window something to restore, and the option is part of what the sword
    // brings along.
    sword->durabilityDamaged = 60;
    sword->option0 = 1;
    auto* const smith = WindowManager::open<ItemRestoreWindow>(false, sword);
    look("restore-items");
    click(smith->Btn_AutoSelect.get());
    look("restore-items-chosen");
    click(smith->Tab_Stone.get());
    look("restore-stones");
    setActive(smith->resultEff, true);
    look("restore-works");
}

TEST_F(ItemChanges, TakeApart) {
    auto* const work = WindowManager::open<ExtractWindow>();
    look("extract-things");
    // The last tab is taken by its place among the children, so a tab added behind it would be
    // clicked instead.
    click(work->tabs->object()->children().back()->get<TabMenu>());
    look("extract-empty");
    click(work->Btn_AutoSelect.get());
    look("extract");
    // Fills the result with 12 each of two materials without taking anything apart; the things
    // chosen above stay in the bag.
    work->resultGrid->SetData2<ItemIconWidget>(
        std::vector{itemType("IronOre"), itemType("OakWood")},
        [](ItemType type, ItemIconWidget& icon, bool) { icon.Set(type, 12, false); });
    Modal::instance()->Show(*work->resultWindow, work->object(), {}, true);
    look("extract-done");
}

} // namespace
} // namespace game
