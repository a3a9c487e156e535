#include "tools/Battle/Fight.h"

#include "battle/monsters/IAggro.h"
#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/ClientMonsterList.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/text/Format.h"
#include "core/time/DefaultTickProvider.h"
#include "data/characters/levels/MonsterLevelExpTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/items/ApplyResult.h"
#include "data/items/ItemData.h"
#include "data/items/sets/ItemSkillTable.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillSummonOpData.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"
#include "tools/Battle/Fighter.h"
#include "tools/Battle/Loot.h"
#include "tools/Battle/Reporter.h"

namespace game {

namespace {

constexpr int32_t framesPerSecond = 30;
constexpr float frameSeconds = 1.0f / framesPerSecond;
constexpr int32_t heroSide = MonsterTeamFlagType::Red, monsterSide = MonsterTeamFlagType::Blue;
// Only units of one party are friends.
constexpr uint64_t heroParty = 1, firstMonsterParty = 1000;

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

    void onExecuteOperationProcToTarget(Monster& self, Skill&, const SkillOperation&, int32_t, int32_t,
                                        Monster& target, const OperationResult& result) override {
        if (result.dmgInfo && &self != &target) fight_.wasHit(target, self);
    }
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster*) override {
        fight_.deaths_.push_back(&unit);
    }

private:
    Fight& fight_;
};

Fight::Fight(const FieldData& field, TeamInfo& team, int32_t seed, Say say)
    : clock_(std::make_shared<Clock>()),
      team_(team),
      say_(std::move(say)),
      reporter_(std::make_shared<Reporter>([this](const std::string& line) { this->say(line); })),
      world_(field, seed) {
    TimeUtil::Init(clock_, DateTimeKind::Utc, DateTimeOffset{clock_->GetNow()});
    MersenneTwister::instance.Initialize(seed);
    listen();
    addMonsters();
    hero_ = &addCharacter(team);
}

Fight::~Fight() {
    TimeUtil::Init(std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, TimeUtil::timebasis());
}

void Fight::listen() {
    world_.setMonsterList(std::make_shared<ClientMonsterList>(world_));
    world_.events.addEventCallback(reporter_);
    world_.events.addEventCallback(std::make_shared<Listener>(*this));
    world_.events.onPassiveTriggered.add(
        [this](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool on) {
            if (on) {
                unit.skillMgr->executePassive(skill, target, ++skillRuns_, invoker);
            } else {
                unit.skillMgr->deactivate(skill, true);
            }
        });
    world_.events.onSummonMonster.add([this](Monster& summoner, const auto& info, Skill& skill,
                                             const SkillOperation&, const SkillSummonOpData& summon,
                                             const Vector3& pos,
                                             int32_t) { addSummoned(summoner, info, skill, summon, pos); });
    world_.events.onMonsterRide.add([this](Monster& unit, const Text& vehicle) {
        if (vehicle.empty() || !riders_.insert(&unit).second) return; // each speaks of it once
        say(format("{0} rides on a {1}", reporter_->nameOf(unit), vehicle.get()));
    });
}

void Fight::say(const std::string& line) const {
    say_(format("{0}s  ", toText(std::round(seconds_ * 10) / 10)) + line);
}

// --- Who fights ---

void Fight::addMonsters() {
    for (const auto& point : world_.fieldData.spawns) {
        const SpawnInfoData* const spawn = point->spawnInfoData();
        if (!spawn) continue;
        const auto info = MonsterGenerator::generateSpawn(0, point->monsterUid, *spawn, 0);
        if (!info) continue;
        info->partyId = firstMonsterParty + static_cast<uint64_t>(spawn->groupId);
        const auto unit =
            world_.createMonster(info, monsterSide, point->pos->ToVector3(), point->angle, nullptr);
        unit->setBrain(std::make_shared<Fighter>(*unit, skillRuns_, spawn->helpRange));
        world_.addEntity(unit);
        newUid_ = std::max(newUid_, info->Id);
    }
}

Monster& Fight::addCharacter(const TeamInfo& team) {
    const NpcPointData* const entry = world_.fieldData.findNpc(NpcType::WarpPointIn);
    const Vector3 pos = entry ? entry->pos : world_.fieldData.getCenterPos().pos;
    const auto info = team.CreateHero();
    info->partyId = heroParty;
    const auto unit = world_.createMonster(info, heroSide, pos, 0, nullptr);
    const auto brain = std::make_shared<Fighter>(*unit, skillRuns_);
    if (const auto vehicle = team.getSelectedVehicle()) brain->vehicle = vehicle->type;
    unit->setBrain(brain);
    world_.addEntity(unit);
    say(format("{0}, level {1}, enters {2}", team.Name().get(), unit->Level(), world_.fieldData.id.get()));

    if (const auto pet = team.getSelectedPet()) {
        const auto petInfo = MonsterGenerator::generatePet(team.Id(), team.Name(), pet.get());
        const auto companion = world_.createMonster(petInfo, heroSide, pos, 0, unit.get());
        companion->setBrain(std::make_shared<Fighter>(*companion, skillRuns_));
        world_.addEntity(companion);
    }
    return *unit;
}

void Fight::join(const TeamInfo& ally) {
    addCharacter(ally);
}

void Fight::addSummoned(const Monster& summoner, const std::shared_ptr<MonsterInfo>& info, const Skill& skill,
                        const SkillSummonOpData& summon, const Vector3& pos) {
    info->Id = ++newUid_; // the one that it has tells the time of day
    info->partyId = summoner.getPartyId();
    const auto unit = world_.createMonster(info, summoner.teamFlag, pos, 0, nullptr);
    unit->setSummonSkill(skill.getData().GetId());
    unit->setSpawnKeepDuration(summon.keepTime);
    unit->setActionDelay(summon.spawnDelay);
    unit->setMoveDelay(summon.spawnDelay);
    unit->setBrain(std::make_shared<Fighter>(*unit, skillRuns_));
    world_.addEntity(unit, summon.spawnDelay, true);
    say(format("{0} summons {1}", reporter_->nameOf(summoner), reporter_->nameOf(*unit)));
}

// Those who are near come to help.
void Fight::wasHit(Monster& unit, Monster& attacker) {
    unit.aggro().AddAggro(unit, &attacker, AggroType::DamageTaken);
    if (unit.getHelpRange() <= 0) return;
    std::vector<Monster*> helpers;
    const auto isFree = [&](Monster& other) { return &other != &unit && !other.mainTarget(); };
    world_.monsterList().getFriendListInRange(unit, isFree, unit.getPos(), unit.getHelpRange(), helpers, 10,
                                              nullptr);
    for (Monster* const helper : helpers) {
        helper->aggro().AddAggro(*helper, &attacker, AggroType::Help);
        say(format("{0} comes to help {1}", reporter_->nameOf(*helper), reporter_->nameOf(unit)));
    }
}

// --- The character's bag ---

bool Fight::use(const ItemData& item) {
    const ItemSkillData* const skill = Data::ItemSkillTable()->Get(item.itemSkill);
    if (!skill || !team_.inventory.hasMaterial(item.GetIdNum(), 1)) return false;
    float& readyAt = readyAt_[skill->buffType];
    if (seconds_ < readyAt) return false;
    readyAt = seconds_ + skill->cooltime;
    const int32_t left = team_.inventory.removeMaterial(item.GetIdNum(), 1)->num;
    say(format("{0} uses a {1}, {2} left", team_.Name().get(), item.strId.get(), left));
    hero_->addItemSkillState(++newUid_, *skill, skill->duration);
    return true;
}

// As the quick slots do by themselves.
void Fight::usePotions() {
    if (hero_->IsDead()) return;
    if (hero_->getCurHpRatio() < team_.options.useHpPotionRate) usePotion(ItemKindType::HPPotion);
    if (hero_->getCurMpRatio() < team_.options.useMpPotionRate) usePotion(ItemKindType::MPPotion);
}

bool Fight::usePotion(ItemKindType kind) {
    const auto potions = team_.inventory.FindAllMaterials([&](const MaterialSchema& stack) {
        return stack.data()->kindType == kind &&
               stack.data()->canAbleLevel(team_.level()) == ApplyResult::Success;
    });
    return !potions.empty() && use(*potions.front()->data());
}

// --- The course of the battle ---

void Fight::reward(const Monster& killed) {
    const auto& points = world_.fieldData.spawns;
    const auto point = std::find_if(points.begin(), points.end(),
                                    [&](const auto& spawn) { return spawn->monsterUid == killed.getUid(); });
    const SpawnInfoData* const spawn = point == points.end() ? nullptr : (*point)->spawnInfoData();
    if (!spawn) return;
    const RaceType& race = killed.getInfo()->raceType;
    if (onKill) onKill(race);
    const int32_t exp = Data::MonsterLevelExpTable()->getExp(race, killed.Level());
    const auto rewards = spawn->GetRewards();
    const auto reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team_, killed.Level(),
                                                            RewardInfoCreator::BonusInfo::Null, rewards, exp);
    Loot::give(team_, reward.get(), say_);
}

bool Fight::run(float maxSeconds) {
    const ServerFlag::OnThisThread server(true);
    world_.onBattleStart();
    int64_t ticks = 0;
    while (seconds_ < maxSeconds && !hero_->IsDead() && !world_.isAllDead(monsterSide)) {
        usePotions();
        clock_->step();
        ticks += DateTimeOffset::ticksPerSecond / framesPerSecond;
        seconds_ += frameSeconds;
        world_.update(frameSeconds, ticks);
        for (const Monster* const unit : std::exchange(deaths_, {})) {
            say(format("{0} dies", reporter_->nameOf(*unit)));
            if (unit->teamFlag == monsterSide) reward(*unit);
        }
        if (onFrame) onFrame(frameSeconds, ticks);
    }
    return world_.isAllDead(monsterSide);
}

} // namespace game
