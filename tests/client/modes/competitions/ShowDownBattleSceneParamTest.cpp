/*
 * Checks the battles in which each fights for himself, with a rating or for a bounty, from the
 * client's side. A test enters with begin(), lets the server's player push results or storm
 * messages with tell(), and reads the interface, the members' records or the window fetched by
 * result(). Places, kills and the number of those left follow from the messages, so most tests
 * need no real fight. One lets the battle run to its end by itself.
 */
#include "client/modes/competitions/ShowDownBattleSceneParam.h"

#include <gmock/gmock.h>

#include "battle/simulation/BattleSimulation.h"
#include "client/battle/view/Combatant.h"
#include "client/modes/RankingWidget.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/time/TimeUtil.h"
#include "data/characters/presets/PresetInfo.h"
#include "messages/travel/Warps.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedBattle.h"

namespace game {
namespace {

using namespace NetMsg;

// Somebody's place, as the server tells it.
ShowDownSingle_Result placeOf(uint64_t teamId, uint32_t position, int32_t rating) {
    ShowDownSingle_Result result;
    result.position = position;
    result.season = TimeUtil::getGameWeek();
    result.newInfo = std::make_shared<ShowDownSingleTeamSchema>(teamId);
    // A rating of 0 adds no entry at all, so the record looks like that of somebody who has won
    // nothing this week.
    if (rating > 0) result.newInfo->AddRating(result.season, rating);
    return result;
}

class ShowDown : public testing::Test {
protected:
    PlayedBattle play;

    void begin(BattleType type, bool watches = false) {
        play.enter(type, watches);
        EXPECT_TRUE(play.fights());
        play.keepPeace();
    }
    ShowDownSingleBattleParam& param() const {
        return dynamic_cast<ShowDownSingleBattleParam&>(*play.world().simul().param);
    }
    // Members are counted from the player himself at 0. In these battles 1 is Mira and 2 is
    // Roland, and the id returned also finds their units in the world.
    uint64_t rival(std::size_t i) const { return param().members[i]->showdown->teamId; }
    void tell(const NetMsgResult& message) {
        play.player.there().push(message);
        play.client.frames(5);
    }
    template <class Window>
    Window& result() {
        // The window comes some time after the message, so it is waited for. If it never comes,
        // this check reports it before the next line asks for the window.
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<Window>(); }, 20));
        return *WindowManager::get<Window>(true);
    }
};

// The last one of all who are left still sees no victory when his week is none the better for it, as after
// each custom match.
TEST_F(ShowDown, IsWonByABetterWeek) {
    struct {
        uint32_t position;
        int32_t rating;
        bool isCustom, wins;
    } const cases[] = {{2, 7, false, true}, {1, 0, false, false}, {1, 0, true, false}};
    // The second place with 7 points wins, while the first place with none does not: the sign goes
    // by the rating and not by the place. The last row is the same for a custom match, which is
    // told by the preset of the first member.
    for (const auto& [position, rating, isCustom, wins] : cases) {
        begin(BattleType::ShowDown_Single);
        if (isCustom) param().members[0]->presetInfo = std::make_shared<PresetInfo>();
        // Each case starts from an empty record. Otherwise the 7 points of the first one could
        // still be there when the second expects 0.
        Session::getTeamInfo()->showDownSingle = ShowDownSingleTeamSchema(Session::teamId());
        tell(placeOf(Session::teamId(), position, rating));
        const auto& window = result<ShowDownSingleResultWindow>();
        EXPECT_EQ(window.win->activeSelf(), wins);
        EXPECT_EQ(window.lose->get<Label>()->text, "It is over") << "which holds for the last one, too";
        EXPECT_EQ(Session::getTeamInfo()->showDownSingle.GetRating(TimeUtil::getGameWeek()), rating);
        play.leave();
    }
}

TEST_F(ShowDown, TellsWhoHasKilledWhom) {
    begin(BattleType::ShowDown_Single);
    ShowDownSingle_Result fallen = placeOf(rival(1), 3, 1);
    // Naming a killer is what makes this a kill: Roland gets it counted, the notice shows him
    // before Mira, and the sign of the storm stays off. With one of three fallen, 2 are left.
    fallen.killerId = rival(2);
    tell(fallen);
    auto& ui = dynamic_cast<ShowDownUI&>(*play.scene().getUI());
    const auto* const notice = ui.killPopUp->object()->getInTree<ShowDownSingleKillPopUp>();
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->killer->tmp_name->text + " " + notice->target->tmp_name->text, "Roland Mira");
    EXPECT_FALSE(notice->storm->activeSelf());
    EXPECT_EQ(param().members[2]->killCount, 1);
    EXPECT_EQ(ui.remainPlayer->text, "2 left");
    play.client.frames(150);
    EXPECT_FALSE(ui.killPopUp->object()->getInTree<ShowDownSingleKillPopUp>()) << "it goes by itself";
}

TEST_F(ShowDown, GoesOnUntilOneIsLeft) {
    // Without begin(), as they have to fight. The count goes down to 0 and not 1, because the last
    // one gets a place too. Who wins is open, so the places are compared in any order.
    play.enter(BattleType::ShowDown_Single);
    EXPECT_TRUE(play.client.until([&] { return param().GetRemainTeamCount() == 0; }, 200));
    std::vector<uint32_t> places;
    for (const auto& member : param().members) places.push_back(member->resultPosition);
    EXPECT_THAT(places, testing::UnorderedElementsAre(1, 2, 3));
    result<ShowDownSingleResultWindow>();
}

// The runner-up keeps his own result.
TEST_F(ShowDown, ShowsNoOtherResultBehindTheOwnOne) {
    begin(BattleType::ShowDown_Single);
    tell(placeOf(Session::teamId(), 2, 9));
    // The winner's +10 arrives after the player's own +9 and must not replace it, neither at once
    // nor after the 300 frames below.
    tell(placeOf(rival(1), 1, 10));
    EXPECT_EQ(result<ShowDownSingleResultWindow>().getpoint->text, "+9");
    play.client.frames(300);
    EXPECT_EQ(result<ShowDownSingleResultWindow>().getpoint->text, "+9");
    play.leave();
    begin(BattleType::ShowDown_Single); // a new one tells its own
    // In the new battle the player has no result of his own yet, and still the rival's first place
    // ends it for him as lost. What was remembered of the battle before must not hold this back.
    tell(placeOf(rival(1), 1, 10));
    EXPECT_TRUE(result<ShowDownSingleResultWindow>().lose->activeSelf());
}

TEST_F(ShowDown, HurtsWhoeverIsInTheStorm) {
    begin(BattleType::ShowDown_Single);
    ShowDownSingle_StateNotify storm;
    storm.evt = ShowDownSingle_StateNotify::EventType::Storm;
    tell(storm);
    auto& ui = dynamic_cast<ShowDownUI&>(*play.scene().getUI());
    EXPECT_TRUE(ui.stormNotify->activeSelf());
    Monster& mira = *play.world().findCombatant(rival(1))->monster();
    ShowDownSingle_StormDamage hit;
    // The field takes the unit's id, which here is the same number as the team's.
    hit.teamId = mira.getUid();
    hit.damage = 10;
    const float before = mira.getCurHp();
    tell(hit);
    EXPECT_FLOAT_EQ(mira.getCurHp(), before - 10);
    // More than she has left, as 10 are already gone. Her health stops at 1 instead of 0, because
    // the storm alone may not kill her on the client.
    hit.damage = before;
    tell(hit);
    EXPECT_FALSE(mira.IsDead()) << "the server tells of each death";
    EXPECT_FLOAT_EQ(mira.getCurHp(), 1);
    hit.teamId = 5; // whom nobody knows
    tell(hit);
    play.client.frames(6 * 30);
    EXPECT_FALSE(ui.stormNotify->activeSelf()) << "it has been coming for a while";
}

TEST_F(ShowDown, ShowsAllPlacesToWhoeverWatches) {
    begin(BattleType::ShowDown_Single, true);
    EXPECT_TRUE(ObserverManager::Instance->IsObserver);
    // With no sides to part them, all three are in the red list. The result therefore shows the
    // players' grid and hides the one for teams.
    EXPECT_EQ(ObserverManager::Instance->redTeam.size(), 3u);
    play.end(1);
    const auto& window = result<MobaResultWindow>();
    EXPECT_TRUE(window.players->activeSelf() && !window.teams->activeSelf());
    const auto* const first = window.playersGrid->getFirst()->get<MobaResultItemWidget>();
    EXPECT_TRUE(first->rank->img->object()->activeSelf());
    EXPECT_EQ(first->tmpPoint->text, "10");
}

TEST_F(ShowDown, ForABountyIsWonByTheLastOne) {
    for (const uint32_t position : {1u, 2u}) {
        begin(BattleType::ShowDown_SingleBounty);
        ShowDownSingleBounty_Result place;
        // The stranger's first place comes before the player's own result. If it were taken for
        // his, the round in which he is second would wrongly show a victory.
        place.resultTeamID = 5; // somebody else, which is no news
        place.position = 1;
        tell(place);
        place.resultTeamID = Session::teamId();
        place.position = position;
        tell(place);
        EXPECT_EQ(result<ShowDownSingleBountyResultWindow>().win->activeSelf(), position == 1);
        play.leave();
    }
}

TEST_F(ShowDown, ForABountyMayBeLeftAtOnceByWhoeverWasRefused) {
    begin(BattleType::ShowDown_SingleBounty);
    ShowDownSingleBounty_Result place;
    place.resultTeamID = Session::teamId();
    place.position = 2;
    tell(place);
    auto& window = result<ShowDownSingleBountyResultWindow>();
    LoopbackServer& wire = play.game.server.wire;
    // Set after he has entered, so only the way out is refused. The requests sent so far are
    // counted first, and each of the two clicks must add exactly one: a refusal may not leave the
    // button dead.
    wire.answer<WarpToField>([](const WarpToField& ask) { return refusal(&ask, "field.notfound"); });
    const std::size_t before = wire.all<WarpToField>().size(); // he has come from somewhere
    for (const std::size_t asked : {1u, 2u}) {
        play.client.click(window.Btn_Return);
        play.client.frames(10);
        EXPECT_EQ(wire.all<WarpToField>().size(), before + asked);
    }
}

TEST_F(ShowDown, NeedsNeitherAnInterfaceNorRecords) {
    begin(BattleType::ShowDown_Single);
    play.scene().getUI()->object()->destroy();
    play.client.frames(2);
    ShowDownSingle_StateNotify storm;
    storm.evt = ShowDownSingle_StateNotify::EventType::Storm;
    tell(storm);
    tell(placeOf(rival(1), 3, 1));
    tell(ShowDownSingle_Result());
    // The empty result belongs to nobody and changes nothing. Only Mira's third place counts, so 3
    // less 1 are left, even with no interface to show it.
    EXPECT_EQ(param().GetRemainTeamCount(), 2);
    begin(BattleType::ShowDown_SingleBounty, true); // nobody who watches has one there
    EXPECT_FALSE(play.scene().getUI());
    tell(ShowDownSingleBounty_StateNotify());
}

} // namespace
} // namespace game
