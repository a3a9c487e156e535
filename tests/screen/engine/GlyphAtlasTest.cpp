#include "engine/screen/atlas/GlyphAtlas.h"

#include "tests/screen/TestWindow.h"

namespace game {
namespace {

// Strangers may write a chat full of letters that nobody else uses, and some displays show thousands at once.
TEST(GlyphAtlas, HoldsAllThatAFrameShows) {
    TestEngine engine;
    TestWindow window{engine};
    if (!window) GTEST_SKIP() << "no display";
    GlyphAtlas atlas([] {});
    int drawn = 0;
    const auto draw = [&] {
        ++drawn;
        return Drawing{.width = 40, .height = 40, .pixels = std::vector<uint8_t>(std::size_t{40} * 40 * 4)};
    };
    for (int frame = 0; frame < 4; ++frame) {
        drawn = 0;
        for (uint16_t letter = 0; letter < 3000; ++letter) atlas.find({&atlas, {letter}}, draw);
        TestWindow::show(1);
    }
    EXPECT_EQ(drawn, 0) << "it has drawn them in the frames before";
}

} // namespace
} // namespace game
