/*
 * Hands single server messages to a client that plays in a field and checks what becomes of the
 * views, their units and the player's data. The tests send through tell, which goes straight to
 * the client's OnMsg, so the server's own units, reached by play.there(), know nothing of what was
 * told. That makes them a source of unspoilt data: BattleNews::snapshotOf describes them, and the
 * client has to fall in with the description. A unit changes within the call, but its view may
 * need frames to follow, so the checks of places and effects let some pass first.
 */
#include <gmock/gmock.h>

#include "battle/states/MonsterShield.h"
#include "battle/world/BattleWorld.h"
#include "client/app/modules/ModuleManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/Vehicle.h"
#include "client/inventory/AutoDestoryManager.h"
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/news/HarvestManager.h"
#include "core/generic/EnumUtil.h"
#include "core/generic/Type.h"
#include "core/math/PlaneGeometry.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/battle/AddEntities.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/Deaths.h"
#include "messages/battle/EnterBattle.h"
#include "messages/battle/Movement.h"
#include "messages/battle/States.h"
#include "messages/character/Gathering.h"
#include "messages/guild/GuildMembership.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/login/ServerInfo.h"
#include "messages/pets/Vehicles.h"
#include "messages/skills/SelectSkill.h"
#include "messages/skills/SkillRuns.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/battle/BattleNews.h"
#include "server/battle/FieldBattle.h"
#include "state/rewards/RewardInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestItems.h"
#include "tests/support/client/Told.h"

namespace game {
namespace {

using namespace NetMsg;
using testing::Contains;
using testing::HasSubstr;

// Each test gets a fixture of its own from gtest, so units, uids and states do not pass from one
// to the next. heroId has to stay below play, because members are initialised in the order of
// their declaration and its value is read from play's hero.
class BattleMessagesTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    const uint64_t heroId = play.hero().getUid();

    void SetUp() override { play.keepPeace(); }
    void tell(const NetMsgResult& message) { play.player.client.OnMsg(message); }
    // About one unit.
    template <class Message>
    static Message about(const Combatant& view) {
        // Sets the uid and nothing else. What a test does not fill in stays at the message's
        // defaults, and WhatIsMissingChangesNothing sends such messages just as they come from
        // here.
        Message message;
        message.monsterUid = view.getUid();
        return message;
    }
};

TEST_F(BattleMessagesTest, ABadEntityDoesNotHideTheOthers) {
    RemoveEntities gone;
    AddEntities back;
    back.monSnapshots = {nullptr, std::make_shared<EntitySnapshot>()}; // nothing, and nothing readable
    // The nearest wolf is removed on the client at once, so the second round finds another one.
    // The server still has both, which is why they can be described after they are gone here. In
    // the end the list holds nothing, an empty snapshot and two wolves.
    for (int i = 0; i < 2; ++i) {
        const uint64_t uid = play.nearest("Wolf")->getUid();
        gone.uids = {uid};
        tell(gone);
        back.monSnapshots.edit().push_back(BattleNews::snapshotOf(*play.there().world.findMonster(uid)));
    }
    // Counted when both wolves are gone, so left + 2 means that both came back.
    const std::size_t left = play.world().combatants().size();
    // Throws for the first unit that is added and lets the later ones pass, since exchange clears
    // isFirst before the throw. The sum below still demands two, so the unit whose listener failed
    // has to stay in the world as well.
    play.hero().world.events.onEntityAdded.add(
        [isFirst = true](Entity&, float, bool, const SpawnData*, const Maybe<Vec3>&) mutable {
            if (std::exchange(isFirst, false)) throw InvalidOperationException("no room");
        });
    const LogCapture log;
    tell(back);
    EXPECT_EQ(play.world().combatants().size(), left + 2);
    EXPECT_THAT(log.lines(), Contains(HasSubstr("no room")));
}

TEST_F(BattleMessagesTest, WhatIsMissingChangesNothing) {
    Combatant& wolf = *play.nearest("Wolf");
    const Vector3 place = wolf.monster()->getPos();
    const float hp = wolf.monster()->getCurHp();
    // Names a target but says nothing of what is done to it.
    auto operation = about<SkillOperExecuted>(wolf);
    operation.target = heroId;
    RefreshInfo info;
    // A description without a snapshot, that is, without the description.
    info.uid = heroId;
    tell(info);
    tell(operation);
    // This message and the next name the wolf but no place. Were a missing place read as the
    // origin, the wolf would be moved there and the check of its position would fail.
    tell(about<StopMove>(wolf));
    tell(about<MoveState::Result>(wolf));
    tell(about<DotDamageNotify>(wolf));
    tell(RewardNotify());
    tell(PvpStateNotify());
    auto ride = about<RideVehicle::Result>(wolf);
    // There is no vehicle to be had under this name, so the wolf has to stay on foot.
    ride.vehicleType = "Unknown";
    tell(ride);
    EXPECT_FALSE(wolf.vehicle());
    EXPECT_EQ(wolf.monster()->getPos(), place);
    EXPECT_EQ(wolf.monster()->getCurHp(), hp);

    NetMsg_CmdReq::Notify command;
    // No command comes of this type. The log must name the number, as it is all that tells which
    // message was lost.
    command.type = 999;
    command.buf = {1, 2};
    const LogCapture log;
    tell(command);
    EXPECT_THAT(log.lines(), Contains(HasSubstr("cmd is null! 999 ")));
}

// The server knows better where a unit stands that begins a skill, or has none to begin.
TEST_F(BattleMessagesTest, ViewsGoWhereTheirUnitsArePut) {
    Combatant& wolf = *play.nearest("Wolf");
    auto bite = about<SkillActivated>(wolf);
    auto aim = about<SelectSkill::Notify>(wolf);
    auto stand = about<MoveState::Result>(wolf);
    const Vector3 from = wolf.getPos();
    // The three places lie well apart: 4 along x, then 4 along z, then 3 along both. The unit is
    // thus moved by 4, by about 5.7 and by about 3.2, and a view that missed one of the messages
    // would stand far beyond the 0.1 allowed.
    bite.target = SkillTarget(from);
    bite.pos.pos = from + Vector3(4, 0, 0);
    aim.pos = from + Vector3(0, 0, 4);
    aim.skillType = 999;
    stand.pos = Vec3{from.x + 3, from.y, from.z + 3};
    stand.dirIdx = -1;
    // Pointers to the base keep the messages' own types, so typeid can name the one that failed.
    for (const NetMsgResult* const each : std::initializer_list<const NetMsgResult*>{&bite, &aim, &stand}) {
        tell(*each);
        play.client.frames(30);
        EXPECT_LT(play.lag(), 0.1f) << Type::named(typeid(*each)).name;
    }
    auto fallen = about<Revive::StartNotify>(wolf);
    auto alive = about<Revive::EndNotify>(wolf);
    fallen.revivePos = from + Vector3(4, 0, 0);
    fallen.hpRate = 1;
    // None of the messages above has reached the server's wolf, so this buffer describes it as the
    // server has it and not as the client was told a moment ago.
    alive.buf = BattleNews::snapshotOf(*play.there().world.findMonster(wolf.getUid()))->buf;
    tell(fallen);
    tell(alive);
    play.client.frames(30);
    EXPECT_LT(play.lag(), 0.1f);
}

// What the server no longer tells of a unit is over.
TEST_F(BattleMessagesTest, NewDataTakesLostStatesAway) {
    Combatant& wolf = *play.nearest("Wolf");
    RefreshInfo info;
    info.uid = wolf.getUid();
    // Taken from the server's wolf, which never gets the two states below, so the snapshot speaks
    // of neither.
    info.snapshot = BattleNews::snapshotOf(*play.there().world.findMonster(wolf.getUid()));
    // The frames come before the count, so that new effects have begun and ended ones have run
    // out.
    const auto carries = [&] {
        play.client.frames(60);
        return wolf.object()->allInTree<BattleResource>().size();
    };
    const std::size_t before = carries();
    wolf.monster()->addLegacyState(1, MonsterStateType::Growth, false, {}, 60, nullptr);
    wolf.monster()->addLegacyState(2, MonsterStateType::Stun, false, {}, 60, nullptr);
    // Two states but one more resource: Stun brings an effect, while Growth shows in the scale of
    // 1.3.
    EXPECT_EQ(carries(), before + 1);
    EXPECT_NEAR(wolf.character()->model->localScale().x, 1.3f, 0.01f);
    tell(info);
    EXPECT_EQ(carries(), before);
    EXPECT_NEAR(wolf.character()->model->localScale().x, 1, 0.01f);
}

// They may have been on their way when the player gave his latest order.
TEST_F(BattleMessagesTest, NewDataDoNotChangeTheHerosWay) {
    Monster& hero = play.hero();
    SkillUseHandler& orders = *play.ui().skillUseHandler();
    // The goal is reckoned when the order is given, so each case sets out from where the one
    // before it has ended.
    const auto walk = [&] { orders.moveTo(hero, hero.getPos() + Vector3(4, 0, 0), 0.1f, false); };
    const auto run = [&] { play.holdStick({1, 0}); };
    const auto nothing = [] {};
    // before puts the hero into the state that the snapshot describes, latest is the order that
    // the snapshot does not know of yet.
    const struct {
        const char* name;
        std::function<void()> before, latest;
        float metres; // that he goes after that
    } cases[] = {{"lets go of the stick", run, [&] { play.releaseStick(); }, 0},
                 {"stops", walk, [&] { orders.stopMove(hero); }, 0},
                 {"walks", nothing, walk, 4},
                 {"runs", nothing, run, 4},
                 {"takes the stick on his way", walk, run, 4}};
    for (const auto& [name, before, latest, metres] : cases) {
        SCOPED_TRACE(name);
        before();
        play.client.frames(15);
        RefreshInfo info;
        info.uid = heroId;
        // Must be taken before latest runs. When it is told a frame later it is out of date, and a
        // client that believed it would take up the old way again or drop the new one.
        info.snapshot = BattleNews::snapshotOf(play.there());
        latest();
        play.client.frames(1);
        const Vector3 from = hero.getPos();
        tell(info);
        // A walk ends by itself at its goal 4 units off. A run lasts until the stick is let go
        // after these frames, which comes to about 4 units too, so one tolerance of 1 serves all
        // cases.
        play.client.frames(60);
        play.releaseStick();
        play.client.frames(5);
        EXPECT_FALSE(hero.isMoving());
        EXPECT_NEAR(MathHelper::CalcDist2D(from, hero.getPos()), metres, 1);
        EXPECT_EQ(play.difference(), "");
    }
}

// New data of a unit may come between the news of its death and its fall.
TEST_F(BattleMessagesTest, NewDataOfTheDeadLetThemFall) {
    Combatant& wolf = *play.nearest("Wolf");
    Monster& there = *play.there().world.findMonster(wolf.getUid());
    const float whole = there.getCurHp();
    // Lends the server's wolf the given health just for the snapshot and then gives it back its
    // whole one. So the same unit can be described as dead and as alive without dying on the
    // server.
    const auto describe = [&](float hp) {
        RefreshInfo info;
        info.uid = wolf.getUid();
        there.setCurHp(hp);
        info.snapshot = BattleNews::snapshotOf(there);
        there.setCurHp(whole);
        tell(info);
        play.client.frames(30);
    };
    MonsterDieNotify death;
    death.deadMonsterUid = wolf.getUid();
    tell(death);
    // Data with no health agree with the news of the death and must not undo it. Data with health,
    // told later, mean that the wolf lives again.
    describe(0);
    EXPECT_TRUE(wolf.isDead());
    describe(whole);
    EXPECT_FALSE(wolf.isDead());
}

// This holds for units on their way, too, and for those who are held in their place.
TEST_F(BattleMessagesTest, ViewsOfWalkersGoWhereTheirUnitsArePut) {
    Combatant& wolf = *play.nearest("Wolf");
    const Vector3 home = wolf.getPos();
    for (const bool held : {false, true}) {
        SCOPED_TRACE(held);
        auto walk = about<MoveAround>(wolf);
        walk.pos = home + Vector3(0, 0, 6);
        tell(walk);
        play.client.frames(10);
        // Without a walk under way the rest would try nothing but a standing unit.
        ASSERT_TRUE(wolf.moving());
        if (held) {
            auto stun = about<LegacyStateAdded>(wolf);
            stun.stateUid = 1;
            stun.type = MonsterStateType::Stun;
            stun.keepTime = 60;
            tell(stun);
        }
        auto put = about<MoveState::Result>(wolf);
        put.pos = Vec3{home.x + 4, home.y, home.z};
        put.dirIdx = -1;
        tell(put);
        play.client.frames(3);
        // To be put elsewhere does not end a walk: the free wolf goes on from its new place, the
        // stunned one stands there.
        EXPECT_EQ(wolf.moving(), !held);
        EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), wolf.monster()->getPos()), 0.2f);
    }
}

TEST_F(BattleMessagesTest, ViewsCatchUpWithUnitsThatWalkOnAtOnce) {
    Combatant& wolf = *play.nearest("Wolf");
    const Vector3 home = wolf.getPos();
    auto stop = about<StopMove>(wolf);
    stop.pos = Vec3{home.x + 4, home.y, home.z};
    auto walk = about<MoveAround>(wolf);
    walk.pos = home + Vector3(4, 0, 6);
    // No frame passes between the two messages. When the walk begins the view has not yet been
    // where the stop put its unit, and it must make up the 4 units along x although it is already
    // walking.
    tell(stop);
    tell(walk);
    play.client.frames(3);
    EXPECT_TRUE(wolf.moving());
    EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), wolf.monster()->getPos()), 0.2f);
}

TEST_F(BattleMessagesTest, TheServerSetsThePaceOfTime) {
    // The order of the rows matters. The first sets 0.5, and the text after it that is no usable
    // number, or is negative or too large, has to leave that value alone. Zero is accepted. The
    // last row leaves the scale at 1, since BattleTime does not belong to the fixture.
    const std::pair<const char*, float> cases[] = {{"0.5", 0.5f}, {"fast", 0.5f}, {"-1", 0.5f},
                                                   {"nan", 0.5f}, {"1e99", 0.5f}, {"", 0.5f},
                                                   {"0", 0},      {"1", 1}};
    for (const auto& [text, scale] : cases) {
        ServerInfo info;
        info.Add("timescale", text);
        info.Add("other", "7");
        tell(info);
        EXPECT_EQ(BattleTime::timeScale(), scale) << text;
    }
}

// The server has not ordered the rider down before he dies.
TEST_F(BattleMessagesTest, RidersFallOffBeforeTheyDie) {
    Combatant& hero = *play.world().getHero();
    hero.rideOn("Pony");
    ASSERT_TRUE(hero.vehicle());
    MonsterDieNotify death;
    death.deadMonsterUid = heroId;
    death.immidiately = true;
    // No frame passes before the checks, so the rider has to be off his mount and dead when the
    // call returns.
    tell(death);
    EXPECT_FALSE(hero.vehicle());
    EXPECT_TRUE(hero.isDead());
}

TEST_F(BattleMessagesTest, MembersCarryTheNameOfTheirGuild) {
    GuildInfoChangedNotify joined;
    joined.memberId = heroId;
    joined.guildId = 7;
    joined.guildName = "Owls";
    joined.mark = 3;
    joined.joinState = std::make_shared<GuildJoinStateSchema>();
    joined.joinState->guildId = 7;
    tell(joined);
    EXPECT_EQ(play.hero().getInfo()->guildName, "Owls");
    EXPECT_EQ(play.hero().getInfo()->guildMark, 3u);
    // Zero stands for no guild. The message still carries the name "Owls", which must not be taken
    // over.
    joined.guildId = 0;
    tell(joined);
    EXPECT_EQ(play.hero().getInfo()->guildName, "");

    // On the way to a battle there is no unit yet, but the player belongs to the guild all the same.
    DataStore::init();
    BattleController::instance()->Release(false);
    // Cleared so that what the first messages left there cannot satisfy the check below.
    Session::instance()->guildJoinState = nullptr;
    tell(joined);
    // Compares pointers: the session keeps the very object that came with the message.
    EXPECT_EQ(Session::instance()->guildJoinState, joined.joinState);
}

// What the player does not want, unless a boss has left it.
TEST_F(BattleMessagesTest, UnwantedLootDoesNotGetIntoTheBag) {
    play.client.canvas()->add<Component>()->start(ModuleManager::AddModule<AutoDestoryManager>());
    ItemFilter filter;
    filter.deserialize("Weapon/C;Crusader;Option_1;\n");
    AutoDestoryManager::Instance->StartAutoDestroy(filter);
    const uint64_t boss = 1 << 23 | 1 << 25;
    for (const uint64_t dead : {boss, play.nearest("Wolf")->getUid()}) {
        // The uid of the dead serves as that of the sword too, so findItem asks for the sword of
        // this round. Type, owner and filter are the same for both, which leaves the uid alone to
        // tell the boss's loot from the wolf's.
        const auto sword = std::make_shared<ItemSchema>(dead, heroId);
        sword->type = static_cast<int32_t>(EnumUtil<ItemType>::Parse("WornSword_C", false));
        RewardNotify loot;
        loot.deadMonsterUid = dead;
        loot.reward = std::make_shared<RewardInfo>();
        loot.reward->items.edit() = {sword};
        tell(loot);
        EXPECT_EQ(play.player.team->findItem(dead) != nullptr, dead == boss);
    }
}

// It does not say that loot waits which is gone.
TEST_F(BattleMessagesTest, AFullBagTellsHowMuchCanWait) {
    play.player.team->tempInventory.addItem(makeItem("WornSword_C", 5));
    RewardNotify loot;
    // The message brings no reward and no number. The 1 in the text has to come from the player's
    // own waiting items, where one sword was put above.
    loot.inventoryFull = true;
    tell(loot);
    EXPECT_EQ(toast(), "Your bag is full. Waiting for room: 1 of 50. Anything beyond is lost.");
}

TEST_F(BattleMessagesTest, GatheringBringsThingsAndSkill) {
    HarvestResult result;
    result.npcUid = 77;
    result.cooltime = 60;
    result.success = true;
    result.job = JobType::Herbalism;
    result.exp = 12;
    result.reward = std::make_shared<RewardInfo>();
    result.reward->points.edit().Add(RewardType::Gold, 5);
    // The gold is compared with what he had before, the skill with a plain 12, as he starts
    // without any.
    const int64_t gold = play.player.team->getPoint(RewardType::Gold);
    tell(result);
    EXPECT_EQ(play.player.team->getPoint(RewardType::Gold), gold + 5);
    EXPECT_EQ(play.player.team->team.GetJobExp(JobType::Herbalism), 12);
    EXPECT_TRUE(HarvestManager::IsInCooltime(77));
    // The cooltimes are static and would outlive this test, with 77 still blocked.
    HarvestManager::setCooltimes({});
}

} // namespace
} // namespace game
