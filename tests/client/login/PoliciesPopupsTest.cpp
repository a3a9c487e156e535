/*
 * Follows the policies popup from its button to an opened page. The button shows before any server
 * status is there; the links inside depend on the addresses in that status, and clicking one hands
 * its address to the browser.
 */
#include "client/login/PoliciesPopups.h"

#include "client/app/modules/ModuleManager.h"
#include "client/app/status/VersionCheckModule.h"
#include "core/settings/BuildSetting.h"
#include "core/text/Format.h"
#include "engine/device/Desktop.h"
#include "tests/support/TestEngine.h"
#include "tests/support/login/StatusFile.h"

namespace game {
namespace {

// Keeps the address instead of opening a page. The test merely constructs it, and the popup's
// click still reaches it.
struct NotingBrowser : Browser {
    std::string opened;
    void open(const std::string& address) override { opened = address; }
};

TEST(PoliciesPopups, LeadToThePagesThatTheOperatorsName) {
    TestEngine engine;
    NotingBrowser browser;
    // Names the stage the tests run in, so the button shows in whichever build this is.
    Templates::addFile("Ui/Policies", format("Policies: PoliciesPopups\n  ApplyBuildStages {0}\n",
                                             BuildSetting::runtimeStage()));
    auto* policies = Templates::make<PoliciesPopups>("Ui/Policies", engine.canvas());
    policies->object()->setActive(true);
    const auto isShown = [](const auto& part) { return part->object()->activeSelf(); };
    EXPECT_TRUE(isShown(policies->Btn_Policies) && !policies->popupObj->activeSelf());

    writeStatus(R"({"ServerInfo": {"ServerState": {"State": "Normal"}, "Urls": {"Private": "https://p"}}})");
    ModuleManager::ClearError();
    ModuleManager::instance().start(ModuleManager::AddModule<VersionCheckModule>());
    engine.frames(3);
    // The status has an address for Private alone, so the other link stays hidden.
    EXPECT_TRUE(isShown(policies->Btn_Private) && !isShown(policies->Btn_Eulas));

    policies->Btn_Policies->clicked();
    EXPECT_TRUE(policies->popupObj->activeSelf());
    policies->Btn_Private->clicked();
    EXPECT_EQ(browser.opened, "https://p");
    // The same button opens and closes the popup.
    policies->Btn_Policies->clicked();
    EXPECT_FALSE(policies->popupObj->activeSelf());
}

} // namespace
} // namespace game
