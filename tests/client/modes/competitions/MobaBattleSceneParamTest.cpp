/*
 * Plays moba battles with client and server side by side, and checks what the client's scene shows
 * and counts. Most tests enter through begin(), push a notification from the server's side with
 * tell(), and then read the interface or the battle's param. Others let the fight decide itself,
 * or build the scene from a template with no battle at all. The helpers look up scene, interface
 * and param anew on each call, so they stay right when a test enters a second battle.
 */
#include "client/modes/competitions/MobaBattleSceneParam.h"

#include <gmock/gmock.h>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/hud/MainMenuWindow.h"
#include "client/hud/MainUI.h"
#include "client/hud/PopUps.h"
#include "client/hud/popups/deaths/RevivePopUp.h"
#include "client/inventory/bag/CharacterWindow.h"
#include "client/modes/competitions/KillNotices.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/generic/EventLink.h"
#include "core/time/GameTime.h"
#include "data/combat/DamageInfo.h"
#include "data/items/ItemData.h"
#include "engine/templates/Templates.h"
#include "engine/ui/Rect.h"
#include "messages/moba/MobaEvents.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/WaysBack.h"
#include "server/subjects/contests/Presets.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/client/DeveloperServer.h"
#include "tests/support/client/OtherPlayer.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::ElementsAre;

class Moba : public testing::Test {
protected:
    PlayedBattle play;

    // Waits until the fight is on and then keeps the peace, so that scores move by the messages of
    // a test and not by blows. A test that needs real kills calls play.enter() itself instead.
    void begin(bool watches = false) {
        play.enter(BattleType::Moba, watches);
        EXPECT_TRUE(play.fights());
        play.keepPeace();
    }
    MobaBattleSceneParam& scene() const { return play.scene<MobaBattleSceneParam>(); }
    // A cast to a reference throws std::bad_cast when the battle has another kind of interface, so
    // a test stops here rather than reading the wrong one. The pointer itself is not checked: call
    // this before the interface is destroyed, not after.
    MobaUI& ui() const { return dynamic_cast<MobaUI&>(*scene().getUI()); }
    MobaBattleParam& param() const { return dynamic_cast<MobaBattleParam&>(*play.world().simul().param); }
    // The message leaves from the server's player, and five frames pass so that the client has
    // acted on it before the caller looks.
    void tell(const NetMsgResult& message) {
        play.player.there().push(message);
        play.client.frames(5);
    }
    void tellStart(int64_t tick) {
        MobaGameStateChangedNotify notify;
        // The param is a new one, so the users are carried over from the running battle. Otherwise
        // the message would differ from the present state in more than its start.
        notify.param = std::make_shared<MobaBattleParam>();
        notify.param->users = param().users;
        notify.param->startTick = tick;
        tell(notify);
    }
};

TEST_F(Moba, CountsDownToItsStart) {
    begin();
    // Switched on by hand, so that the first message has something it could wrongly hide. A start
    // of -1 stands for one not yet known: it neither pauses the battle nor takes the sign away.
    ui().ready->setActive(true);
    tellStart(-1);
    EXPECT_FALSE(play.world().simul().isPaused());
    EXPECT_TRUE(ui().ready->activeSelf()) << "nobody knows yet when it begins";
    EXPECT_THAT(ui().tmp_rule->text, testing::StartsWith("Every rival whom you defeat"));
    tellStart(GameTime::tickIn(0.5f));
    tellStart(GameTime::tickIn(2)); // takes the place of the first one
    // The pause has to last through these frames on the strength of the second message. Had the
    // first countdown of half a second gone on beside it, the start could come too early.
    play.client.frames(20);
    EXPECT_TRUE(ui().ready->activeSelf() && play.world().simul().isPaused());
    EXPECT_TRUE(play.client.until([&] { return ui().start->activeSelf(); }, 3));
    EXPECT_FALSE(ui().ready->activeSelf() || play.world().simul().isPaused());
    // Opening and closing a window hides and shows the interface while the start sign is up.
    // Neither sign may be left over from that when the last message comes, whose start is already
    // one tick past and needs no countdown.
    WidgetWindow* const bag =
        WindowManager::open<CharacterWindow>(true); // the player looks into it just then
    play.client.frames(5);
    bag->Close();
    play.client.frames(90);
    tellStart(GameTime::GetGameTick() - 1);
    EXPECT_FALSE(ui().ready->activeSelf() || ui().start->activeSelf());
}

TEST_F(Moba, ShowsAReadyMadeHeroInPlaceOfOnesOwn) {
    Player& there = play.player.there();
    there.goTo("TwinTowers");
    // The preset is brought on the server's side before pushWaiting() sends what has gathered, so
    // the client learns of the field and of the borrowed hero together.
    Presets::bring(there, std::make_shared<PresetInfo>(PresetInfo{"ArenaDarkWizard", {}}));
    there.pushWaiting();
    play.arrive("TwinTowers");
    // With equal levels the next check could not tell the borrowed hero from the player's own, so
    // the test stops here if they match.
    ASSERT_NE(play.hero().Level(), play.player.team->level());
    EXPECT_EQ(play.control().tmp_level->text, format("Lv.{0}", play.hero().Level()));
    EXPECT_EQ(play.control().portrait->raceType(), play.hero().getInfo()->raceType);
}

TEST_F(Moba, MapsForgetWhoeverHasLeft) {
    begin();
    const MinimapListStore& store = BattleScene::instance()->minimapStore_Entity;
    // Overwritten each time the store reports a change, and never read afresh from the store. A
    // unit that left without such a report would therefore still be in it.
    MinimapListStore::List shown; // as maps keep it until their next frame
    const EventLink hearing(MinimapListStore::changed, [&] { shown = store.list(); });
    // The second round repeats the removal after the scene's interface is gone, because the world
    // can still lose units then.
    for (const bool isOver : {false, true}) {
        if (isOver) scene().DestroyUI();
        play.client.frames(1);
        PartyManager::onPartyStateChanged();
        // Picks whatever is not the hero, turret or not. The hero has to stay, as each round still
        // asks for him.
        const auto isTurret = [&](const Entity* each) { return each != &play.hero(); };
        const auto found = std::ranges::find_if(shown, isTurret);
        ASSERT_NE(found, shown.end());
        const Entity* const unit = *found;
        // After this the pointer serves only to compare addresses in the list. It must not be
        // followed, since the unit may no longer exist.
        play.world().world().removeEntity(unit->getUid());
        EXPECT_EQ(std::ranges::count(shown, unit), 0) << isOver;
    }
}

TEST_F(Moba, ScoresKillsAndTowers) {
    begin();
    // Each row is the scoring team, then the red and the blue score expected after it. The points
    // rise from 2: team 0 brings red to 2, team 1 brings blue to 3, and team 5, which does not
    // exist, leaves its 4 points with nobody.
    const std::tuple<int32_t, int32_t, int32_t> cases[] = {{0, 2, 0}, {1, 2, 3}, {5, 2, 3}};
    int32_t points = 2;
    for (const auto& [team, red, blue] : cases) {
        MobaKillNotify kill;
        kill.killerId = play.hero().getUid();
        kill.scoredTeam = team;
        kill.scoredPoint = points++;
        tell(kill);
        EXPECT_EQ(ui().blueScore->text + " " + ui().redScore->text, toText(red) + " " + toText(blue));
    }
    // No team is named here, and the points go to red. They are added to what it has: 2 from the
    // kill and 5 from the tower make 7.
    MobaTowerDestroyNotify tower;
    tower.scoredPoint = 5;
    tell(tower);
    EXPECT_EQ(param().redTeamScore, 7);
    EXPECT_TRUE(ui().killPopUp->object()->getInTree<ShowDownSingleKillPopUp>());
    play.ui().popups->die->Show();
    play.client.wait(0.5f);
    const Rect& death = Rect::of(*play.ui().popups->die->object());
    // The two must not overlap in height: the greatest y of the kill notices may at most touch the
    // smallest y of the death pop-up.
    EXPECT_LE(Rect::of(*ui().killPopUp->object()).max().y, death.min().y) << "it lay on them";
}

TEST_F(Moba, RivalsAreStillOnTheMapBehindAWindow) {
    begin();
    // Counts the marks that exist under the map's pivot at the moment of the call, leaving out
    // those that stand for no entity.
    const auto shown = [&] {
        const auto marks = play.ui().mainMenuWindow()->minimap->iconPivot->object()->allInTree<MinimapMark>();
        return std::ranges::count_if(marks, &MinimapMark::isEntityMark);
    };
    const auto before = shown();
    // Without this, a map that never had a mark would pass the comparison below with 0 on both
    // sides.
    EXPECT_GT(before, 0);
    WidgetWindow* const bag = WindowManager::open<CharacterWindow>(true);
    play.client.frames(5);
    bag->Close();
    play.client.frames(5);
    EXPECT_EQ(shown(), before);
}

// The fallen hero comes back by himself, and so does his rival.
TEST_F(Moba, GoesOnUntilATeamHasKilledOftenEnough) {
    // Entered without begin(), which would keep the peace. Here the scores have to come from the
    // fight itself, and 5 on either side ends it.
    play.enter(BattleType::Moba);
    const auto killsOf = [&](bool red) { return red ? param().redTeamScore : param().blueTeamScore; };
    EXPECT_TRUE(play.client.until([&] { return killsOf(true) >= 5 || killsOf(false) >= 5; }, 300));
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<MobaResultWindow>(); }, 20));
    EXPECT_EQ(WindowManager::get<MobaResultWindow>(false)->tmpWinTeamName->text,
              killsOf(true) >= 5 ? "Team 1" : "Team 2");
}

// The player has lost his line, and lies where he lay before.
TEST_F(Moba, WhoComesBackFallenMayGetUp) {
    const OtherPlayer mira(play, "Mira", "Crusader"), noel(play, "Noel", "Crusader");
    Player& there = play.player.there();
    for (Player* const each : {&mira.there(), &noel.there(), &there}) {
        // All three get the same number, so that they meet in one battle instead of one each. It
        // is widened to 64 bits before the shift, because 1 << 40 does not fit into an int.
        each->goTo("TwinTowers", {}, uint64_t{1} << 40);
        each->pushWaiting();
    }
    play.arrive("TwinTowers");
    EXPECT_TRUE(play.fights());
    DamageInfo blow(AttributeType::System, 1e9f, false, false);
    play.there().takeDamage(&play.there(), blow, false, true);
    play.client.frames(30);
    // The order matters: the way back is kept while he is still in the battle, then he leaves, and
    // only an open way can lead him in again.
    WaysBack::keep(there);
    there.battle->leave(there, true);
    ASSERT_TRUE(WaysBack::isOpen(there));
    WaysBack::lead(there);
    there.pushWaiting();
    play.arrive("TwinTowers");
    // The client must meet him dead on arrival, and the server then revives him with no click from
    // the player.
    EXPECT_TRUE(play.hero().IsDead());
    EXPECT_TRUE(play.client.until([&] { return !play.there().IsDead(); }, 30)) << "he gets up by himself";
}

TEST_F(Moba, EndsWithTheListOfBothTeams) {
    // Each round ends back in the village, so the next begin() enters a new battle. The player is
    // on team 0: he sees the winning sign for 0 alone, and the losing one for 1 and for a draw.
    for (const int32_t winner : {0, 1, MonsterTeamFlagType::Draw}) {
        begin();
        play.end(winner);
        play.client.frames(5);
        EXPECT_EQ(ui().end_win->activeSelf(), winner == 0);
        EXPECT_EQ(ui().end_lose->activeSelf(), winner != 0);
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<MobaResultWindow>(); }, 20));
        const auto& window = *WindowManager::get<MobaResultWindow>(false);
        const auto* const first = window.winGrid->getFirst()->get<MobaResultItemWidget>();
        // The winners' grid begins with the winning team, so Mira leads it when team 1 wins. For 0
        // and for a draw it is Hunter, the player.
        EXPECT_EQ(first->avatar->tmp_name->text, winner == 1 ? "Mira" : "Hunter")
            << "a draw lists the red team first";
        EXPECT_EQ(window.objDrawMark->activeSelf(), winner == MonsterTeamFlagType::Draw);
        play.client.click(window.Btn_Return);
        play.arrive("Village");
    }
}

TEST_F(Moba, DressesTheTeams) {
    // Has to be added before begin(), since entering the battle is what loads the stage. The coat
    // is set for team 0, the hero's own, and is expected after the sword, which the template does
    // not mention.
    Templates::addFile("Scenes/TwinTowers",
                       "stage: BattleStage, MobaBattleSceneParam\n  fieldId TwinTowers\n"
                       "  teamItem0 FinePlateCoat\n");
    begin();
    std::vector<std::string> worn;
    for (const auto& item : scene().GetOverrideItems(true, play.hero())) worn.push_back(item->data()->strId);
    EXPECT_THAT(worn, ElementsAre("WornSword_C", "FinePlateCoat"));
    HudTypeSub seen{};
    Monster& rival = *play.nearest("DarkWizard")->monster();
    EXPECT_TRUE(scene().GetHudTypeSub(rival, seen));
    EXPECT_EQ(seen, HudTypeSub::StrongerMob);
}

TEST_F(Moba, IsSeenByOthersFromItsLastSecondsOn) {
    play.enter(BattleType::Moba, true);
    // Taken while it is still hidden: the watchers' interface exists from the start, but shows up
    // only later, and before the fighting begins.
    const SceneObject& seen = *ObserverManager::Instance->dungeonUI->object();
    EXPECT_FALSE(seen.active());
    EXPECT_EQ(ObserverManager::Instance->blueTeam.size(), 1u);
    EXPECT_TRUE(play.client.until([&] { return seen.active(); }, 20));
    EXPECT_TRUE(play.fights());
    EXPECT_EQ(scene().myTeamFlag(), -1);
    EXPECT_EQ(play.world().myTeamFlag, 0) << "only matches between servers have other sides there";
    play.end(1);
    play.client.frames(5);
    // Whoever watches has no side, so he sees the winning sign even for team 1, where a player of
    // team 0 would see the losing one.
    EXPECT_TRUE(ui().end_win->activeSelf());
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<MobaResultWindow>(); }, 20));
    EXPECT_FALSE(ObserverManager::Instance->IsObserver);
}

TEST_F(Moba, NeedsNeitherViewsNorParameters) {
    begin();
    // Combatants and interface go first, so that each message below meets a battle with nothing
    // left to draw on. The messages are empty too: the first lacks the param that tellStart()
    // fills in. The users must survive that, and the result must still open its window.
    play.world().destroyAllCombatants([](const Combatant&) { return true; });
    ui().object()->destroy();
    play.client.frames(2);
    tell(MobaGameStateChangedNotify());
    tell(MobaKillNotify());
    tell(MobaTowerDestroyNotify());
    tell(MobaBuffNotify());
    tell(MobaResultNotify());
    EXPECT_EQ(param().users.size(), 2u);
    EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<MobaResultWindow>(); }, 20));
}

// Developers get there by a command, and may only watch.
TEST_F(Moba, IsCreatedByACommand) {
    const DeveloperServer developers;
    // Gives the question a text of its own before the scene asks it. The two frames further down
    // let the window open before its button is clicked.
    play.client.texts.set("messagewindow", "want to be a observer", "Watch?");
    auto* const scene = SceneObject::create("scene")->add<MobaBattleSceneParam>();
    scene->Component::start(scene->initTest("TwinTowers"));
    play.client.frames(2);
    play.client.click(MessageWindow::GetActiveMessageWindow()->Btn_Yes);
    play.arrive("TwinTowers");
    // The local variable of the same name hides the helper, hence the this->. It also is another
    // scene: the one made by hand above, not the one the player has arrived in.
    EXPECT_TRUE(this->scene().IsObserver());
}

TEST(MobaField, GetsWhatTheStagesAuthorHasSet) {
    TestEngine engine;
    // The buff names the spawn below it, and saving has to turn that name into a monster's id,
    // which is why the id must not be 0. An amount of 50% is stored as a rate of 0.5.
    Templates::addFile("Stage", R"(
Stage: MobaBattleSceneParam
  maxTeamMemberCount 5
  scorePerPlayerKill 2
  playTimeLimitInSec 600
  monsterBuffs spawns Wolf, buffs MaxHp 50% MobaMonsterBuff_8, duration 30, isTeamBuff true
  Wolf: FieldSettingSpawn
)");
    const auto* const scene = Templates::make("Stage", engine.canvas())->get<MobaBattleSceneParam>();
    // With no battle entered there is no side to belong to, and -1 says so, just as it does for
    // whoever watches.
    EXPECT_EQ(scene->myTeamFlag(), -1) << "there is no hero yet";
    MobaData data;
    scene->save(data);
    EXPECT_EQ(data.maxTeamMemberCount, 5);
    EXPECT_EQ(data.scorePerPlayerKill, 2);
    EXPECT_EQ(data.playTimeLimitInSec, 600);
    ASSERT_EQ(data.monsterBuffs.size(), 1u);
    const MobaSkillBuffList& buff = data.monsterBuffs[0];
    EXPECT_EQ(buff.monsterIds.size(), 1u);
    EXPECT_NE(buff.monsterIds[0], 0u);
    EXPECT_EQ(buff.buffs[0].amount, Amount::Rate(0.5f));
    EXPECT_EQ(buff.buffs[0].buffType, MonsterStateType::MobaMonsterBuff_8);
    EXPECT_TRUE(buff.duration == 30 && buff.isTeamBuff);
}

} // namespace
} // namespace game
