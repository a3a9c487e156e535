/*
 * Plays battles between two sides of random units and, in about one frame of six, lets something
 * random happen to one of them. The constructor fills the world, then run() repeats the same steps
 * each frame: an event, the clock, the update and a check of each unit. The check compares a unit
 * with what was noted of it in earlier frames, so whoever removes or revives one has to call
 * forget() first. Each seed is played twice, and both battles must keep the rules and end with the
 * same bytes.
 */
#include <gtest/gtest.h>

#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterShield.h"
#include "battle/states/MonsterState.h"
#include "battle/states/StateManager.h"
#include "battle/world/NavPath.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/states/Dot.h"
#include "data/states/MonsterStateType.h"
#include "records/units/MonsterInfo.h"
#include "server/battle/BattleRules.h"
#include "server/battle/Fighter.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"

// Battles of many units of the sample game to which anything may happen.
namespace game {
namespace {

constexpr int32_t framesInASecond = 30;

class RandomBattle {
public:
    RandomBattle(int32_t seed, int32_t units) : dice_(seed), world_(fieldOf(seed), seed), rules_(world_) {
        world_.isServer = true;
        // This generator is shared and outlives the battle. Without a new start the second battle
        // of a seed would go on where the first one left it.
        MersenneTwister::instance.Initialize(seed);
        for (int32_t i = 0; i < units; ++i) add();
    }

    void run(int32_t seconds) {
        world_.onBattleStart();
        for (int32_t i = 0; i < seconds * framesInASecond; ++i) {
            // In 20 seconds, or 600 frames, this makes about 100 events.
            if (pick(6) == 0) happen();
            now_ += DateTimeOffset::ticksPerSecond / framesInASecond;
            // The clock moves before the world does, so whatever reads it during the update finds
            // the time of this frame and not that of the machine.
            clock_.set(DateTimeOffset{start_.ticks + now_});
            world_.update(1.0f / framesInASecond, now_);
            for (Entity& entity : world_.getEntities()) {
                if (const Monster* const unit = entity.asMonster()) check(*unit);
            }
            // Later frames would only show what follows from the first broken rule.
            if (!broken_.empty()) break;
        }
    }

    // The first rule that was broken, and by whom. Empty for none.
    const std::string& broken() const { return broken_; }
    // The bytes of all units.
    std::vector<uint8_t> bytes() const {
        std::vector<uint8_t> all;
        for (Entity& entity : world_.getEntities()) {
            const auto bytes = Entity::Write(entity);
            all.insert(all.end(), bytes.begin(), bytes.end());
        }
        return all;
    }

private:
    static const FieldData& fieldOf(int32_t seed) {
        const char* const fields[] = {"WolfMeadow", "GoblinCamp", "OgreDen"};
        // Seeds 1 to 6 give GoblinCamp, OgreDen, WolfMeadow and the same three again.
        return *Data::FieldTable()->Get(fields[seed % 3]);
    }
    // Never twice among the arguments of one call: compilers differ in their order.
    int32_t pick(int32_t count) { return dice_.Next(count); }
    // Draws again until the place is movable, so the number of draws depends on the field.
    Vector3 somewhere() {
        Vector3 pos;
        do {
            pos = {dice_.Next(0.0f, 60.0f), 0, dice_.Next(0.0f, 60.0f)};
        } while (!world_.isMovable(pos));
        return pos;
    }

    void add() {
        static const char* const races[] = {"Wolf",         "Boar",         "GoblinArcher",
                                            "GoblinBomber", "GoblinShaman", "Ogre",
                                            "Crusader",     "ShadowArrow",  "DarkWizard"};
        const RaceType race(races[pick(9)]);
        const auto info = MonsterGenerator::generateAI(0, race, 1 + pick(30), true);
        info->Id = rules_.newUid();
        const int32_t side = pick(2);
        // Side 0 is party 100 and side 1 is party 101.
        info->partyId = 100 + side;
        const auto unit = world_.createMonster(info, side, somewhere(), 0, nullptr);
        unit->setBrain(std::make_shared<Fighter>(*unit, rules_.skillRuns, 20.0f));
        world_.addEntity(unit);
    }

    // Anything a host may do to a unit.
    void happen() {
        std::vector<Monster*> units;
        for (Entity& entity : world_.getEntities()) {
            if (Monster* const unit = entity.asMonster()) units.push_back(unit);
        }
        // With nobody left there is nothing to pick from.
        if (units.empty()) return add();
        Monster& unit = *units[pick(static_cast<int32_t>(units.size()))];
        // This may be the same unit again, which then strikes or poisons itself.
        Monster& other = *units[pick(static_cast<int32_t>(units.size()))];
        // Three of the 15 cases add a state, so that is one event in five.
        switch (pick(15)) {
            case 0:
                return add();
            case 1:
                // Comes before the removal, after which the reference to the unit may no longer be
                // valid.
                forget(unit);
                world_.removeEntity(unit.getUid());
                return;
            case 2: {
                const Vector3 to = somewhere();
                const NavPath path = NavPath::buildPath(world_, unit.getPos(), to);
                unit.selectMoveToTarget(SkillTarget(to), 1, &path);
                return;
            }
            case 3:
            case 4:
            case 5:
                return addState(unit);
            case 6: {
                const auto attribute = pick(2) ? AttributeType::Physical : AttributeType::System;
                DamageInfo hit(attribute, static_cast<float>(pick(20000)), false, false);
                return unit.takeDamage(&other, hit, pick(2) == 0, true);
            }
            case 7:
                return unit.Heal(static_cast<float>(pick(5000)));
            case 8: {
                Dot dot;
                dot.attackerId = other.getUid();
                dot.attackerLv = other.Level();
                // Two of three are poison, the third one heals.
                dot.attr = pick(3) ? AttributeType::Poison : AttributeType::Heal;
                dot.dmg = static_cast<float>(pick(500));
                dot.interval = dice_.Next(0.1f, 2.0f);
                dot.count = 1 + pick(9);
                return unit.addDot(&other, dot);
            }
            case 9:
                if (!unit.IsDead()) return;
                // The dead may come back in this way only. Were the unit still in dead_ when it
                // next stands, check() would report that the dead live.
                forget(unit);
                return unit.reviveStart(dice_.Next(0.1f, 1.0f), 1, unit.getPos(), 0, true);
            case 10: {
                // The level is changed in a copy, and the unit gets it as a whole through
                // resetInfo().
                const auto info = unit.getInfo()->Clone();
                info->level = 1 + pick(30);
                unit.resetInfo(info);
                return;
            }
            case 11:
                return unit.retreat(somewhere());
            case 12:
                // Gives -1 to 15.
                return unit.setMoveDir(static_cast<int8_t>(pick(17) - 1));
            case 13: {
                const ItemSkillData& potion = *Data::ItemSkillTable()->Get(1 + pick(4));
                unit.addItemSkillState(rules_.newUid(), potion, potion.duration);
                return;
            }
            case 14:
                // A unit has to accept its own bytes, and the battle goes on with what it read
                // from them.
                EXPECT_TRUE(Entity::Sync(unit, Entity::Write(unit)));
        }
    }

    void addState(Monster& unit) {
        using enum MonsterAbilityType;
        using Kind = MonsterStateType;
        static constexpr MonsterAbilityType abilities[] = {
            PhysicalAttack,    MoveSpeed, AttackSpeed, AllTakenDmgRate,
            AllDamReflectRate, MaxHp,     Stamina,     AllBase};
        static constexpr Kind kinds[] = {Kind::None,      Kind::Stun,   Kind::Sleep, Kind::Slow,
                                         Kind::Berserker, Kind::Immune, Kind::Charm};
        // The rate may be below -1, which takes away more than the whole of an ability.
        const SkillBuffUnit buff{abilities[pick(8)], Amount::Rate(dice_.Next(-1.2f, 1.2f))};
        // Stays null for two states of three.
        std::shared_ptr<MonsterShield> shield;
        if (pick(3) == 0) {
            shield = std::make_shared<MonsterShield>();
            shield->hp = static_cast<float>(pick(3000));
        }
        const Kind kind = kinds[pick(7)];
        const bool isGood = pick(2) == 0;
        unit.addLegacyState(rules_.newUid(), kind, isGood, std::vector{buff}, dice_.Next(0.1f, 9.0f), shield);
    }

    void forget(const Monster& unit) {
        // Without its old HP the unit counts as new in the next check, and nothing is compared.
        alive_.erase(unit.getUid());
        dead_.erase(unit.getUid());
    }

    void fail(const Monster& unit, std::string_view what) {
        // Keeps the first report, even if more rules or other units fail in the same frame.
        if (!broken_.empty()) return;
        broken_ =
            format("{0}s {1}: {2}; HP {3} of {4}, MP {5} of {6}", TimeUtil::TickToSeconds(now_),
                   unit.ToString(), what, unit.getCurHp(), unit.getMaxHp(), unit.getCurMp(), unit.getMaxMp());
        for (const auto& state : unit.getAllState())
            broken_ += format("; {0} {1}", state->getType(), state->KeepTime());
    }

    void check(const Monster& unit) {
        const uint64_t uid = unit.getUid();
        const float hp = unit.getCurHp();
        // HP is 0 or at least 1. With 0.4 a unit would be alive but look as if it had nothing
        // left.
        if (!std::isfinite(hp) || hp < 0 || (hp > 0 && hp < 1)) fail(unit, "strange HP");
        if (!std::isfinite(unit.getMaxHp())) fail(unit, "strange maximum");
        if (!std::isfinite(unit.getCurMp()) || unit.getCurMp() < 0) fail(unit, "strange MP");
        const auto before = alive_.find(uid);
        // HP above the maximum is no fault by itself, as the maximum may fall. If it falls from
        // 1000 to 800, a unit may stay at 900 but not rise to 950. The 0.01 leaves room for
        // rounding.
        if (before != alive_.end() && hp > before->second + 0.01f && hp > unit.getMaxHp() + 0.01f)
            fail(unit, "HP grew beyond the maximum");
        if (unit.IsDead() != unit.didDead()) fail(unit, "neither dead nor alive");
        const Vector3 pos = unit.getPos();
        if (!std::isfinite(pos.x) || !std::isfinite(pos.z)) fail(unit, "nowhere");
        if (!std::isfinite(unit.getMoveSpeed())) fail(unit, "strange speed");
        if (unit.IsDead()) {
            if (unit.isReviving()) {
                // Who is reviving still counts as dead, but may be alive in the next frame.
                dead_.erase(uid);
            } else {
                dead_.insert(uid);
                if (unit.isMoving()) fail(unit, "the dead walk");
                if (!unit.getDots().empty()) fail(unit, "the dead suffer");
            }
            // After a revival the HP must not be compared with that from before the death.
            alive_.erase(uid);
        } else {
            if (dead_.contains(uid)) fail(unit, "the dead live");
            // Written after the comparison above, which needs the value of the frame before.
            alive_[uid] = hp;
        }
    }

    // The members are built in this order: the clock needs the start, and the rules need the
    // world.
    const DateTimeOffset start_ = TestClock::utc(2024, 5, 1);
    TestClock clock_{start_};
    MersenneTwister dice_;
    BattleWorld world_;
    BattleRules rules_;
    // Ticks since start_. The world gets this number, the clock the sum of both.
    int64_t now_ = 0;
    std::string broken_;
    std::map<uint64_t, float> alive_; // their HP in the frame before
    std::set<uint64_t> dead_;
};

TEST(RandomBattles, KeepTheRulesAndAgreeWhenFedAlike) {
    const SampleData data;
    for (int32_t seed = 1; seed <= 6; ++seed) {
        std::vector<uint8_t> first;
        for (int i = 0; i < 2; ++i) {
            RandomBattle battle(seed, 100);
            battle.run(20);
            EXPECT_EQ(battle.broken(), "") << seed;
            // The first battle only fills the bytes that the second one is compared with.
            if (i > 0) EXPECT_TRUE(battle.bytes() == first) << seed;
            first = battle.bytes();
        }
    }
}

} // namespace
} // namespace game
