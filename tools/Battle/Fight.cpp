/*
 * Runs one battle frame by frame on a clock of its own. The constructor puts that clock and the
 * seed in place, hooks up those who listen, brings the first monsters and then the hero; the
 * destructor hands the time back to an ordinary clock. In run, each frame drinks potions if they
 * are needed, moves the clock and the world on by a thirtieth of a second, and then deals with the
 * deaths that were noted meanwhile. Lines from here and from the reporter go through say, which
 * puts the battle's time before them.
 */
#include "tools/Battle/Fight.h"

#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "core/time/DefaultTickProvider.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/battle/BattleRules.h"
#include "server/battle/Fighter.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "tools/Battle/Loot.h"
#include "tools/Battle/Reporter.h"

namespace game {

namespace {

constexpr int32_t framesPerSecond = 30;
constexpr float frameSeconds = 1.0f / framesPerSecond;
constexpr uint64_t heroParty = 1;

} // namespace

// Stands still but for the steps of the battle.
class Fight::Clock : public DefaultTickProvider {
public:
    int64_t GetNow() override { return now_; }
    void step() { now_ += DateTimeOffset::ticksPerSecond / framesPerSecond; }

private:
    std::atomic<int64_t> now_ = DateTimeOffset::ticksOf(2020, 1, 1, 12, 0, 0);
};

class Fight::Listener : public IWorldEventCallback {
public:
    explicit Listener(Fight& fight) : fight_(fight) {}

    // Just notes the death. The line about it and the rewards wait until run has finished the
    // world's update, so that neither comes in the middle of it.
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster*) override {
        fight_.deaths_.push_back(&unit);
    }

private:
    Fight& fight_;
};

Fight::Fight(const FieldData& field, TeamInfo& team, int32_t seed, Say say, int32_t monsterLevel)
    : clock_(std::make_shared<Clock>()),
      team_(team),
      say_(std::move(say)),
      reporter_(std::make_shared<Reporter>([this](const std::string& line) { this->say(line); })),
      world_(field, seed) {
    world_.isServer = true;
    TimeUtil::Init(clock_, DateTimeKind::Utc, DateTimeOffset{clock_->GetNow()});
    MersenneTwister::instance.Initialize(seed);
    // This makes rules_ too, so it has to come before the level is set, and the level before
    // isWon, which adds monsters by these rules.
    listen();
    rules_->monsterLevel = monsterLevel;
    isWon(); // the first ones come
    hero_ = &addCharacter(team);
}

Fight::~Fight() {
    TimeUtil::Init(std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, TimeUtil::timebasis());
}

void Fight::listen() {
    world_.events.addEventCallback(reporter_);
    world_.events.addEventCallback(std::make_shared<Listener>(*this));
    world_.events.onMonsterRide.add([this](Monster& unit, const Text& vehicle) {
        // The empty name is tested first, so that a unit without a vehicle is not noted as a
        // rider.
        if (vehicle.empty() || !riders_.insert(&unit).second) return; // each speaks of it once
        say(format("{0} rides on a {1}", reporter_->nameOf(unit), vehicle.get()));
    });
    rules_ = std::make_unique<BattleRules>(world_); // the reporter speaks first
    rules_->onHelp.add([this](Monster& helper, Monster& unit) {
        say(format("{0} comes to help {1}", reporter_->nameOf(helper), reporter_->nameOf(unit)));
    });
    rules_->onSummoned.add([this](Monster& summoner, Monster& unit) {
        say(format("{0} summons {1}", reporter_->nameOf(summoner), reporter_->nameOf(unit)));
    });
}

void Fight::say(const std::string& line) const {
    // Rounds to tenths of a second: 12.34 becomes 123.4, then 123, then 12.3.
    say_(format("{0}s  ", toText(std::round(seconds_ * 10) / 10)) + line);
}

// --- Who fights ---

Monster& Fight::addCharacter(const TeamInfo& team) {
    const FieldData& field = world_.fieldData;
    const NpcPointData* const entry =
        field.findNpc(field.isField() ? NpcType::WarpPointIn : NpcType::SpawnPosition);
    const Vector3 pos = entry ? entry->pos : field.getCenterPos().pos;
    Monster& unit = rules_->addCharacter(team, pos, heroParty);
    const auto brain = std::make_shared<Fighter>(unit, rules_->skillRuns);
    if (const auto vehicle = team.getSelectedVehicle()) brain->vehicle = vehicle->type;
    unit.setBrain(brain);
    // No client orders the pet.
    if (Monster* const pet = world_.findMyPet(unit.getUid())) {
        pet->setBrain(std::make_shared<Fighter>(*pet, rules_->skillRuns));
    }
    say(format("{0}, level {1}, enters {2}", team.Name().get(), unit.Level(), world_.fieldData.id.get()));
    return unit;
}

void Fight::join(const TeamInfo& ally) {
    addCharacter(ally);
}

// --- The character's bag ---

bool Fight::use(const ItemData& item) {
    const ItemSkillData* const skill = Data::ItemSkillTable()->Get(item.itemSkill);
    if (!skill || !team_.inventory.hasMaterial(item.GetIdNum(), 1)) return false;
    // Items whose skills share a buffType share this time. With a cooltime of 10, a use at second
    // 12 sets it to 22, and until then such items are refused and stay in the bag. A type that was
    // not used yet starts at 0, so its first use passes.
    float& readyAt = readyAt_[skill->buffType];
    if (seconds_ < readyAt) return false;
    readyAt = seconds_ + skill->cooltime;
    const int32_t left = team_.inventory.removeMaterial(item.GetIdNum(), 1)->num;
    say(format("{0} uses a {1}, {2} left", team_.Name().get(), item.strId.get(), left));
    hero_->addItemSkillState(rules_->newUid(), *skill, skill->duration);
    return true;
}

// Uses potions as the quick slots do by themselves.
void Fight::usePotions() {
    if (hero_->IsDead()) return;
    if (hero_->getCurHpRatio() < team_.options.useHpPotionRate) usePotion(ItemKindType::HPPotion);
    if (hero_->getCurMpRatio() < team_.options.useMpPotionRate) usePotion(ItemKindType::MPPotion);
}

// Tries the first stack of this kind that the character's level permits, and no other: while that
// one cools down, nothing is drunk.
bool Fight::usePotion(ItemKindType kind) {
    const auto potions = team_.inventory.FindAllMaterials([&](const MaterialSchema& stack) {
        return stack.data()->kindType == kind &&
               stack.data()->canAbleLevel(team_.level()) == ApplyResult::Success;
    });
    return !potions.empty() && use(*potions.front()->data());
}

// --- The course of the battle ---

void Fight::reward(const Monster& killed) {
    // A unit for which the rules have no point brings neither a call of onKill nor rewards.
    if (!rules_->pointOf(killed)) return;
    if (onKill) onKill(killed.getInfo()->raceType);
    Loot::give(team_, rules_->createReward(team_, killed).get(), say_);
}

// Does more than ask: when the monsters' side is dead, it brings those of the next area. It loops
// because an area may turn out to have none. INT32_MAX stands for no further area and stays in
// area_, so getNextArea must give it back when it is asked again, as run does after a victory.
bool Fight::isWon() {
    while (world_.isAllDead(BattleRules::monsterSide)) {
        area_ = world_.fieldData.getNextArea(area_);
        if (area_ == INT32_MAX) return true;
        rules_->addMonsters(area_);
    }
    return false;
}

bool Fight::run(float maxSeconds) {
    world_.onBattleStart();
    int64_t ticks = 0;
    // seconds_ goes on from an earlier run, so the limit counts from the beginning of the battle:
    // after run(60), run(90) has 30 seconds at most.
    while (seconds_ < maxSeconds && !hero_->IsDead() && !isWon()) {
        usePotions();
        clock_->step();
        ticks += DateTimeOffset::ticksPerSecond / framesPerSecond;
        seconds_ += frameSeconds;
        world_.update(frameSeconds, ticks);
        // Empties deaths_ before the loop, so that a death noted while rewards are given waits for
        // the next frame and does not change the list being read.
        for (const Monster* const unit : std::exchange(deaths_, {})) {
            say(format("{0} dies", reporter_->nameOf(*unit)));
            reward(*unit);
        }
        if (onFrame) onFrame(frameSeconds, ticks);
    }
    // Asked again because time may have run out, or the hero may have died, in the very frame that
    // killed the last monster; that still counts as won.
    return isWon();
}

} // namespace game
