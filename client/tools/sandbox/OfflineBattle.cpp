/*
 * Runs a battle inside the client and takes the decisions its simulation leaves to event handlers.
 * The constructor sets up the simulation, its clock, the monster list and the view proxy, and
 * decide() then attaches the handlers for corpses, skill targets, passives and summons. From there
 * the owner calls update() every frame, which first counts the sides still alive, announces a
 * result when a fight ends, and steps the simulation unless the battle is over or paused.
 */
#include "client/tools/sandbox/OfflineBattle.h"

#include "battle/monsters/Monster.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/skills/Skill.h"
#include "battle/skills/SkillManager.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/ClientMonsterList.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleTime.h"
#include "client/net/session/Session.h"
#include "core/ids/Uid.h"
#include "core/log/Logger.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/skills/SkillData.h"
#include "data/skills/operations/SkillSummonOpData.h"
#include "records/units/MonsterInfo.h"

namespace game {

namespace {

constexpr float corpseSeconds = 5;

std::shared_ptr<BattleParam> paramFor(const FieldData& ground) {
    auto param = std::make_shared<TestBattleParam>();
    param->id = Uid::genUnique();
    param->fieldId = ground.id;
    // A constant, so battles share the same seed although their ids differ.
    param->seed = 1;
    return param;
}

} // namespace

// Keeps a plain reference to the world whose events it is added to, so it must not be used beyond
// that world.
class OfflineBattle::Listener : public IWorldEventCallback {
public:
    explicit Listener(BattleWorld& world) : world_(world) {}

    void onMonsterDie(Monster& monster, const DamageInfo&, Monster*) override {
        // Players are left out, so their bodies keep whatever duration they had.
        if (!monster.isPlayer()) monster.setSpawnKeepDuration(corpseSeconds);
    }
    void onExecuteOperation(Skill& skill, const SkillOperation&, Monster& self, const Monsters& targets,
                            const Vector3&) override {
        // The targets go back into the world's events unchanged: what was picked here counts as
        // the result.
        world_.events.onGetSkillTargetMobs(self, skill, skill.target, 0, targets);
    }

private:
    BattleWorld& world_;
};

OfflineBattle::OfflineBattle(const FieldData& ground, BattleSceneParam& sceneParam, SceneObject* root)
    : simulation(paramFor(ground), ground) {
    world().isServer = true;
    simulation.frameController = std::make_unique<TimeFrameController>(GameTime::GetGameTick(), 1.0f);
    simulation.frameController->start();
    world().setMonsterList(std::make_shared<ClientMonsterList>(world()));
    // The proxy is handed the simulation, so the clock and the monster list are put in place
    // before it.
    worldProxy_ = std::make_unique<WorldProxy>(Session::teamId(), sceneParam, simulation, root);
    // Comes before the battle is marked as ready, so no unit can be added or frame run without the
    // handlers.
    decide();
    if (IBattleUI::instance) IBattleUI::instance->setWorld(*worldProxy_, simulation, true);
    worldProxy_->setInited();
}

// The UI lets go of the proxy before it is released. The proxy object still exists while the
// simulation is destroyed, because members are destroyed after this body ends.
OfflineBattle::~OfflineBattle() {
    if (IBattleUI::instance) IBattleUI::instance->clearWorld();
    worldProxy_->Release(false);
    simulation.destroy(); // it calls its views to the end
}

// --- What a server decides ---

void OfflineBattle::decide() {
    BattleWorldEvents& events = world().events;
    events.addEventCallback(std::make_shared<Listener>(world()));
    // The handlers capture this. That holds because the class can be neither copied nor moved: it
    // has a unique_ptr member and declares its own destructor.
    events.onPassiveTriggered.add(
        [this](Monster& unit, Skill& skill, const SkillTarget& target, Monster* invoker, bool on) {
            if (on) {
                // Each run gets a new number, counted up from INT32_MIN: the first is -2147483647,
                // and they stay negative for more than two billion runs.
                unit.skillMgr->executePassive(skill, target, ++passiveRuns_, invoker);
            } else {
                unit.skillMgr->deactivate(skill, true);
            }
        });
    events.onSummonMonster.add(
        [this](Monster& summoner, const auto& info, Skill& skill, const SkillOperation&,
               const SkillSummonOpData& summon, const Vector3& pos,
               int32_t teamFlag) { onSummonMonster(summoner, info, skill, summon, pos, teamFlag); });
}

void OfflineBattle::onSummonMonster(Monster& summoner, const std::shared_ptr<MonsterInfo>& info,
                                    const Skill& skill, const SkillSummonOpData& summon, const Vector3& pos,
                                    int32_t teamFlag) {
    info->Id = Uid::genMon(Uid::AI); // several may come at once
    // Party and guild come from the summoner, but the team is the one named by the event.
    info->partyId = summoner.getPartyId();
    info->guildId = summoner.getGuildId();
    const auto unit = world().createMonster(info, teamFlag, pos, 0, nullptr);
    unit->setSummonSkill(skill.getData().GetId());
    unit->setSpawnKeepDuration(summon.keepTime);
    // Both delays equal the delay of the appearance below, so the unit is held back from acting
    // and moving for that same time.
    unit->setActionDelay(summon.spawnDelay);
    unit->setMoveDelay(summon.spawnDelay);
    world().addEntity(unit, summon.spawnDelay, true);
    HeroController* const hero = HeroController::current();
    if (hero) hero->setAutoAction(HeroController::AutoActionType::Battle, true); // beside it, or against it
}

// --- Who is there ---

Monster& OfflineBattle::add(const std::shared_ptr<MonsterInfo>& info, int32_t teamFlag, const Vector3& pos,
                            Monster* owner) {
    const auto unit = world().createMonster(info, teamFlag, pos, 0, owner);
    world().addEntity(unit, 0, true);
    return *unit;
}

// Affects the units present now; one added to the team later is not covered until this is called
// again.
void OfflineBattle::setTeamImmortals(int32_t teamFlag, bool immortal) {
    for (Entity& entity : world().getEntities()) {
        Monster* const unit = entity.asMonster();
        if (unit && unit->teamFlag == teamFlag) unit->immortal = immortal;
    }
}

// A set, so a team counts once however many units it has. If team 1 has a living hero and team 2
// just a pet, the result is {1}, which checkEnd() takes as the end of a fight.
std::set<int32_t> OfflineBattle::sides() const {
    std::set<int32_t> found;
    for (Entity& entity : world().getEntities()) {
        const Monster* const unit = entity.asMonster();
        if (unit && !unit->IsDead() && !unit->isPet() && !unit->isDynamicSpawn())
            found.insert(unit->teamFlag);
    }
    return found;
}

// --- Its course ---

void OfflineBattle::update() {
    // Runs first, and during a pause too, so enemies added after an end let the simulation go on
    // in this same frame. Handlers of "won" run in here, outside the try block, so their
    // exceptions reach the caller.
    checkEnd();
    if (isOver_ || BattleTime::Paused()) return;
    try {
        simulation.update(BattleTime::timeScale());
    } catch (const std::exception& e) {
        Logger::Exception(e);
    }
}

// One side alone does not win at once: isFought_ must first have been set by two living sides.
// Sides {1, 2} start a fight, {1} then ends it with won(1), and later frames with {1} do nothing.
void OfflineBattle::checkEnd() {
    const std::set<int32_t> alive = sides();
    if (alive.size() > 1) {
        isFought_ = true;
        isOver_ = false;
    } else if (isFought_) {
        // Both flags change before the event, so handlers already see isOver() as true and the
        // result is announced once per fight.
        isFought_ = false;
        isOver_ = true;
        // -1 means that nobody is left, as when the last units of both sides die in the same step.
        won(alive.empty() ? -1 : *alive.begin());
    }
}

} // namespace game
