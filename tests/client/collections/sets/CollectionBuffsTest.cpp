// What complete collections bring, and the choice of what to see.
#include <gmock/gmock.h>

#include "client/app/storage/ClientSaveData.h"
#include "client/collections/sets/CollectionBuffListWidget.h"
#include "client/collections/sets/CollectionListFilterWidget.h"
#include "client/collections/sets/CollectionListWidget.h"
#include "client/collections/sets/CollectionWindow.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"
#include "engine/device/Input.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedBag.h"

namespace game {
namespace {

using testing::ElementsAre;

using CollectionBuffsTest = PlayedBag;

TEST_F(CollectionBuffsTest, ALineTellsWhereItComesFrom) {
    auto& weapons = changeable(*Data::CollectionTable()->Get(1));
    // One ability gets both a rate and points, to see that the two are not added together. The
    // negative rate is the case of a line without a value.
    weapons.buffs = {{MonsterAbilityType::MaxHp, Amount::Rate(0.05f)},
                     {MonsterAbilityType::MaxHp, Amount::Point(3)},
                     {MonsterAbilityType::MoveSpeed, Amount::Rate(-0.05f)}};
    auto& closed = changeable(*Data::CollectionTable()->Get(2));
    closed.disabled = true; // since he has completed it
    for (const int32_t id : {1, 2, 4, 9, 1000001, 5000001}) mine().collection.AddCollected(id, 0, 0);
    auto* const window = WindowManager::open<CollectionWindow>(false, CollectionType::Item);
    click(window->Btn_ShowBuffList);
    const auto& panel = static_cast<CollectionBuffListWidget&>(*window->buffDetailList);
    std::vector<std::string> shown;
    for (SceneObject* const each : panel.grid->Objs()) {
        const auto* const line = each->get<BuffListItem>();
        // Lines that the grid holds but has switched off do not count as shown.
        if (each->activeSelf()) shown.push_back(line->tmp_abilname->text + ":" + line->tmp_val->text);
    }
    // For health, the 3 points of the weapons and the 200 of the first hunt make 203, while the
    // rate of 0.05 stands apart as 5%. The speed line has its name, but tmp_val stays empty for a
    // rate of -0.05.
    EXPECT_THAT(shown, ElementsAre("Health: 5%, 203", "Speed:", "Physical defence:40", "Magic defence:40"));

    // The tooltip lasts only as long as the pointer is held on a line, so it is pressed here and
    // let go after reading.
    Input::movePointer(Rect::of(*panel.grid->Objs().front()).center());
    Input::press(Key::pointer);
    ASSERT_TRUE(client.until([&] { return panel.tooltip->object()->activeSelf(); }, 2));
    shown.clear();
    for (SceneObject* const each : panel.tooltip->grid->Objs()) {
        const auto* const line = each->get<BuffDetailElem>();
        if (each->activeSelf()) shown.push_back(line->tmp_name->text + ":" + line->tmp_amount->text);
    }
    // The same 5% and 203 as in the line above, split by the collections they come from.
    EXPECT_THAT(shown, ElementsAre("Worn weapons: 5%, 3", "First hunt:200"));
    Input::release(Key::pointer);
    client.frames(3);
    EXPECT_FALSE(panel.tooltip->object()->activeSelf());
    closed.disabled = false;
}

TEST_F(CollectionBuffsTest, ShowsOnlyWhatBringsTheChosenAbilities) {
    auto* const window = WindowManager::open<CollectionWindow>(false, CollectionType::Item);
    client.frames(3);
    // Counted before any filter is set, to compare with after the reset.
    const int32_t all = window->list->count();
    click(window->Btn_Filter);
    auto& filter = static_cast<CollectionListFilterWidget&>(*window->filterWidget);
    // The first option is an ability that, of the listed collections, only number 1 brings.
    click(filter.filiterGrid->Objs().front()->get<StatFilterOptionTabMenu>());
    click(filter.btn_saveClose);
    ASSERT_EQ(window->list->count(), 1);
    EXPECT_EQ(window->list->at(0).id, 1);
    click(window->Btn_Filter);
    // Resetting takes effect at once, without the button that saves and closes.
    click(filter.btn_reset);
    EXPECT_EQ(window->list->count(), all);
}

} // namespace
} // namespace game
