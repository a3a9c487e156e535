/*
 * Checks a row of attribute icons: how many places it shows, where the separators stand and how a
 * place fits a wide picture. The row keeps its places from one monster to the next, so the tests
 * call Set repeatedly on the same widget and look for traces of the previous content.
 */
#include "client/ui/display/MonsterAttributeIcon.h"

#include "data/characters/ChrData.h"
#include "data/framework/Data.h"
#include "data/presentation/ImgTable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(MonsterAttributeIcon, ReusesItsPlaces) {
    const SampleData data;
    TestClient client;
    auto* const row =
        Templates::make<MonsterAttributeIcon>("Ui/Widgets/MonsterAttributeIcon", client.canvas());
    const auto shown = [&] { // "o|o|o": each icon, and what follows it
        std::string all;
        for (const SceneObject* each : row->object()->children()) {
            // Places that are not in use remain children of the row, only inactive.
            if (!each->active()) continue;
            const auto* const slot = each->get<MonsterAttributeIcon::Attribute>();
            all += slot->seperator->object()->active() ? "o|" : "o";
        }
        return all;
    };
    row->Set(RaceType("Nobody"));
    EXPECT_EQ(shown(), "");
    row->Set(RaceType("Ogre"));
    EXPECT_EQ(shown(), "o|o|o|o");
    row->lineMaxIconCount = 2;
    row->Set(RaceType("Ogre"));
    // With two icons to a line, the second one ends its line and has no separator, just like the
    // last.
    EXPECT_EQ(shown(), "o|oo|o");
    row->Set(RaceType("Blacksmith"));
    // Four places were in use before, so three have to be hidden.
    EXPECT_EQ(shown(), "o");
    row->Clear();
    EXPECT_EQ(shown(), "");
}

TEST(MonsterAttributeIcon, GivesAWidePictureItsWidth) {
    TestClient client;
    auto* const row =
        Templates::make<MonsterAttributeIcon>("Ui/Widgets/MonsterAttributeIcon", client.canvas());
    auto& slot = *row->sampleAttribute;
    auto& layout = *slot.object()->get<LayoutElement>();
    slot.Set(TexturePath(), false);
    slot.alignToPicture();
    EXPECT_EQ(layout.preferredWidth, 30) << "without a picture all stays as it is";
    Texture wide(Picture(20, 10));
    slot.icon->picture = &wide;
    slot.alignToPicture();
    // The height of 24 is kept and the width follows the picture: 24 * 20 / 10 = 48.
    EXPECT_EQ(Rect::of(*slot.icon->object()).size(), Vector2(48, 24));
    EXPECT_EQ(layout.preferredWidth, 50);
    // Set has to undo the widening, because the place is used again for other pictures.
    slot.Set(TexturePath(), false);
    EXPECT_EQ(layout.preferredWidth, 30);
    EXPECT_EQ(Rect::of(*slot.icon->object()).size(), Vector2(24, 24)) << "the next picture is no wider";
}

} // namespace
} // namespace game
