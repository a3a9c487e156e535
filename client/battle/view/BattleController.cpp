/*
 * Leads a battle on the client from entering to its release. init sets the handlers and logs in;
 * the answer reaches OnBattleStateInfo, which builds the simulation, its views and the follower.
 * After that, process starts the scene, lets the simulation run and waits for the dying. The
 * simulation, the world proxy and the follower are null before that answer and after Release, so
 * whatever can be called at such times has to test them.
 */
#include "client/battle/view/BattleController.h"

#include "battle/params/BattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/simulation/BattleSnapshot.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/ClientMonsterList.h"
#include "client/assets/loading/AssetLoader.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/camera/BattleCamera.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/mood/MoodConfig.h"
#include "client/battle/scenes/BattleSceneParam.h"
#include "client/battle/view/BattleSimulationUpdator.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/FieldDataResourceHelper.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/login/LogInProcess_EnterBattleState.h"
#include "client/net/session/Session.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/news/SystemMsgStore.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "data/combat/MovePath.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/templates/Templates.h"
#include "messages/battle/BattleFollower.h"
#include "messages/friends/SocialMembers.h"

namespace game {

constinit Event<> BattleController::fightersChanged;

BattleController::BattleController() = default;
BattleController::~BattleController() = default;

// --- Entering ---

Routine BattleController::init(const FieldData* fieldData, Ref<BattleSceneParam> param) {
    Logger::Info(format("[BattleController.init] {0} {1}", fieldData->id.get(),
                        param ? toText(param->battleType()) : std::string()));
    instance_ = this;
    // The handlers are set before the receive filter is added below, so that no message meets an
    // empty dispatcher.
    initNetMsgHandlers();
    sceneParam = param;
    BattleSimulation::filterAddEntity = filterAddEntity;
    AssetLoader::SetFieldId(fieldData->id);
    // Without a character or a client the routine ends here, and no simulation is made.
    if (!Session::getTeamInfo() || !GameClient::Instance) co_return;
    if (const ChrData* const hero = Data::GetChrData(Session::raceType())) {
        // Started but not awaited: it runs beside the login below.
        start(FieldDataResourceHelper::ReserveForHero(hero, {}));
    }
    gameClient_ = GameClient::Instance;
    gameClient_->addReceiveFilter(this);
    if (BattleCamera* const camera = BattleCamera::instance()) camera->endUpdate(false);
    StayOnGround::groundHeight = MovePath::groundHeight = fieldData->centerPos->y;
    MoodConfig::instance().apply();
    co_await EnterBattleState(fieldData);
}

Routine BattleController::EnterBattleState(const FieldData* fieldData) {
    Logger::Info("connect start");
    const auto entering = std::make_shared<LogInProcess_EnterBattleState>();
    entering->outlastsSilence = true; // a failure would lead him out of the dungeon that he has paid for
    // The controller may be destroyed while the login goes on. The reference is then empty, and
    // the answer is dropped.
    entering->onCompleted = [self = Ref(this)](const LoginStep::BattleStateInfo& info) {
        if (self) self->OnBattleStateInfo(info.battleParam, *info.battleSnapshot);
    };
    co_await LoginModule::Instance->Process2(entering, TaskToken());
    if (fieldData->isField()) SystemMsgStore::Add(std::make_shared<LocalEnterBattleStateLog>(fieldData->id));
    Logger::Info("connect end");
}

// True for entities that are left out: event shops that are there for other players.
bool BattleController::filterAddEntity(const Entity& entity) {
    // A creator of 0 stands for everybody. For team id 7, entities of 0 and 7 stay, and one of 9
    // is left out.
    return entity.creatorID() != 0 && entity.creatorID() != Session::teamId();
}

void BattleController::OnBattleStateInfo(std::shared_ptr<BattleParam> param, const BattleSnapshot& snapshot) {
    constexpr const char* timer = "SceneLoader.Time";
    StepTime::check(timer, "simul.firstUpdate");
    BattleTime::setTimeScale(snapshot.timeScale);
    // Read before the next line moves param away. The id must be in the field table.
    const FieldData& field = *Data::FieldTable()->Get(param->fieldId);
    simulation_ = std::make_unique<BattleSimulation>(std::move(param), field);
    // The client's own list has to be in place before the snapshot is set and the units are added.
    world().setMonsterList(std::make_shared<ClientMonsterList>(world()));
    simulation_->SetSnapshot(snapshot);
    StepTime::check(timer, "enterBattleState");
    StepTime::check(timer, "sceneParam.init");
    // The scene comes before the world proxy, which is built with it. While init runs,
    // worldProxy() still returns null.
    sceneParam->init(*simulation_, *this);
    worldProxy_ = std::make_unique<WorldProxy>(Session::teamId(), *sceneParam, *simulation_, object());
    if (IBattleUI::instance) IBattleUI::instance->setWorld(*worldProxy_, *simulation_, false);
    follower_ = std::make_unique<BattleFollower>(*simulation_, Session::teamId());
    follower_->dying.add([this](Monster& monster) { onDying(monster); });
    simulation_->update(1); // as long as the whole battle until now, which is nothing for those who are there
    // The units come last, when the views, the interface and the handler for the dying are ready
    // for them.
    follower_->addEntities(snapshot.entities, false);
    Logger::Info("entered");
    // Asked only while the session has no social group, so not again in later battles once it is
    // known.
    if (!Session::instance()->socialGroup) requestSocialMembers();
}

void BattleController::requestSocialMembers() {
    Logger::Info("SocialMembers");
    const auto answered = [](const NetMsg::SocialMembers::Result& reply) {
        Logger::Info("SocialMembers.Result");
        // The session may have ended before the reply comes.
        if (Session::HasInstance()) Session::instance()->setSocialGroup(reply.data);
    };
    NetMsgExtension::Request(NetMsg::SocialMembers(),
                             NetMsgExtension::OnResult<NetMsg::SocialMembers>(answered));
}

// --- Its course ---

void BattleController::process() {
    start(doProcess());
}

Routine BattleController::doProcess() {
    if (sceneParam) {
        sceneParam->start();
    } else {
        Logger::Warning("sceneParam is null");
    }
    co_await simulate();
    // The battle was left and not decided: Release has taken the simulation away, and there is no
    // result to show.
    if (!simulation_) co_return;
    // Kept before the wait at the end, which uses it to pass over the winners.
    winTeamFlag = simulation_->winTeamFlag;
    worldProxy_->onBattleEnd(winTeamFlag, true);
    const BattleParam* const param = simulation_->param.get();
    if (!param) {
        Logger::Warning("battleParam is null");
    } else if (IBattleUI::instance) {
        IBattleUI::instance->onBattleEnd(param->IsField(), param->IsDungeon());
    }
    co_await waitForDying();
}

// Runs until somebody has won, or the battle is left.
Routine BattleController::simulate() {
    updator_ = BattleSimulationUpdator::create(simulation_.get());
    // The reference turns empty when the updator's object is destroyed, as Release does with
    // destroyNow. That ends the wait.
    co_await until([this] { return !updator_; });
}

// Waits until all who have lost lie still.
Routine BattleController::waitForDying() {
    // In seconds of battle time. A unit whose death never comes to its end cannot hold up the
    // result for longer.
    constexpr float patience = 10;
    const auto isDying = [this](const auto& entry) {
        const Combatant* const view = entry.second;
        const Monster* const monster = view ? view->monster() : nullptr;
        // An entry without a view is not waited for. A view without its unit is, until its death
        // is done, since its side is unknown.
        return view && !view->isDeadDone() && !(monster && monster->teamFlag == winTeamFlag);
    };
    float elapsed = 0;
    for (bool goesOn = true; goesOn;) {
        // Checked before the frame passes, so one frame goes by even if nobody is dying.
        goesOn = std::ranges::any_of(worldProxy_->combatants(), isDying);
        if ((elapsed += BattleTime::deltaTime()) > patience) co_return;
        co_await nextFrame();
    }
}

// Lets go of everything in this order: first what listens and acts, then the views, and last the simulation
// that they show.
void BattleController::Release(bool rebooting) {
    if (gameClient_) gameClient_->removeReceiveFilter(this);
    gameClient_ = nullptr;
    if (updator_) updator_->object()->destroyNow();
    // Nothing more to do if the battle never came or has been released already; onDestroy calls
    // this once more after an earlier release.
    if (!simulation_) return;
    if (IBattleUI::instance) IBattleUI::instance->clearWorld();
    if (worldProxy_) worldProxy_->Release(rebooting); // none when the battle could not begin
    if (sceneParam) sceneParam->Release(rebooting);
    follower_ = nullptr;
    const FieldData& field = world().fieldData;
    // The shared data stays only when a field is left for a reboot; after a dungeon it is cleared
    // in either case.
    if (!rebooting || !field.isField()) field.ClearSharedDatas();
    simulation_->destroy();
    simulation_ = nullptr;
    worldProxy_ = nullptr; // the world calls it to its end
}

// --- What it is asked ---

BattleSceneParam* BattleController::createSceneParam(BattleType battleType) {
    // The template is found by name: a type with the text A_B leads to ABBattleSceneParam. The two
    // types below have classes that are named otherwise. Renaming a class or a type breaks this
    // unnoticed until the battle is entered, when the result is null.
    std::string name = toText(battleType);
    std::erase(name, '_');
    if (battleType == BattleType::InfTowerDungeon) name = "InfTower";
    if (battleType == BattleType::CastleBattle) name = "Castle";
    SceneObject* const made = Templates::make(name + "BattleSceneParam", nullptr);
    if (made) return made->get<BattleSceneParam>();
    Logger::Error("sceneParam is null " + toText(battleType));
    return nullptr;
}

BattleWorld& BattleController::world() const {
    // Needs the simulation; findMonster tests for it before it calls this.
    return simulation_->world();
}
int64_t BattleController::elapsedTicks() const {
    return simulation_ ? simulation_->elapsedTicks() : 0;
}
Monster* BattleController::findMonster(uint64_t monsterUid) const {
    return simulation_ ? world().findMonster(monsterUid) : nullptr;
}

void BattleController::OnMsg(const NetMsgResult& message) {
    // The order matters: the simulation takes the message first, because the handlers then read
    // the new state from its units and bring the views into line. The scene comes last and finds
    // both up to date.
    if (follower_) follower_->take(message);
    netMsgDispatcher_.HandleMsg(message);
    if (sceneParam && worldProxy_) sceneParam->onMsg(message); // none when the battle could not begin
}

} // namespace game
