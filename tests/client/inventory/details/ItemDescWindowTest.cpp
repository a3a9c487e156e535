/*
 * Covers the window that describes an item and the tooltip that wraps it. The first test lists
 * which parts are visible for gear, costumes, materials and gold, the second moves the pointer and
 * measures where the panel lands beside its anchor. The third shows one icon after another in a
 * tooltip and checks that the matching inner window opens, without controls, and that the others
 * stay shut.
 */
#include "client/inventory/details/ItemDescWindow.h"

#include <gmock/gmock.h>

#include "client/inventory/details/ItemTooltip.h"
#include "client/ui/windows/Window.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "records/team/pets/PetSchema.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class ItemDescWindowTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    SceneObject* const root = WindowManager::instance()->root->object();
};

TEST_F(ItemDescWindowTest, TellsOnlyWhatTheThingHas) {
    auto& window = *Templates::make<ItemDescWindow>("Ui/Windows/ItemDescWindow", root);
    // Names the active parts in the order of the table below, not as they are laid out, and ends
    // with the text for trading.
    const auto shown = [&] {
        std::string all;
        const std::pair<const char*, Component*> parts[] = {{"level", window.tmp_reqLevel},
                                                            {"itemlevel", window.tmp_equipLevel},
                                                            {"grade", window.grade},
                                                            {"ability", window.ability},
                                                            {"option", window.option},
                                                            {"classes", window.availableClasses},
                                                            {"durability", window.durabilityWidget}};
        for (const auto& [name, part] : parts) {
            if (part->object()->activeSelf()) all += std::string(name) + " ";
        }
        return all + window.tmp_tradable->text;
    };
    const RaceType crusader("Crusader");
    const auto sword = makeItem("FineSword_A");
    sword->option0 = 1;
    sword->SetFlag(ItemFlag::Gotcha);
    sword->SetFlag(ItemFlag::NoTrade);
    window.Set(1, sword, crusader);
    EXPECT_EQ(shown(), "level itemlevel grade ability option classes durability No");
    EXPECT_EQ(window.tmp_reqLevel->text, "15 > 1") << "a lottery item is for all";
    window.Set(1, makeItem("RedCape"), crusader);
    EXPECT_EQ(shown(), "level classes Yes") << "costumes have no grade";
    window.Set(std::make_shared<MaterialSchema>(0, itemNumber("WolfStew"), 2), crusader);
    EXPECT_EQ(shown(), "ability Yes");
    // Gold is no item, so every part in the table must be off. The window is the same one as
    // before, which shows that Set also hides what an earlier thing had switched on.
    window.Set(RewardType::Gold, 500);
    EXPECT_EQ(shown(), "No");
}

TEST_F(ItemDescWindowTest, StandsWhereTheFingerIsNot) {
    auto& window = *Templates::make<ItemDescWindow>("Ui/Windows/ItemDescWindow", root);
    // The position is measured on the window's first child, since that is the panel which
    // AlignPosition moves.
    const Rect& panel = Rect::of(*window.object()->children().front());
    const Rect& anchor = Rect::of(*SceneObject::create("anchor", root));
    const auto middle =
        Vector2(static_cast<float>(Screen::width()), static_cast<float>(Screen::height())) / 2;
    const auto place = [&](Vector2 finger) {
        Input::movePointer(finger);
        // One frame passes between moving the pointer and aligning, so that the new position has
        // been taken in.
        client.frames(1);
        window.AlignPosition(anchor);
    };
    place(middle);
    EXPECT_NEAR(panel.min().x, anchor.min().x, 0.1f);
    EXPECT_NEAR(panel.max().y, anchor.min().y, 0.1f) << "below it";
    // One step right of and below the middle turns both sides round: the right edges now meet and
    // the panel stands above the anchor. The exact middle still counts as the other case.
    place(middle + Vector2(1, -1));
    EXPECT_NEAR(panel.max().x, anchor.max().x, 0.1f);
    EXPECT_NEAR(panel.min().y, anchor.max().y, 0.1f);
}

TEST_F(ItemDescWindowTest, TooltipsOnlyTell) {
    auto& tooltip = *Templates::make<ItemTooltip>("Ui/ItemTooltip", root);
    auto& icon = *Templates::make<ItemIconWidget>("Ui/Widgets/ItemIconWidget", root);
    icon.Set(addItem("WornSword_A", 7), true);
    tooltip.Show(icon);
    EXPECT_TRUE(tooltip.wndItem->isActive());
    EXPECT_FALSE(tooltip.wndItem->BtnsAll->activeSelf() || tooltip.wndItem->Tab_Lock->object()->activeSelf());
    // Closing the inner window has to take the whole tooltip with it.
    tooltip.wndItem->Close();
    EXPECT_FALSE(tooltip.object()->activeSelf());

    const auto pet = std::make_shared<PetSchema>(7, 1, "Fox");
    pet->level = 3;
    pet->customName = "Rusty";
    icon.Set(pet);
    tooltip.Show(icon);
    EXPECT_TRUE(tooltip.wndPet->isActive());
    EXPECT_FALSE(tooltip.wndItem->isActive() || tooltip.wndVehicle->isActive());
    EXPECT_THAT(tooltip.wndPet->tmp_name->text, testing::StartsWith("Rusty"));
    EXPECT_EQ(pet->level, 3) << "it is the player's own";
    // The tooltip is still open for the pet here, so showing an empty icon must hide it and not
    // just do nothing.
    icon.Clear(ItemIconWidget::State::Empty1);
    tooltip.Show(icon);
    EXPECT_FALSE(tooltip.object()->activeSelf());
}

} // namespace
} // namespace game
