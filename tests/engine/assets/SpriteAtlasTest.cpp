/*
 * Writes small pictures and atlas descriptions into a test engine's program folder and looks them
 * up again through the asset system. The fixture supplies one picture of known colours, and each
 * test adds the text that cuts it into parts. The first test follows a part from its file to a
 * template that names it by tag; the second gives descriptions that cannot be met.
 */
#include "engine/assets/SpriteAtlas.h"

#include <gtest/gtest.h>

#include "core/generic/EventLink.h"
#include "engine/assets/Assets.h"
#include "engine/templates/Templates.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

const Color red{1, 0, 0}, blue{0, 0, 1};

class SpriteAtlasTest : public testing::Test {
protected:
    // The test engine's folder holds the program folder, so a file written here as "Icons.png" is
    // looked up as "ui/icons...".
    void write(const std::string& name, const std::string& text) const {
        engine.device.folder.write("program/assets/ui/" + name, text);
    }
    // Red, with a blue upper right corner.
    SpriteAtlasTest() {
        // The body can already write files because engine, though declared further down, is
        // constructed before it runs.
        Picture icons(8, 4);
        for (int32_t x = 0; x < 8; ++x) {
            for (int32_t y = 0; y < 4; ++y) icons.setPixel(x, y, x >= 6 && y >= 2 ? blue : red);
        }
        const std::vector<uint8_t> png = icons.toPng();
        write("Icons.png", {png.begin(), png.end()});
    }
    TestEngine engine;
};

TEST_F(SpriteAtlasTest, GivesItsPartsWhereverPicturesAreLookedFor) {
    // The numbers of a part are x, y, width and height. Gem starts at (5, 2), so its pixel (0, 0)
    // is the red (5, 2) and its pixel (1, 0) the blue (6, 2).
    write("Icons.atlas", "# what players carry\npicture icons.png\nCoin 0 0 3 4\ngem 5 2 3 2\n");
    auto* gem = Assets::find<Texture>("ui/icons/Gem.png");
    ASSERT_TRUE(gem);
    EXPECT_EQ(gem->name(), "gem");
    EXPECT_EQ(gem->width(), 3);
    EXPECT_EQ(gem->height(), 2);
    EXPECT_EQ(gem->picture().pixel(0, 0), red);
    EXPECT_EQ(gem->picture().pixel(1, 0), blue);
    EXPECT_EQ(Assets::find<Texture>("ui/Icons/gem"), gem);
    EXPECT_FALSE(Assets::find<Texture>("ui/icons/ring"));

    Templates::addFile("Ui/Mark", "mark: Image\n  picture Treasure/coin\n");
    const auto markedWith = [&]() -> Texture* {
        return Templates::make("Ui/Mark", engine.canvas())->get<Image>()->picture;
    };
    EXPECT_FALSE(markedWith());
    // A template names the atlas by the tag Treasure, not by its folder. Until a listener answers
    // that tag, the image has no picture.
    const EventLink hearing(SpriteAtlas::requested,
                            [](const std::string& tag, const SpriteAtlas::Answer& answer) {
                                if (tag == "Treasure") answer(*Assets::find<SpriteAtlas>("ui/icons"));
                            });
    EXPECT_EQ(markedWith(), Assets::find<Texture>("ui/icons/coin"));
}

TEST_F(SpriteAtlasTest, IsNoneWhenAPartIsOutsideOfItsPicture) {
    // The cases are too wide, starting at the right edge, starting before the left edge, empty, a
    // sum of x and width beyond int32_t, and one number short.
    for (const char* part :
         {"a 0 0 9 1", "a 8 0 1 1", "a -1 0 2 2", "a 0 0 0 1", "a 1 0 2147483647 1", "a 1 1 1"}) {
        const LogCapture log;
        // part[2] is a char, so to_string gives its code: "a 8 0 1 1" becomes atlas569.
        const std::string name = "atlas" + std::to_string(part[2]) + std::to_string(std::string(part).size());
        write(name + ".atlas", std::string("picture Icons.png\n") + part);
        Folders::program /= "."; // whose files are known by now
        EXPECT_FALSE(Assets::find<Texture>("ui/" + name + "/a")) << part;
        EXPECT_EQ(log.lines().size(), 1u) << part;
    }
}

} // namespace
} // namespace game
