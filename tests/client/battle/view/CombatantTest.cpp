/*
 * Takes Combatant, the view of a unit, through death, states, fights, mounts, movement and
 * emotions, and reads the outcome off its figure, effects and HUD. Some tests call the view
 * itself, others change the client's Monster and expect the view to follow, and those about
 * movement also compare the server's unit, play.there(). Much shows at once, but poses, fading and
 * leaps need frames, of which 30 make a second. Several tests call init in the middle of
 * something, as it is what new data from the server lead to, and it must not disturb what is going
 * on.
 */
#include "client/battle/view/Combatant.h"

#include <gmock/gmock.h>

#include "battle/actions/WarpAction.h"
#include "battle/events/OperateType.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/skills/Skill.h"
#include "battle/states/MonsterShield.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/NavPath.h"
#include "client/app/options/OptionManager.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/huds/CombatantHud.h"
#include "client/battle/huds/HUDVisibleManager.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/pools/BattleResource.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Vehicle.h"
#include "client/battle/view/indicators/TargetCircleEffect.h"
#include "client/hud/control/HarvestWidget.h"
#include "core/math/PlaneGeometry.h"
#include "data/characters/ChrTable.h"
#include "data/characters/looks/EmotionTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/items/models/PartType.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateTable.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/travel/FieldChannels.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/Changeable.h"
#include "tests/support/PlayedField.h"
#include "tests/support/data/TableLines.h"
#include "tests/support/web/TestContent.h"

namespace game {
namespace {

using testing::Contains;
using testing::Not;

// hero and wolf refer to views inside play and so have to be declared after it. The wolf is chosen
// once, at the start, and stays the same one even if another comes nearer.
class CombatantTest : public testing::Test {
protected:
    PlayedField play{"WolfMeadow"};
    Combatant& hero = *play.world().getHero();
    Combatant& wolf = *play.nearest("Wolf");

    void SetUp() override { play.keepPeace(); }

    static Monster& unit(Combatant& view) { return *view.monster(); }
    static void give(Combatant& view, MonsterStateType state,
                     std::shared_ptr<MonsterShield> shield = nullptr) {
        // The uid is made from the state's type, so different states never share one, and it stays
        // clear of small uids such as the 1 that a test adds by hand. The 60 outlasts the tests,
        // so a state ends when a test takes it away.
        unit(view).addLegacyState(1000 + uint64_t(state), state, false, {}, 60, std::move(shield));
    }
    // The names of the effects that a unit carries now: "Stars" for Effect/Stars.
    static std::vector<std::string> effectsOn(Combatant& view) {
        // The names keep the order of the object tree, and some tests compare the whole list,
        // order and repetitions included.
        std::vector<std::string> names;
        for (const BattleResource* const each : view.object()->allInTree<BattleResource>()) {
            const std::string& path = each->Key.path();
            // Cuts off "Effect/", which has 7 characters.
            if (path.starts_with("Effect/")) names.push_back(path.substr(7));
        }
        return names;
    }
    // What the hero has in his hands.
    std::string holds() const {
        // Things that are put away stay among the parts but are not active, so they do not count.
        // Each name is followed by a space, and bare hands give an empty string.
        std::string things;
        for (const auto& [type, thing] : hero.character()->parts()) {
            const bool isInHand =
                type == PartType::Weapon || type == PartType::Shield || type == PartType::Harvest;
            if (isInHand && thing->active()) things += thing->name + " ";
        }
        return things;
    }
    static void kill(Combatant& view) {
        // The health has to go as well, not just the view's pose: init looks at the unit, and with
        // health left it would take the wolf for one that has come back alive.
        unit(view).setCurHp(0);
        DamageInfo blow;
        blow.dmg = 5;
        blow.targetIsDead = true;
        view.onTakeDamage(nullptr, blow);
    }
};

// --- Life ---

TEST_F(CombatantTest, FallsOnceAndLeavesTheFieldsToTheLiving) {
    Combatant& boar = *play.nearest("Boar");
    kill(wolf);
    EXPECT_TRUE(wolf.isDead());
    EXPECT_EQ(wolf.character()->CurSequence(), "die1");
    // Dead at once, without a fall. The boar is done with and hidden straight away. The hero, for
    // whom the same call is made below, takes the pose of one who lies there and stays in sight.
    boar.dead(nullptr, true, true);
    EXPECT_TRUE(boar.isDeadDone());
    EXPECT_FALSE(boar.character()->model->activeSelf()) << "nobody saw it fall";
    hero.dead(nullptr, true, true);
    EXPECT_EQ(hero.character()->CurSequence(), "die2");
    EXPECT_TRUE(hero.character()->model->activeSelf()) << "the player looks at him";

    // A death takes between 4 and 6 seconds: after 120 frames the corpse still lies there, after
    // 180 it is gone.
    play.client.frames(30 * 4);
    EXPECT_FALSE(wolf.isDeadDone());
    EXPECT_TRUE(wolf.character()->model->activeSelf());
    play.client.frames(30 * 2);
    EXPECT_TRUE(wolf.isDeadDone());
    EXPECT_FALSE(wolf.character()->model->activeSelf());
}

TEST_F(CombatantTest, LivesAgainWithAllThatItCarries) {
    // The state stays on the unit through its death. Just the effect goes, and revive has to bring
    // it back from the state, next to the glow of the revival itself.
    give(hero, MonsterStateType::Immune, std::make_shared<MonsterShield>(MonsterShield{ShieldType::All, 50}));
    EXPECT_THAT(effectsOn(hero), Contains("Shield"));
    hero.dead(nullptr, false, false);
    play.client.frames(30);
    EXPECT_THAT(effectsOn(hero), Not(Contains("Shield")));
    hero.revive(true);
    EXPECT_EQ(effectsOn(hero), (std::vector<std::string>{"Shield", "Glow"}));
    EXPECT_FALSE(hero.isDead());
    // Longer than a whole death. If revive left the end of the broken-off one pending, it would
    // strike the living hero within this time.
    play.client.frames(30 * 6);
    EXPECT_FALSE(hero.isDeadDone()) << "the death goes on";
    EXPECT_EQ(hero.character()->CurSequence(), "idle");

    // After a whole death its health shows again.
    hero.dead(nullptr, false, false);
    play.client.frames(30 * 6);
    hero.revive(true);
    // A quarter is a value that no full or empty bar shows by chance.
    unit(hero).setCurHp(unit(hero).getMaxHp() / 4);
    play.client.frames(2);
    const auto huds = play.ui().hudRoot()->allInTree<CombatantHud>();
    EXPECT_TRUE(std::ranges::any_of(huds, [](const CombatantHud* hud) {
        return hud->object()->active() && std::abs(hud->hp->value() - 0.25f) < 0.01f;
    }));
}

// The server describes him anew, as whenever he puts something on.
TEST_F(CombatantTest, KeepsItsToolWhileItWorks) {
    // Noted before the work begins, since exactly these things have to be back in his hands
    // afterwards.
    const std::string arms = holds();
    unit(hero).operate(OperateType::Mine, 0, 60, 0, 0);
    EXPECT_EQ(holds(), "Item_Mining.FBX ");
    hero.init(unit(hero), true);
    EXPECT_EQ(holds(), "Item_Mining.FBX ");
    play.client.frames(5);
    unit(hero).stopOperateAction();
    EXPECT_EQ(holds(), arms);
    // With a target this time, for which the harvest widget shows as well.
    unit(hero).operate(OperateType::Mine, unit(wolf).getUid(), 60, 0, 0);
    EXPECT_TRUE(play.control().harvest->object()->activeSelf());
    unit(hero).stopOperateAction(); // before it has begun, of which nobody hears
    // Gives a late beginning the chance to show itself: neither tool nor pose nor widget may turn
    // up after the stop.
    play.client.frames(3);
    EXPECT_EQ(holds(), arms);
    EXPECT_EQ(hero.character()->CurSequence(), "idle");
    EXPECT_FALSE(play.control().harvest->object()->activeSelf());
}

TEST_F(CombatantTest, StandsUpWhenItComesBackAlive) {
    // Only the view is told of this death and the unit keeps its health, so init stands it up
    // again. kill takes the health too, and after that the same init has to leave the corpse
    // hidden.
    wolf.dead(nullptr, true, false);
    wolf.init(unit(wolf), false);
    EXPECT_FALSE(wolf.isDead());
    EXPECT_TRUE(wolf.character()->model->activeSelf());
    kill(wolf);
    play.client.frames(30 * 6);
    wolf.init(unit(wolf), false); // new data for a corpse
    EXPECT_TRUE(wolf.isDeadDone());
    EXPECT_FALSE(wolf.character()->model->activeSelf());
}

// Who comes back into a battle in which he has fallen is dead before he has a body.
TEST_F(CombatantTest, LiesThereOnceItsBodyHasCome) {
    // The body has to be fetched from published content, so it comes later than the character. The
    // check of hasBody below makes sure that the hero really dies before it is there.
    TestContent content;
    content.addFolder("heroes", sampleDataDir().parent_path() / "assets/heroes");
    content.publish();
    ASSERT_TRUE(TestContent::connect());

    unit(hero).getInfo()->raceType = RaceType("DarkWizard");
    hero.init(unit(hero), true);
    ASSERT_FALSE(hero.character()->hasBody());
    hero.dead(nullptr, true, false);
    EXPECT_TRUE(play.client.soon([&] { return hero.character()->hasBody(); }));
    // A body that has just come knows no pose yet, so the view has to lay it down now, although
    // the call of dead is long past.
    play.client.frames(5);
    EXPECT_TRUE(hero.character()->model->activeSelf());
    EXPECT_EQ(hero.character()->CurSequence(), "die1");
}

TEST_F(CombatantTest, VanishesAndAppears) {
    give(wolf, MonsterStateType::Disappear);
    // Half a second is 15 frames: after 5 the figure is still to be seen, after 20 it is not. A
    // second call finds it gone already and returns false.
    EXPECT_TRUE(wolf.disappear(0.5f));
    play.client.frames(5);
    EXPECT_TRUE(wolf.character()->model->activeSelf());
    play.client.frames(15);
    EXPECT_FALSE(wolf.character()->model->activeSelf());
    EXPECT_FALSE(wolf.disappear(0));
    // Taken away while the figure is hidden. appear must therefore work out the alpha afresh and
    // not return to that of the cloak.
    unit(wolf).removeState(MonsterStateType::Disappear);
    wolf.appear();
    EXPECT_TRUE(wolf.character()->model->activeSelf());
    EXPECT_EQ(wolf.getAlpha(), 1) << "its cloak has worn off meanwhile";
    EXPECT_FALSE(wolf.isDisappeared());
}

// --- States ---

TEST_F(CombatantTest, ShowsEachStateOnceWhileItLasts) {
    give(wolf, MonsterStateType::Stun);
    play.client.frames(1);
    wolf.init(unit(wolf), false); // the server describes it anew
    EXPECT_EQ(effectsOn(wolf), (std::vector<std::string>{"Stars"}));
    const int32_t quality = BattleResourcePool::EffectLOD;
    // Goes to another quality and back to the one found, so the effects are changed twice under
    // way and the setting, which all pools share, ends as it was.
    for (const int32_t other : {1, quality}) BattleResourcePool::SetEffectLOD(other);
    play.client.frames(90);
    EXPECT_EQ(effectsOn(wolf), (std::vector<std::string>{"Stars"})) << "the player has chosen other graphics";

    // Nine rounds of one second last longer than the test, so the fumes end because the dot is
    // removed and not because it has run out.
    unit(wolf).addDot(&unit(hero), Dot{.attr = AttributeType::Poison, .dmg = 1, .interval = 1, .count = 9});
    play.client.frames(1);
    EXPECT_THAT(effectsOn(wolf), Contains("Fumes"));
    unit(wolf).removeState(MonsterStateType::Stun);
    unit(wolf).removeAllDotDmg();
    play.client.frames(60); // what is in the air goes on
    EXPECT_EQ(effectsOn(wolf), std::vector<std::string>());
}

TEST_F(CombatantTest, IceCoversAlsoWhatItPutsOn) {
    // Ice is told by its colour: one material with less than 0.6 of red is enough. Renderers that
    // are gone and those without a material are passed over.
    const auto isIcy = [&] {
        return std::ranges::any_of(hero.character()->rendererGroup.GetRenderers(), [](Renderer* each) {
            return each && each->material() && each->material()->color().r < 0.6f;
        });
    };
    EXPECT_FALSE(isIcy());
    give(hero, MonsterStateType::Frozen);
    play.client.frames(15);
    EXPECT_TRUE(isIcy());
    // Puts the figure together anew while the state lasts, and what comes with it has to be
    // covered as well.
    hero.character()->Refresh({});
    play.client.frames(15);
    EXPECT_TRUE(isIcy());
    auto& cold = changeable(*Data::MonsterStateTable()->Get(MonsterStateType::Slow));
    // Gives Slow the same look, so that two states ask for ice at once. When Frozen goes, Slow
    // must keep it up, and the colours come back only after the last of them has ended.
    cold.rendererEffect = "ice";
    give(hero, MonsterStateType::Slow);
    unit(hero).removeState(MonsterStateType::Frozen);
    play.client.frames(15);
    EXPECT_TRUE(isIcy()) << "he is cold still";
    unit(hero).removeState(MonsterStateType::Slow);
    play.client.frames(2);
    EXPECT_FALSE(isIcy());
}

TEST_F(CombatantTest, FreezesGrowsAndFades) {
    give(wolf, MonsterStateType::Frozen);
    EXPECT_EQ(wolf.character()->GetTimeRate(), 1);
    const Quaternion before = wolf.rotation();
    // Its place less its direction is a point straight behind it, which would take the widest turn
    // there is.
    wolf.lookPos(wolf.getPos() - wolf.direction());
    EXPECT_EQ(wolf.rotation(), before) << "ice does not turn";
    unit(wolf).removeState(MonsterStateType::Frozen);

    give(wolf, MonsterStateType::Growth);
    play.client.frames(12);
    EXPECT_NEAR(wolf.character()->model->localScale().x, 1.3f, 0.01f);
    // A second Growth under a uid of its own. removeStates takes away just this uid, so the state
    // from give lasts and the wolf has to keep its size of 1.3 instead of shrinking with the first
    // loss.
    const uint64_t second = 1;
    unit(wolf).addLegacyState(second, MonsterStateType::Growth, true, {}, 60, nullptr);
    unit(wolf).removeStates({&second, 1});
    play.client.frames(24);
    EXPECT_NEAR(wolf.character()->model->localScale().x, 1.3f, 0.01f) << "the first one goes on";
    unit(wolf).removeState(MonsterStateType::Growth);
    play.client.frames(24);
    EXPECT_NEAR(wolf.character()->model->localScale().x, 1, 0.01f);

    give(wolf, MonsterStateType::Disappear);
    EXPECT_EQ(wolf.getAlpha(), 0);
    EXPECT_FALSE(wolf.isValid());
    EXPECT_FALSE(wolf.isHidden()) << "its effects still show where it is";
    give(hero, MonsterStateType::Disappear);
    // Who is cloaked can still be seen by his own side, at half strength, while the wolf, no
    // friend, is at 0.
    EXPECT_EQ(hero.getAlpha(), 0.5f);
    // Makes a stranger of the hero. The flag is written directly and the view hears nothing of it,
    // so it has to be told to forget the alpha it has worked out.
    unit(hero).teamFlag = -1;
    hero.InvalidateAlpha();
    EXPECT_EQ(hero.getAlpha(), 0);
    EXPECT_TRUE(hero.isHidden());
    EXPECT_FALSE(hero.hud()->tmp_name->object()->active());
    HUDVisibleManager::Instance->SetState(HudObjectType::none); // as whenever his party changes
    EXPECT_FALSE(hero.hud()->tmp_name->object()->active());
    unit(wolf).removeState(MonsterStateType::Disappear);
    EXPECT_EQ(wolf.getAlpha(), 1);
}

// Summoned units count as players.
TEST_F(CombatantTest, IsHiddenWithOtherPlayers) {
    Combatant& boar = *play.nearest("Boar");
    OptionManager::options.hidePlayer.set(0);
    for (Combatant* const each : {&hero, &wolf}) unit(*each).setSummonSkill(Text("Wolf_1"));
    for (Combatant* const each : {&hero, &wolf, &boar}) {
        // The option and the summoning came after the views were made, so they are set up again.
        // Of the three the wolf alone goes: the boar was not summoned, and the hero was but is the
        // player's own.
        each->init(unit(*each), each->isMyTeam());
        EXPECT_EQ(each->character()->model->activeSelf(), each != &wolf) << each->getName();
    }
}

// --- Fights ---

TEST_F(CombatantTest, TurnsToItsTargetAndStrikes) {
    // One waypoint, 1 unit up, within half a second or 15 frames. After 8 frames the figure is
    // near the top, after 18 it is down again.
    hero.tweenData = {.duration = 0.5f, .wpsList = {{0, 1, 0}}};
    hero.onMonsterSkillActivated(unit(hero), *unit(hero).findSkill(0), SkillTarget(unit(wolf)));
    EXPECT_EQ(hero.character()->CurSequence(), "attack1");
    // For directions of length 1 this is the cosine of the angle between them, so he may be off by
    // about 8 degrees at most.
    EXPECT_GT(Vector3::Dot(hero.direction(), (wolf.getPos() - hero.getPos()).GetNormalized()), 0.99f);
    // The leap moves the animated object inside the model, so its local position shows it and the
    // place of the unit has no part in it.
    const SceneObject& figure = *hero.character()->model->getInTree<Animation>()->object();
    play.client.frames(8);
    EXPECT_GT(figure.localPosition().y, 0.5f) << "it leaps";
    play.client.frames(10);
    EXPECT_NEAR(figure.localPosition().y, 0, 0.01f);
}

TEST_F(CombatantTest, FeelsOnlyWhatItsShieldLetsThrough) {
    DamageInfo blow;
    // The shield takes the whole blow: it flashes, but the wolf keeps its pose. With some damage
    // getting through as well, it flinches.
    blow.shieldDmg = 5;
    wolf.onTakeDamage(&unit(hero), blow);
    EXPECT_EQ(effectsOn(wolf), (std::vector<std::string>{"ShieldHit"}));
    EXPECT_EQ(wolf.character()->CurSequence(), "idle");
    blow.dmg = 5;
    wolf.onTakeDamage(&unit(hero), blow);
    EXPECT_EQ(wolf.character()->CurSequence(), "damage");
}

TEST_F(CombatantTest, IsCalledAsItsSpawnSays) {
    // Changed when the wolf is already there, so getName has to look at the table when it is
    // asked. What stands before the dot is not shown.
    changeable(*Data::SpawnInfoTable()->Get(unit(wolf).getInfo()->spawnInfoId.get())).dispName = "Old.Ogre";
    EXPECT_EQ(wolf.getName(), "Ogre");
}

// --- Mounts ---

TEST_F(CombatantTest, RidesUntilItIsHit) {
    BattleCamera& camera = *BattleCamera::instance();
    unit(hero).rideOn("Pony");
    ASSERT_TRUE(hero.vehicle());
    EXPECT_EQ(hero.object()->allInTree<Vehicle>().size(), 1u);
    // Kept to compare with: the offset belongs to the player's camera, and neither the mounting
    // nor the dismounting of the wolf below may touch it.
    const float seat = camera.vehicleLinkOffset;
    EXPECT_GT(seat, 1);
    play.client.frames(5);
    EXPECT_EQ(hero.character()->CurSequence(), "ride");
    EXPECT_GT(hero.character()->findBone("Bip01")->position().y, hero.object()->position().y + 0.9f);

    wolf.rideOn("Pony");
    wolf.rideOn({});
    EXPECT_EQ(camera.vehicleLinkOffset, seat) << "others ride too";

    DamageInfo blow;
    // A blow that misses does not throw him off. The one that hits ends the ride for the view, the
    // unit and the camera together.
    blow.miss = true;
    hero.onTakeDamage(nullptr, blow);
    EXPECT_TRUE(hero.vehicle());
    blow.miss = false;
    hero.onTakeDamage(nullptr, blow);
    EXPECT_FALSE(hero.vehicle());
    EXPECT_FALSE(unit(hero).isRiding());
    EXPECT_EQ(camera.vehicleLinkOffset, 0);
    play.client.frames(5);
    EXPECT_EQ(hero.character()->CurSequence(), "idle");
    // The figure was raised to the seat and has to be back on the ground.
    EXPECT_EQ(hero.character()->model->localPosition(), Vector3::zero);

    // Killed in the saddle. The ride must not leave its own idle pose behind, for a corpse that
    // returned to it would rise.
    unit(hero).rideOn("Pony");
    kill(hero);
    EXPECT_FALSE(hero.vehicle());
    EXPECT_EQ(hero.character()->idleSeq, "") << "he stands up when his fall is over";
}

// The camera stays the same.
TEST_F(CombatantTest, RidesToAnotherChannelAndIsOnFootThere) {
    unit(hero).rideOn("Pony");
    play.client.frames(5);
    NetMsg::ChangeFieldChannel change;
    change.newChannelNumber = 1;
    play.player.ask(change);
    play.arrive("WolfMeadow");
    // The hero is asked for anew, since the fixture's reference was bound before the journey.
    EXPECT_FALSE(play.world().getHero()->vehicle());
    EXPECT_EQ(BattleCamera::instance()->vehicleLinkOffset, 0);
}

// --- Where skills bring it ---

TEST_F(CombatantTest, IsThrownPulledAndCarried) {
    const Vector3 from = wolf.getPos(), to = from + Vector3(4, 0, 0);
    struct Case {
        MonsterWarpType type;
        float height, duration, speed;
        Vector3 half; // of the time, from where it was
        float looks;  // along x
    };
    const Case cases[] = {
        {MonsterWarpType::Push, 2, 1, 0, {2, 2, 0}, -1},
        {MonsterWarpType::Pull, 3, 1, 0, {2, 3, 0}, 0},
        {MonsterWarpType::Dash, 5, 1, 2, {1, 0, 0}, 1},
        {MonsterWarpType::Dash, 0, 1, 0, {0, 0, 0}, 1}, // it stays until the end
        {MonsterWarpType::BackDash, 0, 1, 100, {4, 0, 0}, -1},
        {MonsterWarpType::Teleport, 0, 0, 9, {4, 0, 0}, 0},
    };
    // half is what 15 frames, half of the one second, should bring. A push of height 2 is then 2
    // along and 2 up. A dash takes no notice of its height of 5, and with speed 2 it has gone 1.
    // At speed 0 it stays until the end, and at speed 100 the way back would be 50 but ends at the
    // goal, 4 off. A teleport is there at once.
    for (const auto& [type, height, duration, speed, half, looks] : cases) {
        wolf.setPos(from);
        // Looks along z, so x is 0 beforehand. Pull and Teleport have to leave it so, Dash turns
        // to the goal and Push and BackDash away from it.
        wolf.lookPos(from + Vector3(0, 0, 1));
        wolf.warp(type, to, height, duration, speed);
        play.client.frames(15);
        EXPECT_LT(((wolf.getPos() - from) - half).magnitude(), 0.25f)
            << int(type) << wolf.getPos().ToString();
        EXPECT_NEAR(wolf.direction().x, looks, 0.01f) << int(type);
        // Makes 35 frames in all, past the end of the longest warp.
        play.client.frames(20);
        EXPECT_EQ(wolf.getPos(), to) << int(type);
    }
    // None is no warp at all, even though a place is given.
    wolf.warp(MonsterWarpType::None, from, 0, 0, 0);
    EXPECT_EQ(wolf.getPos(), to);

    // Would last a second, but the dash takes over after 5 frames. The checks come after the push
    // would have ended, so a leftover of it would have drawn the wolf back to from.
    wolf.warp(MonsterWarpType::Push, from, 2, 1, 0);
    play.client.frames(5);
    wolf.warp(MonsterWarpType::Dash, to, 0, 0.2f, 50);
    play.client.frames(30);
    EXPECT_EQ(wolf.getPos(), to) << "the last throw counts";
}

// The unit is put aside in the middle of a throw, which then goes on from there.
TEST_F(CombatantTest, EndsTwoLeapsWhereItsUnitDoes) {
    Monster& body = unit(wolf);
    const Vector3 from = body.getPos();
    body.warpTo(MonsterWarpType::Push, from + Vector3(4, 0, 0), 2, 1, 0);
    play.client.frames(5);
    body.warpTo(MonsterWarpType::Teleport, from - Vector3(4, 0, 0), 0, 0, 0);
    // No frame has passed, so the view has to jump along with its unit within the call.
    EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), body.getPos()), 0.1f);
    play.client.frames(40);
    // The throw was not called off by the teleport: its goal was 4 along x, and the unit still
    // gets there from the other side.
    EXPECT_GT(body.getPos().x, from.x + 3);
    EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), body.getPos()), 1);
}

// Nobody has told of the leap: it had begun before the unit came into sight.
TEST_F(CombatantTest, LandsWithAUnitThatCameInTheMiddleOfALeap) {
    const Vector3 to = wolf.getPos() + Vector3(4, 0, 0);
    for (const float speed : {0.0f, -1.0f}) { // on the way, and only at its end
        // The first round leaves the view at its goal, so it is set back for the second to have a
        // way to go.
        wolf.setPos(to - Vector3(4, 0, 0));
        // Starts the action on the unit itself, past warpTo, so the view has to notice the leap by
        // looking at its unit. It takes 15 frames, and the rest of the 45 leave the view time to
        // land.
        unit(wolf).warpAction->start(0.5f, to, speed);
        play.client.frames(45);
        EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), to), 0.1f) << speed;
    }
}

// The unit was told to stop in a lake, where nobody can stand.
TEST_F(CombatantTest, StopsOnTheShoreLikeItsUnit) {
    Monster& body = unit(wolf);
    const Vector3 goal = body.getPos() + Vector3(3, 0, 0);
    // A spot from which the search goes along x until it finds ground that cannot be walked on, so
    // the test need not know where the shore runs.
    Vector3 lake(30.5f, 0, 18.5f);
    while (body.world.isMovable(lake)) lake.x += 1;
    const NavPath path = NavPath::buildPath(body.world, body.getPos(), goal);
    body.selectMoveToTarget(SkillTarget(goal), 0, &path);
    play.client.frames(5);
    // The unit cannot stand there and ends on ground nearby. A view that went by the place in the
    // order, and not by its unit, would end in the water.
    body.stopMove(lake);
    play.client.frames(60);
    EXPECT_TRUE(body.world.isMovable(body.getPos()));
    EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), body.getPos()), 0.1f);
}

TEST_F(CombatantTest, StopsWhereANewOrderLeadsNowhere) {
    const Vector3 start = wolf.getPos(), goal = start + Vector3(0, 0, 8);
    const NavPath path = NavPath::buildPath(unit(wolf).world, start, goal);
    unit(wolf).selectMoveToTarget(SkillTarget(goal), 0, &path);
    play.client.frames(40);
    // Names the start as its goal but brings no path. The wolf must not walk back, and its view
    // has to stop where the unit does instead of finishing the old way.
    unit(wolf).selectMoveToTarget(SkillTarget(start), 0, nullptr);
    play.client.frames(40);
    EXPECT_GT(MathHelper::CalcDist2D(wolf.getPos(), start), 1);
    EXPECT_LT(MathHelper::CalcDist2D(wolf.getPos(), unit(wolf).getPos()), 0.1f);
}

TEST_F(CombatantTest, StopsOnBothSidesWhenItIsStuck) {
    const Vector3 to = play.hero().getPos() + Vector3(0, 0, 9);
    play.ui().skillUseHandler()->moveTo(play.hero(), to, 0.1f, false);
    play.client.frames(15);
    // The server has to be walking by now, or its standing still later would prove nothing.
    EXPECT_TRUE(play.there().isMoving());
    hero.setPos({-50, 0, -50}); // beyond the field nobody can walk
    play.client.frames(90);
    EXPECT_FALSE(play.there().isMoving());
    // More than 5 of the 9 units are left, so the server's hero was stopped on the way and did not
    // walk on alone to the goal.
    EXPECT_GT(to.z - play.there().getPos().z, 5);
    EXPECT_LT(MathHelper::CalcDist2D(play.hero().getPos(), play.there().getPos()), 0.3f);
    EXPECT_LT(play.lag(), 0.1f);
}

TEST_F(CombatantTest, StandsStillWhileTheBattleDoes) {
    BattleSimulation& simulation = play.world().simul();
    // Two ways to halt a battle: the clock, or the simulation, which waits without limit at -1 and
    // goes on at 0.
    const auto pause = [&](bool ofClock, bool on) {
        if (ofClock) return BattleTime::setPause(on);
        simulation.pauseUntil(on ? -1 : 0);
    };
    // Held through both rounds. After each pause he has to walk on by himself, with no new touch
    // of the stick.
    play.holdStick({0, 1});
    for (const bool ofClock : {false, true}) {
        play.client.frames(15);
        EXPECT_EQ(hero.character()->CurSequence(), "move");
        pause(ofClock, true);
        // Lets the pause take hold before his place is noted.
        play.client.frames(2);
        const Vector3 at = hero.getPos();
        play.client.frames(10);
        EXPECT_EQ(hero.getPos(), at);
        EXPECT_EQ(hero.character()->CurSequence(), "idle");
        pause(ofClock, false);
        play.client.frames(40); // the hero's control needs a moment
        EXPECT_GT(hero.getPos().z, at.z + 0.5f);
    }
    play.releaseStick();
}

// --- What players do with it ---

TEST_F(CombatantTest, IsFoundByATapOnItsBody) {
    const Vector3 chest = wolf.centerPos();
    // From 3 to the side and 3 above, down at an angle, so the ray passes right through the chest.
    // The one at the end starts on the other side and leads away, and must find nothing.
    const auto hits = PickingTarget::RaycastAll(Ray(chest + Vector3(-3, 3, 0), {1, -1, 0}));
    ASSERT_FALSE(hits.empty());
    EXPECT_EQ(hits[0]->getTagName(), wolf.getTagName());
    hits[0]->onClick();
    EXPECT_EQ(play.hero().mainTarget(), &unit(wolf));
    EXPECT_TRUE(PickingTarget::RaycastAll(Ray(chest + Vector3(3, 3, 0), {1, 0, 0})).empty());
}

TEST_F(CombatantTest, WavesUntilSomethingElseComes) {
    const std::string arms = holds();
    // Makes sure that he carries something, since otherwise the empty hands below would say
    // nothing about the emotion.
    EXPECT_THAT(arms, testing::HasSubstr("Shield"));
    hero.showEmotion(*Data::LoadedTable<EmotionTable>().Get("wave"));
    EXPECT_TRUE(hero.IsPlayingAnim(Combatant::AnimState::Emotion));
    // The unit itself is held back too, so he does not slide along while he waves.
    EXPECT_GT(unit(hero).getMoveDelay(), 0.5f);
    play.client.frames(1);
    EXPECT_EQ(holds(), "");
    hero.init(unit(hero), true); // the server describes him anew
    EXPECT_EQ(holds(), "");
    // Any other sequence ends the emotion, and with it his arms return.
    hero.character()->StartSequence("attack1", 31, {.playNow = true});
    play.client.frames(1);
    EXPECT_EQ(holds(), arms);
    EXPECT_FALSE(hero.IsPlayingAnim(Combatant::AnimState::Emotion));
}

// Otherwise the stick would never move him again.
TEST_F(CombatantTest, EndsAnEmotionThatNobodySees) {
    addLine(changeable(Data::LoadedTable<ChrTable>()),
            "Sheep,FALSE,None,Wolf,Wolf,Wolf,,None,0,0,FALSE,0,0,0,None,,,,,,,0,0");
    hero.showEmotion(*Data::EmotionTable()->Get("search"));
    // Comes when the emotion has begun, so that the hero changes in the middle of it. Two seconds
    // later it has to be over even so.
    give(hero, MonsterStateType::Sheep);
    play.client.wait(2);
    EXPECT_FALSE(hero.IsPlayingAnim(Combatant::AnimState::Emotion));
}

// The server has him stand there as well, and he goes on after that.
TEST_F(CombatantTest, StopsOnItsWayToWave) {
    const Vector3 goal = hero.getPos() + Vector3(6, 0, 0);
    play.ui().heroController()->moveTo("WolfMeadow", goal, 0.5f, false, {});
    // The emotion has to meet him on his way; before he moves there would be nothing to stop.
    ASSERT_TRUE(play.client.until([&] { return hero.moving(); }, 2));
    play.client.frames(10);
    hero.showEmotion(*Data::EmotionTable()->Get("wave"));
    play.client.frames(20);
    ASSERT_TRUE(hero.IsPlayingAnim(Combatant::AnimState::Emotion));
    EXPECT_LT(MathHelper::CalcDist2D(unit(hero).getPos(), play.there().getPos()), 0.3f);
    // The order outlives the emotion. It is done when no behaviour is left, and he may then stand
    // up to 0.5 short of the goal, which the tolerance of 1 covers.
    EXPECT_TRUE(play.client.until([&] { return !HeroController::getBehaviour(); }, 10));
    EXPECT_LT(MathHelper::CalcDist2D(hero.getPos(), goal), 1);
}

// The animation of this emotion repeats, since it is also that of work.
TEST_F(CombatantTest, RidesOnAfterAnEmotion) {
    const std::string arms = holds();
    hero.showEmotion(*Data::LoadedTable<EmotionTable>().Get("search"));
    // Mounts while the emotion is running, which goes on undisturbed at first.
    unit(hero).rideOn("Pony");
    EXPECT_EQ(hero.character()->CurSequence(), "search");
    // A repeating animation has no end to wait for, so time has to end the emotion. Only then does
    // he take the pose of a rider.
    play.client.wait(2);
    EXPECT_EQ(hero.character()->CurSequence(), "ride");
    EXPECT_EQ(holds(), arms);
}

TEST_F(CombatantTest, HasItsRingUntilItFalls) {
    // Counts the rings that are active and have a target, as one that is put away may still exist
    // in the scene.
    const auto rings = [] {
        int count = 0;
        for (const auto* each : Scenes::all<TargetCircleEffect>()) {
            count += each->object()->active() && each->target;
        }
        return count;
    };
    // Includes what is shown from the start, so that the wolf's ring is the only difference.
    const int others = rings();
    wolf.ShowTargetCircle(true);
    hero.ShowTargetCircle(false);
    play.client.frames(1);
    EXPECT_EQ(rings(), others + 1) << "the hero's own one shows always, once it was shown";
    // No frame passes before the count, so the ring has to go in the same call as the death.
    wolf.dead(nullptr, true, false);
    EXPECT_FALSE(wolf.hasTargetCircle());
    EXPECT_EQ(rings(), others);
    EXPECT_TRUE(hero.hasTargetCircle());
}

} // namespace
} // namespace game
