// Who is the best at what.
#include "client/social/rankings/RankWindow.h"

#include <gtest/gtest.h>

#include "client/hud/menu/MenuWindow.h"
#include "client/modes/RankingWidget.h"
#include "client/social/rankings/TopRankBuffWidget.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/client/Neighbour.h"

namespace game {
namespace {

using namespace NetMsg;

// The fixture puts a player of level 12 and a neighbour into one played field, so the server has
// two teams to rank. Tests that need a certain list replace its answer on the wire.
class Rankings : public testing::Test {
protected:
    // Ten frames pass so that the answer to the window's first question can arrive before a test
    // looks at the rows.
    RankWindow& open() {
        auto* const window = WindowManager::open<RankWindow>();
        play.client.frames(10);
        return *window;
    }
    // Tabs are found by the text they show, among active ones. A missing tab is reported as a
    // failure, but the test runs on.
    void choose(RankWindow& window, const char* tab) {
        for (SceneObject* const each : window.tabs->object()->children()) {
            if (each->active() && each->get<TabMenu>()->getText() == tab) {
                play.client.click(each->get<TabMenu>());
                return play.client.frames(10);
            }
        }
        ADD_FAILURE() << "no " << tab;
    }
    static RankListItem& row(const RankWindow& window, std::size_t i) {
        return *window.grid->Objs().at(i)->get<RankListItem>();
    }
    // The list has others up to a rank, and perhaps the player.
    void answer(uint32_t mine, uint32_t last, uint32_t listed) {
        // The ids are 90001, 90002 and so on, except that the player's own id stands at the rank
        // given in listed. With last 3 and listed 2 the list is 90001, own, 90003. Ranks start at
        // 1, so listed 0 leaves him out.
        play.game.server.wire.answer<Rank_GetInfo>(
            [=, own = play.player.team->Id()](const Rank_GetInfo& ask) {
                auto reply = std::make_shared<Rank_GetInfo::Result>(&ask);
                reply->myRanking = mine;
                reply->myRankPoint = 5.5f;
                for (uint32_t rank = 1; rank <= last; ++rank) {
                    auto each = std::make_shared<RankSchema>(rank == listed ? own : 90000 + rank);
                    each->ranking = rank;
                    reply->topRanks.edit().push_back(each);
                }
                return reply;
            });
    }

    // The neighbour is built from the field, so the field has to be declared first.
    PlayedField play{"Village", "Crusader", 12};
    Neighbour ann{play, "Ann"};
};

TEST_F(Rankings, ListTheBestFirst) {
    play.client.click(play.ui().mainMenuWindow()->tabMainMenu);
    play.client.frames(5);
    play.client.click(Scenes::find<MenuWindow>()->Btn_Rank);
    play.client.frames(10);
    RankWindow& window = *WindowManager::get<RankWindow>(false);
    ASSERT_TRUE(window.isOpened());
    EXPECT_EQ(row(window, 0).data()->teamId, play.player.team->Id());
    EXPECT_EQ(row(window, 0).avatar->tmp_level->text, "Lv.12");
    EXPECT_EQ(row(window, 1).data()->teamId, ann.id());
    const auto almost = std::make_shared<RankSchema>(ann.id());
    almost->rankPoint = 13.005f;
    // Only the part after the point is progress: 13.005 leaves 0.005, which reads as 0.5%.
    row(window, 1).Set(RankType::Level, almost, false);
    EXPECT_EQ(row(window, 1).exp->text, "0.5%");
    EXPECT_FALSE(window.myInfo->isActive()) << "his line is in sight";
    choose(window, "Arena");
    EXPECT_FALSE(window.grid->getFirstActivated()) << "nobody has fought this week";
    // An empty list is an answer too, so the sign of waiting must go.
    EXPECT_FALSE(window.refreshingObj->active());
}

// The ranking is out of date when the player's own rank, the last one of the list, or his place in it has
// changed.
TEST_F(Rankings, SayWhenTheyAreOutOfDate) {
    // In {1, 3, 2} his own rank is 1 but the list has him second. In {3, 3, 0} rank 3 should be
    // among three entries, yet he is missing. In {4, 3, 0} he comes just after the list, so
    // nothing contradicts. In {4, 0, 0} he has a rank although the list is empty. Rank 0 in {0, 3,
    // 0} fits with not being listed.
    const struct {
        uint32_t mine, last, listed;
        bool changed;
    } cases[] = {{2, 3, 2, false}, {1, 3, 2, true}, {3, 3, 0, true},
                 {4, 3, 0, false}, {4, 0, 0, true}, {0, 3, 0, false}};
    RankWindow& window = open();
    for (const auto& [mine, last, listed, changed] : cases) {
        answer(mine, last, listed);
        // Choosing the same tab again has to ask again, or later cases would be judged by the
        // first answer.
        choose(window, "Jobs");
        EXPECT_EQ(window.myInfoRankChanged->active(), changed) << mine << " " << last << " " << listed;
        EXPECT_EQ(window.myInfo->isActive(), changed || listed == 0);
    }
}

TEST_F(Rankings, AreNotMistakenForEachOther) {
    RankWindow& window = open();
    std::shared_ptr<Rank_GetInfo::Result> late;
    play.game.server.wire.answer<Rank_GetInfo>([&](const Rank_GetInfo& ask) {
        auto reply = std::make_shared<Rank_GetInfo::Result>(&ask);
        reply->topRanks.edit().push_back(std::make_shared<RankSchema>(ann.id()));
        // Each question gets the reply made for the one before it, and the first gets null. The
        // question for Arena is thus answered with the reply to Jobs, which the window must not
        // show.
        std::swap(reply, late); // that of the tab before, if any
        return reply;
    });
    choose(window, "Jobs");
    choose(window, "Arena");
    EXPECT_TRUE(window.refreshingObj->active()) << "the answer was for the other one";
    EXPECT_FALSE(window.grid->object()->active());
}

TEST_F(Rankings, GoOnAfterARefusal) {
    answer(1, 3, 1);
    // The first opening fetches the list that has to outlive the closed window.
    open().Close();
    play.game.server.wire.answer<Rank_GetInfo>(
        [](const Rank_GetInfo& ask) { return refusal(&ask, "rank.unknown"); });
    RankWindow& window = open();
    EXPECT_FALSE(window.refreshingObj->active());
    EXPECT_EQ(row(window, 0).data()->ranking, 1u) << "the list of before is better than none";
    EXPECT_TRUE(row(window, 0).isActive());
    EXPECT_FALSE(window.myInfo->isActive());
}

TEST_F(Rankings, TellWhatTheBestOnesGet) {
    RankWindow& window = open();
    const TopRankBuffWidget& buffs = *window.topRankBuffWidget;
    // No tab is chosen between the two presses, so the second title shows that the widget moves on
    // by itself and keeps its place after its modal is closed.
    for (const char* const title : {"Arena: what the best ones get", "Level: what the best ones get"}) {
        play.client.click(window.Btn_ShowTopRankBuffs);
        play.client.frames(5);
        EXPECT_EQ(buffs.title->text, title) << "first comes the first one";
        play.ui().modal()->Close();
        play.client.frames(5);
    }
    choose(window, "Jobs");
    EXPECT_FALSE(window.Btn_ShowTopRankBuffs->object()->active());
}

} // namespace
} // namespace game
