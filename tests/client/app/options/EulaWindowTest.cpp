/*
 * Takes the consent window from opening to closing. Show gives null while no terms are set for the
 * running build stage; after that the window stays until both boxes are ticked at the moment of
 * confirming.
 */
#include "client/app/options/EulaWindow.h"

#include <gtest/gtest.h>

#include "client/app/options/EulaSettingData.h"
#include "core/settings/BuildSetting.h"
#include "tests/support/TestClient.h"

namespace game {
namespace {

TEST(EulaWindow, WaitsUntilThePlayerAgreesToBoth) {
    TestClient client;
    EXPECT_FALSE(EulaWindow::Show()) << "this edition has no terms";
    EulaSetting terms;
    terms.buildStages = {BuildSetting::runtimeStage()};
    terms.urlEula = "https://example.org/terms";
    EulaSettingData::Instance().eulaSettings = {terms};
    EulaWindow* const window = EulaWindow::Show();
    // The settings are shared, so they are emptied before an assertion can end the test. The terms
    // page still opens below, so the open window does not need them any more.
    EulaSettingData::Instance() = {};
    ASSERT_TRUE(window && EulaWindow::instance() == window);
    client.frames(1);
    EXPECT_EQ(window->message->text, "Please agree to the terms before you play.");
    client.click(window->Btn_ShowEula);
    client.click(window->Btn_ShowPrivacy); // there is no such page
    EXPECT_EQ(client.device.browser.opened, std::vector<std::string>{"https://example.org/terms"});

    client.click(window->chkAgreeEula);
    client.click(window->Btn_Confirm);
    EXPECT_TRUE(EulaWindow::instance()) << "one is missing";
    client.click(window->chkAgreePrivacy);
    // A second click unticks the box.
    client.click(window->chkAgreeEula);
    client.click(window->Btn_Confirm);
    EXPECT_TRUE(EulaWindow::instance()) << "one was taken back";
    client.click(window->chkAgreeEula);
    client.click(window->Btn_Confirm);
    client.frames(1);
    EXPECT_FALSE(EulaWindow::instance() || Scenes::find<EulaWindow>());
}

} // namespace
} // namespace game
