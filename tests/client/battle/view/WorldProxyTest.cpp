/*
 * Checks how the view of a battle follows its simulation: finding combatants, telling friends from
 * others, logging errors, and showing or hiding hits, players and summons. The fixture's tests
 * build a small battle with begin() and fill it with add(), which puts a unit into the simulation
 * and returns the view made for it. The WorldProxyEvents tests use a whole played field instead,
 * because they need a hero with skills, effects or options. State is mostly changed in the
 * simulation and then read from the view.
 */
#include "client/battle/view/WorldProxy.h"

#include <gmock/gmock.h>

#include "battle/entities/BossMark.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/EffectMgr.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/Vehicle.h"
#include "client/net/session/HeroNews.h"
#include "client/store/window/StoreWindow.h"
#include "core/generic/EventLink.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/characters/ChrTable.h"
#include "data/pets/VehicleData.h"
#include "data/skills/SkillData.h"
#include "data/states/MonsterStateType.h"
#include "engine/templates/Authored.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/LogCapture.h"
#include "tests/support/PlayedField.h"
#include "tests/support/SampleData.h"
#include "tests/support/battle/SeenBattle.h"
#include "tests/support/battle/TestBattle.h"
#include "tests/support/battle/TestEffects.h"
#include "tests/support/data/TableLines.h"

namespace game {
namespace {

using testing::HasSubstr;

class WorldProxyTest : public testing::Test {
protected:
    TestClient client;
    TestBattle units; // whose tables the battle needs
    FieldData field;
    std::unique_ptr<BattleSimulation> battle;
    std::unique_ptr<SeenBattle> seen;

    WorldProxy& begin(BattleType type) {
        // The old view refers to the old battle, so it goes first; assigning the new battle below
        // destroys the one before.
        seen.reset();
        field.type = type;
        battle = std::make_unique<BattleSimulation>(std::make_shared<FieldBattleParam>(), field);
        // The 1 is the hero's uid, the same that add() gives a player's unit for.
        seen = std::make_unique<SeenBattle>(1, *battle);
        return seen->view;
    }
    Combatant* add(int32_t teamFlag, const Vector3& pos, uint64_t uid = 0) {
        // The info is copied, so a uid set here does not change the one that belongs to units.
        // With uid 0 the unit keeps the id it came with.
        const auto info = std::make_shared<MonsterInfo>(*units.add(uid == 1 ? Uid::PC : Uid::AI).getInfo());
        if (uid != 0) info->Id = uid;
        const auto unit = battle->world().createMonster(info, teamFlag, pos, 0, nullptr);
        battle->world().addEntity(unit);
        return seen->view.findCombatant(*unit);
    }
};

TEST_F(WorldProxyTest, FindsTheFirstAndTheNearest) {
    WorldProxy& view = begin(BattleType::Field);
    // Must come before the hero is added, since it tests the world without one.
    EXPECT_FALSE(WorldProxy::findNearestMonster({})) << "without a hero nobody is an enemy";
    Combatant* const hero = add(0, {0, 0, 0}, 1);
    // Both are 3 away from the origin, so the order in which they were added decides. From x = -1
    // they are 4 and 2 away, and the second wins.
    Combatant *const first = add(1, {3, 0, 0}), *const second = add(1, {-3, 0, 0});
    EXPECT_EQ(view.getHero(), hero);
    EXPECT_EQ(WorldProxy::findNearestMonster({}), first) << "the first of equals";
    EXPECT_EQ(WorldProxy::findNearestMonster({-1, 0, 0}), second);
    EXPECT_EQ(view.findMonsterInRange({-3, 0, 0}, 3), second);
    // The hero stands at this very point and is still not found; the two monsters are 3 away and
    // out of range.
    EXPECT_FALSE(view.findMonsterInRange({0, 0, 0}, 2));
    // The fallen one stays in the world but no longer counts as a member of its team.
    first->dead(nullptr, true, false);
    EXPECT_EQ(view.firstMemberOfTeam(1), second);
    view.destroyAllCombatants([&](const Combatant& each) { return &each == second; });
    EXPECT_FALSE(view.firstMemberOfTeam(1));
    // The hero and the fallen first are left: the dead are still counted, and only the second was
    // destroyed.
    EXPECT_EQ(view.GetCombatantCount(), 2);
}

TEST_F(WorldProxyTest, KnowsWhoFightsBesideTheHero) {
    // Spawn points for uid 7 in the hero's team and uid 8 in the other. They must be in the field
    // before begin() builds a battle from it.
    for (const auto& [uid, teamFlag] : {std::pair(7, 0), {8, 1}}) {
        SpawnPointData& spawn = *field.spawns.edit().emplace_back(std::make_shared<SpawnPointData>());
        spawn.monsterUid = uid;
        spawn.teamFlag = teamFlag;
    }
    for (const auto& [type, isOne] :
         {std::pair(BattleType::QuestDungeon, true), {BattleType::Field, false}}) {
        WorldProxy& view = begin(type);
        // The same unit is company in a quest dungeon but not in an open field, so team and spawn
        // point alone do not decide it.
        EXPECT_EQ(view.IsCompany(*add(0, {}, 7)->monster()), isOne);
        EXPECT_FALSE(view.IsCompany(*add(1, {}, 8)->monster()));
    }
}

TEST_F(WorldProxyTest, NobodyShopsInAnArena) {
    const SampleData goods;
    for (const auto& [type, opens] : {std::pair(BattleType::Arena, false), {BattleType::Field, true}}) {
        begin(type);
        EXPECT_EQ(WindowManager::open<StoreWindow>()->isOpened(), opens);
    }
    // Without a battle in view nothing forbids the shop, even after an arena.
    seen.reset();
    EXPECT_TRUE(WindowManager::open<StoreWindow>()->isOpened());
}

TEST_F(WorldProxyTest, LogsWhatFailsInTheSimulation) {
    WorldProxy& view = begin(BattleType::Field);
    Monster& unit = *add(1, {})->monster();
    const LogCapture log;
    try {
        try {
            // Thrown and caught again to get an exception that carries another one inside, as the
            // log has to show both.
            throw Exception("no path");
        } catch (...) {
            std::throw_with_nested(InvalidOperationException("cannot move"));
        }
    } catch (const std::exception& e) {
        view.onError(unit, e, "entity.update");
    }
    // Outer and inner exception go into one entry of several lines, with the outer one first.
    ASSERT_EQ(log.lines().size(), 1u);
    EXPECT_THAT(log.lines()[0], HasSubstr(format("entityType:Monster entityId:{0} sessionIdx:0\n"
                                                 "Exception: cannot move\nMsg: entity.update\nStackTrace: ",
                                                 unit.getUid())));
    EXPECT_THAT(log.lines()[0], HasSubstr("\nInnerException: no path\nStackTrace: "));
}

TEST(WorldProxyEvents, ShowHitsUnlessAShieldTakesThem) {
    PlayedField play("WolfMeadow");
    play.keepPeace();
    Monster& wolf = *play.nearest("Wolf")->monster();
    Skill& skill = *play.hero().findSkill(10);
    const SkillOperation& blow = *skill.getData().oper0;
    const auto shown = [&](Monster& from) {
        const int32_t before = EffectCounter::curEffectCount;
        play.world().onExecuteOperationEffectToTarget(from, skill, blow, 0, 0, wolf);
        // The counter runs on for all effects, so the difference across the call tells how many
        // this one hit has shown.
        return EffectCounter::curEffectCount - before;
    };
    EXPECT_EQ(shown(play.hero()), 1);
    // A product above zero means that the wolf has turned towards the hero who hit it, by whatever
    // angle under 90 degrees.
    EXPECT_GT(Vector3::Dot(play.nearest("Wolf")->direction(), play.hero().getPos() - wolf.getPos()), 0);
    // A hit from itself still shows the plain effect, which makes the line effect below the sole
    // reason for the zero there.
    EXPECT_EQ(shown(wolf), 1);
    TestEffects effects;
    auto& looks = changeable(*EffectTable::findEffectData({skill.getEffPath(blow), Text("hit")}));
    looks.lineEffectData.eff1 = looks.eff;
    EXPECT_EQ(shown(wolf), 0) << "a line to itself";
    // The line effect is taken away again, so that the shield is tested with the plain hit that
    // showed one effect before.
    looks.lineEffectData.eff1 = {};
    const auto shield = std::make_shared<MonsterShield>();
    shield->hp = 100;
    wolf.addLegacyState(5, MonsterStateType::Immune, true, {}, 60, shield);
    ASSERT_TRUE(wolf.hasShield());
    EXPECT_EQ(shown(play.hero()), 0);
}

// The sight of other players is an option. It wakes nobody.
TEST(WorldProxyEvents, HideOtherPlayers) {
    PlayedField play("WolfMeadow");
    BattleWorld& world = play.world().world();
    for (const uint64_t uid : {99, 100, 101}) {
        const auto info = std::make_shared<MonsterInfo>(*play.hero().getInfo());
        // Each copy of the hero's info gets its own id and team id, which makes it another player
        // and not the hero.
        info->Id = info->teamId = uid;
        world.addEntity(world.createMonster(info, 0, play.hero().getPos(), 0, nullptr));
    }
    const auto isSeen = [&](uint64_t uid) {
        return play.world().findCombatant(uid)->character()->model->active();
    };
    addLine(changeable(Data::LoadedTable<ChrTable>()),
            "Sheep,FALSE,None,Wolf,Wolf,Wolf,,None,0,0,FALSE,0,0,0,None,,,,,,,0,0");
    // Units 100 and 101 have reasons of their own to be out of sight, and showing the players
    // again must not override these.
    play.world().findCombatant(100)->dead(nullptr, true, false);
    world.findMonster(101)->addLegacyState(1, MonsterStateType::Sheep, false, {}, 60, nullptr);
    EXPECT_TRUE(isSeen(99));
    // The argument tells whether the others are to be seen: false hides them, true shows them. The
    // hero and the monsters are not affected.
    play.world().SetHidePlayer(false);
    EXPECT_FALSE(isSeen(99));
    EXPECT_TRUE(isSeen(play.hero().getUid()));
    EXPECT_TRUE(isSeen(play.nearest("Wolf")->getUid()));
    play.world().SetHidePlayer(true);
    EXPECT_TRUE(isSeen(99));
    EXPECT_FALSE(isSeen(100)) << "it has fallen";
    EXPECT_FALSE(isSeen(101)) << "a sheep stands in its place";

    // Who is in sight again mounts and dismounts as ever.
    Combatant& rider = *play.world().findCombatant(99);
    rider.rideOn("Pony");
    EXPECT_EQ(rider.character()->CurSequence(), rider.vehicle()->data().rideani.get());
    // Showing players who are already in sight must not put the rider back into a standing
    // sequence.
    play.world().SetHidePlayer(true);
    EXPECT_EQ(rider.character()->CurSequence(), rider.vehicle()->data().rideani.get());
    // An empty name means no mount, so he gets down and is idle again.
    rider.rideOn({});
    EXPECT_EQ(rider.character()->CurSequence(), "idle");
}

TEST(WorldProxyEvents, HideWhatOtherPlayersHaveSummoned) {
    PlayedField play("WolfMeadow");
    BattleWorld& world = play.world().world();
    const auto summon = [&](uint64_t owner) {
        const auto info = std::make_shared<MonsterInfo>(*play.nearest("Wolf")->monster()->getInfo());
        info->Id = Uid::genMon(Uid::AI);
        // The team id holds the summoner's uid, and this is the one thing in which the two wolves'
        // setups differ. No player 99 needs to be in the world.
        info->teamId = owner;
        const auto unit = world.createMonster(info, 0, play.hero().getPos(), 0, nullptr);
        // Set before the unit is added, so that its view is made for a summoned unit from the
        // start.
        unit->setSummonSkill("Wolf_1");
        world.addEntity(unit);
        return play.world().findCombatant(*unit);
    };
    const Combatant *const his = summon(play.hero().getUid()), *const other = summon(99);
    for (const int32_t shown : {0, 1}) {
        // Setting the option is enough, with no call to the world: 0 hides what others have
        // summoned and 1 shows it. The hero's own wolf is seen either way.
        OptionManager::options.hidePlayer.set(shown);
        for (const auto& [view, isSeen] : {std::pair(his, true), {other, shown == 1}}) {
            EXPECT_EQ(view->character()->model->activeSelf(), isSeen);
            // The name over its head has to go with the model, or it would float over an empty
            // place.
            EXPECT_EQ(view->hud()->tmp_name->object()->activeSelf(), isSeen);
        }
    }
}

// A boss is also news where the device's clock is a little behind the server's.
TEST(WorldProxyEvents, ANewBossIsAnnounced) {
    PlayedField play("WolfMeadow");
    int heard = 0;
    // The link has to stay alive for the whole test, as it holds the subscription.
    const EventLink hearing(heroNews.bossComes, [&](const RaceType&, bool) { ++heard; });
    Monster& wolf = *play.nearest("Wolf")->monster();
    // Each pair is an age and the news expected. An age of -2 puts the start after the present and
    // still counts; 8 is recent enough, 12 is too old.
    for (const auto& [age, isNews] : {std::pair{0, 1}, {-2, 1}, {8, 1}, {12, 0}}) {
        // Counted anew for each boss, so that one announced twice would be noticed as well.
        heard = 0;
        play.world().world().addEntity(
            std::make_shared<BossMark>(wolf.world, wolf, true, 0, TimeUtil::GetCurrentUSec() - age));
        play.client.frames(3);
        EXPECT_EQ(heard, isNews) << age;
    }
}

} // namespace
} // namespace game
