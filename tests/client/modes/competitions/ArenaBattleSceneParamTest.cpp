/*
 * Plays duels with a client and a server in one test and checks what the player sees from the
 * versus window to the way back. A PlayedBattle carries them: its enter, or its constructor with a
 * battle type, brings the client into the duel, fights is checked before steps that need a running
 * fight, and end names the winning side. For a duellist 0 is his own side, 1 the rival's and 100 a
 * draw. The result window opens some time after the end, so it is awaited. Some tests replace a
 * server answer or push a result by hand.
 */
#include "client/modes/competitions/ArenaBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/params/ArenaBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/HeroController.h"
#include "client/modes/competitions/ArenaObserverResultWindow.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/modes/competitions/VersusWindows.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/social/people/OtherChrInfoWindow.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/labels/UpdownText.h"
#include "core/generic/EventLink.h"
#include "core/time/GameTime.h"
#include "messages/battle/Areas.h"
#include "records/competition/ArenaOpponentInfo.h"
#include "records/competition/ArenaTeamSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using EndBattle = NetMsg::Arena_EndBattle::Result;

// Stands in for the interface, and notes which entrances open.
struct Entrances : Object, IMainUI {
    const Ref<IMainUI> before = std::exchange(instance, this);
    std::string opened;

    ~Entrances() override { instance = before; }
    // A later call overwrites the earlier one, and an empty text means that no entrance has
    // opened.
    void openBattle(BattleType type, const std::string&) override { opened = toText(type); }
};

TEST(Arena, BeginsWhenBothHaveSeenEachOther) {
    PlayedBattle play;
    // Set before entering, so that None further down shows that the duel has switched it off.
    play.ui().heroController()->setAutoAction(HeroController::AutoActionType::Battle);
    play.enter(BattleType::Arena);
    const auto& scene = play.scene<ArenaBattleSceneParam>();
    VersusUI& ui = *const_cast<ArenaBattleSceneParam&>(scene).getUI();
    EXPECT_TRUE(ui.vsWindowOpened() && !ui.playing->activeSelf());
    const auto& versus = *WindowManager::get<ArenaVSWindow>(false);
    EXPECT_EQ(versus.vs_me->avatar->tmp_name->text, play.hero().teamName());
    EXPECT_NE(versus.vs_other->avatar->tmp_name->text, play.hero().teamName());
    EXPECT_TRUE(versus.vs_other->avatar->tmp_name->object()->active());
    EXPECT_EQ(play.ui().heroController()->AutoAction, HeroController::AutoActionType::None);
    EXPECT_TRUE(play.client.until([&] { return !ui.vsWindowOpened(); }, 20));
    EXPECT_TRUE(ui.playing->activeSelf());
    // The start still lies a whole readyDuration ahead when the versus window closes. The time
    // spent in that window is thus not taken from the countdown.
    EXPECT_NEAR(GameTime::ticksToSec(scene.startTick - GameTime::GetGameTick()), ui.readyDuration, 0.1f);
}

TEST(Arena, ShowsTheDetailsOfARivalWhomTheServerLeads) {
    PlayedBattle play;
    play.enter(BattleType::Arena);
    ASSERT_TRUE(play.fights());
    // The rival comes from the world on the server's side, and just his uid is handed to the
    // interface, which has to get the details by itself.
    const Monster* const rival = play.there().world.monsterList().getNearestEnemy(play.there(), 1000, {});
    ASSERT_TRUE(rival);
    play.ui().showOtherChrInfo(rival->getUid());
    EXPECT_TRUE(play.client.soon([] { return WindowManager::getOverlay<OtherChrInfoWindow>(false); }));
}

// What the client has said once was lost, and the window of both sides has no way out.
TEST(Arena, MayBeLeftWhenItDoesNotBegin) {
    PlayedBattle play;
    auto& wire = play.game.server.wire;
    wire.answer<NetMsg::StartArea>([](const NetMsg::StartArea&) { return nullptr; });
    play.enter(BattleType::Arena);
    const VersusUI& ui = *play.scene<ArenaBattleSceneParam>().getUI();
    const auto isAsked = [] { return MessageWindow::isMessageWindowActive(); };
    // The same wait fails first and succeeds second: the question must not come within the first
    // 30 seconds, but within the 30 after them.
    EXPECT_FALSE(play.client.until(isAsked, 30));
    EXPECT_TRUE(play.client.until(isAsked, 30));
    MessageWindow::GetMessageWindow()->OnNo();
    // A refusal puts the question off, it does not end it.
    EXPECT_TRUE(play.client.until(isAsked, 60));

    wire.answer<NetMsg::StartArea>({}); // it begins at last
    // Sent by hand, so the duel begins while the second question is still open. Nobody answers
    // that question, yet it must be gone once the versus window closes.
    NetMsgExtension::Request(NetMsg::StartArea());
    EXPECT_TRUE(play.client.until([&] { return !ui.vsWindowOpened(); }, 20));
    EXPECT_FALSE(isAsked());
}

TEST(Arena, LeadsHomeWhoeverNoLongerWaits) {
    PlayedBattle play;
    play.game.server.wire.answer<NetMsg::StartArea>([](const NetMsg::StartArea&) { return nullptr; });
    play.enter(BattleType::Arena);
    EXPECT_TRUE(play.client.until([] { return MessageWindow::isMessageWindowActive(); }, 60));
    play.client.click(MessageWindow::GetMessageWindow()->Btn_Yes);
    play.arrive("Village");
    EXPECT_FALSE(WindowManager::isOpened<ArenaVSWindow>());
}

// The rating before is 1000. Who draws keeps his record.
TEST(Arena, TellsWhatTheDuelHasBrought) {
    // The cases build on each other, because one PlayedBattle keeps the record: the win lifts 1000
    // to 1012, the defeat takes the 12 away again, and the draw leaves 1000. Another order would
    // need other ratings.
    const std::tuple<int32_t, const char*, const char*> cases[] = {
        {0, "1,012", "won "}, {1, "1,000", "lost pvp_lose "}, {100, "1,000", ""}};
    PlayedBattle play;
    std::string heard;
    // Other sounds are left out, since they would spoil the comparison. Both listeners write into
    // one text, so it also proves their order: "lost " comes before "pvp_lose ". The text is
    // declared first because both hold a reference to it.
    const EventLink hearing(SoundPlayer::sfxWanted, [&](const std::string& id) {
        if (id.starts_with("pvp_lose")) heard += id + " ";
    });
    const EventLink partner(PelandroMgr::EventCheck_Arena_Result,
                            [&](bool won) { heard += won ? "won " : "lost "; });
    for (const auto& [winner, rating, told] : cases) {
        SCOPED_TRACE(winner);
        heard.clear();
        play.enter(BattleType::Arena);
        EXPECT_TRUE(play.fights());
        play.end(winner);
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 20));
        const auto& window = *WindowManager::get<ArenaResultWindow>(false);
        // Awaited instead of compared at once, as the label need not show the final number when
        // the window opens.
        EXPECT_TRUE(play.client.until([&] { return window.tmp_rating->txt->text == rating; }, 5));
        EXPECT_EQ(window.win->activeSelf(), winner == 0);
        EXPECT_EQ(window.lose->activeSelf(), winner == 1);
        EXPECT_EQ(window.draw->activeSelf(), winner == 100);
        EXPECT_EQ(heard, told);
        EXPECT_FALSE(play.scene<ArenaBattleSceneParam>().getUI());
        play.client.click(window.Btn_Return);
        play.arrive("Village");
    }
}

TEST(Arena, LeadsBackToItsEntrance) {
    for (const bool isCustom : {false, true}) {
        PlayedBattle play(BattleType::Arena);
        EXPECT_TRUE(play.fights());
        const auto& param = dynamic_cast<const ArenaBattleParam&>(*play.world().simul().param);
        // A preset on the red team is what makes the duel a custom one here. It has to be there
        // before the end, when the result window decides whether to show a rating and where its
        // return leads.
        if (isCustom) param.redTeam->info->presetInfo = std::make_shared<PresetInfo>();
        play.end(0);
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 20));
        const auto& window = *WindowManager::get<ArenaResultWindow>(false);
        EXPECT_EQ(window.tmp_rating->object()->activeSelf(), !isCustom);
        // Copied and called directly, without the button, so the test sees where the return leads
        // while both recorders below are already listening.
        const auto returned = window.onReturnToField;
        const Entrances entrances;
        const TakenWays ways;
        returned();
        EXPECT_EQ(entrances.opened, isCustom ? "" : "Arena");
        // The bool serves as the count of elements: false gives an empty list, true a list with
        // one "CompetitionWindow".
        EXPECT_EQ(ways.all, std::vector<std::string>(isCustom, "CompetitionWindow"));
    }
}

TEST(Arena, IsLostByWhoeverDoesNotFight) {
    PlayedBattle play(BattleType::Arena);
    ASSERT_TRUE(play.fights());
    play.there().setCurHp(play.there().getMaxHp() / 4); // else the blows that he returns win now and then
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 80));
    EXPECT_TRUE(WindowManager::get<ArenaResultWindow>(false)->lose->activeSelf());
    // Shows that the duel was lost by death and not by some other end, for nothing here calls end.
    EXPECT_TRUE(play.there().IsDead());
    play.leave();
}

TEST(Arena, ShowsBothSidesToWhoeverWatches) {
    PlayedBattle play;
    play.enter(BattleType::Arena, true);
    const auto& scene = play.scene<ArenaBattleSceneParam>();
    EXPECT_TRUE(scene.IsObserver() && ObserverManager::Instance->IsObserver);
    EXPECT_TRUE(play.fights());
    play.client.frames(1);
    EXPECT_TRUE(ObserverManager::Instance->dungeonUI->object()->activeSelf());
    const auto& param = dynamic_cast<const ArenaBattleParam&>(*play.world().simul().param);
    // Written into the client's own world while the fight runs. The window of both sides must
    // still know the guild after the end.
    MonsterInfo& red = *play.world().world().findMonster(param.redTeam->teamId())->getInfo();
    red.guildId = 3;
    red.guildName = "Wanderers";
    // The question is left open on purpose: the result has to close it, as is checked after the
    // end.
    pressKey(Key::escape);
    EXPECT_TRUE(MessageWindow::isMessageWindowActive()) << "whether to leave";
    play.end(1);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<MobaResultWindow>(); }, 20));
    const auto& window = *WindowManager::get<MobaResultWindow>(false);
    EXPECT_EQ(window.tmpWinTeamName->text, "Team 2");
    EXPECT_FALSE(MessageWindow::isMessageWindowActive());
    EXPECT_TRUE(window.objWinMark->activeSelf());
    EXPECT_FALSE(ObserverManager::Instance->IsObserver);
    // For a watcher the result is shown without the simulation counting as over.
    EXPECT_FALSE(play.world().simul().isGameOver);
    play.client.click(window.Btn_Fighters);
    play.client.frames(2);
    const auto* const sides = WindowManager::get<ArenaObserverResultWindow>(false);
    // The list of fighters lies over the result window, which must stay open beneath it.
    ASSERT_TRUE(sides && sides->isActive() && window.isActive());
    EXPECT_TRUE(sides->red->lose->active() && sides->blue->win->active());
    EXPECT_EQ(sides->red->avatar->tmp_guildname->text, "Wanderers");
    EXPECT_FALSE(sides->red->avatar->noGuild->active());
    play.client.click(sides->Btn_Return);
    play.arrive("Village");
}

TEST(Arena, NeedsNeitherAnInterfaceNorRecords) {
    PlayedBattle play(BattleType::Arena);
    EXPECT_TRUE(play.fights());
    play.scene<ArenaBattleSceneParam>().getUI()->object()->destroy();
    play.client.frames(2);
    // Carries the winner and no team records, unlike a result that play.end brings about. The
    // rating then stays at the 1,000 of a player without duels.
    EndBattle result;
    result.winTeamFlag = 0;
    play.player.there().push(result);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<ArenaResultWindow>(); }, 20));
    EXPECT_EQ(WindowManager::get<ArenaResultWindow>(false)->tmp_rating->txt->text, "1,000");
    play.leave();
}

TEST(Arena, ChangesTheRecordOfWhoeverIsAwayUnlessItIsADraw) {
    PlayedBattle play;
    EndBattle result;
    // The record bears the player's own id, and no battle is entered, so the result reaches him in
    // the field.
    result.loserArenaTeam = std::make_shared<ArenaTeamSchema>(Session::teamId());
    // The draw has to come first. Once the defeat has stored a record with 7 losses, the check
    // that a draw stores nothing could no longer hold.
    for (const int32_t winner : {100, 0}) {
        result.loserArenaTeam->lose = 7;
        result.winTeamFlag = winner;
        play.player.there().push(result);
        play.client.frames(5);
        const auto& record = Session::getTeamInfo()->arena;
        EXPECT_EQ(record.present() && record->lose == 7, winner == 0) << winner;
    }
}

} // namespace
} // namespace game
