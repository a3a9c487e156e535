#include "tools/Battle/Fight.h"

#include "battle/monsters/MonsterGenerator.h"
#include "battle/skills/OperationResult.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "battle/states/MonsterState.h"
#include "battle/world/ClientMonsterList.h"
#include "battle/world/NavPath.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/text/Format.h"
#include "core/time/DefaultTickProvider.h"
#include "data/characters/levels/GainExpInfo.h"
#include "data/characters/levels/MonsterLevelExpTable.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/TeamInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {

namespace {

constexpr int32_t framesPerSecond = 30;
constexpr float frameSeconds = 1.0f / framesPerSecond;
constexpr int32_t heroSide = MonsterTeamFlagType::Red, monsterSide = MonsterTeamFlagType::Blue;

std::string nameOf(const Monster& unit) {
    if (unit.isPlayer()) return unit.teamName().get();
    return format("{0} {1}", unit.getInfo()->raceType, unit.getUid() % 100);
}

} // namespace

// Stands still but for the steps of the battle.
class Fight::Clock : public DefaultTickProvider {
public:
    int64_t GetNow() override { return now_; }
    void step() { now_ += DateTimeOffset::ticksPerSecond / framesPerSecond; }

private:
    std::atomic<int64_t> now_ = DateTimeOffset::ticksOf(2020, 1, 1, 12, 0, 0);
};

// Puts events into words.
class Fight::Reporter : public IWorldEventCallback {
public:
    explicit Reporter(Fight& fight) : fight_(fight) {}

    void onExecuteOperationProcToTarget(Monster& self, Skill& skill, const SkillOperation&, int32_t, int32_t,
                                        Monster& target, const OperationResult& result) override {
        const std::string used =
            format("{0} uses {1} on {2}", nameOf(self), skillName(skill), nameOf(target));
        if (result.dmgInfo) fight_.say(used + damage(*result.dmgInfo, target));
        if (result.healAmount > 0) fight_.say(format("{0}: heals {1}", used, std::round(result.healAmount)));
    }
    void onMonsterStateAdd(Monster& unit, MonsterState& added) override {
        fight_.say(format("{0} now has the state {1}", nameOf(unit), added.getType()));
    }
    void onMonsterDie(Monster& unit, const DamageInfo&, Monster* killer) override {
        fight_.deaths_.push_back({&unit, killer == fight_.hero_});
    }
    void onError(Entity& entity, const std::exception& e, std::string_view) override {
        fight_.say(format("{0} fails: {1}", entity.getUid(), e.what()));
    }

private:
    static std::string skillName(const Skill& skill) {
        const Text& name = skill.getData().seq;
        return name.empty() ? format("skill {0}", skill.getSkillType()) : name.get();
    }
    static std::string damage(const DamageInfo& info, const Monster& target) {
        if (info.miss) return ": misses";
        return format(": {0} damage{1}, ", std::round(info.dmg), info.isCritical ? " (critical)" : "") +
               format("{0} of {1} HP left", std::round(target.getCurHp()), std::round(target.getMaxHp()));
    }

    Fight& fight_;
};

Fight::Fight(const FieldData& field, TeamInfo& team, int32_t seed, Say say)
    : clock_(std::make_shared<Clock>()),
      team_(team),
      say_(std::move(say)),
      quests_(team, [this](const std::string& line) { this->say(line); }),
      world_(field, seed) {
    TimeUtil::Init(clock_, DateTimeKind::Utc, DateTimeOffset{clock_->GetNow()});
    MersenneTwister::instance.Initialize(seed);
    world_.setMonsterList(std::make_shared<ClientMonsterList>(world_));
    world_.events.addEventCallback(std::make_shared<Reporter>(*this));
    world_.events.onPassiveTriggered.add(
        [this](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool on) {
            if (on) unit.skillMgr->executePassive(skill, target, ++skillRunId_, invoker);
        });
    addMonsters();
    addHero();
}

Fight::~Fight() {
    TimeUtil::Init(std::make_shared<DefaultTickProvider>(), DateTimeKind::Utc, TimeUtil::timebasis());
}

void Fight::say(const std::string& line) const {
    say_(format("{0}s  ", toText(std::round(seconds_ * 10) / 10)) + line);
}

void Fight::addHero() {
    const FieldData& field = world_.fieldData;
    const NpcPointData* const entry = field.findNpc(NpcType::WarpPointIn);
    const Vector3 pos = entry ? entry->pos : field.getCenterPos().pos;
    const auto hero = world_.createMonster(team_.CreateHero(), heroSide, pos, 0, nullptr);
    hero_ = hero.get();
    world_.addEntity(hero);
    say(format("{0}, level {1}, enters {2}", nameOf(*hero_), hero_->Level(), field.id.get()));
}

void Fight::addMonsters() {
    for (const auto& point : world_.fieldData.spawns) {
        const SpawnInfoData* const spawn = point->spawnInfoData();
        if (!spawn) continue;
        const auto info = MonsterGenerator::generateSpawn(0, point->monsterUid, *spawn, 0);
        if (!info) continue;
        world_.addEntity(
            world_.createMonster(info, monsterSide, point->pos->ToVector3(), point->angle, nullptr));
    }
}

Monster* Fight::nearestEnemy(Monster& unit) const {
    // Heroes know where the monsters are.
    return world_.monsterList().getNearestEnemy(unit, unit.isPlayer() ? 1000 : unit.getSight(), {});
}

void Fight::act(Monster& unit) {
    if (unit.IsDead() || !unit.isIdle(false)) return;
    Monster* const enemy = nearestEnemy(unit);
    if (!enemy) return;
    int32_t skillType = 0, combo = 0;
    SkillTarget target;
    if (!unit.getAvailableActiveSkill(enemy, true, skillType, target, nullptr)) {
        skillType = 0; // the plain attack
        target = SkillTarget(enemy);
    }
    const Skill* const skill = unit.findSkill(skillType);
    if (skill && unit.canLaunchSkillToTargetInCurPos(*skill, enemy)) {
        unit.selectSkill(skillType, target, ++skillRunId_, combo);
    } else if (!unit.isMoving()) {
        const NavPath path = NavPath::buildPath(world_, unit.getPos(), enemy->getPos());
        unit.selectMoveToTarget(SkillTarget(enemy), 1, &path);
    }
}

void Fight::reward(const Monster& killed) {
    const auto& points = world_.fieldData.spawns;
    const auto point = std::find_if(points.begin(), points.end(),
                                    [&](const auto& spawn) { return spawn->monsterUid == killed.getUid(); });
    const SpawnInfoData* const spawn = point == points.end() ? nullptr : (*point)->spawnInfoData();
    if (!spawn) return;
    const int32_t level = team_.level();
    const int32_t exp = Data::MonsterLevelExpTable()->getExp(killed.getInfo()->raceType, killed.Level());
    const auto rewards = spawn->GetRewards();
    const auto reward = RewardInfoCreator::createRewardInfo(MersenneTwister::instance, team_, killed.Level(),
                                                            RewardInfoCreator::BonusInfo::Null, rewards, exp);
    quests_.killed(killed.getInfo()->raceType);
    if (!reward) return;
    team_.applyReward(reward.get());
    if (reward->exp.present() && reward->exp->gainExp > 0)
        say(format("+{0} experience", reward->exp->gainExp));
    for (const auto& item : *reward->items) say(format("+ {0}", item->data()->strId));
    for (const auto& material : *reward->materials) {
        say(format("+ {0} {1}", material->num, material->data()->strId));
    }
    if (team_.level() > level) say(format("{0} reaches level {1}", nameOf(*hero_), team_.level()));
}

bool Fight::run(float maxSeconds) {
    const ServerFlag::OnThisThread server(true);
    world_.onBattleStart();
    int64_t ticks = 0;
    while (seconds_ < maxSeconds && !hero_->IsDead() && !world_.isAllDead(monsterSide)) {
        for (Entity& entity : world_.getEntities()) {
            if (Monster* const unit = entity.asMonster()) act(*unit);
        }
        clock_->step();
        ticks += DateTimeOffset::ticksPerSecond / framesPerSecond;
        seconds_ += frameSeconds;
        world_.update(frameSeconds, ticks);
        for (const auto& [unit, byHero] : std::exchange(deaths_, {})) {
            say(format("{0} dies", nameOf(*unit)));
            if (byHero) reward(*unit);
        }
        if (onFrame) onFrame(frameSeconds, ticks);
    }
    return world_.isAllDead(monsterSide);
}

} // namespace game
