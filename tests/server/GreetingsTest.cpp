/*
 * Checks that the notices a player is shown come from Greetings.json and follow its changes while
 * the game runs. A player asks for the list again after each rewrite of the file, and the answers
 * are compared for texts, language and numbers. At the end the file is broken in two ways and the
 * log is read.
 */
#include "server/subjects/Greetings.h"

#include <gmock/gmock.h>

#include "core/tools/FileSystemDataProvider.h"
#include "messages/system/Notices.h"
#include "server/Player.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestPlayer.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Whoever has a game of his own writes them anew.
TEST(Greetings, AreWhatTheirFileSays) {
    const TestEngine engine;
    TestGame game;
    TestPlayer player(game, "Hunter", "Crusader", 2);
    player.there().language = LanguageType::Korean;
    EXPECT_EQ(player.ask(NetMsg::GetNoticeList()).infolist->size(), 3u) << "those of the sample game";
    const TempFolder folder;
    // From here on the folder's file takes the place of the sample, so the three notices above
    // must be asked for before.
    FileSystemDataProvider::addAssetBundleFolder("cab_table", folder.path.string());
    folder.write("Greetings.json",
                 R"({"notices": [{"title": "<en>Ahoy<ko>어이", "text": "<en>Fish!<ko>물고기!"}]})");
    const auto notices = player.ask(NetMsg::GetNoticeList()).infolist;
    ASSERT_EQ(notices->size(), 1u);
    EXPECT_EQ(notices[0]->title, "<en>Ahoy<ko>어이");
    EXPECT_EQ(notices[0]->contents, "물고기!");
    player.there().language = LanguageType::Thai;
    EXPECT_EQ(player.ask(NetMsg::GetNoticeList()).infolist[0]->contents, "Fish!");

    // Clients keep by its number that it was read.
    folder.write("Greetings.json", R"({"notices": [{"title": "<en>Storm", "text": "<en>Stay at home."},
                                                   {"title": "<en>Ahoy<ko>어이", "text": "<en>Fish!<ko>물고기!"}]})");
    // The known notice moves from place 0 to 1 and must keep its uid.
    const auto next = player.ask(NetMsg::GetNoticeList()).infolist;
    ASSERT_EQ(next->size(), 2u);
    EXPECT_NE(next[0]->uid, notices[0]->uid);
    EXPECT_EQ(next[1]->uid, notices[0]->uid);

    // Both errors are expected in this order: the misspelt key, then the file that can't be
    // parsed, which yields no notices.
    const LogCapture log(Logger::levelError);
    folder.write("Greetings.json", R"({"notices": [{"titel": "Ahoy"}]})");
    Greetings::read();
    folder.write("Greetings.json", "{,");
    EXPECT_TRUE(Greetings::read().notices.empty());
    EXPECT_THAT(log.lines(), ElementsAre(HasSubstr("\"titel\""), HasSubstr("Greetings.json is wrong: ")));
}

} // namespace
} // namespace game
