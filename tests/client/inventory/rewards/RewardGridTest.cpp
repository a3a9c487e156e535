/*
 * Fills a grid with the rewards of one category and reads back the title and the cells as one line
 * of text. The same companions go into each call, so the tests also show which categories leave
 * them out. The second test looks at a single cell across refreshes, since a cell may be asked to
 * show a pet that it already had.
 */
#include "client/inventory/rewards/RewardGrid.h"

#include "client/inventory/icons/ItemIconWidget.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class RewardGridTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    SmartGrid& grid = *Templates::make<SmartGrid>("SmartGrid", client.canvas());
    Label& title = *Templates::make<Label>("Label", client.canvas());
    // Pets and a vehicle are mixed on purpose: the grid puts the vehicle first and keeps the pets
    // in their given order.
    const std::vector<RewardGrid::EtcReward> companions{
        {"Fox", RewardItem::Type::Pet}, {"Pony", RewardItem::Type::Vehicle}, {"Owl", RewardItem::Type::Pet}};

    // Gives the title, a colon and then each visible cell by its type, as in "🎁 Others: Pony Fox
    // Owl".
    std::string show(RewardTypeCategory category, const std::vector<const char*>& names) {
        std::vector<const ItemData*> items;
        for (const char* each : names) items.push_back(Data::GetItemData(itemType(each)));
        RewardGrid::Set(&title, &grid, nullptr, category, items, companions);
        std::string all = title.text + ":";
        for (const SceneObject* each : grid.Objs()) {
            const auto& icon = *each->get<ItemIconWidget>();
            if (!each->activeSelf()) continue;
            if (icon.pet()) all += " " + icon.pet()->type.get();
            if (icon.vehicle()) all += " " + icon.vehicle()->type.get();
            if (icon.itemType() != ItemType::None) all += " " + toText(icon.itemType());
        }
        return all;
    }
};

TEST_F(RewardGridTest, ShowsOneCategory) {
    using Category = RewardTypeCategory;
    const std::vector<const char*> names{"WornSword_C", "HealingPotion", "FineSword_C", "Campfire",
                                         "OakWood"};
    // The fine sword comes first although it was given after the worn one, so the grid sorts and
    // does not keep the order of the list.
    EXPECT_EQ(show(Category::Equip, names), "⚔️ Equipment: FineSword_C WornSword_C");
    EXPECT_EQ(show(Category::Potion, names), "🧪 Potions: HealingPotion");
    // The wood was given too, but it appears under none of the three titles.
    EXPECT_EQ(show(Category::Etc, names), "🎁 Others: Campfire Pony Fox Owl");
    EXPECT_EQ(show(Category::Etc, {}), "🎁 Others: Pony Fox Owl");
}

TEST_F(RewardGridTest, ShowsAPetAgainThatWasCleared) {
    show(RewardTypeCategory::Etc, {});
    // Cell 0 is the pony, so cell 1 is the fox.
    auto& icon = *grid.Objs()[1]->get<ItemIconWidget>();
    const auto fox = icon.pet();
    grid.Refresh(false);
    EXPECT_EQ(icon.pet(), fox) << "the same one stays";
    // The next call brings the same fox. The cell must still be drawn anew, not skipped as
    // unchanged, or it would stay empty.
    icon.Clear(ItemIconWidget::State::Empty1);
    show(RewardTypeCategory::Etc, {});
    EXPECT_EQ(icon.state.state(), int32_t(ItemIconWidget::State::Normal));
}

} // namespace
} // namespace game
