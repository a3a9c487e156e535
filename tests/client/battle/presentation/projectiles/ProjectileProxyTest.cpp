/*
 * Checks how the pictures of projectiles move, turn and end while the simulation beneath them goes
 * its own pace. A test sets up data and firedata, lets fire() send a simulated shot at the wolf
 * and lets show() build the view for it. From then on shot.advance moves the simulation, while
 * onFrame or client.frames moves the picture, so a test can run one without the other. What
 * becomes visible is counted through the GhostStormEffect objects of the scene.
 */
#include "client/battle/presentation/projectiles/ProjectileProxy.h"

#include "battle/projectiles/ChainProjectile.h"
#include "battle/projectiles/DirectProjectiles.h"
#include "battle/projectiles/LastingProjectiles.h"
#include "battle/projectiles/SalvoProjectiles.h"
#include "battle/skills/Skill.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/projectiles/GhostStormEffect.h"
#include "client/battle/presentation/projectiles/MissileProxy.h"
#include "client/battle/presentation/projectiles/ProjectileProxyPos.h"
#include "client/battle/presentation/projectiles/ProjectileProxy_GhostStorm.h"
#include "client/battle/view/Combatant.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/projectiles/ProjectileData.h"
#include "tests/support/PlayedField.h"
#include "tests/support/battle/TestEffects.h"

namespace game {
namespace {

class ProjectileProxyTest : public testing::Test {
protected:
    // Members are built in the order they are declared. The hero and the wolf are references into
    // the world of play, so play has to stay first.
    PlayedField play{"WolfMeadow", "ShadowArrow", 10};
    Combatant& hero = *play.world().getHero();
    Combatant& wolf = *play.nearest("Wolf");
    ProjectileData data;
    SkillProjectileFireData firedata;
    TestEffects effects;

    void SetUp() override {
        play.keepPeace();
        data.movePath.moveType = MovePath::MoveType::Direct;
        // The proxy entry gives the look of the shot itself, and the sub entry the look of what it
        // sends out, such as arrows and missiles.
        for (const char* const key : {"proxy", "sub"}) {
            effects.add("_projectile", std::string("Tested#") + key,
                        {"eff Effect/TestedShot", "lifetime 9", "shouldBeDestroyed true"});
        }
        // shots() searches for GhostStormEffect, so the template needs one for its copies to be
        // counted.
        Templates::addFile("Effect/TestedShot", "TestedShot: GhostStormEffect\n");
        // This is the part before the # in the effect names added above.
        data.SetId("Tested");
    }

    // Is on its way to the wolf.
    template <class Kind>
    std::unique_ptr<Projectile> fire() {
        // The tests change data and firedata before this call, since the shot is built from them
        // and fired at once.
        auto shot = std::make_unique<Kind>(data, play.hero(), *play.hero().findSkill(0), firedata);
        shot->init(SkillTarget(wolf.monster()), 1, 0, 0);
        shot->Fire();
        return shot;
    }
    ProjectileProxy& show(const Projectile& shot) {
        ProjectileProxy* const view = ProjectileProxy::createProjectile(play.world(), shot, nullptr);
        // Fire() has already run for a shot that comes from fire(), so the view is told at once. A
        // test about the time before firing builds the view itself.
        view->onFired();
        return *view;
    }
    static std::vector<SceneObject*> shots() {
        std::vector<SceneObject*> shots;
        // Tests take the newest object from the back, or start at the count they noted earlier, so
        // new objects have to come after the old ones here.
        for (const auto* each : Scenes::all<GhostStormEffect>()) shots.push_back(each->object());
        return shots;
    }
};

TEST_F(ProjectileProxyTest, FliesOnBetweenTheStepsOfTheSimulation) {
    const auto shot = fire<Projectile_Normal>();
    ProjectileProxy& view = show(*shot);
    const Vector3 hand = hero.character()->rightHandBone()->position();
    EXPECT_LT(Vector3::Distance(view.object()->position(), hand), 0.01f);
    view.onFrame();
    shot->advance(0.1f);
    view.onFrame();
    const float flown = Vector3::Distance(view.object()->position(), hand);
    // One step of 0.1 s carries the view a tenth of its speed away from the hand.
    EXPECT_NEAR(flown, data._speed * 0.1f, 0.5f);
    view.onFrame();
    view.onFrame();
    // The simulation has not advanced since, so these two frames of 1/30 s each are flown by the
    // view alone.
    EXPECT_NEAR(Vector3::Distance(view.object()->position(), hand), flown + data._speed * 2 / 30, 0.3f);
    EXPECT_EQ(shots().size(), 1u);
    const Quaternion way = view.object()->rotation();
    view.onFired(); // at the next one of a chain
    EXPECT_EQ(view.object()->rotation(), way);
    view.destroy(true);
    play.client.frames(2);
    EXPECT_TRUE(shots().empty());
}

TEST_F(ProjectileProxyTest, AChainGoesOnFromOneToTheNext) {
    data.ext_Chain.edit().maxBounce = 2;
    data.ext_Chain.edit().bounceDistance = 100;
    const auto shot = fire<Projectile_Chain>();
    ProjectileProxy& view = show(*shot);
    const uint64_t first = shot->target().getMonsterUid();
    // The limit of 300 steps is 30 s of flight. If the chain never bounces, the assertion below
    // fails instead of the loop running for ever.
    for (int i = 0; i < 300 && shot->target().getMonsterUid() == first; ++i) shot->advance(0.1f);
    const Vector3 next = shot->target().getPos(play.hero().world);
    // Both checks below allow half a metre, so the two targets must stand further apart than one
    // metre to be told from each other.
    ASSERT_GT(MathHelper::CalcDist2D(next, wolf.getPos()), 1);
    // Being fired again puts the view at the wolf, where this leg of the chain begins.
    view.onFired();
    EXPECT_LT(MathHelper::CalcDist2D(view.object()->position(), wolf.getPos()), 0.5f);
    // One step far longer than the flight brings the shot to the end of this leg.
    shot->advance(100);
    view.onFrame();
    EXPECT_LT(MathHelper::CalcDist2D(view.object()->position(), next), 0.5f);
    view.destroy(false);
}

TEST_F(ProjectileProxyTest, MayBeSeenBeforeItIsFired) {
    firedata.createAtStart = true;
    // fire() would send the shot off at once, so this one is built by hand and remains unfired
    // until the picture has been looked at.
    Projectile_Normal shot(data, play.hero(), *play.hero().findSkill(0), firedata);
    shot.init(SkillTarget(wolf.monster()), 1, 0, 0);
    ProjectileProxy& view = *ProjectileProxy::createProjectile(play.world(), shot, nullptr);
    EXPECT_EQ(shots().size(), 1u);
    hero.object()->setPosition(hero.object()->position() + Vector3(5, 0, 0));
    view.onFrame();
    const Vector3 hand = hero.character()->rightHandBone()->position();
    // The hero has moved 5 aside in the meantime, and the waiting shot has gone along with his
    // hand.
    EXPECT_LT(Vector3::Distance(shots().at(0)->position(), hand), 0.01f);
    shot.Fire();
    view.onFired();
    // Firing goes on with the effect that is already there, so there is still one and not two.
    EXPECT_EQ(shots().size(), 1u);
    view.destroy(false);
}

// A shot and a missile that it sends out, from an archer who looks away from the target.
class ProjectileTurnsTest : public ProjectileProxyTest {
protected:
    std::unique_ptr<Projectile> shot;
    Ref<ProjectileProxy> view;
    Ref<MissileProxy> missile;

    // A test calls this itself, after it has written its own templates. What is made here would
    // not follow a later change.
    void begin() {
        // Twice the hero minus the wolf is the point opposite the wolf: with the hero at 10 and
        // the wolf at 14 he looks towards 6.
        hero.lookPos(hero.getPos() * 2 - wolf.getPos());
        // Dividing the distance by 6 lets the missile cross 6 m each second whatever the distance
        // is. At 30 frames a second that makes 0.2 m a frame, the step that fly() counts in.
        data.ext_MultiMissile.edit().arrowDelay = Vector3::Distance(hero.getPos(), wolf.getPos()) / 6;
        data.ext_MultiMissile.edit().missilePath = data.movePath;
        shot = fire<Projectile_Normal>();
        view = &show(*shot);
        view->onEvent("spawnmissile", wolf.monster());
        missile = shots().back()->get<MissileProxy>();
    }
    // The view is empty until begin() has run, so every test of this fixture has to call it.
    void TearDown() override { view->destroy(false); }
    void fly(int steps) { // of 20 cm
        for (int i = 0; i < steps; ++i) {
            shot->advance(0.01f);
            view->onFrame();
            missile->onFrame();
        }
    }
    bool looksAhead(const Component& flying) const {
        const Vector3 way = Vector3::Normalize(wolf.getPos() - hero.getPos());
        // A product above 0.7 means that the flight direction and the look are at most about 45
        // degrees apart.
        return Vector3::Dot(flying.object()->rotation() * Vector3::forward, way) > 0.7f;
    }
};

TEST_F(ProjectileTurnsTest, LooksWhereItFliesFromAThirdOfAMetreOn) {
    begin();
    // One step is 0.2 m, still short of a third of a metre, so both look as the archer does, away
    // from the wolf.
    fly(1);
    EXPECT_EQ(view->object()->rotation(), hero.rotation());
    EXPECT_EQ(missile->object()->rotation(), hero.rotation());
    // The second step makes it 0.4 m, and both have turned into their way.
    fly(1);
    EXPECT_TRUE(looksAhead(*view));
    EXPECT_TRUE(looksAhead(*missile));
}

TEST_F(ProjectileTurnsTest, TemplatesMayKeepItLookingAsItsShooterDid) {
    Templates::addFile("Misc/ProjectileProxy", "Shot: ProjectileProxy\n  lockRotate true\n");
    Templates::addFile("Effect/TestedShot", "Shot: GhostStormEffect, MissileProxy\n  lockRotate true\n");
    begin();
    const Quaternion rotation = hero.rotation();
    // The hero turns round after the shot has left. What is kept is the rotation he had when it
    // was fired, not the one he has now.
    hero.lookPos(wolf.getPos());
    // Ten steps are 2 m, far beyond the point where an unlocked shot turns.
    fly(10);
    EXPECT_EQ(view->object()->rotation(), rotation);
    EXPECT_EQ(missile->object()->rotation(), rotation);
}

TEST_F(ProjectileProxyTest, ItsEffectsMayColourIt) {
    effects.add("_projectile", "Tested#proxy",
                {"eff Effect/Arrow", "lifetime 9", "shouldBeDestroyed true", "rendererEffect deactivated"});
    const auto shot = fire<Projectile_Normal>();
    ProjectileProxy& view = show(*shot);
    const Ref<MeshRenderer> arrow = view.object()->getInTree<MeshRenderer>();
    ASSERT_TRUE(arrow);
    EXPECT_NEAR(arrow->material()->color().r, 0.45f, 0.01f);
    view.destroy(false);
    play.client.frames(2);
    // The arrow outlives the view that showed it. As it may be used again, the tint has to be
    // taken off its material.
    ASSERT_TRUE(arrow);
    EXPECT_GT(arrow->material()->color().r, 0.5f) << "the next one is as it was made";
}

TEST_F(ProjectileProxyTest, AimsWhereItsTargetWasLast) {
    // The bottom of the wolf without an offset is the wolf's own position, so it can be compared
    // with last directly.
    const ProjectileProxyPos pos(wolf, "bottom", {});
    const Vector3 last = wolf.object()->position();
    // From here on there is no wolf to ask, and the point has to answer with the last place it
    // knew.
    play.world().destroyAllCombatants([&](const Combatant& each) { return &each == &wolf; });
    play.client.frames(1);
    EXPECT_LT(Vector3::Distance(pos.getPosition(), last), 0.01f);
}

TEST_F(ProjectileProxyTest, StartsAtAPointOfItsShooter) {
    Character& body = *hero.character();
    const Vector3 feet = body.model->position();
    const float middle = body.bodyCenter().y;
    // The words for the middle, the bottom and the top count from the feet, and Center and TOP
    // show that capitals do not matter. The top is taken as 2 m up. Another name, as in the last
    // case, is looked up among the bones.
    const std::pair<const char*, Vector3> cases[] = {
        {"", body.rightHandBone()->position()},
        {"center", feet + Vector3(0, middle, 0)},
        {"Center", feet + Vector3(0, middle, 0)}, // no bone either
        {"bottom", feet},
        {"TOP", feet + Vector3(0, 2, 0)},
        {"Bip01 L Hand", body.findBone("Bip01 L Hand")->position()}};
    for (const auto& [name, place] : cases) {
        ProjectileProxyPos pos(hero, name, {});
        EXPECT_LT(Vector3::Distance(pos.getPosition(), place), 0.01f) << name;
    }
    ProjectileProxyPos follows(hero, "bottom", {0, 0, 1}), stays = follows;
    // This fixes the copy at the place it has now, so it must come before the hero moves. Only the
    // other one then goes the 5 m with him.
    stays.makeAbsolute();
    const Vector3 before = follows.getPosition();
    hero.object()->setPosition(hero.object()->position() + Vector3(5, 0, 0));
    EXPECT_EQ(stays.getPosition(), before);
    EXPECT_NEAR(follows.getPosition().x, before.x + 5, 0.01f);
}

TEST_F(ProjectileProxyTest, HangsOnItsShooterBeforeItIsFired) {
    firedata.firePos = {"Bip01 L Hand"};
    // A quarter turn about the upright axis takes forward to right, so the shot must look along
    // the right of the hand.
    firedata.attachRot = Vec3{0, 90, 0};
    Projectile_Normal shot(data, play.hero(), *play.hero().findSkill(0), firedata);
    shot.init(SkillTarget(wolf.monster()), 1, 0, 0);
    SceneObject* const root = SceneObject::create("shots");
    ProjectileProxy& view = *ProjectileProxy::createProjectile(play.world(), shot, root);
    view.Attach();
    SceneObject* const hand = hero.character()->findBone("Bip01 L Hand");
    EXPECT_EQ(view.object()->parent(), hand);
    EXPECT_LT(
        Vector3::Distance(view.object()->rotation() * Vector3::forward, hand->rotation() * Vector3::right),
        0.01f);
    view.Detach();
    // Detaching gives the view back to the parent that it was created under, not to the scene.
    EXPECT_EQ(view.object()->parent(), root);
}

TEST_F(ProjectileProxyTest, ArrowsFallWhereTheyWillHit) {
    effects.add("_projectile", "Tested#sub",
                {"eff Effect/TestedShot", "lifetime 9", "shouldBeDestroyed true", "attachto _bottom"});
    // The arrow starts 10 m above and 3 m behind the ground where it will hit, which is the place
    // checked below.
    data.ext_ArrowRain.edit().arrowFrom = Vec3{0, 10, -3};
    // Half a second is fifteen frames. After two of them the arrow is still above 5 m, after
    // fourteen it is within half a metre of its place, and four more see it gone.
    data.ext_ArrowRain.edit().arrowDmgDelay = 0.5f;
    const auto shot = fire<Projectile_ArrowRain>();
    ProjectileProxy& view = show(*shot);
    const std::size_t others = shots().size();
    const Vector3 place = wolf.getPos();
    view.onEvent("spawnarrow", place);
    ASSERT_EQ(shots().size(), others + 1);
    const SceneObject* const arrow = shots().back();
    EXPECT_LT(Vector3::Distance(arrow->position(), StayOnGround::on(place, 10) - Vector3(0, 0, 3)), 0.01f);
    view.destroy(false); // the arrow falls all the same
    play.client.frames(2);
    EXPECT_GT(arrow->position().y, StayOnGround::on(place, 5).y);
    play.client.frames(12);
    EXPECT_LT(Vector3::Distance(arrow->position(), StayOnGround::on(place)), 0.5f);
    play.client.frames(4);
    EXPECT_TRUE(shots().empty());
}

TEST_F(ProjectileProxyTest, MissilesAndLightningReachTheirTargets) {
    data.ext_MultiMissile.edit().arrowDelay = 0.5f;
    data.ext_MultiMissile.edit().hitPosition = "bottom";
    data.ext_Lightning.edit().duration = 0.5f;
    const auto shot = fire<Projectile_MultiMissile>();
    ProjectileProxy& view = show(*shot);
    const std::size_t others = shots().size();
    view.onEvent("spawnmissile", wolf.monster());
    view.onEvent("spawnlightning", wolf.getPos());
    view.onEvent("spawnarrow", wolf.getPos()); // not of its kind
    // Only the missile and the lightning have been added. The arrow event has changed nothing,
    // since this kind of shot has no arrows.
    ASSERT_EQ(shots().size(), others + 2);
    // Fifteen frames are the half second that both the missile and the lightning were given.
    play.client.frames(15);
    for (std::size_t i = others; i < others + 2; ++i) {
        EXPECT_LT(MathHelper::CalcDist2D(shots()[i]->position(), wolf.getPos()), 1) << i;
    }
    view.destroy(false);
    play.client.frames(2);
    EXPECT_TRUE(shots().empty());
}

TEST_F(ProjectileProxyTest, MissilesOfAVolleyGoTheirOwnWays) {
    data.ext_MultiMissile.edit().arrowDelay = 1;
    MovePath& path = data.ext_MultiMissile.edit().missilePath.edit();
    path = {.moveType = MovePath::MoveType::AngleCurved, .midRatio = 0.5f, .midHeight = 4};
    const auto shot = fire<Projectile_MultiMissile>();
    ProjectileProxy& view = show(*shot);
    const std::size_t others = shots().size();
    MersenneTwister::instance.Initialize(1); // who draws before depends on the tests before
    for (int i = 0; i < 4; ++i) view.onEvent("spawnmissile", wolf.monster());
    // This is half of the one second of flight, so the missiles are away from the start and the
    // target, which they share.
    play.client.frames(15);
    const auto missiles = shots();
    ASSERT_EQ(missiles.size(), others + 4);
    for (std::size_t i = others; i < missiles.size(); ++i) {
        // Comparing each missile only with those before it takes every pair once, which makes six
        // pairs for four missiles.
        for (std::size_t j = others; j < i; ++j) {
            EXPECT_GT(Vector3::Distance(missiles[i]->position(), missiles[j]->position()), 0.01f);
        }
    }
    view.destroy(false);
}

TEST_F(ProjectileProxyTest, MissilesThatComeLaterFlyToo) {
    effects.add("_projectile", "Tested#sub",
                {"eff Effect/TestedShot", "lifetime 9", "delay 0.1", "count 2", "interval 0.1"});
    data.ext_MultiMissile.edit().arrowDelay = 0.5f;
    data.ext_MultiMissile.edit().missilePath = data.movePath;
    const auto shot = fire<Projectile_MultiMissile>();
    ProjectileProxy& view = show(*shot);
    const std::size_t others = shots().size();
    view.onEvent("spawnmissile", wolf.monster());
    // The two copies come at 0.1 s and 0.2 s. The later one needs its half second from then on, so
    // it arrives by 0.7 s, and 25 frames are a little more than 0.8 s.
    play.client.frames(25);
    ASSERT_EQ(shots().size(), others + 2);
    for (std::size_t i = others; i < others + 2; ++i) {
        EXPECT_LT(MathHelper::CalcDist2D(shots()[i]->position(), wolf.getPos()), 1) << i;
    }
    view.destroy(false);
}

TEST_F(ProjectileProxyTest, TheNearestGhostWithTimeStrikes) {
    data.ext_GhostStorm.edit().ghostNum = 4;
    data.ext_GhostStorm.edit().radius = 3;
    const auto shot = fire<Projectile_GhostStorm>();
    auto& storm = dynamic_cast<ProjectileProxy_GhostStorm&>(show(*shot));
    const Vector3 middle = storm.object()->position();
    ASSERT_EQ(shots().size(), 4u);
    // Four ghosts stand a quarter turn apart on the circle of radius 3, the first one ahead and
    // the next one to the right.
    const Vector3 places[] = {{0, 0, 3}, {3, 0, 0}, {0, 0, -3}, {-3, 0, 0}};
    for (std::size_t i = 0; i < 4; ++i) {
        EXPECT_LT(Vector3::Distance(shots()[i]->position(), middle + places[i]), 0.01f) << i;
    }
    AnimationClip strike;
    strike.length = 1;
    // The template has no animation of its own. Each ghost gets a clip of one second here, so that
    // its attack has a length.
    for (SceneObject* const each : shots()) each->add<Animation>()->add(&strike, "Atk_1");
    // This has to be asked before the attack, because a ghost that strikes is passed over as long
    // as another one is free.
    GhostStormEffect* const first = storm.findNearestGhost(wolf.getPos());
    storm.onEvent("attack", wolf.monster());
    EXPECT_TRUE(first->attacking());
    EXPECT_NE(storm.findNearestGhost(wolf.getPos()), first);
    // With these three all four ghosts are busy, and then the nearest is chosen again although it
    // is still striking.
    for (int i = 0; i < 3; ++i) storm.onEvent("attack", wolf.monster());
    EXPECT_EQ(storm.findNearestGhost(wolf.getPos()), first) << "all are at it";
    // Forty frames are 1.3 s, longer than the clip.
    play.client.frames(40);
    EXPECT_FALSE(first->attacking());
    storm.destroy(false);
    // The ghosts are gone without a frame in between, unlike the effects in the tests above.
    EXPECT_TRUE(shots().empty());
}

} // namespace
} // namespace game
