/*
 * Checks how a price is put into pictures and an amount, for currencies, materials, store products
 * and nothing at all. Each Set call works out the picture and the number anew, so one widget can
 * show one price after another. The later tests take parts away from the widget and compare a
 * price with what the player owns.
 */
#include "client/widgets/labels/PriceWidget.h"

#include "client/net/stores/IMarket.h"
#include "client/ui/windows/Window.h"
#include "data/presentation/ImgTable.h"
#include "data/store/StoreTable.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestItems.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// Gives every product the same cost, so the expected "4.99" does not depend on the row that is
// asked for.
struct Market : IMarket {
    Cost getProductCost(const StoreData&) override { return {"4.99", "USD"}; }
};

class PriceWidgetTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    PriceWidget& widget = *Templates::make<PriceWidget>("Ui/Widgets/PriceWidget", client.canvas());

    static StorePriceInfo price(RewardType type, int32_t amount, List<ItemType> items = {}) {
        StorePriceInfo price;
        price.paymentType = type;
        price.price = amount;
        price.materialItemTypes = std::move(items);
        return price;
    }
    // The pictures and the text in sight.
    std::string seen() const {
        // Lists the pictures in tree order, with "?" for an image that has none. The amount is
        // added only while its label is active, so "🐾 " with nothing behind it means a hidden
        // number.
        std::string all;
        for (Image* each : widget.object()->allInTree<Image>()) {
            all += (each->sign.picture.empty() ? "?" : each->sign.picture) + " ";
        }
        return all + (widget.tmp_num->object()->activeSelf() ? widget.tmp_num->text : "");
    }
};

TEST_F(PriceWidgetTest, ShowsWhatIsPaid) {
    const Market market;
    const auto& table = Data::LoadedTable<StoreTable>();
    const ItemType pelt = itemType("WolfPelt"), ore = itemType("IronOre");
    const auto materials = [](std::initializer_list<ItemType> items) { return List<ItemType>(items); };
    // The amount is price times count: 300 x 3 gives 900, and 2,000,000,000 x 3 no longer fits
    // into 32 bits. Real money is not multiplied, so ten starter packs still read 4.99. The second
    // argument of SetStorePrice picks one of a product's prices. The flag behind a material's
    // count hides an amount of 1 but not one of 2.
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[&] { widget.Set(PriceInfo(RewardType::Crystal, 300), 3); }, "💎 900"},
        {[&] { widget.Set(price(RewardType::Gold, 2'000'000'000), 3); }, "🪙 6,000,000,000"},
        {[&] { widget.Set(price(RewardType::Material, 5, materials({pelt})), 2); }, "🐾 10"},
        {[&] {
             widget.Set(price(RewardType::Material, 1, materials({pelt, ore, pelt, ore})), 1);
         },
         "🐾 🪨 🐾 1"}, // there is no room for a fourth
        {[&] { widget.Set(price(RewardType::Exp, 7), 1); }, "? 7"},
        {[&] { widget.Set(pelt, 1, true); }, "🐾 "},
        {[&] { widget.Set(pelt, 2, true); }, "🐾 2"},
        {[&] { widget.Set(pelt, 1, false); }, "🐾 1"},
        {[&] { widget.Set(nullptr, 1); }, "Free"},
        {[&] { widget.SetStorePrice(*table.Get("StarterPack"), 0, 10); }, "$ 4.99"},
        {[&] { widget.SetStorePrice(*table.Get("SilverBells"), 0, 2); }, "🪙 1,800"},
        {[&] { widget.SetStorePrice(*table.Get("SilverBells"), 1, 2); }, "💎 18"}};
    // All cases share one widget, so each also proves that nothing is left of the one before, such
    // as the three pictures of the mixed materials.
    for (const auto& [show, expected] : cases) {
        show();
        EXPECT_EQ(seen(), expected);
    }
}

TEST_F(PriceWidgetTest, TakesThePictureOfAPriceThatComesLater) {
    const ItemType pelt = itemType("WolfPelt");
    widget.Set(pelt, 2, false);
    EXPECT_EQ(seen(), "🐾 2");
    auto& images = dynamic_cast<ImgTable&>(*Data::GetTable(typeid(ImgTable)));
    // The widget has already looked for this row in vain. It must look again on the next Set and
    // then prefer the row's picture to the material's own.
    addRow(images, "price_WolfPelt").img = images.getFieldImg("Gold");
    widget.Set(pelt, 2, false);
    EXPECT_EQ(seen(), "🪙 2");
}

TEST_F(PriceWidgetTest, WritesOnlyTheAmountWithoutAPicture) {
    // With no icon to fill, Set must still work out and write the amount, also for materials,
    // where 5 x 2 gives 10.
    widget.icon = nullptr;
    widget.Set(price(RewardType::Gold, 1500), 1);
    EXPECT_EQ(widget.tmp_num->text, "1,500");
    widget.Set(price(RewardType::Material, 5, List<ItemType>({itemType("WolfPelt")})), 2);
    EXPECT_EQ(widget.tmp_num->text, "10");
}

TEST_F(PriceWidgetTest, SaysAllInWordsWithoutAnyPart) {
    // This widget is not made from a template and has none of its parts. Set then writes name and
    // amount as a sentence into the label on its own object.
    auto& words = SceneObject::create("words", client.canvas())->need<PriceWidget>();
    const Label& label = words.object()->need<Label>();
    const auto show = [&] {
        words.Set(price(RewardType::Material, 2, List<ItemType>({itemType("WolfPelt")})), 1);
        return label.text;
    };
    EXPECT_EQ(show(), "Wolf pelt x2");
    const TestTexts korean(LanguageType::Korean);
    // The sentence is built during Set, so show() has to call it again to get the other language.
    EXPECT_EQ(show(), "늑대 가죽 2개");
}

TEST_F(PriceWidgetTest, TellsHowManyOfThemThereAre) {
    addMaterial("WolfPelt", 3);
    widget.SetHas(itemType("WolfPelt"), 5);
    // Three owned of five needed: the owned number turns red while it is too small. Having exactly
    // enough leaves it plain.
    EXPECT_EQ(widget.tmp_num->text, "<color=#cc3300>3</color>/5");
    widget.SetHas(itemType("WolfPelt"), 3);
    EXPECT_EQ(widget.tmp_num->text, "3/3");
}

} // namespace
} // namespace game
