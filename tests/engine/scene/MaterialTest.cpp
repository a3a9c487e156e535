/*
 * Checks how materials are read from text files, together with the shader and pictures they name.
 * The tests write small files into the assets folder of the program and load them back through
 * Assets, so the lookup by name is covered too. A material's own values come before those of its
 * shader. Wrong files lead to a log line and no material, while a FilePictures object that is
 * asked for too much throws.
 */
#include "engine/scene/Material.h"

#include <gtest/gtest.h>

#include "core/tools/FileUtil.h"
#include "engine/assets/Assets.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class MaterialTest : public testing::Test {
protected:
    TestEngine engine;
    const std::filesystem::path folder = Folders::program / "assets";

    void write(const char* name, std::string_view text) const {
        // Names may contain folders that do not exist yet, and writing needs them to be there.
        std::filesystem::create_directories((folder / name).parent_path());
        FileUtil::writeText(folder / name, text);
    }
};

TEST_F(MaterialTest, IsReadWithItsShaderAndPictures) {
    Picture red(1, 1);
    red.setPixel(0, 0, {1, 0, 0, 1});
    const std::vector<uint8_t> png = red.toPng();
    // The size is passed along because a PNG contains zero bytes, at which a plain C string would
    // end.
    write("gold/Shine.png", {reinterpret_cast<const char*>(png.data()), png.size()});
    write("shaders/Transparent/Diffuse.shader", "# thin things\nkeyword transparent\n_Alpha 1\n_Rim 0.2\n");
    // The picture is named relative to the folder of the material, so it is found in "gold".
    write("gold/Gold.mat",
          "shader Transparent/Diffuse\nkeyword glows\n_Alpha 0.5\n_Color 1 0.8 0\n_MainTex picture "
          "Shine.png\n");
    // The ending is left out and the case differs from that of the file; both are allowed.
    auto* gold = Assets::load<Material>("gold/gold");
    ASSERT_TRUE(gold);
    EXPECT_EQ(gold->name(), "gold");
    EXPECT_EQ(gold->number("_Alpha"), 0.5f);
    // The material does not set this one, so it comes from the shader. The alpha above is set in
    // both, and the material's 0.5 wins.
    EXPECT_EQ(gold->number("_Rim"), 0.2f);
    // Three numbers are enough for a colour; its alpha is then 1.
    EXPECT_EQ(gold->color(), (Color{1, 0.8f, 0, 1}));
    EXPECT_TRUE(gold->shader->keywords.contains("transparent"));
    // One name leads to one shared shader, whatever its case.
    EXPECT_EQ(gold->shader, Shader::named("transparent/diffuse"));

    const auto copy = gold->copy();
    EXPECT_EQ(copy->shader, gold->shader);
    // The copy must keep hold of the picture, or unloading the original would take it away.
    gold->unload();
    EXPECT_EQ(copy->texture().texture->picture().pixel(0, 0), (Color{1, 0, 0, 1}))
        << "it has a life of its own";
}

TEST_F(MaterialTest, APictureThatIsNamedOftenIsReadOnce) {
    const std::vector<uint8_t> png = Picture(2, 2).toPng();
    write("Shine.png", {reinterpret_cast<const char*>(png.data()), png.size()});
    write("Twice.mat", "_MainTex picture Shine.png\n_Mask picture Shine.png\n");
    const auto* twice = Assets::load<Material>("twice");
    EXPECT_TRUE(twice->texture().texture);
    // Compares the pointers: equal content in two textures would not do.
    EXPECT_EQ(twice->texture().texture, twice->texture("_Mask").texture);

    FilePictures pictures;
    // One picture of the greatest size uses up what a FilePictures object may hold, so after it
    // even a single pixel under another name is refused.
    const Picture largest(Picture::maxSide, Picture::maxSide);
    EXPECT_TRUE(pictures.load("a", [&] { return largest; }));
    EXPECT_THROW(pictures.load("./a", [] { return Picture(1, 1); }), FormatException);
}

TEST_F(MaterialTest, IsNoneForAFileThatIsWrong) {
    // A word in place of a number, no value at all, two numbers where a colour needs at least
    // three, and a path that climbs out of the assets folder.
    const std::pair<const char*, const char*> cases[] = {{"word", "_Alpha half"},
                                                         {"none", "_Alpha"},
                                                         {"two", "_Color 1 2"},
                                                         {"picture", "_MainTex picture ../../key.png"}};
    for (const auto& [name, text] : cases) write((std::string(name) + ".mat").c_str(), text);
    LogCapture log;
    for (const auto& [name, text] : cases) EXPECT_FALSE(Assets::load<Material>(name)) << text;
    // One line for each file: a failure is neither silent nor reported twice.
    EXPECT_EQ(log.lines().size(), std::size(cases));
}

} // namespace
} // namespace game
