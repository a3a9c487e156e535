/*
 * Calls the UILabelUtil functions on labels built by hand and reads back the text, width and
 * active state that they leave behind. Every test makes its labels through make(), which puts them
 * under the canvas of the fixture's own TestClient, and mostly gives them their Label children
 * with addText(). Those texts are never assigned to label.text here, so a label has to come to its
 * text by itself; header and bodys are filled in by the tests.
 */
#include "client/widgets/labels/UILabelUtil.h"

#include <gtest/gtest.h>

#include "client/assets/text/LabelLocalFormat.h"
#include "engine/ui/Rect.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class UILabelTest : public testing::Test {
protected:
    TestClient client;

    Label* addText(SceneObject* parent) { return SceneObject::create("text", parent)->add<Label>(); }
    template <class T>
    T& make() {
        SceneObject* const object = SceneObject::create("label", client.canvas());
        Rect::of(*object).setSize({100, 20});
        return *object->add<T>();
    }
};

TEST_F(UILabelTest, WritesInTheHouseFormats) {
    UILabel& label = make<UILabel>();
    const Label& text = *addText(label.object());
    // The header is a second Label child, so this also checks that numbers still go to the first
    // one.
    label.header = addText(label.object());
    using namespace UILabelUtil;
    // The cases run in this order on one label. 1.25 would be 125 percent, but this call caps it
    // at 100. SetText stands last because the header it writes is checked after the loop.
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { SetLevel(&label, 7); }, "Lv.7"},
        {[&] { setInt(&label, 12345, true); }, "12,345"},
        {[&] { setRate(&label, 5, 1000); }, "5 / 1,000"},
        {[&] { setPercent(&label, 1.25f, false, true); }, "100%"},
        {[&] { setPercentWithAutoPlaces(&label, 0.5f, false); }, "50%"},
        {[&] { SetText(&label, "Power", "12"); }, "12"},
    };
    for (const auto& [write, expected] : cases) {
        write();
        EXPECT_EQ(text.text, expected);
    }
    EXPECT_EQ(label.header->text, "Power");
    // With its first flag set, a zero hides the whole object instead of writing "0%".
    setPercent(&label, 0, true, false);
    EXPECT_FALSE(label.object()->activeSelf());
}

TEST_F(UILabelTest, OneFollowsItsTextSeveralOnlyGrow) {
    const std::string longText = "A rather long text for a label", shortText = "Short";
    UILabel& label = make<UILabel>();
    addText(label.object());
    label.setWidth = true;
    UILabelWithBodys& several = make<UILabelWithBodys>();
    several.bodys = {addText(several.object()), addText(several.object())};
    several.setWidth = several.layout_width = true;

    const auto widthOf = [](const UILabelBase& each) { return Rect::of(*each.object()).size().x; };
    UILabelUtil::SetText(&label, longText);
    // Three texts for two bodys: the third is dropped, which the width below proves, as it is
    // exactly two long texts and no more.
    UILabelUtil::SetBodys(&several, {longText, longText, "one too many"});
    const float most = widthOf(several);
    EXPECT_EQ(most, 2 * widthOf(label));
    EXPECT_EQ(several.layoutWidth().preferred, most);
    // Without a flag for the height the layout gets -1 here, not a height measured from the texts.
    EXPECT_EQ(several.layoutHeight().preferred, -1);
    // Several bodys keep the greatest width reached so far, while the single label above shrinks
    // again with its text.
    UILabelUtil::SetBodys(&several, {shortText, shortText});
    EXPECT_EQ(widthOf(several), most);

    label.object()->setActive(false);
    // A hidden label takes the new text but keeps its old width. Showing it must be enough to
    // measure again, as nothing is written between setActive(true) and the last check.
    const float before = widthOf(label);
    UILabelUtil::SetText(&label, shortText);
    EXPECT_EQ(widthOf(label), before) << "while it is hidden";
    label.object()->setActive(true);
    EXPECT_LT(widthOf(label), before);
}

TEST_F(UILabelTest, WhatCodeWritesStaysInAnotherLanguage) {
    client.texts.set("ui", "lost", "Lost {0}");
    UILabel& label = make<UILabel>();
    Label& text = *addText(label.object());
    auto& localiser = *text.object()->add<LabelLocalFormat>();
    localiser.category = "ui";
    localiser.stringkey = "lost";
    UILabelUtil::SetLocalizedParam(&label, {3});
    EXPECT_EQ(text.text, "Lost 3");
    client.texts.set("ui", "lost", "{0} perdus");
    // Invalidate() fetches the changed pattern and fills in the 3 given earlier, so the parameters
    // have to outlive the call that set them.
    localiser.Invalidate();
    EXPECT_EQ(text.text, "3 perdus");
    // A parameter leaves the text in the hands of the localiser; a plain SetText() marks it as
    // written by code.
    EXPECT_FALSE(localiser.textSetByCode);
    UILabelUtil::SetText(&label, "Found");
    EXPECT_TRUE(localiser.textSetByCode);
}

TEST_F(UILabelTest, TellsOfWhatIsMissing) {
    LogCapture log;
    UILabelWithBodys& empty = make<UILabelWithBodys>();
    // setInt() passes over a null label without a word, whereas SetText() logs one. That is why
    // four calls leave three lines, in the order of the calls.
    UILabelUtil::setInt(nullptr, 1, false);
    EXPECT_TRUE(log.lines().empty());
    UILabelUtil::SetText(nullptr, "x");
    UILabelUtil::SetLevel(&make<UILabel>(), 1);
    UILabelUtil::SetBodys(&empty, {"x"});
    const std::vector<std::string> lines = log.lines();
    ASSERT_EQ(lines.size(), 3u);
    const char* const expected[] = {"label is null", "label.text is null", "label.bodys is null"};
    for (std::size_t i = 0; i < 3; ++i) EXPECT_NE(lines[i].find(expected[i]), std::string::npos) << lines[i];
}

} // namespace
} // namespace game
