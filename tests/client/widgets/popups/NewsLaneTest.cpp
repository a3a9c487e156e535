/*
 * Checks how pop-ups with news take turns. News is raised through the HUD, heroNews and
 * IngamePushManager, time is run with client.until(), and shown() names the TimedPopUps that are
 * visible at that moment. The tests cover the order of news that comes together, what happens
 * while a window or message is open, and the list of kinds that gives the order.
 */
#include "client/widgets/popups/NewsLane.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "client/hud/guides/GameGuidePopUp.h"
#include "client/hud/popups/news/EnterFieldPopUp.h"
#include "client/hud/popups/news/LevelUpPopUp.h"
#include "client/hud/popups/news/QuestNews.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/net/session/HeroNews.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/popups/ContentsUnlockPresent.h"
#include "client/widgets/popups/TimedPopUp.h"
#include "data/quests/ContentsUnlockTable.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

class NewsLaneTest : public testing::Test {
protected:
    PlayedField play{"Village"};
    MainUI& ui = play.ui();

    // Entering the field brings a pop-up of its own, which would otherwise be the first in the
    // lane.
    void SetUp() override { ui.popups->enterField.Close(); }
    // What the player sees at once, by its classes.
    static std::string shown() {
        std::string names;
        for (const TimedPopUp* const each : Scenes::all<TimedPopUp>()) {
            if (each->isActive()) names += each->type().name + " ";
        }
        return names;
    }
    // Raises six pieces of news in one go, deliberately not in the order in which they are to
    // appear: the guide comes first here and is shown last.
    void levelUp() {
        ui.popups->gameGuide->Show(GameGuideType::Skills, false);
        ui.showHarvestResult(true, nullptr);
        heroNews.contentsOpen({ContentType::SkillSlot_02});
        ui.popups->questChapterComplete->Show(1);
        heroNews.level(2);
        IngamePushManager::Push(PushType::Guild_Ban);
    }
};

TEST_F(NewsLaneTest, ALevelUpIsAMomentOfItsOwn) {
    levelUp();
    std::vector<std::string> seen;
    // Notes a change of what is visible and skips the gaps between. It returns false so that the
    // full 40 seconds run. Two pop-ups at once would give a joined name and fail the comparison.
    const auto look = [&] {
        const std::string now = shown();
        if (!now.empty() && (seen.empty() || seen.back() != now)) seen.push_back(now);
        return false;
    };
    play.client.until(look, 40);
    // Five of the six are seen. The harvest result has to wait behind the others and is dropped as
    // too old.
    EXPECT_EQ(seen,
              (std::vector<std::string>{"LevelUpPopUp ", "QuestChapterCompletePopUp ",
                                        "ContentsUnlockPresent ", "IngamePushItem ", "GameGuidePopUp "}))
        << "that his work is done was no news any more";
}

TEST_F(NewsLaneTest, NothingLiesOverWhatThePlayerHasOpened) {
    heroNews.level(2);
    EXPECT_EQ(shown(), "LevelUpPopUp ");
    auto* const bag = WindowManager::open<CharacterWindow>();
    play.client.frames(2);
    EXPECT_EQ(shown(), "");
    ui.popups->enterField->Show("OgreDen");
    // Time passes while the bag is open. The level-up had already begun and comes back afterwards,
    // whereas the news of the field, raised meanwhile, goes stale.
    play.client.until([] { return false; }, 10);
    bag->Close();
    play.client.frames(2);
    EXPECT_EQ(shown(), "LevelUpPopUp ") << "he has not seen it yet";
    MessageWindow::ShowOkMsg("Hello");
    play.client.frames(2);
    EXPECT_EQ(shown(), "");
    // Closed while the message covers it, the level-up must not return once the message is gone.
    ui.popups->levelUp.Close();
    MessageWindow::CloseWnd();
    play.client.frames(2);
    EXPECT_EQ(shown(), "") << "the one was closed, the other too old";
}

// A misspelt one would come last without a word.
TEST(NewsOrder, NamesEachKindOnce) {
    std::vector<std::string> names = NewsLane::kinds();
    for (const std::string& each : names) EXPECT_TRUE(ComponentTypes::find(each)) << each;
    // Sorting brings equal names side by side, where adjacent_find() sees them. It works on a
    // copy, so the order of the lane is not disturbed.
    std::ranges::sort(names);
    EXPECT_EQ(std::ranges::adjacent_find(names), names.end());
}

} // namespace
} // namespace game
