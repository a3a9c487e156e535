/*
 * Fills the result windows with made-up players and checks the order of the rows, the chosen
 * characters and the room for both teams. Its last test plays a battle and refuses the way back.
 * The fixture needs no fight: Set takes the players directly, and the rows are read after a few
 * frames. The player himself is known by the id of the session's team.
 */
#include "client/modes/competitions/MatchResultWindows.h"

#include <gmock/gmock.h>

#include "battle/params/GlobalMobaBattleParam.h"
#include "battle/params/MobaBattleParam.h"
#include "client/field/loading/GlobalServer.h"
#include "messages/global/AuthToGlobalServer.h"
#include "messages/login/Ping.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "tests/support/Finish.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;

class MatchResultWindows : public testing::Test {
protected:
    TestClient client;
    SampleData data;
    GlobalMobaResultWindow& window = *WindowManager::open<GlobalMobaResultWindow>();

    // Set before a list is shown, since the row of this id is the one marked as his own.
    MatchResultWindows() { Session::getTeamInfo()->team.Id = 12; }

    static std::shared_ptr<GlobalMobaUserProfile> player(uint64_t id, int32_t kill, int32_t death,
                                                         double damage, int32_t team = 0) {
        auto user = std::make_shared<GlobalMobaUserProfile>();
        user->uid = id;
        user->teamFlag = team;
        user->kill = kill;
        user->death = death;
        user->damageToOthers = damage;
        return user;
    }
    // "1000" is the damage of each row, from above.
    std::vector<std::string> board() {
        client.frames(2);
        std::vector<std::string> rows;
        for (const SceneObject* const each : window.playerGrid->Objs()) {
            // Inactive objects in the grid are passed over, so rows left from a longer list do not
            // count.
            const auto* const row = each->activeSelf() ? each->get<MobaResultItemWidget>() : nullptr;
            if (row) rows.push_back(row->tmpDamage->text + (row->bgIsMe->activeSelf() ? " me" : ""));
        }
        return rows;
    }
};

TEST_F(MatchResultWindows, ListTheBestTenAndThePlayer) {
    // Neither may get a row: a missing entry, and a watcher on side -1 whose damage would
    // otherwise put him first.
    std::vector<std::shared_ptr<GlobalMobaUserProfile>> users{nullptr, player(20, 99, 0, 9999, -1)};
    // Damage falls from 120 for id 1 to 10 for id 12, the player. Id 7 has three kills, and id 9
    // is the one who never died.
    for (int32_t i = 1; i <= 12; ++i)
        users.push_back(
            player(static_cast<uint64_t>(i), i == 7 ? 3 : 0, i == 9 ? 0 : 1, 130 - 10 * i, i % 2));
    window.Set("HighTowers", users, {});
    // Nine rows by damage, and then the player in the tenth although he is twelfth. Ids 10 and 11,
    // with 30 and 20, make way for him.
    const auto byDamage = ElementsAre("120", "110", "100", "90", "80", "70", "60", "50", "40", "10 me");
    ASSERT_THAT(board(), byDamage);
    const auto* const last = window.playerGrid->Objs()[9]->get<MobaResultItemWidget>();
    EXPECT_EQ(last->rank->tmp_txt->text, "12");
    client.click(window.tabKill);
    // Id 7 leads with his kills, shown by his damage of 60. Among those without kills id 9 comes
    // next, as he has no deaths. The others keep the order of damage.
    EXPECT_THAT(board(), ElementsAre("60", "40", "120", "110", "100", "90", "80", "70", "50", "10 me"));
    client.click(window.tabDamage);
    EXPECT_THAT(board(), byDamage);
    EXPECT_EQ(window.tmpContentName->text, "Server arena");

    window.Set("HighTowers", std::vector{player(20, 1, 0, 5, -1)}, {});
    EXPECT_THAT(board(), byDamage) << "there is nothing to show";

    // With no row of his own to fit in, the tenth place goes to the tenth best.
    Session::getTeamInfo()->team.Id = 20; // who has only watched
    window.Set("HighTowers", users, {});
    EXPECT_THAT(board(), ElementsAre("120", "110", "100", "90", "80", "70", "60", "50", "40", "30"));
}

// These players fight with ready-made characters.
TEST_F(MatchResultWindows, TellWhatEachHasPlayed) {
    auto& teams = *WindowManager::open<MobaResultWindow>();
    const auto played = [](uint64_t id, int32_t side, const char* preset) {
        auto user = std::make_shared<MobaUserProfile>();
        user->uid = id;
        user->teamFlag = side;
        user->presetInfo = std::make_shared<PresetInfo>();
        user->presetInfo->presetId = preset;
        return user;
    };
    // With 3 against 5, side 1 wins. Its player has an unknown preset, so his label is hidden. The
    // loser on side 0 shows his class, and his damage gauge is 0 although nobody has done any
    // damage.
    teams.Set("TwinTowers", std::vector{played(1, 0, "ArenaCrusader"), played(2, 1, "Nobody")}, 3, 5, {});
    client.frames(2);
    const auto& winner = *teams.winGrid->getFirst()->get<MobaResultItemWidget>();
    const auto& loser = *teams.lossGrid->getFirst()->get<MobaResultItemWidget>();
    EXPECT_FALSE(winner.tmpSelectClassName->object()->activeSelf());
    EXPECT_EQ(loser.tmpSelectClassName->text, "Crusader");
    EXPECT_FLOAT_EQ(loser.damage->value(), 0);
}

// The fuller team has just the room that it needs, also where one stands below the other.
TEST_F(MatchResultWindows, AreAsHighAsTheirTeams) {
    auto& teams = *WindowManager::open<MobaResultWindow>();
    for (const auto& [width, height] : {std::pair(1280, 720), {720, 1280}}) {
        Screen::resize(width, height);
        std::vector<std::shared_ptr<MobaUserProfile>> users;
        for (const int32_t side : {0, 1, 1}) {
            const auto& user = users.emplace_back(std::make_shared<MobaUserProfile>());
            // The size after adding, so the ids run from 1 to 3.
            user->uid = users.size();
            user->teamFlag = side;
        }
        teams.Set("TwinTowers", users, 3, 5, {});
        client.frames(3);
        const auto roomFor = [](const SmartGrid& list) {
            return list.object()->getInParents<ScrollView>()->view().size().y;
        };
        // Side 1 has two players and side 0 one. Both lists must get the height of the longer.
        const float needed =
            std::max(teams.winGrid->layoutHeight().preferred, teams.lossGrid->layoutHeight().preferred);
        EXPECT_NEAR(roomFor(*teams.winGrid), needed, 1) << width;
        EXPECT_NEAR(roomFor(*teams.lossGrid), needed, 1) << width;
    }
}

// The server there keeps the player: what his client asks still goes there, and he may try again.
TEST(GlobalMobaResult, ARefusedReturnChangesNothing) {
    PlayedBattle play(BattleType::GlobalMoba);
    LoopbackServer global;
    // Has to be set before the connection is made, because the client introduces itself to that
    // server while connecting.
    global.answer<AuthToGlobalServer>(
        [](const AuthToGlobalServer& ask) { return std::make_shared<AuthToGlobalServer::Result>(&ask); });
    EXPECT_TRUE(finish(play.client,
                       GlobalServer::ProcessGlobalServerConnection(SceneType::Battle, global.address())));
    global.answer<WarpToField>([](const WarpToField& ask) { return refusal(&ask, "field.notfound"); });
    auto& window = *WindowManager::open<GlobalMobaResultWindow>();
    play.client.frames(2);
    play.client.click(window.Btn_Return);
    // A second attempt right after the click. Just one request may go out for both, as is counted
    // below.
    EXPECT_TRUE(window.Close()) << "as the back key does";
    EXPECT_TRUE(play.client.soon([&] { return !global.all<WarpToField>().empty(); }));
    play.client.frames(30);
    EXPECT_EQ(global.all<WarpToField>().size(), 1u);
    EXPECT_TRUE(window.isActive());
    // Any later request would do. It has to reach the second server, which shows that the refusal
    // has not turned the client back to the first.
    NetMsgExtension::Request(AppPauseState());
    EXPECT_TRUE(play.client.soon([&] { return global.all<AppPauseState>().size() == 1; }));
}

} // namespace
} // namespace game
