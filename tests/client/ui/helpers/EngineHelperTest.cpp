/*
 * Checks the helpers that the user interface shares: showing, finding, placing and filling scene
 * objects, delayed actions, the experience gauge, pictures in files, and colours as text. Most
 * tests use a fixture with an engine and a panel on its canvas, and put their objects below that
 * panel. What is destroyed or delayed takes effect only as frames run, so such tests advance the
 * engine before they look. The gauge also needs the level table from the sample data.
 */
#include "client/ui/helpers/EngineHelper.h"

#include <gtest/gtest.h>

#include "client/ui/helpers/ChildAccess.h"
#include "client/ui/helpers/Helper.h"
#include "client/ui/helpers/UIUtil.h"
#include "core/tools/FileUtil.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"
#include "data/items/GradeType.h"
#include "engine/scene/Collider.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "engine/ui/layout/LineGroup.h"
#include "tests/support/LogCapture.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// The engine is declared first, because the panel is created on its canvas.
struct EngineHelperTest : testing::Test {
    TestEngine engine;
    SceneObject* panel = SceneObject::create("panel", engine.canvas());
    SceneObject* add(const char* name) { return SceneObject::create(name, panel); }
};

TEST_F(EngineHelperTest, ShowsWhatIsThere) {
    Ref<SceneObject> object = add("object");
    Ref<Label> label = object->add<Label>();
    EXPECT_FALSE(EngineHelper::setActive(label, false));
    EXPECT_FALSE(object->activeSelf());
    EXPECT_TRUE(EngineHelper::setActiveSafe(object, true));
    EXPECT_TRUE(EngineHelper::setActiveSafe(label, true));
    // Destroys at once, without waiting for a frame, so both references are dead in the next
    // calls. These have to answer false and not touch the object.
    object->destroyNow();
    EXPECT_FALSE(EngineHelper::setActive(label, true));
    EXPECT_FALSE(EngineHelper::setActiveSafe(object, true));
}

TEST_F(EngineHelperTest, AGreyButtonIsNotHit) {
    auto* image = add("image")->add<Image>();
    auto* collider = panel->add<BoxCollider>();
    // The first flag shows the button and the second lets it be used. The image is on a child, so
    // the grey has to reach the objects below the button.
    EngineHelper::InvalidateBtn(panel, true, false);
    EXPECT_EQ(image->color, (Color{0.5f, 0.5f, 0.5f, 1}));
    EXPECT_FALSE(collider->enabled());
    EngineHelper::InvalidateBtn(panel, false, true);
    // The collider stays off although the second flag is true: a hidden button cannot be hit.
    EXPECT_FALSE(panel->activeSelf() || collider->enabled());
    EngineHelper::InvalidateBtn(panel, true, true);
    EXPECT_EQ(image->color, (Color{1, 1, 1, 1}));
}

TEST_F(EngineHelperTest, FurnishesAndEmptiesAnObject) {
    auto* grid = panel->add<VerticalGroup>();
    auto* sample = SceneObject::create("sample", engine.canvas());
    sample->setLocalScale({2, 2, 2});
    sample->add<Label>();
    std::string texts;
    // The text records what the callback sees: each row is already in the panel and has a scale of
    // 1, although the sample has 2.
    EngineHelper::FillGridWithTemplate(grid, std::vector{3, 4}, *sample, [&](SceneObject& row, int number) {
        texts += toText(number) + row.parent()->name + toText(row.scale().x) + " ";
    });
    EXPECT_EQ(texts, "3panel1 4panel1 ");

    panel->layer = 5;
    // The new child takes the layer of its parent, and its scale is set back to 1.
    EngineHelper::addChild(panel, sample);
    EXPECT_EQ(sample->layer, 5);
    EXPECT_EQ(sample->localScale(), Vector3::one);
    sample->setActive(false);
    // Three children, of which the sample is inactive.
    EXPECT_EQ(EngineHelper::GetActiveChildCount(panel), 2);
    // The layer reaches the sample although it is inactive.
    EngineHelper::setLayer(7, panel);
    EXPECT_EQ(sample->layer, 7);

    EngineHelper::destroyAllChilds(grid);
    // The count is zero at once, while the list of children need be empty only after the next
    // frame.
    EXPECT_EQ(EngineHelper::GetActiveChildCount(panel), 0);
    engine.frames(1);
    EXPECT_TRUE(panel->children().empty());
}

TEST_F(EngineHelperTest, FindsPartsByNameAndPath) {
    SceneObject* icon = add("Icon");
    // Inactive on purpose: the searches below differ in whether they find it.
    icon->setActive(false);
    auto* image = icon->add<Image>();
    auto* before = add("Background")->add<Image>();
    // Capitals make no difference here, but the name has to match as a whole, so "ico" finds
    // nothing.
    EXPECT_EQ(EngineHelper::findChild(engine.canvas(), "ICON"), icon);
    EXPECT_EQ(EngineHelper::findChild(panel, "ico"), nullptr);
    EXPECT_EQ(EngineHelper::findTransform(engine.canvas(), "ICON"), nullptr);
    EXPECT_EQ(Helper::FindChildByName("ICON", engine.canvas(), true), icon);
    EXPECT_EQ(EngineHelper::getPath(icon, "."), "canvas.panel.Icon");
    EXPECT_EQ(ChildAccess::Find(panel, "Icon", true), icon);
    EXPECT_EQ(ChildAccess::Find(panel, "panel", true), nullptr) << "not below it";
    EXPECT_EQ(ChildAccess::GetChildComponent<Image>(panel), image);
    EXPECT_EQ(EngineHelper::findComponentsAll<Image>(panel).size(), 2u);
    // Unlike findComponentsAll, this leaves out the image on the inactive icon.
    EXPECT_EQ(EngineHelper::GetComponentInChildrenToList<Image>(panel).size(), 1u);
    EXPECT_EQ(ChildAccess::GetChild<Image>(engine.canvas(), "panel/Icon"), image);
    // The background comes first although the icon was created before it.
    EXPECT_EQ(ChildAccess::GetChildComponents<Image>(panel), (std::vector<Image*>{before, image}));
    EXPECT_EQ(ChildAccess::GetObjectsInScene<Image>().size(), 2u);

    const LogCapture log;
    // Filled beforehand, so the check shows that a failed Get clears the reference and does not
    // leave the old image in it.
    Ref<Image> found = image;
    ChildAccess::Get(engine.canvas(), "panel//Icon", found);
    EXPECT_FALSE(found);
    EXPECT_EQ(log.lines(), std::vector<std::string>{"Can't find panel//Icon"});
}

TEST_F(EngineHelperTest, PutsAPairSideBySide) {
    Rect &a = Rect::of(*add("a")), &b = Rect::of(*add("b"));
    b.setSize({20, 10});
    // Only x is set by the layout, so this height has to survive.
    a.anchoredPosition.y = 3;
    EngineHelper::layoutAandB(a, b, 30, 60, 10);
    EXPECT_EQ(a.anchoredPosition, Vector2(-40, 3));
    EXPECT_EQ(b.anchoredPosition.x, 20);
    // The left variant differs in where it puts b: at 0 and not at 20.
    EngineHelper::layoutAandBleft(a, b, 30, 60, 10);
    EXPECT_EQ(b.anchoredPosition.x, 0);
}

TEST_F(EngineHelperTest, ActsLater) {
    auto* runner = panel->add<Component>();
    SceneObject* hint = add("hint");
    int called = 0;
    runner->start(EngineHelper::delayed(0.5f, [&] { ++called; }));
    runner->start(EngineHelper::HideAfter(hint, 0.5f));
    // At 30 frames a second this is 0.47 s, just short of the delay. Three more make 0.57 s, just
    // past it.
    engine.frames(14);
    EXPECT_TRUE(called == 0 && hint->activeSelf());
    engine.frames(3);
    EXPECT_TRUE(called == 1 && !hint->activeSelf());
}

TEST_F(EngineHelperTest, ExperienceRunsThroughTheLevels) {
    const SampleData data;
    const auto& levels = Data::LoadedTable<LevelTable>();
    auto* gauge = &add("gauge")->need<Slider>();
    auto* label = SceneObject::create("label", gauge->object())->add<Label>();
    // From the middle of level 2 to the middle of level 4, so the gauge passes the starts of
    // levels 3 and 4.
    const int64_t from = levels.GetTotalExp("", 2, 0.5f, GradeType::None);
    const int64_t to = levels.GetTotalExp("", 4, 0.5f, GradeType::None);
    const auto add = [&](float duration) {
        std::vector<int32_t> reached;
        const auto note = [&](int32_t level) { reached.push_back(level); };
        EngineHelper::AddExp(gauge, from, to - from, "", GradeType::None, note, duration);
        // One frame more than the duration takes, so that the last step is included.
        engine.frames(static_cast<int>(duration * 30) + 1);
        EXPECT_NEAR(gauge->value(), levels.GetExpRate("", to, GradeType::None), 1e-4f);
        return reached;
    };
    EXPECT_EQ(add(1), (std::vector<int32_t>{3, 4}));
    EXPECT_EQ(label->text, "+" + toText(to - from));
    // Without a duration the gauge jumps to its end, and only the level reached is reported, not
    // those passed on the way.
    EXPECT_EQ(add(0), std::vector<int32_t>{4});
}

TEST_F(EngineHelperTest, KeepsAPictureInAFile) {
    Picture picture(4, 2);
    picture.setPixel(3, 1, {1, 0, 0, 1});
    // A missing file gives null, whereas a damaged one throws, as the loop below shows.
    EXPECT_EQ(Helper::ReadTextureFromFile("a.tex"), nullptr);
    Helper::WriteTextureToFile(Texture(picture), "a.tex");
    const auto read = Helper::ReadTextureFromFile("a.tex");
    ASSERT_TRUE(read);
    EXPECT_EQ(read->picture().pixel(3, 1), (Color{1, 0, 0, 1}));

    // The first byte of the width, of the length, and one of the picture.
    EXPECT_THROW(Helper::PathForDocumentsFile("../data/settings"), ArgumentException);
    const auto path = Helper::PathForDocumentsFile("a.tex");
    const std::string good = FileUtil::readText(path);
    for (const std::size_t place : {0, 11, 20}) {
        std::string damaged = good;
        // Flips a single bit and leaves the file's length as it was. Each round starts from the
        // good text, so there is just one fault at a time.
        damaged[place] ^= 0x40;
        FileUtil::writeText(path, damaged);
        EXPECT_THROW(Helper::ReadTextureFromFile("a.tex"), Exception) << place;
    }
}

TEST_F(EngineHelperTest, StretchesAPicture) {
    Picture picture(2, 1);
    picture.setPixel(1, 0, {1, 1, 1, 1});
    const Picture wide = EngineHelper::ScaleTexture(picture, 4, 2);
    // Column x is read at x / 4 of the width, and the two source pixels have their centres at 0.25
    // and 0.75. Column 2 is read at 0.5, midway between them, and gives 0.5; column 3 is right at
    // the white one.
    const float expected[] = {0, 0, 0.5f, 1};
    for (int x = 0; x < 4; ++x) EXPECT_NEAR(wide.pixel(x, 1).r, expected[x], 0.01f) << x;
}

TEST(UIUtil, WritesColoursAndCountsPages) {
    // Fractions are cut off: 0.5 * 255 = 127.5 becomes 127, which is 7F. The alpha is not written.
    EXPECT_EQ(UIUtil::ColorToHex({1, 0.5f, 0, 0.5f}), "FF7F00");
    // The result is the index of the last page, counted from 0: ten entries at five a page end on
    // page 1, the eleventh opens page 2. No entries give 0, not -1.
    const int32_t cases[][3] = {{0, 5, 0}, {5, 5, 0}, {10, 5, 1}, {11, 5, 2}};
    for (const auto& [count, perPage, last] : cases) EXPECT_EQ(UIUtil::CalcTotalPage(count, perPage), last);
}

TEST(Helper, MovesUpAndFades) {
    TestEngine engine;
    SceneObject* object = SceneObject::create("object");
    object->setPosition({1, 2, 3});
    Helper::AddY(*object, 4);
    EXPECT_EQ(object->position(), Vector3(1, 6, 3));
    Material material;
    // Only the alpha changes; the material keeps its white.
    Helper::SetAlpha(material, 0.5f);
    EXPECT_EQ(material.color(), (Color{1, 1, 1, 0.5f}));
}

TEST_F(EngineHelperTest, ColoursHaveTheirDigits) {
    EXPECT_EQ(UIUtil::ColorToHex({1, 0, 0, 0.5f}), "FF0000");
    EXPECT_EQ(UIUtil::HexToColor("FF8000", 1), (Color{1, 128 / 255.0f, 0, 1}));
    // The alpha is cut to whole steps of 255 as well: 127.5 becomes 127.
    EXPECT_EQ(UIUtil::HexToColor("ff8000", 0.5f).a, 127 / 255.0f);
    // Too short, a character that is no hexadecimal digit, and empty: each is refused and none is
    // read as some other colour.
    for (const char* const faulty : {"FF80", "FF80G0", ""})
        EXPECT_THROW(UIUtil::HexToColor(faulty, 1), FormatException);
}

TEST_F(EngineHelperTest, ShufflesEachInEachPlace) {
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 300; ++i) {
        std::vector<int> list{1, 2, 3};
        ChildAccess::Shuffle(list);
        orders.insert(list);
    }
    // Three elements have 3 * 2 * 1 = 6 orders. With a fair shuffle, the chance that one is
    // missing after 300 rounds is about 6 * (5/6)^300, which is practically nil.
    EXPECT_EQ(orders.size(), 6u);
}

} // namespace
} // namespace game
