/*
 * Tests battles between random units with random skills for any difference between server and
 * clients. Draw fills the skill and projectile tables of the sample data from a seed; DrawnBattle
 * then builds a world from the same seed, lets things happen to its units and compares each client
 * with the server after every frame. The order matters: sample data first, then the drawn rows,
 * then the battle that uses them. A failing test names the seed, the client and what differs, and
 * the seed is enough to run the same battle again.
 */
#include <gtest/gtest.h>

#include "battle/commands/CmdSerializer.h"
#include "battle/commands/PlayerCmds.h"
#include "battle/entities/AreaEntity.h"
#include "battle/entities/BossMark.h"
#include "battle/entities/Chaos.h"
#include "battle/entities/Storm.h"
#include "battle/entities/TempObject.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/projectiles/Projectile.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterState.h"
#include "battle/world/NavPath.h"
#include "core/generic/EnumUtil.h"
#include "core/math/Vector2.h"
#include "core/random/MersenneTwister.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/items/ItemTable.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillProjectileFireData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/operations/SkillOperation.h"
#include "data/skills/projectiles/ProjectileTable.h"
#include "data/states/MonsterStateType.h"
#include "messages/battle/BattleCommands.h"
#include "messages/inventory/RefreshInfo.h"
#include "messages/inventory/UseItem.h"
#include "records/team/pets/PetSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/battle/BattleRules.h"
#include "server/battle/Fighter.h"
#include "tests/battle/simulation/Spectator.h"
#include "tests/support/Changeable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestClock.h"

// Battles with skills that nobody has thought of: all that their rows can say is drawn. A server computes
// them, clients watch from the beginning or come later.
namespace game {
namespace {

constexpr int32_t framesInASecond = 30;
// The types of a race thus run from 40 to 51, the range that teach() and the trigger on other
// skills draw from.
constexpr int32_t firstDrawn = 40, drawnSkills = 12; // of each race

const char* const races[] = {"Wolf", "Boar",     "GoblinArcher", "GoblinBomber", "GoblinShaman",
                             "Ogre", "Crusader", "ShadowArrow",  "DarkWizard",   "Fox"};
// As pick() stays below its argument, add() cannot draw the Fox at index 9. Its rows are drawn all
// the same, since pets learn from them.
constexpr int32_t fighters = 9; // of these; the last one is a pet

// Turns one stream of random numbers into table rows and choices. Every call takes from the
// stream, so a draw that is added, dropped or moved changes all that follows, and with it the
// battle behind each seed in the tests below.
class Draw {
public:
    explicit Draw(int32_t seed) : dice_(seed) {}
    int32_t pick(int32_t count) { return dice_.Next(count); }
    // True once in so many draws: one(3) asks whether a number from 0 to 2 is 0.
    bool one(int32_t in) { return pick(in) == 0; }
    float real(float from, float to) { return dice_.Next(from, to); }
    template <class T>
    T of(std::initializer_list<T> all) {
        return *(all.begin() + pick(static_cast<int32_t>(all.size())));
    }

    void skills() {
        auto& table = changeable(*Data::SkillTable());
        auto& projectiles = changeable(*Data::ProjectileTable());
        for (const char* const race : races) {
            for (int32_t i = 0; i < drawnSkills; ++i) {
                auto row = skill(RaceType(race), firstDrawn + i);
                // The projectile is named after race and index, such as Wolf3, and added under the
                // same name so that the skill can find it. This has to happen before the row is
                // moved into the table.
                if (row->projectile) {
                    const std::string name = format("{0}{1}", race, i);
                    row->projectile->projectileName = name;
                    projectiles.Add(projectile(name));
                }
                table.Add(std::move(row));
            }
        }
        // Runs once all rows are in, as skills can refer to each other and to projectiles.
        table.OnPostLoadData(true);
    }

private:
    Amount amount() { return one(2) ? Amount::Point(real(1, 100)) : Amount::Rate(real(0.01f, 0.4f)); }
    List<float> timings(int32_t most) {
        std::vector<float> all;
        // Gives 0 to most entries in no order, so an operation can have no timing at all or a
        // later one listed first.
        for (int32_t i = pick(most + 1); i > 0; --i) all.push_back(real(0, 1.2f));
        return all;
    }

    std::unique_ptr<ProjectileData> projectile(const std::string& name) {
        auto row = std::make_unique<ProjectileData>();
        row->name = name;
        row->_speed = of({0.0f, 5.0f, 20.0f});
        row->movePath.moveType = MovePath::MoveType{pick(8)};
        row->movePath.midRatio = 0.5f;
        row->movePath.midHeight = real(0, 5);
        row->onGround = one(3);
        row->startRelative = one(3);
        row->targetRelative = !one(3);
        const auto kind =
            of<std::string_view>({"", "ArrowRain", "BloodSucking", "Chain", "Dot", "DotSquare", "Laser",
                                  "Lightning", "Pierce", "Tarintus_Skill1", "TimeBomb", "Mine", "ThrowMarble",
                                  "GhostStorm", "CurvedMissile", "MultiMissile"});
        // Without a name the row stays a plain projectile, one case in sixteen.
        if (kind != "") ProjectileKinds::Factory::create(*row, kind);
        return row;
    }

    std::unique_ptr<SkillData> skill(const RaceType& race, int32_t type) {
        auto row = std::make_unique<SkillData>();
        row->raceType = race;
        row->skillType = type;
        row->useChance = real(0, 1);
        row->postActionDelay = real(0, 1.5f);
        row->postMoveDelay = real(0, 1);
        row->cooltime = real(1, 8);
        row->mana = one(2) ? Amount::Point(real(0, 50)) : Amount::Rate(real(0, 0.1f));
        // Five in six have 0 here, the others 1 to 8.
        row->maxUseCount = one(6) ? 1 + pick(8) : 0;
        row->targetType = of({MonsterSkillTargetType::Self, MonsterSkillTargetType::Nearest,
                              MonsterSkillTargetType::LowHP, MonsterSkillTargetType::Owner});
        if (one(6)) row->targetPivotPos = Vec3{real(-2, 2), 0, real(-2, 2)};
        row->rangeType = MonsterSkillRangeType{pick(4)};
        row->rangePivot = MonsterWarpTargetType{pick(3)};
        if (one(5)) row->rangePivotPosList = std::vector{Vec3{real(-2, 2), 0, real(-2, 2)}, Vec3{0, 0, 2}};
        row->applyType = MonsterSkillApplyType{pick(3)};
        row->maxDist = real(1, 12);
        row->applyAreaWidth = real(1, 8);
        // An Arc takes its height from 20 to 360, other shapes from 1 to 9, so the range type has
        // to be drawn first.
        row->applyAreaHeight = row->rangeType == MonsterSkillRangeType::Arc ? real(20, 360) : real(1, 9);
        row->maxNumTargets = pick(8);
        using enum MonsterSkillTriggerType;
        // Half of the skills are Normal; the others share thirteen triggers, so each of those
        // comes once in 26.
        row->triggerType =
            one(2) ? Normal
                   : of({OnCC, OnDead, OnDamaged, OnBattleStarted, OnEvade, HpTrigger, MultiHit, StrongDamage,
                         DropHpRapidly, EveryDamage, HpTriggerOnOff, OnOtherSkill, LowHpOrDeadTrigger});
        if (row->triggerType == OnOtherSkill) {
            // What the numbers mean depends on the trigger. Here the first is the type of the
            // other skill, either 0 or one of the drawn types.
            row->triggerSubInfo =
                std::vector{static_cast<float>(one(2) ? 0 : firstDrawn + pick(drawnSkills)), 0.0f};
        } else if (row->triggerType == MultiHit || row->triggerType == EveryDamage) {
            // These two triggers get a count from 1 to 3 instead of fractions.
            row->triggerSubInfo = std::vector{static_cast<float>(1 + pick(3))};
        } else {
            row->triggerSubInfo = std::vector{real(0, 0.4f), real(0.3f, 1)};
        }
        // Skills that work from the start of the battle fire nothing. For them one(3) is not even
        // asked, so no number is taken from the stream.
        const bool fires = row->triggerType != OnBattleStarted && one(3);
        if (fires) {
            auto fire = std::make_shared<SkillProjectileFireData>();
            fire->timings = timings(2);
            // A skill that fires needs at least one moment to do so.
            if (fire->timings.empty()) fire->timings = std::vector{0.2f};
            if (one(3)) fire->angles = std::vector{real(-30, 30), real(-30, 30), 0.0f};
            fire->createAtStart = one(3);
            fire->fireToMulti = one(3);
            fire->hitToMulti = one(2);
            row->projectile = fire;
        }
        const bool isStatic = row->triggerType == OnBattleStarted;
        // Must stand after the trigger is drawn and before the operations, which read it. Besides
        // summons it also keeps healing and bloodsucking out of passive skills.
        reacts_ = row->isPassive(); // else they would summon without end
        row->oper0 = operation(false, isStatic);
        if (one(3)) row->oper1 = operation(false, isStatic);
        if (one(3)) row->operSelf = operation(true, isStatic);
        return row;
    }

    std::shared_ptr<SkillOperation> operation(bool onSelf, bool isStatic) {
        auto made = std::make_shared<SkillOperation>();
        SkillOperation& oper = *made;
        oper.timings = isStatic ? List<float>(std::vector<float>()) : timings(3);
        // An absent list is replaced by an empty one, so every drawn operation states its timings.
        if (oper.timings.absent()) oper.timings = std::vector<float>();
        if (one(4)) oper.applyTypeOverride = MonsterSkillApplyType{pick(3)};
        // Drawn even when neither damage nor dot follows. When both do, they share the attribute.
        const auto attribute = of({AttributeType::Physical, AttributeType::Fire, AttributeType::Ice,
                                   AttributeType::Lightning, AttributeType::Poison});
        // Damage is left out of operations on oneself, which have their own kind further down, and
        // out of those that last the whole battle.
        if (!isStatic && !onSelf && one(2)) {
            auto& damage = oper.damageOp.edit();
            damage.attrType = attribute;
            damage.dmgRate = real(0.1f, 2);
            damage.bloodsuckingRate = one(3) && !reacts_ ? real(0, 0.5f) : 0;
            damage.blowaway = one(4);
        }
        if (!isStatic && one(5)) {
            auto& dot = oper.dotOp.edit();
            dot.attrType = attribute;
            dot.dmgRate = Amount::Rate(real(0.01f, 0.3f));
            dot.duration = real(0.5f, 5);
            dot.count = 1 + pick(6);
        }
        // An operation of a skill that works from the start always has a state: a good one without
        // a type, sure to succeed and with a keepTime of -1.
        if (isStatic || one(3)) {
            auto& state = oper.abnormalStateOp.edit();
            state.abnormalStateType2 =
                isStatic
                    ? MonsterStateType::None
                    : of({MonsterStateType::None, MonsterStateType::Stun, MonsterStateType::Sleep,
                          MonsterStateType::Slow, MonsterStateType::Frozen, MonsterStateType::Silence,
                          MonsterStateType::Berserker, MonsterStateType::Immune, MonsterStateType::Growth,
                          MonsterStateType::Charm, MonsterStateType::Dark, MonsterStateType::Disappear});
            state.isGood = isStatic || one(2);
            // The range goes beyond 1 on purpose of the draw, so chances that cannot fail occur as
            // well.
            state.successChance = isStatic ? 1 : real(0.2f, 1.2f);
            state.keepTime = isStatic || one(5) ? -1 : real(0.2f, 6);
            if (!isStatic && one(4)) {
                state.eventType = MonsterStateEventType{1 + pick(2)};
                state.eventCount = 1 + pick(3);
            }
            if (one(3)) state.shieldAmount = amount();
            // Drawn even without a shield amount, so a type without a shield occurs too.
            state.shieldType = ShieldType{pick(3)};
            if (!isStatic && one(5)) {
                state.onBeAttackedStateType = MonsterStateType::Slow;
                state.onBeAttackedStateDuration = 1;
            }
            // Braces evaluate from left to right, so the ability is drawn before its rate with
            // every compiler. Arguments in parentheses would not promise that.
            state.units = std::vector{SkillBuffUnit{ability(), Amount::Rate(real(-0.3f, 0.4f))}};
        }
        if (!reacts_ && one(5)) oper.healOp.edit().amount = amount();
        if (onSelf && !isStatic && one(4)) {
            oper.selfDamageOp.edit().attrType = AttributeType::System;
            oper.selfDamageOp.edit().dmgRate = real(0.01f, 0.3f);
        }
        if (!isStatic && one(6)) {
            auto& warp = oper.warpOp.edit();
            // Starts at 1, so an operation that has a warp does not get the type 0; the same holds
            // for the special type below.
            warp.warpType = MonsterWarpType{1 + pick(5)};
            warp.targetType = MonsterWarpTargetType{pick(3)};
            warp.dist = real(1, 6);
            // A duration or a speed of 0 is drawn often, alone or together, so warps that lack one
            // or both are covered.
            warp.duration = one(4) ? 0 : real(0.1f, 0.6f);
            warp.speed = one(2) ? 0 : real(5, 20);
            warp.actionPenaltyDelay = real(0, 0.5f);
        }
        if (!isStatic && !reacts_ && one(20)) {
            auto& summon = oper.summonOp.edit();
            summon.raceTypes = std::vector{RaceType("Owl")}; // it summons nobody
            summon.level = Amount::Rate(0.5f);
            summon.keepTime = real(2, 10);
            summon.amount = 1;
            summon.summonToMulti = one(3);
        }
        if (!isStatic && one(6)) {
            auto& special = oper.specialOp.edit();
            special.type = SpecialEffectType{1 + pick(8)};
            if (one(2)) special.args = std::vector{real(0.1f, 0.9f), real(0.1f, 0.9f)};
        }
        if (one(4))
            oper.operBuffUnits = std::vector{
                SkillBuffUnit{of({MonsterAbilityType::PhysicalAttack, MonsterAbilityType::CriticalChance}),
                              Amount::Rate(real(-0.3f, 0.5f))}};
        return made;
    }

    MonsterAbilityType ability() {
        using enum MonsterAbilityType;
        return of({PhysicalAttack, MagicalAttack, MoveSpeed, AttackSpeed, AllTakenDmgRate, MaxHp, MaxMp,
                   Stamina, Strength, EvadeChance, CriticalChance, AllDamReflectRate, AllDamRate,
                   CooltimeReduce, ReduceMPCost, PhysicalDefense, ImmuneToAbnormalState});
    }

    MersenneTwister dice_;
    // Whether the skill being drawn is passive. It carries over from skill() to operation() and is
    // set anew for each row.
    bool reacts_ = false;
};

// Clears the dead away, as hosts do.
struct Undertaker : IWorldEventCallback {
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster*) override {
        // Pets go after 1 second and others after 5. Players stay, since they can be revived.
        if (!unit.isPlayer()) unit.setSpawnKeepDuration(unit.isPet() ? 1.0f : 5.0f);
    }
};

// Runs the server's world with up to four clients. All that happens from outside goes through
// happen(), and what the world does not pass on by itself is told to the clients by hand in tell()
// or through their news(). Choices come from draw_, so a seed and the flags settle the whole
// course.
class DrawnBattle {
public:
    // With companions some have pets and vehicles, and marks and zones come and go. With orders, players'
    // characters do what their clients want, eat, and change their level.
    DrawnBattle(int32_t seed, int32_t units, bool companions = false, bool orders = false)
        : draw_(seed),
          companions_(companions),
          orders_(orders),
          world_(*Data::FieldTable()->Get("WolfMeadow"), seed),
          rules_(world_) {
        world_.isServer = true;
        world_.events.addEventCallback(std::make_shared<Undertaker>());
        // This generator is shared by the whole process. Seeding it anew keeps what ran before
        // from changing the battle, and it has to come before the first units.
        MersenneTwister::instance.Initialize(seed);
        for (int32_t i = 0; i < units; ++i) add();
        // The first client joins before the battle starts, so it sees everything; later ones have
        // to get by with what joining gives them.
        join();
    }

    // What a client first has otherwise than the server, empty for nothing.
    std::string run(int32_t seconds, bool falters) {
        world_.onBattleStart();
        for (int32_t i = 0; i < seconds * framesInASecond; ++i) {
            // At 30 frames a second something happens about five times a second with orders, and
            // three times in two seconds without.
            if (draw_.one(orders_ ? 6 : 20)) happen();
            // Others join after 7, 14 and 21 seconds, which makes four clients in a run of 25.
            if (i % (7 * framesInASecond) == 0 && i > 0 && clients_.size() < 4) join();
            // Now and then one update covers 45 frames, that is 1.5 seconds. The loop still counts
            // it as a single round, so such a battle lasts longer than the seconds asked for.
            const int32_t frames = falters && draw_.one(200) ? 45 : 1; // at once
            const float frame = static_cast<float>(frames) / framesInASecond;
            // Multiplied before it is divided, so 45 frames give exactly 15,000,000 ticks.
            now_ += frames * DateTimeOffset::ticksPerSecond / framesInASecond;
            clock_.set(DateTimeOffset{start_.ticks + now_});
            world_.update(frame, now_);
            // Stands between the two updates: the server has just brought units back, and the
            // clients should hear of it before they are compared.
            endRevivals();
            for (std::size_t c = 0; c < clients_.size(); ++c) {
                clients_[c]->update(frame, now_);
                // Stops at the first difference, as whatever comes after it would mostly follow
                // from it.
                if (!clients_[c]->firstDifference().empty())
                    return format("client {0}: ", c) + clients_[c]->firstDifference();
            }
        }
        return {};
    }

private:
    void join() { clients_.push_back(std::make_unique<Spectator>(world_)); }
    Vector3 somewhere() {
        Vector3 pos;
        // Tries until a place can be walked on, so the field needs some between 10 and 40 or this
        // does not end.
        do {
            pos = {draw_.real(10, 40), 0, draw_.real(10, 40)};
        } while (!world_.isMovable(pos));
        return pos;
    }
    void teach(MonsterInfo& info) {
        info.skillInfos.edit().clear();
        // Skill 0 is always known, so there is something to use while the drawn ones cool down.
        // Among the five others a type can come twice.
        info.skillInfos.edit().push_back(MonsterSkillInfo{0, 1});
        for (int32_t i = 0; i < 5; ++i)
            info.skillInfos.edit().push_back(MonsterSkillInfo{firstDrawn + draw_.pick(drawnSkills), 1});
    }
    void add() {
        const RaceType race(races[draw_.pick(fighters)]);
        const auto info = MonsterGenerator::generateAI(0, race, 5 + draw_.pick(20), true);
        // With companions one unit in three gets the next small id counted in players_, the others
        // a fresh uid from the rules.
        info->Id = companions_ && draw_.one(3) ? ++players_ : rules_.newUid();
        teach(*info);
        const int32_t side = draw_.pick(2);
        // Everybody on a side is in the same party, 100 or 101.
        info->partyId = 100 + side;
        const auto unit = world_.createMonster(info, side, somewhere(), 0, nullptr);
        // With orders, players get no brain, so they act only when play() makes them.
        if (!orders_ || !unit->isPlayer())
            unit->setBrain(std::make_shared<Fighter>(*unit, rules_.skillRuns, 20.0f));
        world_.addEntity(unit);
        // The pet comes after its owner, who has to be in the world and has a place to give it.
        if (companions_ && draw_.one(2)) addPet(*unit);
    }
    void addPet(Monster& owner) {
        const PetSchema pet(rules_.newUid(), owner.getUid(), "Fox");
        const auto info = MonsterGenerator::generatePet(owner.getUid(), {}, &pet);
        teach(*info);
        const auto unit = world_.createMonster(info, owner.teamFlag, owner.getPos(), 0, &owner);
        unit->setBrain(std::make_shared<Fighter>(*unit, rules_.skillRuns));
        world_.addEntity(unit);
    }
    void revive(Monster& unit) {
        unit.reviveStart(0.5f, 0.3f, somewhere(), 90, true);
        for (const auto& client : clients_) client->news().reviveStarted(unit, 0.5f, 0.3f);
        // Keeps the uid and not the unit, which may be removed before it is up again.
        reviving_.push_back(unit.getUid());
    }
    void endRevivals() {
        // The test for removal also does the work: a unit still down stays listed, one that stands
        // is announced once and dropped, and one that has left the world is dropped silently.
        std::erase_if(reviving_, [this](uint64_t uid) {
            Monster* const unit = world_.findMonster(uid);
            if (unit && (unit->isReviving() || unit->IsDead())) return false;
            if (unit) world_.events.onMonsterRevive(*unit);
            return true;
        });
    }
    // Does to a unit that is no pet what hosts do to companions.
    void happenToCompanions(Monster& unit) {
        if (unit.isPet() || unit.isReviving()) return;
        if (unit.IsDead()) {
            // Dead players are revived and other dead units left alone, so nothing below happens
            // to the dead.
            if (unit.isPlayer()) revive(unit);
            return;
        }
        const Monster* const pet = world_.findMyPet(unit.getUid());
        // Place and length are drawn before the choice, so each call takes them from the stream
        // even if its case needs neither.
        const Vector3 place = somewhere();
        const float length = draw_.real(0.1f, 9);
        switch (draw_.pick(9)) {
            case 0:
                // A length from 0.1 to 9 also serves as a coin here: below 5 it means the Pony,
                // otherwise the Horse.
                return unit.rideOn(length < 5 ? "Pony" : "Horse");
            case 1:
                return unit.rideOn({});
            case 2:
                if (pet) world_.removeEntity(pet->getUid());
                return;
            case 3:
                // A unit has one pet at most, so a second is not added.
                if (!pet) addPet(unit);
                return;
            case 4:
                return world_.addEntity(std::make_shared<BossMark>(world_, unit, true, 1, 5));
            case 5:
                return world_.addEntity(std::make_shared<Chaos>(world_, "Den", length));
            case 6:
                return world_.addEntity(std::make_shared<TempObject>(world_, place, ItemType{7}, length));
            case 7:
                return world_.addEntity(
                    std::make_shared<Storm>(nullptr, world_, TimeUtil::NowTicks(), length, 0.5f, 1.0f));
            case 8:
                world_.addEntity(
                    std::make_shared<StartArea>(1, world_, place, Vector2{length, 2}, 0.0f, length < 5));
        }
    }
    template <class Message>
    void tell(const Message& message) const {
        for (const auto& client : clients_) client->hear(message);
    }
    template <class Order>
    void give(Monster& unit, Order order) {
        // The order is a copy, so the uid can be filled in without touching the caller's.
        order.monsterUid = unit.getUid();
        NetMsg::NetMsg_CmdReq::Notify notify;
        notify.type = static_cast<int32_t>(order.type());
        // Written before it is applied, so the clients get the order as it was given and not as
        // apply() may leave it.
        notify.buf = CmdSerializer::serialize(order);
        tell(notify);
        order.apply(now_, world_);
    }
    void eat(Monster& unit) {
        NetMsg::UseItem::Result used;
        used.itemType = EnumUtil<ItemType>::Parse("WolfStew", false);
        const ItemSkillData& meal = *Data::ItemSkillTable()->Get(Data::GetItemData(used.itemType)->itemSkill);
        used.monsterUid = unit.getUid();
        // The meal works on the server first. Health and mana are read after that, so the message
        // carries what the meal has made of them.
        used.stateUid = unit.addItemSkillState(rules_.newUid(), meal, meal.duration);
        used.hp = unit.getCurHp();
        used.mp = unit.getCurMp();
        tell(used);
    }
    void changeLevel(Monster& unit) {
        const auto info = unit.getInfo()->Clone();
        info->level = 5 + draw_.pick(20);
        unit.resetInfo(info);
        NetMsg::RefreshInfo news;
        news.uid = unit.getUid();
        // Taken after the reset, so the clients get the values of the new level, which lies
        // between 5 and 24.
        news.snapshot = BattleNews::snapshotOf(unit);
        tell(news);
    }
    void walk(Monster& unit) {
        const Vector3 to = somewhere();
        MoveToTargetCmd walk;
        walk.target = SkillTarget(to);
        // The path is found once on the server and travels with the order, so clients need not
        // find the same one themselves.
        walk.path = std::make_shared<NavPath>(NavPath::buildPath(world_, unit.getPos(), to));
        give(unit, walk);
    }
    void fight(Monster& unit) {
        Monster* const enemy = world_.monsterList().getNearestEnemy(unit, 100, {});
        int32_t skillType = 0, combo = 0;
        SkillTarget target;
        // Fills in skillType and target when it returns true, so they may be used only behind this
        // check.
        if (unit.isHarvesting() || !unit.getAvailableActiveSkill(enemy, true, skillType, target, nullptr))
            return;
        // The run number comes from the counter in rules_ that the fighters' brains are given as
        // well.
        unit.selectSkill(skillType, target, ++rules_.skillRuns, combo);
    }
    void play(Monster& unit) {
        OperateCmd work;
        work.duration = 2;
        // Of eight draws one each goes to eating, a new level and work, two to walking and three
        // to fighting.
        switch (draw_.pick(8)) {
            case 0:
                return eat(unit);
            case 1:
                return changeLevel(unit);
            case 2:
                return give(unit, work);
            case 3:
            case 4:
                return walk(unit);
            default:
                return fight(unit);
        }
    }
    void happen() {
        std::vector<Monster*> units;
        for (Entity& entity : world_.getEntities()) {
            if (Monster* const unit = entity.asMonster()) units.push_back(unit);
        }
        // Keeps the battle going, and keeps pick() below from being asked for one out of none.
        if (units.size() < 6) return add();
        Monster& unit = *units[draw_.pick(static_cast<int32_t>(units.size()))];
        // Only a living player that is not being revived takes orders. Three times in four it then
        // gets one; otherwise it goes on to what can happen to anybody.
        const bool obeys = orders_ && unit.isPlayer() && !unit.IsDead() && !unit.isReviving();
        if (obeys && !draw_.one(4)) return play(unit);
        // With companions half of the remaining cases end here, even if the unit is a pet and
        // nothing comes of it.
        if (companions_ && draw_.one(2)) return happenToCompanions(unit);
        switch (draw_.pick(4)) {
            case 0:
                return add();
            case 1:
                // Takes anybody, so owners can vanish before their pets and units in the middle of
                // a revival.
                world_.removeEntity(unit.getUid());
                return;
            case 2:
                if (unit.IsDead()) return;
                unit.addLegacyState(rules_.newUid(), MonsterStateType::Slow, false, {}, draw_.real(0.1f, 5),
                                    nullptr);
                return;
            default:
                return unit.removeGoodBufs();
        }
    }

    Draw draw_;
    const bool companions_;
    const bool orders_;
    const DateTimeOffset start_ = TestClock::utc(2024, 5, 1);
    // Built before the world, so the world sees the set time from its first moment on.
    TestClock clock_{start_};
    BattleWorld world_;
    BattleRules rules_;
    int64_t now_ = 0;
    // Declared after the world, so the clients are gone before the world they watch.
    std::vector<std::unique_ptr<Spectator>> clients_;
    uint64_t players_ = 0; // the id of the last one
    std::vector<uint64_t> reviving_;
};

TEST(DrawnSkills, LookTheSameToEverybody) {
    for (const int32_t seed : {10, 16, 19, 22, 49, 51}) {
        // Fresh tables for each seed, so the rows drawn for one do not reach the next. They are
        // declared before the battle and outlive it.
        const SampleData data;
        // This Draw is thrown away. The battle makes its own from the same seed and begins at the
        // start of the stream again.
        Draw(seed).skills();
        DrawnBattle battle(seed, 14);
        EXPECT_EQ(battle.run(25, false), "") << seed;
    }
}

TEST(DrawnSkills, LookTheSameWhenTheServerFalters) {
    for (const int32_t seed : {24, 75, 77}) {
        const SampleData data;
        Draw(seed).skills();
        DrawnBattle battle(seed, 14);
        // With one chance in 200 for each of the 750 rounds, about four long frames are to be
        // expected.
        EXPECT_EQ(battle.run(25, true), "") << seed;
    }
}

TEST(DrawnSkills, LookTheSameWhenPlayersGiveOrders) {
    for (const int32_t seed : {1, 2, 3, 4, 3064}) {
        const SampleData data;
        Draw(seed).skills();
        // Companions are switched on too, because without them no unit gets a player's id and
        // nobody could take orders.
        DrawnBattle battle(seed, 14, true, true);
        EXPECT_EQ(battle.run(25, false), "") << seed;
    }
}

TEST(DrawnSkills, LookTheSameWithPetsVehiclesAndMarks) {
    for (int32_t seed = 1; seed <= 5; ++seed) {
        const SampleData data;
        Draw(seed).skills();
        DrawnBattle battle(seed, 14, true);
        EXPECT_EQ(battle.run(25, false), "") << seed;
    }
}

} // namespace
} // namespace game
