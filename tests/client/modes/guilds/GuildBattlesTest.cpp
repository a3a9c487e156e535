// The battles of guilds and the boss of the world, from the way there to the result, against the sample
// game's server.
#include <gmock/gmock.h>

#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/params/DungeonKinds.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/entities/FlagProxy.h"
#include "client/battle/view/entities/SkyLightTowerProxy.h"
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/guild/GuildBattleFieldResultWindow.h"
#include "client/hud/control/HarvestWidget.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/popups/news/KillNews.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/modes/RankingWidget.h"
#include "client/modes/dungeons/DungeonResult.h"
#include "client/modes/guilds/CastleBattleSceneParam.h"
#include "client/modes/guilds/GuildBattleFieldBattleSceneParam.h"
#include "client/modes/guilds/GuildExpDungeonBattleSceneParam.h"
#include "client/modes/guilds/GuildPvPBattleSceneParam.h"
#include "client/modes/guilds/GuildRaidBattleSceneParam.h"
#include "client/modes/worldboss/WorldBossBattleSceneParam.h"
#include "client/modes/worldboss/WorldBossResult.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "client/widgets/popups/ReadyStart.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "engine/ui/Pointer.h"
#include "messages/battle/Deaths.h"
#include "messages/castle/CastleBattle.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/travel/Warps.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/guild/GuildSimpleInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedBattle.h"
#include "tests/support/PressKey.h"
#include "tests/support/client/TakenWays.h"
#include "tests/support/steps/OpenRaid.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Stands in for the interface, and notes which entrances open.
struct Entrances : Object, IMainUI {
    std::vector<std::string> opened;
    // The interface that was there is kept and put back at the end, so a test can create this in
    // the middle of a battle, just before the way home is taken.
    Ref<IMainUI> before = instance;

    Entrances() { instance = this; }
    ~Entrances() override { instance = before; }
    void openBattle(BattleType type, const std::string&) override { opened.push_back(toText(type)); }
};
// Locks what belongs to guilds and leaves the rest open. It works by being alive: the test that
// needs it just declares it.
struct GuildsClosed : ContentLocks {
    bool isLock(ContentLockType type, bool) override { return type == ContentLockType::Guild; }
};

// Tests enter a battle through play.enter and wait in play.fights until it has begun; the scene,
// the interface and the client's copy of the world are then read directly. There are two ways to
// bring news: play.end finishes the battle with a winner, 0 being the player's side, while tell
// gives the scene a single message.
class GuildBattles : public testing::Test {
protected:
    PlayedBattle play;

    void tell(const NetMsgResult& message) { play.scene().onMsg(message); }
    template <class Window>
    Window* result() {
        // Waits up to 15 seconds. A window that does not come is reported here, but the method
        // still returns, so callers have to check the pointer before they use it.
        EXPECT_TRUE(play.client.until([] { return WindowManager::isOpened<Window>(); }, 15));
        return WindowManager::get<Window>(false);
    }
    template <class T>
    T* thing(const BattleWorld& world) const {
        // Gives the first entity of the type, or null when there is none; that is enough for the
        // one flag, and for towers where any will do.
        for (Entity& entity : world.getEntities()) {
            if (auto* const found = dynamic_cast<T*>(&entity)) return found;
        }
        return nullptr;
    }
    void use(ClientProxy& proxy) { play.ui().moveToNpc(proxy); } // as a tap would let him
    int64_t gold() const { return Session::getTeamInfo()->getPoint(RewardType::Gold); }
};

// --- Dungeons of a guild ---

TEST_F(GuildBattles, InDungeonsShowTheirBossAndLeadBackToTheirPage) {
    const struct {
        BattleType type;
        const char* page;
    } cases[] = {{BattleType::GuildRaid, "GuildWindow raid"},
                 {BattleType::GuildExpDungeon, "GuildWindow expdungeon"}};
    for (const auto& [type, page] : cases) {
        SCOPED_TRACE(page);
        play.enter(type);
        ASSERT_TRUE(play.fights());
        EXPECT_EQ(play.ui().bossTargetHud()->target(), play.world().world().findBoss());
        play.end(0);
        auto* const window = result<game::DungeonResult>();
        ASSERT_TRUE(window);
        EXPECT_TRUE(window->success->activeSelf());
        // Declared before the click, because it notes the ways taken while it lives; the page of
        // the guild has to be the single entry.
        const TakenWays ways;
        play.client.click(window->Btn_ReturnSuccess);
        play.arrive("Village");
        EXPECT_THAT(ways.all, ElementsAre(page));
    }
}

TEST_F(GuildBattles, ARaidPromisesARewardOnlyWhenItIsWon) {
    for (const int32_t winner : {0, 1}) {
        play.enter(BattleType::GuildRaid);
        ASSERT_TRUE(play.fights());
        play.end(winner);
        auto* const window = result<game::DungeonResult>();
        ASSERT_TRUE(window);
        // The victory comes first, so a text left over from it would be noticed after the defeat.
        // The way out differs, too: each outcome has its own button.
        EXPECT_EQ(window->rewardGuildRaidText->active(), winner == 0);
        play.client.click(winner == 0 ? window->Btn_ReturnSuccess : window->Btn_ReturnFailed);
        play.arrive("Village");
    }
}

TEST_F(GuildBattles, InRaidsTellWhoHitsHardest) {
    play.enter(BattleType::GuildRaid);
    ASSERT_TRUE(play.fights());
    play.client.click(play.control().autoBattle);
    const SmartGrid& ranks = *play.scene<GuildRaidBattleSceneParam>().ui->damageRankWidget->grid;
    EXPECT_TRUE(play.client.until([&] { return ranks.getFirstActivated(); }, 30));
}

TEST_F(GuildBattles, InRaidsOfManyKeepTheirSkillsWithinReach) {
    play.enter(BattleType::GuildRaid);
    ASSERT_TRUE(play.fights());
    DamageRanks ranks;
    // Twelve made-up ranks, with the player's own team at 9. The fourth row, index 3, then has to
    // show him with his rank 9 rather than the team at rank 4.
    for (uint32_t rank = 1; rank <= 12; ++rank) {
        const auto& each = ranks.edit().emplace_back(std::make_shared<DamageRank::Elem>());
        each->rank = rank;
        each->teamId = rank == 9 ? Session::teamId() : rank;
    }
    DamageRankingWidget& list = *play.scene<GuildRaidBattleSceneParam>().ui->damageRankWidget;
    list.Set(ranks);
    play.client.frames(3);
    const auto& fourth = *list.grid->Objs().at(3)->get<DamageRankingListItem>();
    EXPECT_TRUE(fourth.my->activeSelf() && fourth.rank->tmp_txt->text == "9") << "he sees his own";
    // The list shares the screen with the skill buttons, so even with this many ranks it must not
    // catch the taps meant for them. Buttons that are not shown are passed over.
    for (const auto& skill : play.control().heroSkillBtns) {
        const SceneObject& button = *skill->object();
        EXPECT_TRUE(!button.active() || Pointer::reaches(button)) << button.path();
    }
}

// Guilds hear of all their dungeons.
TEST_F(GuildBattles, InDungeonsEndWithTheirOwnResult) {
    play.enter(BattleType::GuildExpDungeon);
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    GuildExpDungeonResult other;
    // One more than the id of this battle, so the result belongs to another dungeon: after 10
    // seconds no window may have opened, and the timer must still be there.
    other.dungeonId = play.world().simul().id() + 1;
    tell(other);
    play.client.frames(10 * 30);
    EXPECT_FALSE(WindowManager::isOpened<game::DungeonResult>());
    EXPECT_TRUE(play.scene<GuildExpDungeonBattleSceneParam>().ui->timer->object()->active());

    play.enter(BattleType::GuildRaid);
    ASSERT_TRUE(play.fights());
    play.keepPeace();
    GuildRaidBattleResult raid;
    // The raid differs in one point: this result opens no window either, but the timer is expected
    // to be gone.
    raid.raidId = 77;
    tell(raid);
    play.client.frames(10 * 30);
    EXPECT_FALSE(WindowManager::isOpened<game::DungeonResult>());
    EXPECT_FALSE(play.scene<GuildRaidBattleSceneParam>().ui->timer->object()->active());
}

TEST_F(GuildBattles, OpenNothingWhileGuildsAreClosed) {
    const TakenWays ways;
    const GuildsClosed closed;
    // The three ways are called directly, without a battle before them; with the content of guilds
    // locked, none of them may lead anywhere.
    for (const auto way : {GuildReturn::toWindow, GuildReturn::toExpDungeons, GuildReturn::toRaids}) way();
    EXPECT_THAT(ways.all, IsEmpty());
}

// A developer gets into the guild's raid there, or opens one.
TEST_F(GuildBattles, OfRaidsBeginFromOutside) {
    play.joinGuild();
    Guild& guild = *guilds.of(play.game.server).find(1);
    makeElder(guild, Session::teamId());
    guild.info.skylight = 100;
    // The first round finds no raid and has to open one; the second finds it and just goes in. So
    // the number of CreateGuildRaid stays 1 over both rounds, while EnterGuildRaidBattle grows by
    // one in each.
    for (const bool isThere : {false, true}) {
        SCOPED_TRACE(isThere);
        play.enter(BattleType::GuildRaid);
        auto& scene = play.scene<GuildRaidBattleSceneParam>();
        const auto entered = play.game.server.wire.all<EnterGuildRaidBattle>().size();
        scene.Component::start(scene.initTest("GuildLair"));
        play.client.frames(5);
        EXPECT_EQ(play.game.server.wire.all<EnterGuildRaidBattle>().size(), entered + 1);
        EXPECT_EQ(play.game.server.wire.all<CreateGuildRaid>().size(), 1u);
    }
}

// --- The castle ---

TEST_F(GuildBattles, ForACastleAreWonByTowers) {
    play.enter(BattleType::CastleBattle);
    auto& scene = play.scene<CastleBattleSceneParam>();
    EXPECT_TRUE(scene.ui->timerWait->object()->active());
    ASSERT_TRUE(play.fights());
    play.client.frames(2);
    EXPECT_FALSE(scene.ui->timerWait->object()->active());
    EXPECT_TRUE(scene.ui->start->activeSelf());

    ClientProxy* const tower = play.world().npcs().findNpc("tower_2");
    ASSERT_TRUE(tower);
    use(*tower);
    const auto* const param = dynamic_cast<const CastleBattleParam*>(CurrentBattle::param());
    // Reads the state afresh at each call, by the tower's uid, so that until sees the change from
    // Building to Captured.
    const auto state = [&] { return param->GetTowerState(tower->getUid())->state; };
    using State = CastleBattleTowerState::State;
    EXPECT_TRUE(play.client.until([&] { return state() == State::Building; }, 15));
    EXPECT_EQ(scene.ui->getPointTxt_Start->text, "Wanderers have begun to take the Middle Tower");
    EXPECT_TRUE(play.client.until([&] { return state() == State::Captured; }, 15));
    play.client.frames(2);
    const auto* const first = scene.ui->scoreBoardGrid->getFirst()->get<CastleBattleScoreListItem>();
    EXPECT_EQ(first->guildName->text, "Wanderers");
    EXPECT_EQ(first->score->text, "1");
    EXPECT_THAT(Pointer::hits(Rect::of(*first->object()).center()), SizeIs(1))
        << "there may be a tower behind";

    // The event carries no state of the battle and comes twice, 2 seconds apart; the line has to
    // show for the second as for the first.
    CastleBattle_StateNotify again;
    again.evt = CastleBattle_StateNotify::EventType::TowerBuildStarted;
    for (int i = 0; i < 2; ++i) {
        scene.ui->onEvent(again);
        play.client.frames(2 * 30);
        EXPECT_TRUE(scene.ui->getPoint_Start->activeSelf()) << i;
    }

    CastleBattle_StateNotify kill;
    kill.evt = CastleBattle_StateNotify::EventType::PlayerDied;
    // The uid of the one whom the window names as the killer, here the hero's own.
    kill.evtArg = play.hero().getUid();
    scene.ui->onEvent(kill);
    play.client.frames(2);
    EXPECT_EQ(scene.ui->killPopUp->killer->tmp_name->text + scene.ui->killPopUp->tmp_txt->text, "Hunter+0")
        << "only towers count";

    play.end(0);
    play.client.frames(2);
    EXPECT_EQ(scene.ui->victoryTxt->text, "The castle belongs to Wanderers");
    // Created after the end of the battle but before the 10 seconds in which the scene leads home
    // by itself, as nobody clicks.
    const TakenWays ways;
    play.client.frames(10 * 30);
    play.arrive("Village");
    EXPECT_THAT(ways.all, ElementsAre("GuildWindow"));
}

// Between two messages, and never beyond its end.
TEST_F(GuildBattles, ForACastleBuildTowersAtTheClientToo) {
    play.enter(BattleType::CastleBattle);
    ASSERT_TRUE(play.fights());
    auto& param = dynamic_cast<CastleBattleParam&>(*play.world().simul().param);
    CastleBattle_StateNotify notify; // without a state nothing changes
    tell(notify);
    ASSERT_EQ(param.towerStates.size(), 3u);
    using State = CastleBattleTowerState::State;
    // The state, and the rate expected after 20 frames when it starts from 0.95. A tower being
    // built grows between two messages and stops at 1 instead of running past it; the empty and
    // the captured one must keep their 0.95.
    const std::pair<State, float> cases[] = {
        {State::Building, 1}, {State::Empty, 0.95f}, {State::Captured, 0.95f}};
    for (int32_t i = 0; i < 3; ++i) {
        param.towerStates[i]->state = cases[i].first;
        param.towerStates[i]->buildingRate = 0.95f;
    }
    play.client.frames(20);
    for (int32_t i = 0; i < 3; ++i) EXPECT_FLOAT_EQ(param.towerStates[i]->buildingRate, cases[i].second);
}

TEST_F(GuildBattles, ForACastleDressEachGuildAlike) {
    // Puts a scene with a single costume, at place 9, under the castle's name, so that this place
    // can be told from its neighbours.
    Templates::addFile("Scenes/OldCastle",
                       "stage: BattleStage, CastleBattleSceneParam\n  fieldId OldCastle\n"
                       "  teamItem9 FeatherWings\n");
    play.enter(BattleType::CastleBattle);
    auto& scene = play.scene<CastleBattleSceneParam>();
    auto& param = dynamic_cast<CastleBattleParam&>(*play.world().simul().param);
    const std::vector own = *play.hero().getInfo()->items;
    EXPECT_EQ(scene.GetOverrideItems(true, play.hero()), own);
    const auto mine = param.guilds[0];
    // Nine empty entries move the hero's guild from place 0 to 9, where the costume is, and its
    // last item has the type 62. One more entry in front puts the guild at 10, past the places 0
    // to 9, and he keeps his own items. At place 0 he kept them as well, since this scene has no
    // costume there.
    param.guilds = std::vector<std::shared_ptr<GuildSimpleInfo>>(9);
    param.guilds.edit().push_back(mine);
    const auto worn = scene.GetOverrideItems(true, play.hero());
    EXPECT_EQ(worn.back()->type, 62);
    param.guilds.edit().insert(param.guilds.edit().begin(), nullptr);
    EXPECT_EQ(scene.GetOverrideItems(true, play.hero()), own) << "there are ten costumes";
}

// --- The flag ---

TEST_F(GuildBattles, ForAFlagAreWonByCarryingItHome) {
    play.enter(BattleType::GuildPvP);
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<GuildPvPBattleSceneParam>();
    EXPECT_EQ(scene.myTeamFlag(), 0);
    const auto& sides = dynamic_cast<const GuildPvPBattleParam&>(*CurrentBattle::param()).guilds;
    EXPECT_EQ(scene.ui->getGuildByGuildId(sides[1]->id), sides[1]);
    EXPECT_FALSE(scene.ui->getGuildByGuildId(12345));
    CombatantHud& name = *play.world().getHero()->hud();
    EXPECT_TRUE(name.SetCastleBattle(MonsterTeamFlagType::Black, "Owls"));
    EXPECT_EQ(name.tmp_name->text, "<color=#00CCFF>Owls</color>");
    Flag* const flag = thing<Flag>(play.world().world());
    ASSERT_TRUE(flag);
    EXPECT_THAT(BattleScene::instance()->minimapStore_Entity.list(), IsEmpty());
    use(*Scenes::find<FlagProxy>());
    EXPECT_TRUE(play.client.until([&] { return flag->holder() == play.hero().getUid(); }, 20));
    EXPECT_EQ(play.control().harvest->tmpOtherSystemMsg->text, "") << "the bar alone tells it";
    EXPECT_EQ(scene.ui->flagCapturedTxt->text, "Wanderers have the flag");
    const Combatant& carrier = *play.world().findCombatant(flag->holder());
    // Whoever carries the flag has an effect attached to him. It is looked for in the whole tree
    // below him by the path of its resource, so its exact place does not matter.
    const auto onHim = carrier.object()->allInTree<BattleResource>();
    EXPECT_TRUE(
        std::ranges::any_of(onHim, [](auto* each) { return each->Key.path() == "Effect/CarriedFlag"; }));
    // Home for his side: bringing the flag here scores, and sets its holder back to 0, which
    // stands for nobody.
    play.walkTo({11, 0, 12});
    EXPECT_TRUE(play.client.until([&] { return scene.ui->redScore->text == "1"; }, 20));
    EXPECT_EQ(flag->holder(), 0u);
    EXPECT_TRUE(scene.ui->redScored->activeSelf());
    // Without a state there is no score to copy: the scene adds the point itself, from 1 to 2, to
    // the side of the hero whose uid is in teamId.
    GuildPvPBattle_StateNotify scored; // without the state of the battle
    scored.evt = GuildPvPBattle_StateNotify::EventType::Scored;
    scored.teamId = play.hero().getUid();
    tell(scored);
    EXPECT_EQ(scene.ui->redScore->text, "2");
    // Comes right after a score, whose line may still be up, and has to take that line away.
    GuildPvPBattle_StateNotify dropped;
    dropped.evt = GuildPvPBattle_StateNotify::EventType::FlagDropped;
    tell(dropped);
    EXPECT_TRUE(scene.ui->flagDropped->activeSelf() && !scene.ui->scored->activeSelf())
        << "nobody can read two lines in one place";

    const int64_t before = gold();
    play.end(0);
    play.client.frames(2);
    EXPECT_TRUE(scene.ui->end_win->activeSelf());
    EXPECT_EQ(scene.ui->pointTxt->text, "+10");
    EXPECT_GT(gold(), before);
    play.client.frames(10 * 30);
    play.arrive("Village");
}

TEST_F(GuildBattles, ForAFlagMayBringTheirRewardByMail) {
    play.enter(BattleType::GuildPvP);
    ASSERT_TRUE(play.fights());
    const int64_t before = gold();
    // A message without a state and a result without a reward both have to be borne before the
    // real case comes.
    GuildPvPBattle_StateNotify nothing;
    tell(nothing);
    GuildPvPBattle_Result result;
    tell(result); // nothing won
    result.reward = std::make_shared<RewardInfo>();
    result.reward->points.edit().Add(RewardType::Gold, 100);
    // The 100 gold come by mail, so the client must not add them to its count as well, or the
    // player would see them twice.
    result.rewardMailSent = true;
    tell(result);
    EXPECT_EQ(gold(), before);
}

// The player has no other way out.
TEST_F(GuildBattles, ForAFlagLeadHomeLaterWhomTheServerKeeps) {
    play.enter(BattleType::GuildPvP);
    ASSERT_TRUE(play.fights());
    auto& wire = play.game.server.wire;
    const std::size_t before = wire.all<WarpToField>().size();
    // In the 11 seconds after the victory one journey is asked for and refused, hence before + 1.
    // Once the server answers for itself again, the scene must repeat the question of its own
    // accord, as nobody clicks here.
    wire.answer<WarpToField>([](const auto& ask) { return refusal(&ask, "field.notfound"); });
    play.end(0);
    play.client.frames(11 * 30);
    EXPECT_EQ(wire.all<WarpToField>().size(), before + 1);
    wire.answer<WarpToField>({});
    play.client.frames(10 * 30);
    play.arrive("Village");
}

// --- The sky-light towers ---

TEST_F(GuildBattles, ForTowersTakeWhatTheseHave) {
    play.enter(BattleType::GuildBattleField);
    ASSERT_TRUE(play.fights());
    EXPECT_TRUE(play.ui().readyStart()->isActive());
    auto& scene = play.scene<GuildBattleFieldBattleSceneParam>();
    EXPECT_GT(scene.startTick, 0);
    SkyLightTower* const tower = thing<SkyLightTower>(play.world().world());
    ASSERT_TRUE(tower);
    const int64_t before = gold();
    // Kept before the tower is used: one visit has to take exactly one from it and bring gold,
    // both seen at the client.
    const int32_t full = tower->GetRemainCount();
    use(*Scenes::find<SkyLightTowerProxy>());
    EXPECT_TRUE(play.client.until([&] { return tower->GetRemainCount() == full - 1; }, 20));
    EXPECT_GT(gold(), before);

    LogCapture log;
    GuildBattleField_SkyLightTowerRewardNotify unknown;
    // No tower has this uid, so the reward belongs to nothing the client knows: the 100 gold must
    // not be added, and the log has to name the uid.
    unknown.towerUid = 5;
    unknown.reward = std::make_shared<RewardInfo>();
    unknown.reward->points.edit().Add(RewardType::Gold, 100);
    const int64_t now = gold();
    tell(unknown);
    EXPECT_EQ(gold(), now);
    EXPECT_THAT(log.lines(), Contains(HasSubstr("[SkyLightTowerStateNotify] tower is null 5")));

    play.end(0);
    auto* const window = result<GuildBattleFieldResultWindow>();
    ASSERT_TRUE(window);
    EXPECT_FALSE(scene.getUI());
    // Created just before he leaves, so that the entrance to which the result leads back is noted
    // here instead of being opened.
    const Entrances entrances;
    play.client.frames(10); // he looks at it
    pressKey(Key::enter);
    play.arrive("Village");
    EXPECT_THAT(entrances.opened, ElementsAre("GuildBattleField"));
}

// --- The boss of the world ---

TEST_F(GuildBattles, OfTheWorldTellWhoHitsHardest) {
    play.enter(BattleType::WorldBoss);
    auto& scene = play.scene<WorldBossBattleSceneParam>();
    EXPECT_TRUE(scene.ui->readyTimer->object()->activeSelf());
    ASSERT_TRUE(play.fights());
    EXPECT_TRUE(scene.ui->playTimer->object()->active());
    play.client.click(play.control().autoBattle);
    // The first row shown has to be marked as the player's own. It is looked up again at each
    // call, because at first there may be no row.
    const auto hasRank = [&] {
        const SceneObject* const row = scene.ui->damageRankWidget->grid->getFirstActivated();
        return row && row->get<DamageRankingListItem>()->my->activeSelf();
    };
    EXPECT_TRUE(play.client.until(hasRank, 30));

    const int64_t before = gold();
    play.end(0);
    auto* const window = result<WorldBossResult>();
    ASSERT_TRUE(window);
    EXPECT_GT(gold(), before);
    EXPECT_TRUE(window->success->activeSelf());
    EXPECT_EQ(window->successMessage->text, "Ogre is defeated!");
    EXPECT_FALSE(scene.ui->playTimer->object()->activeSelf());
    const Entrances entrances;
    play.client.click(window->Btn_ReturnSuccess);
    play.arrive("Village");
    EXPECT_THAT(entrances.opened, ElementsAre("WorldBoss"));
}

// Who enters dead is told so twice, and asked once. Whoever has won gets up for the result.
TEST_F(GuildBattles, OfTheWorldAskTheDeadOnce) {
    play.enter(BattleType::WorldBoss);
    ASSERT_TRUE(play.fights());
    auto& scene = play.scene<WorldBossBattleSceneParam>();
    play.keepPeace();
    Monster& hero = play.hero();
    hero.setCurHp(0);
    // onMonsterDie and doStart are the two tellings. The question has to come between 2 and 4
    // seconds later; after it is hidden, 4 more seconds give a second one time to show, which it
    // must not.
    scene.onMonsterDie(hero, 0);
    scene.doStart();
    play.client.frames(2 * 30);
    EXPECT_FALSE(play.ui().isDeathShown());
    play.client.frames(2 * 30);
    EXPECT_TRUE(play.ui().isDeathShown());
    play.ui().hideDeath();
    play.client.frames(4 * 30);
    EXPECT_FALSE(play.ui().isDeathShown());

    // The hero is still dead here, so the victory itself has to send the Revive, once, without a
    // choice by the player.
    const auto revivals = play.game.server.wire.all<Revive>().size();
    play.end(0);
    play.client.frames(2);
    EXPECT_EQ(play.game.server.wire.all<Revive>().size(), revivals + 1);
}

} // namespace
} // namespace game
