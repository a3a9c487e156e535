/*
 * Takes the client through a forced update check in a played field. A lock set on the server
 * starts the check, which first waits until a set time, then reads a text for the client's build
 * from a local web server. "ERROR" makes the client tell the player and leave for the choice of
 * characters, while "LIVE;1" lets him play on. The last part repeats it without a team in the
 * session, where the way out is the login scene.
 */
#include "client/news/ForcedAppUpdateManager.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/modules/ModuleManager.h"
#include "client/app/status/ClientBuildSettingHelper.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/ui/messages/MessageWindow.h"
#include "core/settings/VexaVersion.h"
#include "core/time/TimeUtil.h"
#include "messages/login/Teams.h"
#include "server/GameServer.h"
#include "server/subjects/operators/ClosedContents.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SkipTime.h"
#include "tests/support/web/TestWebFiles.h"

namespace game {
namespace {

using Seq = ForcedAppUpdateManager::AppUpdateCheckSeq;
using LockType = ClosedContents::LockType;

TEST(ForcedAppUpdate, SendsAwayWhoseVersionHasExpired) {
    PlayedField play("Village");
    TestWebFiles files;
    ClientBuildSettingHelper::contentAddress = files.address();
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<ForcedAppUpdateManager>());
    const auto version = SceneObject::create("version")->add<VersionCheckModule>();
    VersionCheckModule::Instance = version;
    VersionCheckModule::statusFile.clear();
    const ForcedAppUpdateManager& updates = *ForcedAppUpdateManager::Instance;
    // Leaves 0.3 s for the lock to reach the client, so that callers can read the state of the
    // check right after.
    const auto set = [&](LockType state) {
        ClosedContents::set(play.game.server, ContentLockType::ForcedAppUpdateCheck, "0", state);
        play.client.wait(0.3f);
    };
    const auto goesOn = [&] { return updates.curCheckSeq() == Seq::Waiting; };
    const auto answer = [&](const char* text) {
        files.set(format("/HOLLY/buildcode/Standalone_{0}.txt", VexaVersion::buildCode), text);
    };

    set(LockType::Lock);
    EXPECT_EQ(updates.curCheckSeq(), Seq::Timecheck);
    // Both times are unsigned, so a time already past would wrap to a huge number and fail the
    // upper bound. The lower bound of 299 leaves room for a second that goes by during the wait in
    // set.
    const uint32_t wait = updates.nextUpdateCheckingTime() - TimeUtil::GetCurrentUSec();
    EXPECT_TRUE(wait >= 299 && wait < 600) << wait;
    set(LockType::None);
    EXPECT_TRUE(goesOn());

    play.game.server.wire.answer<NetMsg::GoToSelectChr>([](const auto&) { return nullptr; });
    for (const bool hasExpired : {true, false}) {
        answer(hasExpired ? "ERROR" : "LIVE;1");
        set(LockType::Lock);
        // A question is already open when the check ends. It must still be there afterwards, and
        // the notice comes only once it is answered.
        const Ref<MessageWindow> question =
            hasExpired ? MessageWindow::ShowYesNo("confirm_logout", {}) : nullptr;
        // As much as the longest delay allowed above, so the check is due whatever time was
        // chosen.
        skipSeconds(600);
        play.client.frames(2);
        EXPECT_NE(updates.curCheckSeq(), Seq::Timecheck);
        if (hasExpired) {
            EXPECT_TRUE(play.client.soon(goesOn));
            play.client.wait(0.3f);
            ASSERT_TRUE(question) << "the player is about to answer it";
            play.client.click(question->Btn_No);
            play.client.frames(3);
        }
        // In the expired round the check already waits again here, so the three frames after the
        // click are what give the notice time to open.
        EXPECT_TRUE(play.client.soon([&] { return goesOn() || MessageWindow::isMessageWindowActive(); }));
        const MessageWindow* const told = MessageWindow::GetMessageWindow();
        ASSERT_EQ(told && told->isActive(), hasExpired);
        if (hasExpired) play.client.click(told->Btn_Ok);
        EXPECT_TRUE(play.client.soon(goesOn));
    }
    // Counts both rounds together: one request from the expired build and none from the live one.
    EXPECT_TRUE(
        play.client.soon([&] { return play.game.server.wire.all<NetMsg::GoToSelectChr>().size() == 1; }));

    // By then he may have left by himself.
    Session::instance()->teamInfo = nullptr;
    std::vector<SceneType> wanted;
    play.client.canvas()->add<Component>()->listen(UnifiedSceneManager::wanted,
                                                   [&](SceneType scene) { wanted.push_back(scene); });
    answer("ERROR");
    set(LockType::None);
    set(LockType::Lock);
    skipSeconds(600);
    EXPECT_TRUE(play.client.soon([] { return MessageWindow::isMessageWindowActive(); }));
    EXPECT_TRUE(goesOn()) << "the next lock counts";
    // The notice is closed from code here, not with Ok, and the scene must change all the same.
    MessageWindow::CloseWnd();
    EXPECT_TRUE(play.client.soon([&] { return !wanted.empty(); }));
    EXPECT_EQ(wanted, std::vector{SceneType::LoginScene});
    // The address is static and would otherwise outlive the web server of this test.
    ClientBuildSettingHelper::contentAddress.clear();
}

} // namespace
} // namespace game
