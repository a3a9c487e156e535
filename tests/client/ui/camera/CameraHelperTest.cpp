/*
 * Checks how a camera's picture is fitted to the screen and how it is saved. The helper works out
 * the largest centred part with given proportions, the behaviour applies that to a camera's
 * viewport, and CameraClick writes a picture file. Viewports are parts of the screen from 0 to 1,
 * so each test sets the screen's size first.
 */
#include "client/ui/camera/CameraHelper.h"

#include <gtest/gtest.h>

#include "client/ui/camera/CameraClick.h"
#include "client/ui/camera/RetainAspectRatioBehaviour.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Screen.h"
#include "engine/scene/RenderTexture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

void expectViewport(const Camera::Viewport& is, const Camera::Viewport& expected) {
    EXPECT_NEAR(is.x, expected.x, 1e-5f);
    EXPECT_NEAR(is.y, expected.y, 1e-5f);
    EXPECT_NEAR(is.width, expected.width, 1e-5f);
    EXPECT_NEAR(is.height, expected.height, 1e-5f);
}

class CameraHelperTest : public testing::Test {
protected:
    TestEngine engine;
    Camera* camera = SceneObject::create("eye")->add<Camera>();
};

TEST_F(CameraHelperTest, KeepsProportionsInTheMiddleOfTheScreen) {
    Screen::resize(2400, 1080);
    // At a height of 1080, 16:9 is 1920 wide, 0.8 of 2400, which leaves 0.1 on each side. On the
    // square screen the height is 9/16 = 0.5625, with 0.21875 below and above.
    expectViewport(CameraHelper::RetainAspectRatio(16, 9), {0.1f, 0, 0.8f, 1});
    Screen::resize(1080, 1080);
    expectViewport(CameraHelper::RetainAspectRatio(16, 9), {0, 0.21875f, 1, 0.5625f});
}

TEST_F(CameraHelperTest, FitsItsCameraIntoWhatThatHad) {
    Screen::resize(2400, 1080);
    // With replace the old viewport does not matter. Otherwise it is narrowed within itself: 0.5 *
    // 0.8 = 0.4, and to keep the right edge at 1 it begins at 0.6.
    const struct {
        bool replace, left;
        Camera::Viewport before, after;
    } cases[] = {{true, false, {0, 0, 0.5f, 0.5f}, {0.1f, 0, 0.8f, 1}},
                 {false, false, {0, 0, 1, 1}, {0.2f, 0, 0.8f, 1}}, // to the right edge
                 {false, true, {0, 0, 1, 1}, {0, 0, 0.8f, 1}},
                 {false, false, {0.5f, 0.5f, 0.5f, 0.5f}, {0.6f, 0.5f, 0.4f, 0.5f}}};
    auto* fit = camera->object()->add<RetainAspectRatioBehaviour>();
    for (const auto& [replace, left, before, after] : cases) {
        camera->viewport = before;
        fit->replace = replace;
        fit->leftScale = left;
        fit->DoReset();
        expectViewport(camera->viewport, after);
    }

    // A camera that draws into a texture is left alone.
    RenderTexture texture(16, 16);
    camera->target = &texture;
    camera->viewport = {};
    fit->DoReset();
    EXPECT_EQ(camera->viewport, Camera::Viewport());
}

TEST_F(CameraHelperTest, WritesWhatACameraSeesAsAPicture) {
    auto* click = camera->object()->add<CameraClick>();
    click->ClickScreenShot(); // no screen
    EXPECT_TRUE(click->SaveDirectory().empty());

    Screen::resize(32, 20);
    // The photographer is static: it gives an empty picture of the size asked for and is taken
    // away again after the shot. The height of 20 then shows that the screen's size was used.
    Camera::photographer = [](Camera&, int32_t width, int32_t height) { return Picture(width, height); };
    click->ClickScreenShot();
    Camera::photographer = nullptr;
    const auto file = *std::filesystem::directory_iterator(click->SaveDirectory());
    EXPECT_EQ(file.path().extension(), ".png");
    EXPECT_EQ(Picture::read(FileUtil::readBytes(file)).height(), 20);
}

} // namespace
} // namespace game
