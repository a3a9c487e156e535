/*
 * Runs a server world and a Spectator side by side and checks that the client's copy shows what
 * the server computed. The first tests cover a unit with very many states and whole fights; the
 * fixture WatchedBattle then sets up one hero, adds monsters where a test wants them and moves
 * both sides on in equal steps with run(). Each test on the fixture ends with a comparison of the
 * two worlds, besides its own checks of mana, damage, states, help and revival.
 */
#include <gtest/gtest.h>

#include "battle/monsters/IAggro.h"
#include "battle/monsters/Monster.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/world/ClientMonsterList.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/states/MonsterStateType.h"
#include "messages/battle/AddEntities.h"
#include "records/team/TeamGenerator.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "state/TeamRows.h"
#include "tests/battle/simulation/Spectator.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"
#include "tests/support/battle/TestBattle.h"
#include "tests/support/battle/TestBrain.h"
#include "tools/Battle/Fight.h"

// Battles of the sample game, computed by a server and watched by a client.
namespace game {
namespace {

constexpr int32_t framesPerSecond = 30;
constexpr float frame = 1.0f / framesPerSecond;
constexpr int32_t heroes = MonsterTeamFlagType::Red, monsters = MonsterTeamFlagType::Blue;

std::unique_ptr<TeamInfo> character(uint64_t id, const char* race, int32_t level = 5) {
    auto initial = TeamGenerator::generateInitialTeam(id, race, RaceType(race), level);
    TeamRows rows;
    rows.team = initial.team;
    rows.items = initial.items;
    auto team = std::make_unique<TeamInfo>(std::move(rows));
    // The skills are no part of the rows and have to be handed over separately.
    team->skillInfo = initial.skillInfo;
    return team;
}

// Teaches the hero all skills of its race.
void learnAll(Monster& hero, uint8_t level = 1) {
    // The copy is changed and given back as a whole, so the hero takes up all new skills in one
    // resetInfo().
    const auto info = hero.getInfo()->Clone();
    // Types are tried from 10 upwards until the table has no row, so a gap would end the search.
    // Skills the hero knows already keep their level, whatever level is asked for.
    for (int32_t type = 10; Data::SkillTable()->GetSkill(info->raceType, type); ++type) {
        if (info->getSkillLevel(type) == 0) info->skillInfos.edit().push_back(MonsterSkillInfo{type, level});
    }
    hero.resetInfo(info);
}

// Uses them one after the other, one each second, if it can.
void castNext(Monster& hero, int32_t second) {
    const auto& skills = hero.getActiveSkills();
    // Goes round the list by the second: with 5 skills, second 7 gives index 2. The list must not
    // be empty.
    Skill& skill = *skills[second % skills.size()];
    const SkillTarget target = skill.findSkillTarget(hero, skill.getData().maxDist, {});
    int32_t usedCombo = 0;
    if (target.IsNone() || !hero.isIdle(false)) return;
    // The number of the cast is built from hero and second, so hero 2 at second 7 casts 2007. It
    // stays unique as long as a fight lasts less than 1000 seconds.
    hero.selectSkill(skill.getSkillType(), target, static_cast<int32_t>(hero.Id()) * 1000 + second,
                     usedCombo);
}

TEST(BothSides, AClientSeesAUnitHoweverMuchThereIsToTell) {
    const SampleData data;
    TestBattle battle(*Data::FieldTable()->Get("WolfMeadow"));
    Spectator first(battle.world);
    // The copied info has the uid of the wolf just added, which is why this one can take its place
    // below.
    const auto wolf =
        battle.world.createMonster(battle.add(Uid::AI, "Wolf").getInfo()->Clone(), 1, {}, 0, nullptr);
    for (uint64_t state = 1; state <= 1000; ++state)
        wolf->addLegacyState(state, MonsterStateType::Slow, false, {}, 60, nullptr);
    // Proves that the unit is too big for a single message, else the test would show nothing.
    ASSERT_GT(Entity::Write(*wolf).size(), NetMsg::AddEntities::MaxBufSize);
    battle.world.addEntity(wolf); // in place of the other one
    // The first client was there when the wolf was replaced; this one joins afterwards and gets it
    // with the rest of the world.
    Spectator second(battle.world);
    for (Spectator* const client : {&first, &second}) {
        client->update(frame, 1);
        const Monster* const seen = client->world().findMonster(wolf->getUid());
        EXPECT_TRUE(seen && seen->getAllState().size() == 1000);
    }
}

TEST(BothSides, AClientSeesTheFightsThatTheServerComputes) {
    const SampleData data;
    for (const char* const field : {"WolfMeadow", "GoblinCamp", "OgreDen"}) {
        const auto wizard = character(1, "DarkWizard"), archer = character(2, "ShadowArrow"),
                   crusader = character(3, "Crusader");
        wizard->options.useHpPotionRate = 0; // of potions clients hear otherwise
        Fight fight(*Data::FieldTable()->Get(field), *wizard, 3, [](const std::string&) {});
        BattleWorld& server = fight.world();
        for (const auto* const ally : {&archer, &crusader}) fight.join(**ally);
        // The heroes stand in the world under the ids of their characters.
        for (const uint64_t hero : {1, 2, 3}) learnAll(*server.findMonster(hero));

        Spectator client(server);
        int32_t frames = 0;
        fight.onFrame = [&](float seconds, int64_t now) {
            // The client catches up with the frame before the heroes get new orders, so a cast
            // belongs to the next frame on both sides.
            client.update(seconds, now);
            if (++frames % framesPerSecond != 0) return;
            for (const uint64_t hero : {1, 2, 3}) {
                castNext(*server.findMonster(hero), frames / framesPerSecond);
            }
        };
        fight.run(120);
        EXPECT_EQ(client.firstDifference(), "") << field;
        // A fight that ended within 10 seconds would have given the client little to get wrong.
        EXPECT_GT(frames, 10 * framesPerSecond);
    }
}

class WatchedBattle : public testing::Test {
protected:
    // This runs after all members are built, so the hero and the client are there before the list
    // is replaced.
    WatchedBattle() { server.setMonsterList(std::make_shared<ClientMonsterList>(server)); }
    void TearDown() override { EXPECT_EQ(client.firstDifference(), ""); }

    Monster& joinHero() {
        const Vector3 middle = server.fieldData.getCenterPos().pos;
        const auto unit = server.createMonster(crusader->CreateHero(), heroes, middle, 0, nullptr);
        learnAll(*unit);
        server.addEntity(unit);
        return *unit;
    }
    Monster& monster(const char* race, const Vector3& offset) {
        const auto info = std::make_shared<MonsterInfo>();
        info->Id = Uid::genMon(Uid::AI);
        info->raceType = RaceType(race);
        info->level = 5;
        info->partyId = 7; // all of one pack
        // The place is counted from the hero, so a test can read distances straight from the
        // offset.
        const auto unit = server.createMonster(info, monsters, hero.getPos() + offset, 0, nullptr);
        unit->setBrain(std::make_shared<TestBrain>());
        server.addEntity(unit);
        return *unit;
    }
    void run(float seconds) {
        // A part of a frame counts as a whole one: 0.7 seconds make 21 frames, and the length of
        // one frame makes exactly one.
        for (int32_t i = 0; i < seconds * framesPerSecond; ++i) {
            now += DateTimeOffset::ticksPerSecond / framesPerSecond;
            // The clock moves before the worlds do, so both compute the frame at the same time of
            // day.
            clock.set(DateTimeOffset{start.ticks + now});
            server.update(frame, now);
            client.update(frame, now);
        }
    }
    Monster& seen(const Monster& unit) { return *client.world().findMonster(unit.getUid()); }

    const SampleData data;
    const DateTimeOffset start = TestClock::utc(2024, 5, 1);
    int64_t now = 0;
    TestClock clock{start};
    TestBattle battle{*Data::FieldTable()->Get("WolfMeadow")};
    BattleWorld& server = battle.world;
    const std::unique_ptr<TeamInfo> crusader = character(1, "Crusader");
    // Members are built in this order: joinHero() needs the server and the crusader above, and the
    // client below joins a world that has its hero already.
    Monster& hero = joinHero();
    Spectator client{server};
};

TEST_F(WatchedBattle, ACastCostsManaHitsStunsAndCoolsDown) {
    constexpr int32_t shieldBash = 10;
    Monster& ogre = monster("Ogre", Vector3::forward);
    int32_t usedCombo = 0, casts = 0;
    float mp = 0, hp = 0;
    do { // not every one stuns
        // Eight seconds let the skill cool down from the try before. Mana and health are read
        // after them, so the checks below concern the last cast alone.
        run(8);
        mp = hero.getCurMp();
        hp = ogre.getCurHp();
        ASSERT_TRUE(hero.selectSkill(shieldBash, SkillTarget(ogre), ++casts, usedCombo));
        run(1);
    } while (!ogre.checkState(MonsterStateType::Stun) && casts < 10);

    // The sum is exact, so no mana may come back within the second after the cast.
    EXPECT_EQ(hero.getCurMp(), mp - hero.findSkill(shieldBash)->mpCost());
    EXPECT_LT(ogre.getCurHp(), hp);
    EXPECT_TRUE(seen(ogre).checkState(MonsterStateType::Stun));
    EXPECT_FALSE(ogre.canMove());
    EXPECT_FALSE(hero.selectSkill(shieldBash, SkillTarget(ogre), ++casts, usedCombo));
    run(2);
    EXPECT_FALSE(seen(ogre).checkState(MonsterStateType::Stun));
    run(5);
    // One, two and five seconds have passed since the cast that stunned, so the skill is ready
    // again after 8.
    EXPECT_TRUE(hero.selectSkill(shieldBash, SkillTarget(ogre), ++casts, usedCombo));
}

TEST_F(WatchedBattle, EachSkillThatDoesDamageDoesSome) {
    for (const char* const race : {"Crusader", "DarkWizard", "ShadowArrow"}) {
        const auto team = character(2, race);
        const auto fighter = server.createMonster(team->CreateHero(), heroes, hero.getPos(), 0, nullptr);
        learnAll(*fighter);
        server.addEntity(fighter);
        int32_t usedCombo = 0, casts = 0;
        for (const auto& skill : fighter->getActiveSkills()) {
            const SkillData& data = skill->getData();
            if (!data.IsDamageSkill()) continue;
            // Stands 2 inside the range but at least 1 away: a range of 8 puts the ogre at 6, a
            // range of 2 at 1.
            Monster& ogre = monster("Ogre", Vector3::forward * std::max(data.maxDist - 2, 1.0f));
            float hp = 0;
            // As hp begins at 0, the first round always runs. Later ones run only while the cast
            // before took nothing off.
            for (int32_t i = 0; i < 10 && ogre.getCurHp() >= hp; ++i) { // some miss
                run(20);
                hp = ogre.getCurHp();
                fighter->selectSkill(skill->getSkillType(), SkillTarget(ogre), ++casts, usedCombo);
                run(3);
            }
            EXPECT_LT(ogre.getCurHp(), hp) << race << " " << skill->getSkillType();
            // Each skill gets an ogre of its own, so no state or wound of the last one plays a
            // part.
            server.removeEntity(ogre.getUid());
        }
        server.removeEntity(fighter->getUid());
    }
}

// Else automatic fights are slower with skills than without.
TEST_F(WatchedBattle, NoSkillKeepsAHeroFromStrikingOn) {
    monster("Ogre", Vector3::forward);
    int32_t usedCombo = 0, casts = 0;
    for (const auto& skill : hero.getActiveSkills()) {
        run(2);
        const SkillTarget target = skill->findSkillTarget(hero, skill->getData().maxDist, {});
        ASSERT_TRUE(hero.selectSkill(skill->getSkillType(), target, ++casts, usedCombo));
        run(0.7f);
        // Skill 0 is the plain strike. The client's copy is asked, since it has to know as well
        // when the hero is free again.
        EXPECT_TRUE(seen(hero).canSelectSkill(*seen(hero).findSkill(0))) << skill->getSkillType();
    }
}

// The story leads newcomers to where strong players may strike them. Whoever is whole can still run.
TEST_F(WatchedBattle, NobodyFallsByASingleSkillOfAPlayer) {
    uint64_t id = 1;
    int32_t usedCombo = 0, casts = 0;
    for (const char* const race : {"Crusader", "DarkWizard", "ShadowArrow"}) {
        // Ids go on from the crusader's 1, so the pairs are 2 and 3, 4 and 5, 6 and 7. The
        // newcomer has the default level 5 against 30.
        const auto strong = character(++id, race, 30), newcomer = character(++id, "DarkWizard");
        const auto fighter = server.createMonster(strong->CreateHero(), heroes, hero.getPos(), 0, nullptr);
        learnAll(*fighter, 5);
        // Without critical hits the outcome does not hang on a lucky draw.
        fighter->abilities.setAbility(MonsterAbilityType::CriticalChance, 0);
        server.addEntity(fighter);
        for (const auto& skill : fighter->getActiveSkills()) {
            if (!skill->getData().IsDamageSkill()) continue;
            const Vector3 before = hero.getPos() + Vector3::forward;
            // A new victim for each skill, so that every blow meets somebody who is whole.
            const auto victim = server.createMonster(newcomer->CreateHero(), monsters, before, 0, nullptr);
            server.addEntity(victim);
            run(2);
            // A cast that was refused would leave the victim alive too, so it has to count as a
            // failure.
            EXPECT_TRUE(
                fighter->selectSkill(skill->getSkillType(), SkillTarget(*victim), ++casts, usedCombo));
            run(4);
            EXPECT_FALSE(victim->IsDead()) << skill->getData().GetId();
            server.removeEntity(victim->getUid());
        }
        server.removeEntity(fighter->getUid());
    }
}

TEST_F(WatchedBattle, AHitUsesUpOneOfTwoShields) {
    Monster& ogre = monster("Ogre", Vector3::forward);
    // The first shield breaks at any hit of 1 or more, the second outlasts all ten tries.
    for (const float hp : {1.0f, 1e6f}) {
        const auto shield = std::make_shared<MonsterShield>();
        shield->hp = hp;
        ogre.addLegacyState(Uid::genUnique(), MonsterStateType::None, true, {}, 60, shield);
    }
    int32_t usedCombo = 0;
    for (int32_t i = 1; i <= 10 && ogre.getAllState().size() == 2; ++i) { // some miss
        hero.selectSkill(0, SkillTarget(ogre), i, usedCombo);
        run(1);
    }
    EXPECT_EQ(ogre.getAllState().size(), 1u); // and the client's shields are the server's
}

// Who is near enough comes to help: the host asks how near that is, and makes them angry.
TEST_F(WatchedBattle, AMonsterThatIsHitCallsForHelpAndDies) {
    // From the wolf at 1 the others are 4 and 8 away, and its help range has to lie between the
    // two.
    Monster &wolf = monster("Wolf", {1, 0, 0}), &near = monster("Wolf", {5, 0, 0}),
            &far = monster("Wolf", {9, 0, 0});
    // The test plays the host here: the world reports the damage, and this handler finds the
    // friends and turns them on the attacker.
    wolf.skillMgr->onDamage().add([&](Monster* attacker, const DamageInfo&) {
        std::vector<Monster*> friends;
        server.monsterList().getFriendListInRange(
            wolf, [](Monster&) { return true; }, wolf.getPos(), wolf.getHelpRange(), friends, 10, nullptr);
        for (Monster* const unit : friends) unit->aggro().AddAggro(*unit, attacker, AggroType::Help);
    });
    int32_t usedCombo = 0;
    for (int32_t i = 1; i <= 20 && !wolf.IsDead(); ++i) {
        hero.selectSkill(0, SkillTarget(wolf), i, usedCombo);
        run(1);
    }
    EXPECT_TRUE(wolf.IsDead());
    EXPECT_TRUE(seen(wolf).IsDead());
    EXPECT_EQ(seen(near).mainTarget(), &seen(hero));
    EXPECT_EQ(far.mainTarget(), nullptr);
    run(5);
    EXPECT_EQ(client.world().findMonster(wolf.getUid()), nullptr) << "clients clear the dead away";
}

TEST_F(WatchedBattle, AHeroDiesAndComesBack) {
    run(1);
    DamageInfo deadly(AttributeType::Physical, 1e6f, false, false);
    hero.takeDamage(nullptr, deadly, false, true);
    run(1);
    EXPECT_TRUE(hero.IsDead() && seen(hero).IsDead());

    hero.reviveStart(0.5f, 0.25f, hero.getPos() + Vector3::right, 90, true);
    // The client is told by hand, as nothing else in this test passes the start of a revival on.
    client.news().reviveStarted(hero, 0.5f, 0.25f);
    run(1);
    EXPECT_TRUE(hero.IsDead() && seen(hero).IsDead());
    // Goes frame by frame for at most one more second and stops as soon as the hero stands.
    for (int32_t i = 0; i < framesPerSecond && hero.IsDead(); ++i) run(frame);
    // The event is raised by hand too, and only once the hero is up.
    server.events.onMonsterRevive(hero);
    run(1);
    // Half the health comes from the 0.5 given to reviveStart().
    EXPECT_EQ(hero.getCurHp(), hero.getMaxHp() / 2);
    EXPECT_EQ(seen(hero).getCurHp(), hero.getCurHp());
    EXPECT_FALSE(seen(hero).isReviving());
}

} // namespace
} // namespace game
