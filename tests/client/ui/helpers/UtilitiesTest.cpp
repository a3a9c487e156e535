/*
 * Covers small helpers that have little in common: a stopwatch, named flags, an angle, quitting,
 * system bars and the glow of the interface. Several of them work through static state, which the
 * tests set up themselves; the one about quitting also puts it back at its end.
 */
#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/app/options/OptionManager.h"
#include "client/platform/AppHelper.h"
#include "client/platform/DisableSystemUI.h"
#include "client/ui/helpers/Angle.h"
#include "client/ui/helpers/BloomCtrlOption.h"
#include "client/ui/helpers/EditorTime.h"
#include "client/ui/helpers/GlobalVars.h"
#include "client/ui/windows/IMainUI.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

TEST(Utilities, AStopwatchGoesOnInRealTime) {
    TestEngine engine;
    EditorTime time;
    time.Reset();
    // Game time stands still, yet 15 frames must count as half a second.
    FrameLoop::timeScale = 0;
    engine.frames(15);
    EXPECT_NEAR(time.deltaTime(), 0.5f, 1e-4);
    // A reading starts the next measurement: 3 more frames give 0.1 and not 0.6.
    engine.frames(3);
    EXPECT_NEAR(time.deltaTime(), 0.1f, 1e-4);
}

TEST(Utilities, AFlagIsOffUntilItIsSet) {
    EXPECT_FALSE(GlobalVars::Get("UtilitiesTest"));
    GlobalVars::Set("UtilitiesTest");
    EXPECT_TRUE(GlobalVars::Get("UtilitiesTest"));
}

TEST(Utilities, AnAngleIsGivenEitherWay) {
    Angle angle(180);
    EXPECT_FLOAT_EQ(angle.GetValueInRad(), 3.1415926f);
    angle.SetValueInRad(1.5707963f);
    EXPECT_FLOAT_EQ(angle.GetValueInDeg(), 90);
}

TEST(Utilities, OnlyTheGameItselfEndsTheProgram) {
    TestEngine engine;
    AppHelper::isApplicationQuit = false;
    // A plain quit() asks this callback and is refused while the flag is false; AppHelper::Quit()
    // gets through.
    Application::mayQuit = [] { return AppHelper::isApplicationQuit; };
    Application::quit();
    EXPECT_FALSE(Application::isQuitting());
    AppHelper::Quit();
    EXPECT_TRUE(Application::isQuitting());
    // Put back for the tests that follow in the same process.
    AppHelper::isApplicationQuit = false;
    Application::mayQuit = nullptr;
    Application::goOn();
}

TEST(Utilities, APhonesBarsAreHidden) {
    // The phone is handed to nobody: that it exists as a SystemBars is enough for DisableNavUI()
    // to reach it.
    struct Phone : SystemBars {
        int32_t flags = 0;
        void setVisibility(int32_t wanted) override { flags = wanted; }
    } phone;
    DisableSystemUI::DisableNavUI();
    EXPECT_EQ(phone.flags, 5894);
}

struct GlowingUI : Component, IMainUI {
    bool glows = false;
    void enableBloomToUICamera(bool enable) override { glows = enable; }
};

TEST(Utilities, TheInterfaceGlowsWithTheBestGraphicsOnly) {
    TestEngine engine;
    auto* scene = SceneObject::create("scene")->add<GlowingUI>();
    // Enabled before the option module is added and before IMainUI::instance is set here, which it
    // has to endure.
    auto* glow = scene->object()->add<BloomCtrlOption>(); // nothing to tell yet
    scene->start(ModuleManager::AddModule<OptionManager>());
    IMainUI::instance = scene;
    for (const int32_t quality : {0, 1, 2}) {
        OptionManager::options.grapicQuality.set(quality);
        // Going off and on makes the component apply the quality that was just set.
        glow->setEnabled(false);
        glow->setEnabled(true);
        EXPECT_EQ(scene->glows, quality == 2);
    }
    // The last round left the glow on, so disabling the component must put it out.
    glow->setEnabled(false);
    EXPECT_FALSE(scene->glows);
}

} // namespace
} // namespace game
