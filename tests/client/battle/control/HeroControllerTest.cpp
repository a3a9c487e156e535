/*
 * Plays a Crusader of level 10 in WolfMeadow and checks which order wins when the stick, walks,
 * auto battle, collecting, healing and riding meet. An order goes in through the controller, a
 * click or the stick, then frames run, and the outcome is read from the hero, from AutoAction and
 * the current behaviour, or from the messages on the server's wire. The current behaviour belongs
 * to the class and not to one controller, so it is asked for without an object. Where client and
 * server have to agree beforehand, a test changes both heroes, hero() and there().
 */
#include "client/battle/control/HeroController.h"

#include <gmock/gmock.h>

#include "battle/simulation/BattleSimulation.h"
#include "client/app/loading/SceneType.h"
#include "client/battle/control/MoveBehaviours.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/MainUIModule.h"
#include "client/inventory/feeding/AutoFeedingWidget.h"
#include "client/net/loot/AutoFeedManager.h"
#include "client/net/shortcuts/IShortcutSlotDataSource.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/generic/EventLink.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "messages/battle/Movement.h"
#include "messages/pets/Vehicles.h"
#include "records/team/pets/VehicleSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/ways/WaysOut.h"
#include "tests/support/PlayedField.h"

namespace game {
namespace {

using Action = HeroController::AutoActionType;
using testing::ElementsAre;

float distance(const Monster& hero, const Vector3& place) {
    return MathHelper::CalcDist2D(hero.getPos(), place);
}

// The flag is held by reference, so whoever starts this has to keep it alive until the routine is
// over.
Routine endSoon(bool& isOver) {
    co_await seconds(0.1f);
    isOver = true;
}

class HeroControllerTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow", "Crusader", 10};
    // Taken from play, which therefore has to be declared first. It is the controller of the
    // beginning: tests that travel or exchange the hero ask play.ui() for the present one again.
    HeroController& controller = *play.ui().heroController();

    HeroControllerTest() { play.keepPeace(); }
    // Goes relative to where the hero stands and returns only once he is moving, so that a test
    // can disturb a walk that has really begun.
    void walk(const Vector3& way) {
        controller.moveTo("WolfMeadow", play.hero().getPos() + way, 0.1f, false, {});
        EXPECT_TRUE(play.client.until([&] { return play.hero().isMovingToTarget(); }, 2));
    }
    // Sets only the race and the place; all else in the area keeps its default.
    std::shared_ptr<NpcPointData> areaOf(const char* race, const Vector3& place) {
        const auto area = std::make_shared<NpcPointData>();
        area->race = RaceType(race);
        area->pos = place;
        return area;
    }
};

TEST_F(HeroControllerTest, TheStickTurnsFourTimesASecondAtMost) {
    // The second argument is the time that has passed. The first turn goes out with 0.3. The next
    // has only 0.1, less than a quarter of a second, and is held back; with 0.2 more the sum is
    // 0.3 and it goes out. Letting go does not wait. On the wire, straight ahead is 0, the quarter
    // turn to the right is 4 and no direction is -1.
    controller.moveDir({0, 0, 1}, 0.3f);
    controller.moveDir({1, 0, 0}, 0.1f); // too soon
    controller.moveDir({1, 0, 0}, 0.2f);
    controller.moveDir({}, 0); // at once
    play.client.frames(3);
    std::vector<int> turns;
    for (const auto* each : play.game.server.wire.all<NetMsg::MoveState>()) turns.push_back(each->dirIdx);
    EXPECT_THAT(turns, ElementsAre(0, 4, -1));
}

TEST_F(HeroControllerTest, TheStickTakesOverWithoutAHalt) {
    walk({8, 0, 0});
    play.holdStick({0, 1});
    play.client.frames(2);
    // Each frame is checked by itself, because a halt of a single frame between walk and stick
    // would not show at the end.
    for (int i = 0; i < 20; ++i) {
        play.client.frames(1);
        EXPECT_TRUE(play.hero().isMovingByPad()) << i;
    }
    EXPECT_FALSE(HeroController::getBehaviour());
    play.releaseStick();
    EXPECT_EQ(play.difference(), "");
}

TEST_F(HeroControllerTest, HisWayGoesOnInTheNextFieldButNotInADungeon) {
    walk({8, 0, 0});
    FieldData next;
    // The order matters: the field comes first and has to leave the behaviour in place, or the
    // dungeon would have nothing to end.
    for (const BattleType type : {BattleType::Field, BattleType::NormalDungeon}) {
        next.type = type;
        MainUIModule::Instance->OnBattleStageRelease(SceneType::Battle, &next);
        EXPECT_EQ(HeroController::getBehaviour() != nullptr, type == BattleType::Field);
    }
}

TEST_F(HeroControllerTest, GivesAMomentAfterEachPause) {
    play.world().simul().pause(-1);
    // These frames let the controller notice the pause before it is over.
    play.client.frames(5);
    play.world().simul().resume();
    controller.moveTo("WolfMeadow", play.hero().getPos() + Vector3(5, 0, 0), 0.1f, false, {});
    // The two waits follow each other: nothing may move in the first 0.45, but he has to set out
    // within the next 0.6, so the start lies between 0.45 and 1.05 after the order.
    EXPECT_FALSE(play.client.until([&] { return play.hero().isMoving(); }, 0.45f));
    EXPECT_TRUE(play.client.until([&] { return play.hero().isMoving(); }, 0.6f));
}

TEST_F(HeroControllerTest, GoesOnAtOnceWithWhatFollows) {
    // Completes at its first action, so the only time that can pass between two of them is what
    // the controller itself puts there.
    struct Errand : HeroBehaviour {
        Status action(Monster&, SkillUseHandler&, bool) override { return Status::Completed; }
    };
    const auto first = std::make_shared<Errand>(), second = std::make_shared<Errand>();
    // The next order is given from within the end of the first one. The controller must not clear
    // its behaviour after this call, or the second would be lost.
    first->onFinished = [&](bool) { controller.Behave(second); };
    controller.Behave(first);
    ASSERT_TRUE(play.client.until([&] { return HeroController::getBehaviour() == second.get(); }, 1));
    // The second one may be over by now, too, so the test asks the object that it holds and not
    // the current behaviour.
    EXPECT_TRUE(play.client.until([&] { return second->started(); }, 0.2f));
}

// The battle stands still when its last one falls, perhaps before he has died here, too.
TEST_F(HeroControllerTest, LeavesNoRingUnderWhoHasFallen) {
    const auto isMarked = [] {
        const auto circles = Scenes::all<TargetCircleEffect>();
        return std::ranges::any_of(circles, [](const auto* each) {
            return each->object()->name.find("MainTarget") != std::string::npos && each->object()->active();
        });
    };
    // Two ways to fall: the server has declared the wolf dead, or its health has run out here.
    void (*const falls[])(Monster&) = {[](Monster& wolf) { wolf.setServerDead(); },
                                       [](Monster& wolf) { wolf.setCurHp(0); }};
    for (const auto fall : falls) {
        Monster& wolf = *play.nearest("Wolf")->monster();
        play.hero().SetMainTarget(&wolf);
        ASSERT_TRUE(play.client.until(isMarked, 2));
        // Paused before the wolf falls, so the ring has to vanish without any help from a running
        // battle.
        play.world().simul().pause(-1);
        fall(wolf);
        play.client.frames(2);
        EXPECT_FALSE(isMarked());
        play.world().simul().resume();
        play.client.wait(3); // the next one is alive
    }
}

TEST_F(HeroControllerTest, StaysWhereAutoBattleShallFight) {
    const Vector3 center = play.world().fieldData().findNpc("WolfMeadow.Boars")->pos;
    // Ogres are wanted at the place of the boars, so this is about the way there and not about a
    // fight.
    controller.ApplyAutoBattleMonsterSpawns({areaOf("Ogre", center)}, true);
    controller.setAutoAction(Action::Battle);
    // On the way the action is None, and Battle comes back on arrival. Without this first wait the
    // second could be met by the Battle that was just set.
    EXPECT_TRUE(play.client.until([&] { return controller.AutoAction == Action::None; }, 2)) << "on the way";
    EXPECT_TRUE(play.client.until([&] { return controller.AutoAction == Action::Battle; }, 60));
    EXPECT_LT(distance(play.hero(), center), 4) << "a place within 3 m, and what his last step leaves";
    play.client.frames(150);
    EXPECT_LT(distance(play.hero(), center), 4) << "other areas are none of his business";
}

// Whoever strays from his place comes back to all that the player has chosen, though nobody looks.
TEST_F(HeroControllerTest, GoesOnFeedingHisPetWhereAutoBattleShallFight) {
    int beginnings = 0;
    // Counts over the whole errand. Battle is set by the order and again on arrival, but listeners
    // may hear of only one beginning.
    const EventLink hearing(HeroController::autoBattleBegun, [&] { ++beginnings; });
    play.player.bringPet("Owl");
    const AutoFeedSetting feeding{.petId = 501};
    AutoFeedManager::Instance->StartAutoFeed(feeding);
    controller.ApplyAutoBattleMonsterSpawns({areaOf("Ogre", play.hero().getPos() + Vector3(20, 0, 0))}, true);
    // With false he would leave his skills alone, as AutoPlayOutlivesAnExchangeOfTheHero shows.
    // Arriving at the place switches AutoActiveSkill on all the same, which is checked below.
    controller.setAutoAction(Action::Battle, false);
    ASSERT_TRUE(play.client.until([&] { return controller.AutoAction == Action::None; }, 2));
    ASSERT_TRUE(play.client.until([&] { return controller.AutoAction == Action::Battle; }, 60));
    EXPECT_EQ(AutoFeedManager::Instance->GetSetting(), feeding);
    EXPECT_TRUE(play.control().autoFeed->object()->activeSelf());
    EXPECT_EQ(beginnings, 1) << "he also takes apart what the player has chosen";
    EXPECT_TRUE(controller.AutoActiveSkill) << "he uses all his skills there";
    EXPECT_TRUE(play.control().autoFeed->pet->object()->active());
    play.player.team->removePet(501);
    WindowManager::Invalidate();
    play.client.frames(2);
    EXPECT_FALSE(play.control().autoFeed->pet->object()->active()) << "it is gone";
}

// Auto battle only looks for monsters of the areas that the player has chosen.
TEST_F(HeroControllerTest, AutoBattleFightsTheChosenRaces) {
    const Combatant& wolf = *play.nearest("Wolf");
    play.walkTo(wolf.getPos() + Vector3(-3, 0, 0));
    // Only boars are allowed while a wolf stands 3 away. In 30 frames he has to leave it alone;
    // once wolves are allowed, two frames are enough to aim at it.
    controller.ApplyAutoBattleMonsterSpawns({areaOf("Boar", play.hero().getPos())}, false);
    controller.setAutoAction(Action::Battle);
    play.client.frames(30);
    EXPECT_FALSE(play.hero().mainTarget());
    controller.ApplyAutoBattleMonsterSpawns({areaOf("Wolf", play.hero().getPos())}, false);
    controller.ApplyAutoBattleMonsterSpawns({}, true);
    EXPECT_TRUE(controller.GetMonsterSpawns().absent()) << "he stays here";
    play.client.frames(2);
    EXPECT_EQ(play.hero().mainTarget(), wolf.monster());
}

TEST_F(HeroControllerTest, AutoBattleYieldsToAWalkOfThePlayer) {
    // A wolf within reach gives auto battle something to do, so the herbs win against a fight and
    // not against idleness.
    play.walkTo(play.nearest("Wolf")->getPos() + Vector3(-3, 0, 0));
    controller.setAutoAction(Action::Battle);
    play.world().npcs().findNpc("WolfMeadow.HealingHerbs")->onClick();
    EXPECT_TRUE(play.client.until([&] { return play.hero().isHarvesting(); }, 60));
    EXPECT_EQ(controller.AutoAction, Action::None);
}

// The hero looks at a wolf and is hurt, but the player has sent him to gather herbs.
TEST_F(HeroControllerTest, HealsHimselfOnHisWayAndGoesOn) {
    const Combatant& wolf = *play.nearest("Wolf");
    play.walkTo(wolf.getPos() + Vector3(-3, 0, 0));
    play.hero().SetMainTarget(wolf.monster());
    play.client.frames(20);
    // Halved for the client's hero and for the server's, so that both agree that there is
    // something to heal.
    for (Monster* const hero : {&play.hero(), &play.there()}) hero->setCurHp(hero->getMaxHp() / 2);
    play.world().npcs().findNpc("WolfMeadow.HealingHerbs")->onClick();
    // The cooldown of 11 shows that he has healed himself. The next wait shows that this did not
    // cost him his walk, whereas a skill that the player clicks ends it, see
    // EndWithoutAWordWhenTheHeroUsesASkill.
    EXPECT_TRUE(play.client.until([&] { return play.hero().getCooltime(11) != nullptr; }, 1));
    EXPECT_TRUE(play.client.until([&] { return play.hero().isHarvesting(); }, 60));
}

TEST_F(HeroControllerTest, HoldsBackTheSkillsThatThePlayerDoesNotWant) {
    Monster& wolf = *play.nearest("Wolf")->monster();
    // Changes every filled shortcut slot at once.
    const auto wants = [&](bool autouse) {
        for (const auto& [slot, unit] : ShortcutSlotDataMgr::source()->GetEnumerable())
            unit->autoUse = autouse;
    };
    wants(false);
    play.walkTo(wolf.getPos() + Vector3(-3, 0, 0));
    controller.setAutoAction(Action::Battle);
    // The wolf has to die although skill 10 is held back, so he goes on fighting with what is left
    // to him.
    EXPECT_TRUE(play.client.until([&] { return wolf.IsDead(); }, 60));
    EXPECT_FALSE(play.hero().getCooltime(10));
    // Auto battle is still running and is not started again: the changed wish has to count for the
    // fight that goes on.
    wants(true);
    EXPECT_TRUE(play.client.until([&] { return play.hero().getCooltime(10); }, 30));
}

TEST_F(HeroControllerTest, CollectsByHimself) {
    const LobbyNpc& herbs = *play.world().npcs().findNpc("WolfMeadow.HealingHerbs");
    controller.setAutoAction(Action::Collect);
    EXPECT_TRUE(play.client.until([&] { return !herbs.isOperatable(); }, 60)) << "until they grow again";
    // Gathering by himself leaves the action as it is, unlike a walk that the player orders.
    EXPECT_EQ(controller.AutoAction, Action::Collect);
    // Lets nothing through. No frame passes before the check, so the filter itself has to end the
    // harvest.
    controller.filterAutoCollect([](const ClientProxy&) { return false; });
    EXPECT_FALSE(play.hero().isHarvesting());
}

// The same field may come again after a lost line.
TEST_F(HeroControllerTest, CollectingEndsInAFieldWithoutWhatThePlayerHasChosen) {
    // A copy, so the choice cannot be found again by its address, neither now nor after the field
    // has been loaded anew.
    const auto herbs =
        std::make_shared<NpcPointData>(*play.world().fieldData().findNpc("WolfMeadow.HerbsByTheWay"));
    play.control().filterAutoCollect({herbs});
    controller.setAutoAction(Action::Collect);
    // Coming back to the same field keeps the choice and the action; the second journey leads to a
    // field without these herbs, which ends both.
    play.travel("WolfMeadow");
    EXPECT_EQ(play.ui().heroController()->AutoAction, Action::Collect);
    play.travel("GoblinCamp");
    EXPECT_EQ(play.ui().heroController()->AutoAction, Action::None);
    EXPECT_FALSE(play.control().autoCollect->selected());
}

// The player sends the hero elsewhere while he is on his way to the herbs.
TEST_F(HeroControllerTest, CollectingYieldsToAWalkOfThePlayer) {
    // Far enough from the herbs that he is still walking after 60 frames.
    play.walkTo({40, 0, 28});
    controller.setAutoAction(Action::Collect);
    play.client.frames(60);
    ASSERT_TRUE(play.hero().isMovingToTarget());
    // Only the gate opens the popup that is awaited below. If collecting took him back, he would
    // end at the herbs and it would never come.
    play.world().npcs().findNpc("WolfMeadow.GoblinCamp")->onClick();
    EXPECT_TRUE(play.client.until([&] { return play.ui().warpFieldPopUp()->isActive(); }, 30));
}

TEST_F(HeroControllerTest, RidesHisOwnVehicleOnLongWays) {
    const auto requests = [&] { return play.game.server.wire.all<NetMsg::RideVehicle>().size(); };
    const auto select = [&](uint64_t vehicle) {
        for (const auto& team : {play.player.team, play.player.there().team})
            team->team.selectedVehicleId = vehicle;
    };
    // Only the client's team gets this one; the server has to hear nothing of it, as the count of
    // requests shows.
    play.player.team->addVehicle(std::make_shared<VehicleSchema>(501, play.player.team->Id(), "Broomstick"));
    select(501);
    walk({0, 0, 14});
    play.client.frames(10);
    EXPECT_EQ(requests(), 0u) << "nobody knows such a vehicle";
    // Selected before he owns it. Only when 502 joins both teams below does the first request go
    // out.
    select(502);
    play.client.frames(10);
    EXPECT_EQ(requests(), 0u) << "it is no longer his";
    for (const auto& team : {play.player.team, play.player.there().team}) {
        team->addVehicle(std::make_shared<VehicleSchema>(502, team->Id(), "Pony"));
    }
    play.client.frames(10);
    EXPECT_EQ(requests(), 1u);
    EXPECT_TRUE(play.hero().isRiding());
    EXPECT_TRUE(play.there().isRiding());
    // Another player throws him off, and nobody may ride for some seconds after a blow.
    WaysOut::struck(play.player.there(), play.player.there());
    // Takes both heroes off the vehicle, so that the next long walk makes him want to ride again.
    for (Monster* const each : {&play.hero(), &play.there()}) each->rideOn({});
    walk({30, 0, 0});
    play.client.wait(1);
    // One request comes from the first ride, which leaves room for a single new try in all the
    // frames of this wait.
    EXPECT_LE(requests(), 2u) << "he does not try it all the time";
}

// An ended search is forgotten: its place may be somebody else's.
TEST_F(HeroControllerTest, CancelsOnlyItsOwnSearch) {
    // With everyone else dead the search for a target can only run out.
    for (const auto& [uid, view] : play.world().combatants()) {
        if (view->monster() != &play.hero()) view->monster()->setCurHp(0);
    }
    controller.setAutoAction(Action::Battle);
    play.client.frames(75); // it finds nothing, after two seconds
    bool isOver = false;
    // This routine may get the place that the ended search had. If the controller still held on to
    // that place, the cancelling below would stop this one and isOver would stay false.
    GlobalRoutine::Get(endSoon(isOver));
    controller.CancelTaskFindNextTarget();
    EXPECT_TRUE(play.client.until([&] { return isOver; }, 1));
}

TEST_F(HeroControllerTest, AutoPlayOutlivesAnExchangeOfTheHero) {
    controller.setAutoAction(Action::Battle, false);
    Monster& hero = play.hero();
    // A boar takes the hero's part for a moment and then he gets it back. What the player had set,
    // Battle without skills, has to survive both changes.
    play.ui().setHero(*play.nearest("Boar")->monster());
    play.ui().setHero(hero);
    const HeroController& now = *play.ui().heroController();
    EXPECT_EQ(now.AutoAction, Action::Battle);
    EXPECT_FALSE(now.AutoActiveSkill);
    // The move goes through the skill handler and not through the controller, so AutoAction can
    // only change if the present controller listens to its hero.
    play.ui().skillUseHandler()->moveTo(hero, hero.getPos() + Vector3(1, 0, 0), 0.1f, false);
    EXPECT_EQ(now.AutoAction, Action::None) << "it hears of moves";
    // The move has just ended auto battle. Unless it is set again, the check after the revival
    // would prove nothing.
    play.ui().heroController()->setAutoAction(Action::Battle);
    hero.onRevive();
    EXPECT_EQ(now.AutoAction, Action::None) << "and of his revival";
}

} // namespace
} // namespace game
