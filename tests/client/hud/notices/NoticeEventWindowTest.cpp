/*
 * Checks the news window from the server's answer to what the player reads. The fixture answers
 * each request for notices with its own list, so a test fills the list first and then opens the
 * window, which asks for it and appears once the answer is there. What has been read is remembered
 * in the preferences and decides which rows carry a mark. Further tests cover pictures that load
 * late, the way to the store, notices withdrawn meanwhile, and a game that gets no news at all.
 */
#include "client/hud/notices/NoticeEventWindow.h"

#include <gtest/gtest.h>

#include "client/app/modules/ModuleManager.h"
#include "client/assets/text/LocalData.h"
#include "client/hud/MainUI.h"
#include "client/hud/menu/MenuWindow.h"
#include "client/net/stores/IStore.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/time/TimeUtil.h"
#include "data/store/StoreData.h"
#include "engine/device/Preferences.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"
#include "tests/support/web/TestWebServer.h"

namespace game {
namespace {

using NetMsg::GetNoticeList;

// The notice runs for 100 seconds from now. Its title holds both languages in one string, and the
// rows show the part for the current one.
std::shared_ptr<NoticeInfoScheme> makeNotice(uint64_t uid, NoticeType type, const std::string& contents) {
    auto notice = std::make_shared<NoticeInfoScheme>();
    notice->uid = uid;
    notice->type = type;
    notice->title = "<en>News " + toText(uid) + "<ko>소식";
    notice->contents = contents;
    notice->endTime = TimeUtil::GetCurrentUSec() + 100;
    return notice;
}

class NoticeWindow : public testing::Test {
protected:
    NoticeWindow() {
        ModuleManager::instance().start(ModuleManager::AddModule<NoticeDataManager>());
        ModuleManager::instance().start(ModuleManager::AddModule<TextureUpDownLoader>());
        // The handler reads the list when it is asked, not when it is set up, so changes that a
        // test makes later still reach the next window.
        play.game.server.wire.answer<GetNoticeList>([this](const GetNoticeList& ask) {
            auto reply = std::make_shared<GetNoticeList::Result>(&ask);
            reply->infolist = list;
            return reply;
        });
    }

    // The window comes after the server's answer, so this waits for it and then gives it two
    // frames to fill its rows. If it does not come, the check fails but the test goes on to use
    // the window.
    NoticeEventWindow& open(NoticeEventWindow::NoticeDataType type) {
        NoticeEventWindow::open(type, *MainUI::instance->mainMenuWindow());
        EXPECT_TRUE(play.client.soon([] {
            const auto* const window = WindowManager::get<NoticeEventWindow>(false);
            return window && window->isActive();
        }));
        play.client.frames(2);
        return *WindowManager::get<NoticeEventWindow>(false);
    }
    static std::string titles(const NoticeEventWindow& window) { // "*" for those that nobody has read
        std::string all;
        for (const SceneObject* const row : window.gridBtns->Objs()) {
            // Rows that are not in use may stay in the grid as inactive objects and do not count.
            if (!row->activeSelf()) continue;
            const bool isNew = row->get<NoticeEventBtn>()->newMark->activeSelf();
            all += row->get<TabMenu>()->getText() + (isNew ? "* " : " ");
        }
        return all;
    }

    PlayedField play{"Village"};
    List<std::shared_ptr<NoticeInfoScheme>> list;
};

TEST_F(NoticeWindow, ListsWhatIsOnNow) {
    using enum NoticeEventWindow::NoticeDataType;
    NoticeEventWindow& empty = open(Notice);
    EXPECT_EQ(empty.noDataMsg->text, "There is no news.");
    empty.Close();

    for (const uint64_t uid : {1, 2, 3, 4, 5})
        list.edit().push_back(makeNotice(uid, NoticeType::Notice, "text"));
    // Each notice gets one difference. Notice 3 leads by its view order, and 2 comes before 1
    // because it ends later. Notice 4 ended long ago, and 5 belongs to the other tab.
    list.edit()[1]->endTime += 10;
    list.edit()[2]->viewOrder = 1;
    list.edit()[3]->endTime = 1;
    list.edit()[4]->type = NoticeType::Event;
    NoticeEventWindow& window = open(Notice);
    // Notice 3 has lost its mark already, because opening the window shows the first row and that
    // counts as reading.
    EXPECT_EQ(titles(window), "News 3 News 2* News 1* ");
    EXPECT_EQ(window.noticeMsg->text, "text");
    EXPECT_TRUE(MainUI::instance->mainMenuWindow()->tabNews->selected());
    // The number is the uid of the notice, not its row: the mark goes from News 1, which stands
    // last.
    window.processSelect(1);
    EXPECT_EQ(titles(window), "News 3 News 2* News 1 ");
    EXPECT_EQ(Preferences::text("NoticeEventReadInfo"), "3;1");
    play.client.click(window.closeBtn);
    play.client.frames(2);

    // Notice 1 leaves the server's list, so its uid must drop out of the saved ones. Notice 3 is
    // still listed and stays saved, although the window now shows events.
    list.edit().erase(list.edit().begin());
    EXPECT_EQ(titles(open(Event)), "News 5 ");
    EXPECT_EQ(Preferences::text("NoticeEventReadInfo"), "3;5") << "the others are listed no more";
}

// The picture of one notice comes when the player reads the next.
TEST_F(NoticeWindow, ShowsPicturesWhereTheyBelong) {
    const TestWebServer server([](const TestWebServer::Request&) {
        const auto file = Picture(20, 10).toPng();
        return TestWebServer::Reply{std::string(file.begin(), file.end())};
    });
    list.edit() = {makeNotice(1, NoticeType::Event, server.address() + "/a"),
                   makeNotice(2, NoticeType::Event, "text"),
                   makeNotice(3, NoticeType::Event, server.address() + "/b")};
    NoticeEventWindow& window = open(NoticeEventWindow::NoticeDataType::Event);
    EXPECT_TRUE(play.client.soon([&] { return window.noticeImg->object()->activeSelf(); }));
    const Vector2 size = window.noticeImg->content->size();
    // The picture fills the width of the view and keeps its proportions: 20 by 10 gives half the
    // width as height.
    EXPECT_EQ(size, Vector2(window.noticeImg->view().size().x, window.noticeImg->view().size().x / 2));

    window.processSelect(3);
    EXPECT_TRUE(window.loadingMark->activeSelf());
    // The picture of notice 3 is still on its way when the choice moves to 2, which is plain text.
    window.processSelect(2);
    // Waiting for the second request makes sure that the picture was really asked for. The 30
    // frames then give it time to arrive, and it must not cover the text.
    EXPECT_TRUE(play.client.soon([&] { return server.requests().size() == 2; }));
    play.client.frames(30);
    EXPECT_FALSE(window.noticeImg->object()->activeSelf());
    EXPECT_EQ(window.noticeMsg->text, "text");
}

TEST_F(NoticeWindow, LeadsToTheStore) {
    struct TestStore : IStore {
        std::string opened;
        // Notes each category that the window asks for. As with the locks, the store takes effect
        // by existing.
        bool open(StoreMenuCategory menu, const StoreData*) override {
            opened += toText(menu) + " ";
            return true;
        }
    } store;
    list.edit() = {makeNotice(1, NoticeType::Event, "text")};
    for (const auto action : {NoticeEventAction::NoAction, NoticeEventAction::Store_Gold}) {
        // The server hands out this same notice, so the change is seen as soon as the window is
        // opened again.
        list.edit()[0]->eventAction = action;
        NoticeEventWindow& window = open(NoticeEventWindow::NoticeDataType::Event);
        play.client.click(window.noticeEventBody);
        window.Close();
        play.client.frames(2);
    }
    // One entry for two clicks: the notice without an action opens nothing. Where the gold menu is
    // not available, the store is opened without a category.
    EXPECT_EQ(store.opened, StoreData::IsAbleMenu(StoreMenuCategory::Gold) ? "Gold " : "None ");
}

TEST_F(NoticeWindow, WhatIsWithdrawnMeanwhileCannotBeRead) {
    for (const uint64_t uid : {1, 2}) list.edit().push_back(makeNotice(uid, NoticeType::Notice, "text"));
    NoticeEventWindow& window = open(NoticeEventWindow::NoticeDataType::Notice);
    NetMsg::Notice_DeleteMsg withdrawn;
    withdrawn.uid = 2;
    // The row stays in the open window after the withdrawal. Clicking it must give the line for
    // missing news instead of the old text.
    play.player.there().push(withdrawn);
    play.client.wait(0.5f);
    play.client.click(window.gridBtns->Objs()[1]);
    play.client.frames(2);
    EXPECT_TRUE(window.noDataMsg->object()->active() && !window.noticeMsg->object()->active());
}

// The back key works while the server is asked.
TEST_F(NoticeWindow, StaysAwayFromWhoHasClosedTheMenu) {
    list.edit() = {makeNotice(1, NoticeType::Event, "text")};
    MainMenuWindow& bar = *MainUI::instance->mainMenuWindow();
    play.client.click(bar.tabMainMenu);
    play.client.frames(2);
    // The answer is held back so that the back key comes before it. The wait afterwards lets it
    // arrive, and it must open nothing.
    play.game.server.wire.lag = 20;
    play.client.click(bar.mainMenu->Btn_Event);
    play.ui().OnBackButton();
    play.client.wait(2);
    EXPECT_FALSE(bar.mainMenu.isActive() || WindowManager::get<NoticeEventWindow>(false));
    // The notice did reach the client, but it still counts as new.
    EXPECT_FALSE(NoticeDataManager::Instance->isNewNoticeEvent(1)) << "he has not read it";
}

// Lessons and everything else wait for the first news.
TEST_F(NoticeWindow, TheGameBeginsWithoutNewsToo) {
    // Takes the place of the fixture's answer. A refusal must also count as having seen the news,
    // or whatever waits for it would wait on.
    play.game.server.wire.answer<GetNoticeList>(
        [](const GetNoticeList& ask) { return refusal(&ask, "not.today"); });
    play.travel("WolfMeadow");
    EXPECT_TRUE(NoticeDataManager::Instance->isHaveSeenNotice());
    EXPECT_TRUE(play.client.until([] { return !NoticeEventWindow::isFirstComing(); }, 6));
}

TEST(SampleNotices, AreInThePlayersLanguage) {
    TestClient client;
    TestGame game;
    LocalData::setCurLanguage(LanguageType::Korean);
    TestPlayer player(game, "Hunter", "Crusader");
    EXPECT_TRUE(player.ask(GetNoticeList()).infolist.empty()) << "nothing covers his first quest";
    // The same request is empty for a new team and brings notices from level 2 on.
    player.theirs().team.level = 2;
    const auto notices = player.ask(GetNoticeList()).infolist;
    EXPECT_FALSE(notices.empty());
    for (const auto& each : notices) EXPECT_TRUE(LocalStringMgr::IsHaveKorean(each->contents)) << each->uid;
    // The language is set by a static call, so it is put back for the tests that follow. The
    // checks above do not leave the test when they fail, so this line is still reached.
    LocalData::setCurLanguage(LanguageType::English);
}

} // namespace
} // namespace game
