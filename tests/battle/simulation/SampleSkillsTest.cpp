/*
 * Plays fights on the sample data's WolfMeadow and checks them by the lines a Reporter writes and
 * by the places, health, states and targets of the units afterwards. The fixture builds one server
 * world with a red wolf in it. A test adds units at distances along x, starts a skill with use or
 * sets health so that a passive one answers, and lets time pass with during. Passives come back as
 * an event that the fixture itself carries out, numbering their runs from the same counter as use.
 * Time goes on from one during to the next, while the lines start afresh.
 */
#include <gmock/gmock.h>

#include "battle/monsters/IAggro.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "battle/world/ClientMonsterList.h"
#include "battle/world/WalkablePath.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "records/units/MonsterInfo.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"
#include "tests/support/battle/TestBattle.h"
#include "tools/Battle/Reporter.h"

// What the skills of the sample game do, from their first event to their last.
namespace game {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// All have 10000 HP, 1000 MP and an attack of 1000, of which a hit without defence makes 3000.
// Nobody is lucky.
class SampleSkills : public testing::Test {
protected:
    // This body runs after the members are built. The wolf is a member, so it enters the world
    // before the monster list is set and before reporter and passives listen; units that a test
    // adds come later.
    SampleSkills() {
        server.setMonsterList(std::make_shared<ClientMonsterList>(server));
        server.events.addEventCallback(reporter);
        // The event tells that the condition of a passive has begun or ended. A beginning takes
        // the next run number, so its run cannot be mixed up with one that use started; an ending
        // deactivates the skill.
        server.events.onPassiveTriggered.add(
            [this](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool on) {
                if (on) {
                    unit.skillMgr->executePassive(skill, target, ++runs, invoker);
                } else {
                    unit.skillMgr->deactivate(skill, true);
                }
            });
    }

    // Units of one side share a party, since partyId is 10 plus the side. Health is set after
    // prepare, which gives the maximum it belongs to. A unit that ends up with more, like the
    // Crusader with 10500, therefore starts at 10000 and not at its full health.
    Monster& add(const char* race, float x, int32_t side = MonsterTeamFlagType::Blue) {
        const auto info = MonsterGenerator::generateAI(0, RaceType(race), 5, true);
        info->partyId = 10 + static_cast<uint64_t>(side);
        const auto unit = server.createMonster(info, side, middle + Vector3{x, 0, 0}, 0, nullptr);
        server.addEntity(unit);
        prepare(*unit);
        unit->setCurHp(10000);
        return *unit;
    }
    // Replaces what race and level brought, so that damage can be worked out by hand as 3000 times
    // the rate of the skill. Without the zeros for CriticalChance and EvadeChance the exact lines
    // below would depend on luck.
    static void prepare(Monster& unit) {
        using enum MonsterAbilityType;
        const std::pair<MonsterAbilityType, float> abilities[] = {
            {MaxHp, 10000},       {MaxMp, 1000},       {PhysicalAttack, 1000}, {MagicalAttack, 1000},
            {PhysicalDefense, 0}, {MagicalDefense, 0}, {PhysicalResist, 1},    {FireResist, 1},
            {CriticalChance, 0},  {EvadeChance, 0},    {AttackSpeed, 1}};
        for (const auto& [ability, value] : abilities) unit.abilities.setAbility(ability, value);
        unit.refreshParameter();
    }
    // A refused skill fails the test here, but ASSERT_TRUE leaves just this helper: the test
    // itself goes on with its next line.
    void use(Monster& unit, int32_t skillType, Monster& target) {
        int32_t combo = 0;
        ASSERT_TRUE(unit.selectSkill(skillType, SkillTarget(target), ++runs, combo));
    }
    // What happens meanwhile.
    std::vector<std::string> during(float seconds) {
        // Drops what was written before, for instance while units were added, so that the result
        // holds just what these frames brought.
        lines.clear();
        constexpr int32_t framesPerSecond = 30;
        // Three seconds make 90 frames and half a second 15. The clock moves before the update, so
        // that whoever reads it during the frame finds the same time as the world was given.
        for (int32_t i = 0; i < seconds * framesPerSecond; ++i) {
            now += DateTimeOffset::ticksPerSecond / framesPerSecond;
            clock.set(DateTimeOffset{start.ticks + now});
            server.update(1.0f / framesPerSecond, now);
        }
        return lines;
    }
    float placeOf(const Monster& unit) const { return unit.getPos().x - middle.x; }

    // Members are built from top to bottom and lean on those above: clock needs start, battle
    // looks up its field in a table, and wolf goes through add, which uses server and middle. A
    // new member that add needs must stand before wolf.
    const SampleData data;
    const DateTimeOffset start = TestClock::utc(2024, 5, 1);
    int64_t now = 0;
    TestClock clock{start};
    TestBattle battle{*Data::FieldTable()->Get("WolfMeadow")};
    BattleWorld& server = battle.world;
    const Vector3 middle{30.5f, 0, 26.5f}; // of the open meadow
    int32_t runs = 0;
    std::vector<std::string> lines;
    const std::shared_ptr<Reporter> reporter =
        std::make_shared<Reporter>([this](const std::string& line) { lines.push_back(line); });
    Monster& wolf = add("Wolf", 0, MonsterTeamFlagType::Red);
};

TEST_F(SampleSkills, ABoarChargesAndPushes) {
    Monster& boar = add("Boar", 10);
    use(boar, 1, wolf);
    // It runs 8 of the 10 m, and its hit at a rate of 1.2 throws the wolf away from there.
    EXPECT_THAT(during(3), ElementsAre("Boar 1 uses charge, Dash over 8 m",
                                       "Boar 1 uses charge on Wolf 1, 3600 damage, 6400 of 10000 HP left, "
                                       "Push over 3 m"));
    // The charge leads towards smaller x, from 10 to 2, and the push carries the wolf on in the
    // same direction, from 0 to -3.
    EXPECT_NEAR(placeOf(boar), 2, 0.1f);
    EXPECT_NEAR(placeOf(wolf), -3, 0.1f);
}

TEST_F(SampleSkills, AnOgrePullsAndRagesOnceItIsHurt) {
    Monster& ogre = add("Ogre", 11);
    use(ogre, 2, wolf);
    // At a rate of 1.8, and to 2 m from itself.
    EXPECT_THAT(during(3), ElementsAre("Ogre 1 uses hook on Wolf 1, 5400 damage, 4600 of 10000 HP left, "
                                       "Pull over 9 m"));
    // The ogre stands at 11, so 2 m before it is 9. The damage is 3000 * 1.8 = 5400, which leaves
    // 4600.
    EXPECT_NEAR(placeOf(wolf), 9, 0.1f);

    // Berserker needs less than half of the 10000 HP: exactly 5000 brings nothing, 4999 does.
    ogre.setCurHp(5000);
    EXPECT_THAT(during(1), IsEmpty());
    ogre.setCurHp(4999);
    EXPECT_THAT(during(1), ElementsAre("Ogre 1 now has Berserker: PhysicalAttack 30%"));
    // The ogre stays hurt, so its rage can come again. The second time is more than 13 s after the
    // first, and no third follows within the 60 s.
    EXPECT_THAT(during(13), IsEmpty());
    EXPECT_THAT(during(60), ElementsAre("Ogre 1 now has Berserker: PhysicalAttack 30%"));
}

TEST_F(SampleSkills, ABomberTakesThoseWhoAreNearWithIt) {
    Monster& bomber = add("GoblinBomber", 1);
    // The places decide who suffers. With the bomber at 1, the wolf at 0 is 1 m away and the Boar
    // at -1 is 2 m away. The Boar at 6 is the one out of reach, and the one at 2 is of the
    // bomber's own side.
    add("Boar", -1, MonsterTeamFlagType::Red);
    add("Boar", 6, MonsterTeamFlagType::Red);
    add("Boar", 2);
    // With 100 HP left, one plain attack is enough to kill. Its line still tells the full 3000
    // damage, while the health stops at 0.
    bomber.setCurHp(100);
    use(wolf, 0, bomber);
    // At a rate of 1.5, before its own death is told. Neither its friend nor who is 5 m away suffers.
    EXPECT_THAT(during(1),
                ElementsAre("GoblinBomber 1 uses explosion on Wolf 1, 4500 damage, 5500 of 10000 HP left",
                            "GoblinBomber 1 uses explosion on Boar 1, 4500 damage, 5500 of 10000 HP left",
                            "Wolf 1 uses attack1 on GoblinBomber 1, 3000 damage, 0 of 10000 HP left"));
}

TEST_F(SampleSkills, ThoseWhoAreStruckStrikeBack) {
    Monster &crusader = add("Crusader", 1, MonsterTeamFlagType::Red), &boar = add("Boar", 0);
    EXPECT_EQ(crusader.getMaxHp(), 10500) << "it always has more life";
    // No frames run in this test: the answers come within takeDamage. The lines are therefore
    // emptied by hand, not by during.
    lines.clear();
    // Hits 2, 4, 6 and 8 bring bristles for 900 each, which takes the Crusader from 10000 to 6400.
    // The fourth bristles is also the fourth hit on the Crusader and sets off its Duel. By then
    // the boar has lost 8 * 100, so 9200 - 1800 = 7400 remain.
    for (int32_t i = 0; i < 8; ++i) {
        DamageInfo hit(AttributeType::Physical, 100, false, false);
        boar.takeDamage(&crusader, hit, true, true);
    }
    // With every second hit, and with every fourth, before what it answers is told.
    EXPECT_THAT(lines, ElementsAre("Boar 1 uses bristles on Crusader 1, 900 damage, 9100 of 10500 HP left",
                                   "Boar 1 uses bristles on Crusader 1, 900 damage, 8200 of 10500 HP left",
                                   "Boar 1 uses bristles on Crusader 1, 900 damage, 7300 of 10500 HP left",
                                   "Crusader 1 uses Duel on Boar 1, 1800 damage, 7400 of 10000 HP left",
                                   "Boar 1 uses bristles on Crusader 1, 900 damage, 6400 of 10500 HP left"));
}

TEST_F(SampleSkills, AWolfIsWildAsLongAsItIsNearDeath) {
    // The limit is 30% of the 10000 HP, and the wolf must be below it: 2999 is enough, 3000 ends
    // the buff again.
    wolf.setCurHp(2999);
    EXPECT_THAT(during(1), ElementsAre("Wolf 1 now has a buff: MoveSpeed 30%, AttackSpeed 20%"));
    EXPECT_THAT(during(1), IsEmpty());
    wolf.setCurHp(3000);
    EXPECT_THAT(during(1), IsEmpty());
    // The end of a buff writes no line, so the states themselves have to show that it is gone.
    EXPECT_THAT(wolf.getAllState(), IsEmpty());
}

TEST_F(SampleSkills, AShamansLastRiteHealsItsFriends) {
    Monster &shaman = add("GoblinShaman", 5), &archer = add("GoblinArcher", 8);
    archer.setCurHp(5000);
    // Just below a fifth of 10000. The shaman heals itself as well as the archer 3 m away, but the
    // red wolf does not appear among the healed.
    shaman.setCurHp(1999);
    EXPECT_THAT(during(1), ElementsAre("GoblinShaman 1 uses lastrite, heals 1000",
                                       "GoblinShaman 1 uses lastrite on GoblinArcher 1, heals 1000"));
}

TEST_F(SampleSkills, AnOgreShovesThoseWhoHurtIt) {
    Monster& ogre = add("Ogre", 1);
    // The blow of the wolf sets off the shove, at a rate of 0.5. The answer is carried out before
    // the blow is reported, so its line comes first.
    use(wolf, 0, ogre);
    EXPECT_THAT(during(1), ElementsAre("Ogre 1 uses shove on Wolf 1, 1500 damage, 8500 of 10000 HP left, "
                                       "Push over 4 m",
                                       "Wolf 1 uses attack1 on Ogre 1, 3000 damage, 7000 of 10000 HP left"));
}

TEST_F(SampleSkills, AnOgreThatHitsManyGetsQuicker) {
    Monster& ogre = add("Ogre", 1);
    const std::string quicker = "Ogre 1 now has a buff: AttackSpeed 25%";
    use(ogre, 1, wolf);
    EXPECT_THAT(during(5), Not(Contains(quicker)));
    // Clears the cooldowns, so that the same skill can be used again, now with two enemies near
    // instead of one.
    ogre.SetCooltimes({});
    add("Boar", -1, MonsterTeamFlagType::Red);
    use(ogre, 1, wolf);
    EXPECT_THAT(during(5), Contains(quicker));
}

TEST_F(SampleSkills, AWizardGetsAWardFromARapidLoss) {
    Monster& wizard = add("DarkWizard", 1);
    use(wolf, 0, wizard);
    during(1);
    // The blow takes 3000 HP at once, and the ward holds half of that. The assertion comes first
    // because the next line reaches through what hasShield returns.
    ASSERT_TRUE(wizard.hasShield());
    EXPECT_EQ(wizard.hasShield()->shield->hp, 1500);
}

TEST_F(SampleSkills, AChallengeDrawsTheMonstersAround) {
    Monster &crusader = add("Crusader", 1, MonsterTeamFlagType::Red), &near = add("Wolf", 8),
            &far = add("Wolf", 12);
    // The Crusader at 1 is 7 m from near and 11 m from far. Both first turn to the fixture's wolf,
    // so that a new main target can be told from the old one.
    for (Monster* const unit : {&near, &far}) unit->aggro().AddAggro(*unit, &wolf, AggroType::DamageTaken);
    use(crusader, 14, crusader);
    EXPECT_THAT(during(1), ElementsAre("Crusader 1 uses Challenge on Wolf 1, Taunt"));
    EXPECT_EQ(near.mainTarget(), &crusader);
    EXPECT_EQ(far.mainTarget(), &wolf);
}

// Players see the ground that it will strike, and run half a second later. An ogre that rages is quicker.
TEST_F(SampleSkills, WhoLeavesTheAreaOfABlowInTimeIsSafe) {
    // Goes through the table itself, so a skill that is added for a monster is tested as well,
    // unless it is passive or not targetable.
    for (const SkillData* const skill : Data::SkillTable()->GetAll()) {
        const bool isHeros = Data::ChrTable()->Get(skill->raceType)->hero();
        if (isHeros || skill->isPassive() || !skill->IsTargetable()) continue;
        Monster& caster = add(skill->raceType.ToString().c_str(), 0);
        Monster& hero = add("Crusader", 2, MonsterTeamFlagType::Red);
        // 4000 is below the ogre's limit of 5000 but above the wolf's 3000 and the shaman's 2000.
        // The short wait after it lets the rage begin before the skill does.
        caster.setCurHp(4000);
        during(0.1f);
        use(caster, skill->skillType, hero);
        during(0.5f);
        const Vector3 away = hero.getPos() + Vector3(10, 0, 0);
        const NavPath path = walkablePath(server, hero.getPos(), away);
        hero.selectMoveToTarget(SkillTarget(away), 0.1f, &path);
        during(3);
        // The hero came with exactly 10000 HP, although its maximum is higher, so the smallest hit
        // would show.
        EXPECT_EQ(hero.getCurHp(), 10000) << skill->GetId();
        // Both leave, so that they are neither targets nor helpers when the next skill is tried.
        // The two references must not be used after this.
        for (const Monster* const unit : {&caster, &hero}) server.removeEntity(unit->getUid());
    }
}

// Whoever learns one, and leaves it to the hero to use it, must not fight worse than before. Those that also
// bind the enemy may do less.
TEST_F(SampleSkills, NoneOfAHeroStrikesMoreWeaklyThanHisPlainAttack) {
    for (const char* const race : {"Crusader", "ShadowArrow", "DarkWizard"}) {
        Monster& hero = add(race, 1);
        // Gives the health that the wolf loses within 2.5 s of the use; what comes later does not
        // count. The health is filled up first because a loss ends at 0 HP: 3000 damage to a wolf
        // with 1000 HP left would count as 1000.
        const auto strike = [&](int32_t skillType) {
            wolf.setCurHp(10000);
            hero.SetCooltimes({});
            use(hero, skillType, wolf);
            during(2.5f);
            return 10000 - wolf.getCurHp();
        };
        const float plain = strike(0);
        for (const auto& skill : hero.getActiveSkills()) {
            const SkillData& row = skill->getData();
            // Just the first operation is asked for a state. A skill that binds with a later one
            // still has to match the plain attack.
            if (!row.IsDamageSkill() || row.oper0->abnormalStateOp.present()) continue;
            EXPECT_GE(strike(row.skillType), plain) << row.GetId();
        }
        server.removeEntity(hero.getUid());
    }
}

} // namespace
} // namespace game
