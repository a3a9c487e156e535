/*
 * Equips a hero, opens the character window and reads its set bonus panel back as plain text. One
 * helper dresses the hero, one turns the visible rows into a string and one makes a table row
 * changeable. The test then goes from tab to tab by clicks, adds better jewellery halfway, and at
 * last closes and reopens the window to see what the panel remembers.
 */
#include "client/inventory/bag/ItemSetBuffDescWidget.h"

#include "client/inventory/bag/CharacterWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/items/ItemData.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class ItemSetBuffDescWidgetTest : public PlayedBag {
protected:
    uint64_t id = 900;

    // The level goes to everything that is worn, so gear the hero had on before is raised as well.
    // Ids count up before use, so the first piece gets 901.
    void wearAll(uint8_t strengthen) {
        for (const char* each : {"CopperRing", "CopperNecklace", "CopperEarring", "HuntersBelt"}) {
            const auto item = give(each, ++id);
            player.team->inventory.equip(item, item->data()->slot);
        }
        for (const auto& item : *player.team->inventory.equips) item->strengthen = strengthen;
    }
    // "All gear +1: Health 3%", with a star for the step that is reached.
    static std::string steps(const ItemSetBuffDescWidget& panel) {
        std::string all;
        // Inactive objects are skipped, so the text holds only what the player would see.
        for (const SceneObject* const each : panel.grid_setitem->Objs()) {
            const auto* const row = each->active() ? each->get<SetItemListItem>() : nullptr;
            if (!row) continue;
            all += row->selectedObj->activeSelf() ? "*" : "";
            all += row->tmp_desc->text + ":";
            for (const SceneObject* const line : row->abilityGrid->Objs()) {
                const auto* const ability = line->active() ? line->get<AbilityElementWidget>() : nullptr;
                if (ability) all += " " + ability->tmp_type->text + ability->tmp_val->text;
            }
            all += "\n";
        }
        return all;
    }
    // The id has to be in the table, as the result of Get is dereferenced at once.
    static ItemSetBuffData& row(int32_t id) {
        return changeable(*Data::LoadedTable<ItemSetBuffTable>().Get(id));
    }
};

TEST_F(ItemSetBuffDescWidgetTest, ListsTheStepsByWhatTheyBring) {
    row(202).buffs.edit().clear(); // a step that brings nothing
    wearAll(2);
    auto* const bag = WindowManager::open<CharacterWindow>();
    click(bag->Btn_ItemSetBuff);
    ItemSetBuffDescWidget& panel = *bag->itemSetBuffDesc.made();
    EXPECT_EQ(panel.gradeEffectTab->getText(), "Grade C");
    EXPECT_EQ(panel.strengthenEffectTab->getText(), "Gear +2");
    EXPECT_EQ(panel.tierEffectTab->getText(), "Plain gear");
    EXPECT_EQ(panel.cashaccstrEffectTab->getText(), "Jewellery +0");
    // No star here: the worn gear is of grade C and the step asks for A.
    EXPECT_EQ(steps(panel), "All gear of grade A: Physical defence 8% Magic defence 8% Health 3%\n");
    click(panel.strengthenEffectTab);
    EXPECT_TRUE(steps(panel).starts_with("*All gear +2: Health 3%\nAll gear +3: Health 6%")) << steps(panel);
    for (const char* each : {"AmberRing", "AmberNecklace", "AmberEarring", "AmberBelt", "AmberBracelet"}) {
        const auto item = give(each, ++id);
        item->strengthen = 3;
        player.team->inventory.equip(item, item->data()->slot);
    }
    // The records were changed directly, so window and panel are both refreshed before their texts
    // are read.
    bag->InvalidateNow();
    panel.InvalidateNow();
    EXPECT_EQ(bag->itemSetBuff_cashaccstr->text, "+3");
    EXPECT_EQ(panel.cashaccstrEffectTab->getText(), "Jewellery +3");
    click(panel.cashaccstrEffectTab);
    EXPECT_NE(steps(panel).find("*All jewellery +3: Critical chance 2% Health 1%\n"), std::string::npos)
        << steps(panel);
    click(panel.strengthenEffectTab);
    bag->Close();
    WindowManager::open<CharacterWindow>();
    // The window comes back with the panel shut, yet the panel keeps the tab that was chosen
    // before closing.
    EXPECT_FALSE(panel.isActive());
    click(bag->Btn_ItemSetBuff);
    EXPECT_EQ(panel.current_tab(), panel.strengthenEffectTab);
}

} // namespace
} // namespace game
