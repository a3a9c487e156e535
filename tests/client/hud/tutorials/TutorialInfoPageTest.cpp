/*
 * Shows page data on a tutorial page and checks where the text and the arrow land and what can be
 * read back. Two pages are made from the same template: base is left untouched and is the pattern
 * to which the other is reset before each showing. One page object thus serves for many sets of
 * data, and nothing of the last set may remain on it.
 */
#include "client/hud/tutorials/TutorialInfoPage.h"

#include <gtest/gtest.h>

#include "core/json/JsonSerialize.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Canvas.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

class TutorialInfoPageTest : public testing::Test {
protected:
    const SampleData data;
    TestClient client;
    SceneObject& canvas = *SceneObject::create("canvas");
    // make() hangs the pages under canvas, so they must be declared after it.
    TutorialInfoPage &base = make(), &page = make();

    TutorialInfoPageTest() { canvas.add<Canvas>()->bare(); }
    TutorialInfoPage& make() {
        return *Templates::make<TutorialInfoPage>("Ui/Tutorials/TutorialInfoPage", &canvas);
    }
    // The reset comes before the data, or it would wipe out what was just set. The text box is
    // placed last, after a frame has been played with the new data.
    void show(const TutorialPageData& shown) {
        page.ResetPage(base);
        page.SetData(shown);
        client.frames(1);
        page.RefreshTextBox();
    }
    Vector2 placeOfText() const { return page.textBoxRt->object()->localPosition(); }
};

TEST_F(TutorialInfoPageTest, PutsTheTextBesideThePointer) {
    TutorialPageData shown;
    shown.textBoxInfo.horizontalPos = TutorialHorizontalPositionType::Right;
    shown.textBoxInfo.verticalPos = TutorialVerticalPositionType::Middle;
    shown.textBoxInfo.textBoxPosX = 10;
    shown.textBoxInfo.textBoxPosY = -4;
    show(shown);
    EXPECT_EQ(placeOfText(), Vector2(200, -4));
    // Only insidePoint changes. The box goes from 200 to -110 along x, while y stays at the -4 of
    // textBoxPosY.
    shown.textBoxInfo.insidePoint = true;
    show(shown);
    EXPECT_EQ(placeOfText(), Vector2(-110, -4));
    // This lies far outside the canvas, so the box is pushed back until its right edge meets the
    // canvas's right edge.
    shown.textBoxInfo.textBoxPosX = 5000;
    show(shown);
    EXPECT_FLOAT_EQ(page.textBoxRt->max().x, Rect::of(canvas).max().x) << "it stays on the screen";
}

TEST_F(TutorialInfoPageTest, ForgetsThePictureOfTheLastPage) {
    page.pointMask = SceneObject::create("mask", page.object())->add<Image>();
    page.pointMask->sign.picture = "Shop";
    TutorialPageData shown;
    // None has to undo both things: the picture left in the mask and the visible pointImage.
    shown.pointInfo.pointTexture = TutorialTextureType::None;
    show(shown);
    EXPECT_EQ(page.pointMask->sign.picture, "");
    EXPECT_FALSE(page.pointImage->object()->activeSelf());
}

// What an author has not changed is read back as it was, after any other page.
TEST_F(TutorialInfoPageTest, IsReadBackAsItsData) {
    TutorialPageData plain, mirrored;
    mirrored.pageIdx = 3;
    mirrored.useBg = true;
    mirrored.magnet = {"", -1, 40, -25.5f};
    mirrored.textBoxInfo.textBoxWidth = 250;
    mirrored.textBoxInfo.textBoxPosX = 12.25f;
    mirrored.pointInfo.useScaleTween = true;
    mirrored.pointInfo.imageWidth = 90;
    mirrored.arrowInfo = {TutorialTextureType::Arrow_Default, {}, true, true, true, 30};
    // The plain page comes a second time after the mirrored one, so a field that the reset forgot
    // would differ in the text.
    for (const TutorialPageData& each : {plain, mirrored, plain}) {
        show(each);
        const auto json = [](const TutorialPageData& one) {
            return JsonSerialize::serializeToJson(one, true, true, true);
        };
        EXPECT_EQ(json(page.GetEditedPageData()), json(each));
    }
    show(mirrored);
    EXPECT_LT(page.lineRect->object()->localScale().x, 0);
    // The mirrored arrow turns its 30 degrees the other way. That is -30, which reads as 360 - 30
    // = 330.
    EXPECT_NEAR(page.lineRect->object()->localRotation().eulerAngles().z, 330, 0.01f);
}

} // namespace
} // namespace game
