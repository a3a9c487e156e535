/*
 * Follows two dictionaries of a component from a template text into an object, and from there into
 * its copy. One has enum keys; the keys of the other refer to objects, which in a copy must be the
 * copy's own children.
 */
#include "client/ui/helpers/SerializableDictionary.h"

#include <gtest/gtest.h>

#include "core/generic/Enum.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

GAME_ENUM(Taste, Sweet, Sour, Bitter)

class TasteChart : public Component {
public:
    SerializableDictionary<Taste, std::string> names;
    SerializableDictionary<Ref<SceneObject>, float> weights;
    COMPONENT
};
AUTHORED(TasteChart, Component, names, weights)

TEST(SerializableDictionary, IsFilledByATemplateAndCopied) {
    TestEngine engine;
    Templates::addFile("Ui/Tastes", R"(
chart: TasteChart
  names key Sour, value Lemon
  names key Sweet, value Sugar
  names key Sour, value Lime
  weights key spoon, value 0.5
  spoon:
)");
    auto* chart = Templates::make<TasteChart>("Ui/Tastes", nullptr);
    // Sour is given twice, and the later value, Lime, wins.
    EXPECT_EQ(chart->names.dictionary,
              (Dictionary<Taste, std::string>{{Taste::Sour, "Lime"}, {Taste::Sweet, "Sugar"}}));
    // The text uses spoon as a key before it declares the child of that name, and the key still
    // refers to that child.
    SceneObject* spoon = chart->object()->child("spoon");
    ASSERT_TRUE(chart->weights.dictionary.find(Ref(spoon)));

    chart->names.dictionary[Taste::Bitter] = "Coffee"; // what code has added is copied too
    auto* copied = Templates::copy(*chart->object(), nullptr)->get<TasteChart>();
    EXPECT_EQ(copied->names.dictionary, chart->names.dictionary);
    // The copied key is no longer the original spoon but the child of the same name below the
    // copy, with its weight kept.
    EXPECT_FALSE(copied->weights.dictionary.find(Ref(spoon)));
    const float* weight = copied->weights.dictionary.find(Ref(copied->object()->child("spoon")));
    ASSERT_TRUE(weight);
    EXPECT_EQ(*weight, 0.5f);
}

} // namespace
} // namespace game
