/*
 * Checks styles that are looked up by name in a look file, which SetUp writes anew for each test.
 * One test reads their values, one asks for a name that the file lacks, and one sees how a style
 * changes the width of a label.
 */
#include "engine/look/Style.h"

#include "engine/ui/Label.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

class StyleTest : public testing::Test {
protected:
    TestEngine engine;

    void SetUp() override {
        engine.device.folder.write(
            "program/templates/Data/Look.txt",
            "Look:\n  style name sign, top #FF0000, text #00FF00, size 30\n  style name box\n");
    }
};

TEST_F(StyleTest, HasWhatTheFileSays) {
    const Style style = "sign";
    EXPECT_EQ(style->top, (Color{1, 0, 0, 1}));
    EXPECT_EQ(style->text, (Color{0, 1, 0, 1}));
    EXPECT_EQ(Style("box")->text.a, 0) << "that of what it stands on";
    EXPECT_FALSE(Style(""));
}

TEST_F(StyleTest, TellsAboutAWrongName) {
    const LogCapture log;
    EXPECT_GT(Style("sing")->top.a, 0) << "it is seen all the same";
    EXPECT_EQ(log.lines(), std::vector<std::string>{"There is no style sing"});
    Templates::addFile("Ui/Page", "page: Image\n  style sing\n");
    // Code that asks for a wrong name still gets a visible style, but a template with one is not
    // made at all.
    EXPECT_EQ(Templates::make("Ui/Page", engine.canvas()), nullptr);
}

TEST_F(StyleTest, MakesLettersOfItsSizeUnlessTheyHaveTheirOwn) {
    auto* label = SceneObject::create("label", engine.canvas())->add<Label>();
    label->setText("1234567890");
    // Ten letters, each half as wide as the font size: size 30 of the style gives 150, and the
    // label's own size 10 goes before it and gives 50.
    EXPECT_EQ(label->preferredWidth(), 100);
    label->style = "sign";
    EXPECT_EQ(label->preferredWidth(), 150);
    label->fontSize = 10;
    EXPECT_EQ(label->preferredWidth(), 50);
}

} // namespace
} // namespace game
