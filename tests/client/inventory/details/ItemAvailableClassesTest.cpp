/*
 * Checks the button that tells whether an item can be worn and the list that it opens, with a row
 * for each class. listOf shows an item on the button, clicks it, reads the rows and closes the
 * list again, so the cases can follow one another on one button.
 */
#include "client/inventory/details/ItemAvailableClassesDetailWindow.h"
#include "client/inventory/details/ItemAvailableClassesWidget.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

class ItemAvailableClassesTest : public PlayedBag {
protected:
    ItemAvailableClassesWidget& button = *Templates::make<ItemAvailableClassesWidget>(
        "Ui/Widgets/ItemAvailableClassesWidget", WindowManager::instance()->root->object());

    std::string listOf(const char* item) {
        button.Show(*Data::GetItemData(itemType(item)));
        click(&button);
        std::string all;
        for (const SceneObject* each : Scenes::find<ItemAvailableClassesDetailWindow>()->smartGrid->Objs()) {
            const auto* const row = each->get<ItemAvailableClassesDetailElem>();
            if (each->active())
                all += row->classWidget->tmp_label->text + " " + row->tmp_available->text + " ";
        }
        // Closed before returning, as the next call clicks the button again and looks the list up
        // anew.
        Modal::instance()->AllClose();
        return all;
    }
};

TEST_F(ItemAvailableClassesTest, TellWhoCanWearAThing) {
    EXPECT_EQ(listOf("FineSword_A"), "Crusader Yes Archer No Wizard No ");
    EXPECT_EQ(button.available->text, "Yes");
    EXPECT_EQ(listOf("WornBow_A"), "Crusader No Archer Yes Wizard No ");
    // The button's own word goes with the Crusader row: Yes for the sword, No for the bow.
    EXPECT_EQ(button.available->text, "No");
    EXPECT_EQ(button.available->color, ItemAvailableClassesWidget::color_notavailable);
    EXPECT_EQ(listOf("CopperRing"), "Crusader Yes Archer Yes Wizard Yes ");
    // This alters the table row itself, so it has to come after the check that expects the bow to
    // be for archers.
    changeable(*Data::GetItemData(itemType("WornBow_A"))).modelId = ItemType::Gold;
    EXPECT_EQ(listOf("WornBow_A"), "Crusader Yes Archer Yes Wizard Yes ") << "it has no model that says so";
    button.Show(*Data::GetItemData(itemType("HealingPotion")));
    EXPECT_FALSE(button.object()->activeSelf());
}

TEST_F(ItemAvailableClassesTest, TheListStaysOnTheScreen) {
    // In the bottom right corner a list has no room below or to the right, so it must be pushed
    // back to end at both edges.
    Rect::of(*button.object()).place("right 0 bottom 0 width 300 height 30");
    button.Show(*Data::GetItemData(itemType("FineSword_A")));
    click(&button);
    const Rect& list = Rect::of(*Scenes::find<ItemAvailableClassesDetailWindow>()->object());
    EXPECT_NEAR(list.min().y, 0, 0.1f);
    EXPECT_NEAR(list.max().x, static_cast<float>(Screen::width()), 0.1f);
}

} // namespace
} // namespace game
