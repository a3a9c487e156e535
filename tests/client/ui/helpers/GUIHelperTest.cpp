/*
 * Pins down the texts, pictures, sizes, fades and sounds that the GUIHelper functions give to
 * interface elements. The fixture supplies an engine and a label on its canvas; a test calls a
 * helper and reads the result back from the element, stepping frames where a change takes time.
 * Null elements are passed in as well, and the calls must return with a log line or without any
 * effect.
 */
#include "client/ui/helpers/GUIHelper.h"

#include <gtest/gtest.h>

#include <locale>

#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/ui/display/SubImgHolder.h"
#include "core/generic/EventLink.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/items/GradeType.h"
#include "engine/assets/Texture.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct GUIHelperTest : testing::Test {
    TestEngine engine;
    // Must stay below engine: members are built in the order of their declaration, and the label
    // needs the canvas.
    Label* label = &SceneObject::create("label", engine.canvas())->need<Label>();

    GUIHelperTest() { TestTexts::forget(); } // those of a game that somebody has played before
};

// A device of a country that writes "12,5".
struct DecimalComma : std::numpunct<char> {
    char do_decimal_point() const override { return ','; }
};

TEST_F(GUIHelperTest, WritesNumbersInTheHouseFormats) {
    using namespace GUIHelper;
    // The comma locale is global only while the array below is filled, so the texts are built
    // under it and must still have a decimal point. The locale owns the facet and deletes it.
    const std::locale before = std::locale::global(std::locale(std::locale(), new DecimalComma));
    // The icon number is the tier plus 2, so tier 1 gives sprite 3, while tier 0 stays a plain 0.
    // Grouping drops the fraction even when 2 places are asked for. Percents lose trailing zeros,
    // a place count of -1 lets 0.003 keep the one digit it needs, and the last flag caps 150% at
    // 100%.
    const std::pair<std::string, const char*> cases[] = {
        {buildInt(99, true), "99"},
        {buildInt(1000, true), "1,000"},
        {buildInt(-1005, true), "-1,005"},
        {buildInt(1000), "1000"},
        {buildCount(0), ""},
        {buildCount(1500), "x1,500"},
        {getTierString(0), "0"},
        {getTierString(1), "<sprite=3>"},
        {getStrengthenString(7), "+7"},
        {getStrengthenString(2000000000), "+2000000000"}, // as a server may send it
        {getTierString(2000000000), "<sprite=2000000002>"},
        {buildFloat(1234.56f, 2, true), "1,234"},
        {buildFloat(1234.56f, 1), "1234.6"},
        {buildPercent(0.25f, 2), "25%"},
        {buildPercent(0.125f, 1), "12.5%"},
        {buildPercent(0.125f, 0), "12%"},
        {buildPercent(0.003f, -1), "0.3%"},
        {buildPercent(1.5f, 0, true), "100%"},
        {buildPercent(1.5f, 0), "150%"},
    };
    std::locale::global(before);
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);

    // The number of places follows the rate: none for 0.05, two for 0.0012, so that a small rate
    // does not read as 0%.
    const std::pair<float, const char*> rates[] = {{0.05f, "5%"}, {0.0012f, "0.12%"}, {0, "0%"}, {2, "200%"}};
    for (const auto& [rate, expected] : rates) {
        setPercentWithAutoPlaces(label, rate);
        EXPECT_EQ(label->text, expected);
    }
    const LogCapture log;
    setPercentWithAutoPlaces(nullptr, 1);
    EXPECT_EQ(log.lines().size(), 1u);
    // Below the total both parts are coloured; at 10 of 10 the colours go. The call without
    // colours groups the digits and puts spaces around the slash.
    setRate(label, 3, 10, "ff0000", "ffffff");
    EXPECT_EQ(label->text, "<color=#ff0000>3</color><color=#ffffff>/10</color>");
    setRate(label, 10, 10, "ff0000", "ffffff");
    EXPECT_EQ(label->text, "10/10");
    setRate(label, 1500, 20000);
    EXPECT_EQ(label->text, "1,500 / 20,000");
    // Fractions are cut and not rounded: 3.9 becomes 3.
    const float done = 3.9f, all = 10.2f;
    setRate(label, done, all);
    EXPECT_EQ(label->text, "3 / 10");
    setRange(label, 10, 20);
    EXPECT_EQ(label->text, "10-20");
    // 26 hours are 1 day and 2 hours. With the same flag, an empty duration hides the label's
    // object.
    setDuration(label, Duration::Parse("26h"), true);
    EXPECT_EQ(label->text, "1D 2H");
    setDuration(label, {}, true);
    EXPECT_FALSE(label->object()->active());
    setLevel(nullptr, 3); // nothing to do
}

TEST_F(GUIHelperTest, ShowsExperienceUpToTheLastLevel) {
    const SampleData data;
    const auto& levels = Data::LoadedTable<LevelTable>();
    auto* gauge = &SceneObject::create("gauge", engine.canvas())->need<Slider>();
    // The total experience halfway through level 3. The first call is not told the level, so it
    // has to find it from this amount, and the gauge must stand at about 0.5.
    const int64_t half = levels.GetTotalExp("", 3, 0.5f, GradeType::None);
    GUIHelper::SetExp("", GradeType::None, half, label, gauge);
    EXPECT_TRUE(
        label->text.ends_with(" / " + GUIHelper::buildInt(levels.GetReqExp("", 3, GradeType::None), true)))
        << label->text;
    EXPECT_NEAR(gauge->value(), 0.5f, 0.01f);
    // With 3 passed as well, the same amount reads MAX and fills the gauge.
    GUIHelper::SetExp("", 3, GradeType::None, half, label, gauge);
    EXPECT_EQ(label->text, "MAX");
    EXPECT_EQ(gauge->value(), 1);
    // At zero the fill object is switched off, not just shrunk.
    GUIHelper::setValue(gauge, 0);
    EXPECT_FALSE(gauge->fill->object()->activeSelf());
}

TEST_F(GUIHelperTest, TakesTagsOutOfTexts) {
    // An opening bracket that begins no tag stays in the text.
    EXPECT_EQ(GUIHelper::RemoveTagOfText("<b>a</b> and <b>b</b> < c"), "a and b < c");
    std::string text = "a\nb";
    // Line breaks go only along with a tag: without one the call returns false and leaves the text
    // as it was.
    EXPECT_FALSE(GUIHelper::RemoveTagAndCRLF(text));
    EXPECT_EQ(text, "a\nb");
    text = "<i>a\r\nb";
    EXPECT_TRUE(GUIHelper::RemoveTagAndCRLF(text));
    EXPECT_EQ(text, "ab");
}

TEST_F(GUIHelperTest, FillsTheTextThatALabelNames) {
    TestTexts texts;
    texts.set("ui", "rate", "{0} of {1}");
    texts.set("ui", "count", "only {0}");
    auto* local = label->object()->add<LabelLocalFormat>();
    local->category = "ui";
    local->stringkey = "rate";
    // Category and key come from the component on the label; the longer call below names them
    // itself, and these win over the component's.
    GUIHelper::setFormat(label, 3, 4);
    EXPECT_EQ(label->text, "3 of 4");
    GUIHelper::setFormat(label, "ui", "count", 5);
    EXPECT_EQ(label->text, "only 5");
}

TEST_F(GUIHelperTest, FitsAPictureIntoItsHolder) {
    auto* holder = SceneObject::create("holder", engine.canvas());
    Rect::of(*holder).setSize({200, 200});
    auto* image = &SceneObject::create("image", holder)->need<Image>();
    Texture picture(Picture(100, 50));
    EXPECT_TRUE(GUIHelper::setTexture(image, &picture));
    // For 100 by 50 in a holder of 200 by 200 the candidates are 200/100 = 2 and 200/50 = 4. True
    // takes the smaller, so the whole picture fits; false takes the larger, so the holder is
    // covered. The size itself stays native, only the scale changes.
    GUIHelper::setNativeSizeWithScale(image, true);
    EXPECT_EQ(Rect::of(*image->object()).size(), Vector2(100, 50));
    EXPECT_EQ(image->object()->localScale().x, 2);
    GUIHelper::setNativeSizeWithScale(image, false);
    EXPECT_EQ(image->object()->localScale().x, 4);
    // Now the holder stretches with the canvas. No helper is called after the resize, so the scale
    // has to adapt by itself: the larger of 720/100 and 1280/50, which is 25.6.
    Rect::of(*holder).place("left 0 right 0 top 0 bottom 0");
    GUIHelper::setNativeSizeWithScale(image, false);
    Screen::resize(720, 1280);
    EXPECT_NEAR(image->object()->localScale().x, 1280 / 50.0f, 0.01f) << "it covers a turned screen, too";
    Screen::resize(1280, 720);

    const LogCapture log;
    // A picture that can't be loaded also clears the one shown before, so the icon of something
    // else does not linger.
    EXPECT_FALSE(GUIHelper::setSprite(image, TexturePath("Icon/Etc/none.png")));
    EXPECT_FALSE(image->picture);
    EXPECT_FALSE(GUIHelper::setSprite(nullptr, TexturePath()));
    EXPECT_EQ(log.lines().size(), 2u);
}

TEST_F(GUIHelperTest, ALockedIconIsGrey) {
    Folders::program = sampleDataDir().parent_path();
    auto* image = &SceneObject::create("image", engine.canvas())->need<Image>();
    GUIHelper::setGrayScale(image, true);
    EXPECT_TRUE(image->material && image->material->keywords.contains(Material::grey));
    // Turning the grey off removes the material altogether, not only its keyword.
    GUIHelper::setGrayScale(image, false);
    EXPECT_FALSE(image->material);
}

TEST_F(GUIHelperTest, AnIconMayHaveASecondPicture) {
    const LogCapture log;
    auto* image = &SceneObject::create("image", engine.canvas())->need<Image>();
    GUIHelper::setSprite(image, std::pair(TexturePath("icons/a.png"), TexturePath("icons/frame.png")));
    const auto* second = image->object()->get<SubImgHolder>();
    ASSERT_TRUE(second);
    EXPECT_TRUE(second->childImg->object()->active());
    // A single path has to hide the second image, or the old frame would stay on a reused icon.
    GUIHelper::setSprite(image, TexturePath("icons/b.png")); // of another item
    EXPECT_FALSE(second->childImg->object()->active());
}

TEST_F(GUIHelperTest, AFullGridHasRoomForMore) {
    auto* grid = SceneObject::create("grid", engine.canvas())->add<GridLayout>();
    int32_t col = 0, row = 0;
    grid->fixedColumns = 3;
    // Six cells fill two rows of three, yet a third row is counted.
    GUIHelper::calcColRow(*grid, 6, col, row);
    EXPECT_TRUE(col == 3 && row == 3) << col << " " << row;
    grid->cellSize = {10, 20};
    grid->spacing = {1, 2};
    // Gaps lie only between cells: 3 * 10 + 2 * 1 = 32 wide and 3 * 20 + 2 * 2 = 64 high.
    GUIHelper::spanSize(grid, col, row);
    EXPECT_EQ(Rect::of(*grid->object()).size(), Vector2(32, 64));
}

TEST_F(GUIHelperTest, FadesAllBelow) {
    auto* below = SceneObject::create("below", label->object())->add<Image>();
    GUIHelper::FadeOut(label, 1);
    // A test frame is 1/30 of a second, so 15 of them are half of the fade; 17 more make 32 and
    // pass its end.
    engine.frames(15);
    EXPECT_NEAR(below->color.a, 0.5f, 0.05f);
    EXPECT_EQ(below->color.a, label->color.a);
    engine.frames(17);
    EXPECT_EQ(below->color.a, 0);
    // A duration of 0 takes effect at once, without a frame in between.
    GUIHelper::FadeIn(label, 0);
    EXPECT_EQ(below->color.a, 1);
}

TEST_F(GUIHelperTest, AButtonIsHeard) {
    std::vector<std::string> sounds;
    // Declared after sounds, so the link is destroyed before the vector that its callback fills.
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& id) { sounds.push_back(id); });
    auto* button = &SceneObject::create("button", engine.canvas())->need<Button>();
    // An empty handler still makes the button sound, with btn unless another name is given. The
    // second call adds to the first instead of replacing it, and the sounds come in the order of
    // the calls.
    GUIHelper::AddButtonHandler(button, {});
    GUIHelper::AddButtonHandler(button, {}, "coins");
    Layout::placeChanged();
    engine.click(button);
    EXPECT_EQ(sounds, (std::vector<std::string>{"btn", "coins"}));
}

} // namespace
} // namespace game
