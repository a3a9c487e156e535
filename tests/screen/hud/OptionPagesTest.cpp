/*
 * Pictures pages that need a client but no played field: the fandom box before and after an
 * account is linked, the credits, and an announcement. The texts and assets come from the sample
 * data, which is set up before the client. The announcement is also checked for what closing it
 * does.
 */
#include "client/app/options/AnnouncementWindow.h"
#include "client/app/options/CreditsWindow.h"
#include "client/app/options/FandomBoxWindow.h"
#include "core/definitions/FandomBoxInfo.h"
#include "core/tools/FileSystemDataProvider.h"
#include "tests/screen/TestWindow.h"
#include "tests/support/TestClient.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

TEST(OptionPages, ShowWhatBelongsToTheAccountAndTheGame) {
    const SampleData data;
    TestClient client;
    TestWindow window(client);
    if (!window) GTEST_SKIP() << "no display";
    auto* fandom = WindowManager::open<FandomBoxWindow>();
    window.look("option-fandom");
    Session::instance()->fandomBoxInfo = std::make_shared<FandomBoxInfo>(FandomBoxInfo{"20418"});
    // The window is open already when the session gets its box, so it has to be told to draw
    // itself anew.
    fandom->Invalidate();
    window.look("option-fandom-linked");
    fandom->Close();

    // The folder is made known before the credits open, so that their list can be found in it.
    FileSystemDataProvider::addAssetBundleFolder("cab_etclist", sampleDataDir() / "cab_etclist");
    auto* credits = WindowManager::open<CreditsWindow>();
    window.look("option-credits");
    client.click(credits->closeButton);

    auto* news = Templates::make<AnnouncementWindow>("Ui/AnnouncementWindow", nullptr);
    news->object()->setActive(true);
    bool isRead = false;
    news->ShowWindow("The servers rest on Tuesday from 6 to 8 in the morning.", [&] { isRead = true; });
    window.lookUprightToo("announcement");
    client.click(news->Btn_Close);
    // Closing must do both: call the handler, which sets isRead, and leave no announcement behind
    // as the instance.
    EXPECT_TRUE(isRead && !AnnouncementWindow::instance());
}

} // namespace
} // namespace game
