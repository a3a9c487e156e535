/*
 * Reads the ability lines that the widget shows for items, options and pets, joined into one
 * string. The fixture makes a widget on the canvas, linesOf fills it from an item record, and
 * lines collects the active elements in grid order. The tests change flags, strengthening or table
 * rows between two fillings of the same widget, so they also show that old lines do not linger.
 */
#include "client/inventory/details/ItemAbilityWidget.h"

#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/items/options/ItemOptionListTable.h"
#include "data/pets/PetData.h"
#include "tests/support/Changeable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"

namespace game {
namespace {

class ItemAbilityWidgetTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    const RaceType race = RaceType("Crusader");
    ItemAbilityWidget* widget = nullptr;

    ItemAbilityWidgetTest() { makeWidget(); }
    void makeWidget() { widget = Templates::make<ItemAbilityWidget>("ItemAbilityWidget", client.canvas()); }

    // "Physical attack 150 | Critical chance  2%"
    std::string lines() const {
        std::string all;
        for (const SceneObject* each : widget->grid->Objs()) {
            if (!each->activeSelf()) continue;
            const auto* const line = each->get<ItemAbilityWidgetElem>();
            // The element's template may come without tmp_nextval, so the pointer is checked
            // before its object is asked.
            const bool grows = line->tmp_nextval && line->tmp_nextval->object()->activeSelf();
            all += (all.empty() ? "" : " | ") + line->tmp_type->text + " " + line->tmp_val->text +
                   (grows ? " " + line->tmp_nextval->text : "");
        }
        return all;
    }
    // SetItem has to return true even when no line results, as for a sword whose only buff has not
    // begun yet.
    std::string linesOf(const ItemSchemaBase& item) {
        EXPECT_TRUE(widget->SetItem(1, item, race));
        return lines();
    }
};

TEST_F(ItemAbilityWidgetTest, ListsWhatAnItemGives) {
    const auto sword = makeItem("WornSword_B");
    EXPECT_EQ(linesOf(*sword), "Physical attack 188 | Critical chance  2%");
    // The flag field is assigned as a whole, so each case carries just this one flag.
    sword->flag = static_cast<int32_t>(ItemFlag::Unidentified);
    EXPECT_EQ(linesOf(*sword), "Physical attack ??? | Critical chance ???");
    sword->flag = static_cast<int32_t>(ItemFlag::Broken);
    EXPECT_EQ(linesOf(*sword), "Physical attack <color=red>188 | Critical chance <color=red> 2%");

    sword->flag = static_cast<int32_t>(ItemFlag::Gotcha);
    EXPECT_EQ(linesOf(*sword), "More experience 25% | Physical attack 188 | Critical chance  2%");
    EXPECT_FALSE(widget->SetItem(itemType("OakWood"), race));
    EXPECT_FALSE(widget->SetItem(ItemType::None, race));
}

TEST_F(ItemAbilityWidgetTest, TellsWhatTheNextLevelGives) {
    Templates::addFile("Ui/Widgets/ItemAbilityWidgetElem",
                       "ItemAbilityWidgetElem: ItemAbilityWidgetElem\n  tmp_nextval: Label\n");
    // The widget has to be made again, so that it is built with the element file that was just
    // added, the one with a tmp_nextval label.
    makeWidget();
    auto& row = changeable(*Data::GetItemData(itemType("WornSword_C")));
    // The buff begins at +5 and the sword is at +4. It gives nothing now, hence no line; with
    // includeNextStr the line reads 0 now and +187 for the next level.
    row.buffs[0].minStrengthen = 5;
    const auto sword = makeItem("WornSword_C");
    sword->strengthen = 4;
    EXPECT_EQ(linesOf(*sword), "");
    widget->includeNextStr = true;
    EXPECT_EQ(linesOf(*sword), "Physical attack 0 +187");
    widget->SetPet(race, *Data::GetPetData("Owl"));
    EXPECT_EQ(lines().find("+"), std::string::npos) << "that was the sword's";
}

TEST_F(ItemAbilityWidgetTest, ListsBuffsAndOptionsAndTheirSpan) {
    EXPECT_TRUE(widget->SetItem(itemType("WolfStew"), race));
    EXPECT_EQ(lines(), "Physical attack  5% | Magic attack  5% | Lasts 30m");
    EXPECT_TRUE(widget->SetItem(itemType("VigourStone"), race));
    EXPECT_EQ(lines(), "Health 200 | Health 400 | Health 800");

    const auto options =
        Data::LoadedTable<ItemOptionListTable>().GetItemOptionListUnit(itemType("VigourStone"));
    auto& line = *widget->grid->getFirst()->get<ItemAbilityWidgetElem>();
    // The line's own amount runs from 200 to 200, while the options bring 200, 400 and 800. The
    // span shown must therefore come from the options: 200 ~ 800.
    line.Set({MonsterAbilityType::MaxHp, Amount::Type::POINT, 200, 200}, false, false, race,
             {options->begin(), options->end()});
    EXPECT_EQ(line.tmp_val->text, "200 ~ 800");
}

TEST_F(ItemAbilityWidgetTest, ListsWhatAPetGivesAtItsBest) {
    widget->SetPet(race, *Data::GetPetData("Owl"));
    const std::string owl = lines();
    EXPECT_TRUE(owl.starts_with("Magic attack ")) << owl;
    // A pet whose id is not in the data leaves the lines of the last known pet standing.
    PetData unknown;
    unknown.id = "Nobody";
    widget->SetPet(race, unknown);
    EXPECT_EQ(lines(), owl) << "nothing changes";
}

} // namespace
} // namespace game
