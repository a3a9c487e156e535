// Towers that are taken by work at them: those of a siege, and the sky-light towers between guilds.
#include "battle/commands/PlayerCmds.h"
#include "battle/entities/Entity.h"
#include "battle/params/CastleBattleParam.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "data/parameters/GameParameters.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateType.h"
#include "messages/base/ServerError.h"
#include "messages/battle/BattleCommands.h"
#include "messages/battle/FighterModes.h"
#include "messages/castle/CastleBattle.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "server/battle/ways/Tickets.h"
#include "state/guild/GuildSimpleInfo.h"
#include "tests/server/battle/PlayedContest.h"

namespace game {
namespace {

using namespace NetMsg;

class TowerWork : public PlayedContest {
protected:
    uint64_t goToTower() const { // its uid
        for (Entity& each : battle().world().getEntities()) {
            if (each.entityType() != EntityType::SkyLightTower) continue;
            hero.there().unit()->setPos(each.getPos());
            return each.getUid();
        }
        ADD_FAILURE() << "There is none";
        return 0;
    }
    void order(uint64_t thing) const { order(hero, thing); } // to work on it
    static void order(const TestHero& by, uint64_t thing) {
        OperateCmd work;
        work.monsterUid = by.team->Id();
        work.targetId = thing;
        NetMsg_CmdReq request(work);
        NetMsgExtension::Request(request, by.client);
    }
};

// Otherwise a player who stands between the towers would keep all of them from the others.
TEST_F(TowerWork, WhoTurnsToAnotherTowerLeavesTheLast) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    for (std::size_t i = 0; i < 2; ++i) {
        const uint64_t tower = param.towerStates[i]->towerId;
        hero.there().unit()->setPos(battle().world().findEntity(tower)->getPos());
        order(tower);
        TestHero::wait(0.2f);
    }
    using enum CastleBattleTowerState::State;
    EXPECT_EQ(param.towerStates[0]->state, Empty);
    EXPECT_EQ(param.towerStates[1]->state, Building);
}

// Otherwise nobody else could build there until he works on something else.
TEST_F(TowerWork, WhoFallsAsHeBeginsLeavesTheTower) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const CastleBattleTowerState& tower = *param.towerStates[0];
    Monster& unit = *hero.there().unit();
    unit.setPos(battle().world().findEntity(tower.towerId)->getPos());
    unit.removeLegacyState(MonsterStateType::Immune);
    battle().world().events.onOperateStarted.add(
        [](OperateType, Monster& by, Entity*, float, int32_t, int32_t) { // in the same frame
            Dot poison;
            poison.attackerLv = by.Level();
            poison.dmg = 100 * by.getMaxHp();
            poison.count = 1;
            by.addDot(&by, poison);
        });
    order(tower.towerId);
    TestHero::wait(0.5f);
    ASSERT_TRUE(unit.IsDead());
    EXPECT_EQ(tower.state, CastleBattleTowerState::State::Empty);
}

// Otherwise one player could take all towers from the others in the last seconds.
TEST_F(TowerWork, ATouchTakesNoTower) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const auto work = [&](std::size_t number, float seconds) {
        const uint64_t tower = param.towerStates[number]->towerId;
        hero.there().unit()->setPos(battle().world().findEntity(tower)->getPos());
        order(tower);
        TestHero::wait(seconds);
    };
    using enum CastleBattleTowerState::State;
    work(0, Data::GameParameters()->castleBattle.buildTowerDuration + 1);
    ASSERT_EQ(param.towerStates[0]->state, Captured);
    hero.there().unit()->teamFlag = 1; // as somebody else
    work(0, 0.2f);
    EXPECT_EQ(param.towerStates[0]->state, Building);
    EXPECT_EQ(*param.scores.find(0), 1);
    work(1, 0.2f);
    EXPECT_EQ(param.towerStates[0]->state, Captured);
    EXPECT_EQ(param.towerStates[0]->teamFlag, 0);
}

// Nobody strikes his own. Who begins over and over again and never finishes would keep them from it.
TEST_F(TowerWork, NobodyKeepsATowerFromHisOwnSide) {
    TestHero idler(game, "Idler", "Crusader", 30);
    begin("OldCastle", {&hero, &idler});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const CastleBattleTowerState& tower = *param.towerStates[0];
    const auto work = [&](const TestHero& by, std::size_t number) {
        const uint64_t id = param.towerStates[number]->towerId;
        by.there().unit()->setPos(battle().world().findEntity(id)->getPos());
        order(by, id);
        TestHero::wait(0.2f);
    };
    work(idler, 0);
    ASSERT_EQ(tower.state, CastleBattleTowerState::State::Building);
    work(hero, 0);
    EXPECT_GT(tower.buildingRate, 0) << "its bar goes on";
    work(idler, 1); // he turns away from it
    EXPECT_EQ(tower.state, CastleBattleTowerState::State::Building);
    TestHero::wait(Data::GameParameters()->castleBattle.buildTowerDuration);
    EXPECT_EQ(tower.state, CastleBattleTowerState::State::Captured);
}

// Their clients count no tower that somebody is taking. Whoever touches one in the last second would see his
// guild first, and read that another one has won.
TEST_F(TowerWork, ASiegeEndsWithTheTowersThatCount) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const uint64_t tower = param.towerStates[0]->towerId;
    hero.there().unit()->setPos(battle().world().findEntity(tower)->getPos());
    order(tower);
    TestHero::wait(Data::GameParameters()->castleBattle.buildTowerDuration + 1);
    const Heard<ServerError> reasons(hero.client);
    order(tower);
    TestHero::wait(0.2f);
    hero.there().unit()->teamFlag = 1; // as somebody else
    order(tower);
    TestHero::wait(0.2f);
    const Heard<CastleBattle_StateNotify> news(hero.client);
    battle().course->end(0);
    TestHero::wait(0.2f);
    ASSERT_FALSE(news.all.empty());
    EXPECT_EQ(*news.all.back().param->GetTowerCounts().find(param.guilds[0]->id), 1);
    ASSERT_EQ(reasons.all.size(), 1u);
    EXPECT_EQ(*reasons.all[0].msg, "castle.ourtower") << "not that there is nothing to gather";
}

// Friends of who has the first one would take the others at once, and end it before anybody else is there.
TEST_F(TowerWork, ASiegeEndsEarlyForWhoHoldsAllTowers) {
    begin("OldCastle", {&hero});
    const auto& param = dynamic_cast<const CastleBattleParam&>(*battle().simulation.param);
    const auto take = [&](const CastleBattleTowerState& tower, int32_t side) {
        hero.there().unit()->teamFlag = side;
        hero.there().unit()->setPos(battle().world().findEntity(tower.towerId)->getPos());
        order(tower.towerId);
        TestHero::wait(Data::GameParameters()->castleBattle.buildTowerDuration + 1);
        EXPECT_EQ(tower.state, CastleBattleTowerState::State::Captured);
    };
    for (const auto& tower : param.towerStates) take(*tower, tower == param.towerStates[0] ? 0 : 1);
    EXPECT_FALSE(battle().course->isOver());
    take(*param.towerStates[0], 1);
    EXPECT_FALSE(battle().course->isOver()) << "those whom they attack are still on their way";
    EXPECT_TRUE(TestHero::play([&] { return battle().course->isOver(); }, 60));
}

// Clients have no switch for that there. He would slay all others, who cannot get up, and have all the
// treasures.
TEST_F(TowerWork, NobodyAttacksTheOthersBetweenTheTowers) {
    TestHero other(game, "Other", "Crusader", 30);
    begin("GuildField", {&hero, &other});
    SetPKState attack;
    attack.pkState = true;
    NetMsgExtension::Request(attack, hero.client);
    TestHero::wait(0.2f);
    EXPECT_FALSE(hero.there().unit()->isEnemy(other.there().unit()));
}

// However often he orders it, in each frame and twice.
TEST_F(TowerWork, NobodyWorksOnATowerTwiceAtOnce) {
    begin("GuildField", {&hero});
    const Heard<GuildBattleField_SkyLightTowerRewardNotify> found(hero.client);
    const uint64_t tower = goToTower();
    const float seconds = Data::LoadedTable<GuildBattleFieldTable>().SkyLightTowerDuration;
    const auto twice = [&] {
        for (int i = 0; i < 2; ++i) order(tower);
        return false;
    };
    TestHero::play(twice, seconds);
    TestHero::wait(seconds + 1);
    EXPECT_EQ(found.all.size(), 1u);
}

// A line that is lost brings the entry back once a day, but not beside what he has harvested.
TEST_F(TowerWork, WhoHasHarvestedATowerHasUsedHisEntry) {
    const FieldData& field = *Data::FieldTable()->Get("GuildField");
    const auto entries = [&] {
        return hero.theirs().GetTicketRemain(field.GetContentType(), TimeUtil::getGameDay());
    };
    const int32_t before = entries();
    begin("GuildField", {&hero});
    Tickets::use(hero.there(), field);
    order(goToTower());
    TestHero::wait(Data::LoadedTable<GuildBattleFieldTable>().SkyLightTowerDuration + 1);
    hero.select(hero.team->Id());
    EXPECT_EQ(entries(), before - 1);
}

} // namespace
} // namespace game
