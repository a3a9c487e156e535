#include "client/field/npcs/LobbyNpc.h"

#include <algorithm>

#include "battle/events/OperateType.h"
#include "battle/monsters/MonsterGenerator.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/assets/text/LocalData.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/battle/control/EntityHuds.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/control/huds/ChatBalloon.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/battle/presentation/effects/StayOnGround.h"
#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/BattleTime.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/TargetCircleEffect.h"
#include "client/battle/view/WorldProxy.h"
#include "client/events/HarvestManager.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpcMove.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/widgets/popups/WarpFieldPopUp.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrData.h"
#include "data/craft/ResourceTable.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTask.h"
#include "engine/templates/Templates.h"
#include "records/units/MonsterInfo.h"
#include "state/quests/QuestInfo.h"

namespace game {

AUTHORED(LobbyNpc, Component)

LobbyNpc* LobbyNpc::create(const std::shared_ptr<const NpcPointData>& npcPoint, SceneObject* npcParent,
                           FieldSettingNpc& setting) {
    auto* const made = SceneObject::create(npcPoint->id, npcParent)->add<LobbyNpc>();
    made->init(npcPoint, setting);
    return made;
}

void LobbyNpc::init(const std::shared_ptr<const NpcPointData>& point, FieldSettingNpc& npcSetting) {
    npcPoint = point;
    setting = &npcSetting;
    shouldShow_ = !point->isForQuest();
    object()->setPosition(StayOnGround::on(point->pos));
    object()->setRotation(Quaternion::Euler(0, point->angle, 0));
    if (point->npcType != NpcType::FishingPoint && point->npcType != NpcType::CastleBattleTowerPoint) {
        PickingTarget::AddTo(*object(), {0, 1.36f, 0}, {3, 3, 2}, *this);
    }
}

// --- What it looks like ---

const ResourceData* LobbyNpc::resource() const {
    const bool isOne = npcPoint->npcType == NpcType::Resource;
    return isOne ? Data::ResourceTable()->Get(npcPoint->resourceId.get()) : nullptr;
}

void LobbyNpc::createModel() {
    if (resource()) model_ = BattleResourcePool::getAvailableInstance(resource()->model, object());
    if (const auto info = MonsterGenerator::generateNpc(*npcPoint)) {
        const std::string& idle = setting ? setting->idleSeq : std::string();
        setCharacter(Character::create(false, false, getUid(), info->raceType, {}, object(),
                                       idle.empty() ? "LobbyAni_stand" : idle));
    }
    if (setting && setting->hasBalloonText())
        NpcChatBalloonTrigger::AddTo(*object(), *this, !setting->idleChatBalloon.empty());
    createHud();
}

void LobbyNpc::setStatus(bool show) {
    if (show == std::exchange(showing_, show)) return;
    if (show && !character() && !model_) createModel();
    if (character()) character()->showModel(show);
    if (model_) model_->setActive(show);
    if (hud_) hud_->setShouldShow(show);
}

void LobbyNpc::onFrame() {
    setStatus(shouldShow_ && !showingChild);
    if (character()) character()->update();
}

std::string LobbyNpc::getName() const {
    const auto named = [](const char* category, const std::string& key) {
        return LocalStringMgr::getString(category, key);
    };
    if (npcPoint->npcType == NpcType::WarpPointIn) {
        return npcPoint->resourceId.empty() ? named("fieldnames", npcPoint->arg)
                                            : named("fieldwarppointnames", npcPoint->resourceId);
    }
    if (!npcPoint->dispName.empty()) return named("characternames", npcPoint->dispName);
    if (npcPoint->npcType == NpcType::Resource) return named("itemnames", npcPoint->resourceId);
    return npcPoint->race == RaceType::None ? "" : named("characternames", npcPoint->race.ToString());
}

void LobbyNpc::createHud() {
    if (hud_ || !NpcHud::Check(*this)) return;
    hud_ = HudBase<>::create<NpcHud>(*this, ResourcePath("UI/Combat/NpcHud"));
    showWanted();
}
void LobbyNpc::destroyHud() {
    if (hud_) hud_->destroy();
    hud_ = nullptr;
}
void LobbyNpc::Reset() {
    if (character() || model_) createHud();
}

void LobbyNpc::destroy() {
    shouldShow_ = false;
    setStatus(false);
    setCharacter(nullptr);
    BattleResourcePool::poolResource(model_);
    destroyHud();
    if (baloon_) baloon_->destroy();
    baloon_ = {};
    onPicked(false);
}

// --- Quests ---

const QuestTask* LobbyNpc::task() const {
    return quest_ ? quest_->task() : nullptr;
}

void LobbyNpc::showWanted() {
    if (!hud_) return;
    if (task()) {
        hud_->setQuest(task()->type == QuestTaskType::Reward);
    } else {
        hud_->clearQuest();
    }
}

void LobbyNpc::updateQuest(const QuestProgress::Quests& quests) {
    quest_ = nullptr;
    for (const auto& quest : quests) {
        const QuestTask* const task = quest->task();
        if (task && task->fieldId == WorldProxy::getFieldId() && task->npcId == npcPoint->id) quest_ = quest;
    }
    showWanted();
    if (!npcPoint->isForQuest()) return;
    shouldShow_ = std::ranges::any_of(quests, [this](const auto& quest) {
        return quest->task() && npcPoint->checkForQuest(quest->questId, quest->taskIdx);
    });
    const FieldSettingNpc* const parent = setting ? setting->parentNpc.get() : nullptr;
    LobbyNpc* const replaced =
        shouldShow_ && parent ? WorldProxy::instance()->npcs().findNpc(parent->object()->name) : nullptr;
    if (replaced) replaced->showingChild = this;
}

bool LobbyNpc::activateQuest() {
    const auto active = QuestManager::instance().activeQuest();
    if (!task() || (active && active->questId == quest_->questId)) return false;
    QuestManager::instance().activateQuest(std::shared_ptr(quest_), false);
    return true;
}

void LobbyNpc::fireTaskComplete(int32_t questId, int32_t taskIdx) {
    if (auto* const speech = object()->get<NpcChatBalloonTrigger>()) speech->fireTaskComplete();
    const auto leaves = [=](const FieldSettingNpc::NpcOperSeq& each) {
        return each.questId == questId && each.taskIdx == taskIdx && each.moveOnTaskComplete;
    };
    if (setting && std::ranges::any_of(setting->npcOperSeqs, leaves)) shouldShow_ = false;
}

static const FieldSettingNpc::NpcOperSeq* findOperSeq(const FieldSettingNpc& setting, int32_t questId,
                                                      int32_t taskIdx) {
    const auto found = std::ranges::find_if(setting.npcOperSeqs, [=](const auto& each) {
        return each.questId == questId && each.taskIdx == taskIdx && !each.seq.empty();
    });
    return found == setting.npcOperSeqs.end() ? nullptr : &*found;
}

float LobbyNpc::startVisit(int32_t questId, int32_t taskIdx, bool isMain) {
    if (!setting) return 0;
    const auto* const sequence = findOperSeq(*setting, questId, taskIdx);
    if (sequence && character()) {
        character()->StartSequence(sequence->seq, 30);
        if (!sequence->afterIdleSeq.empty()) character()->idleSeq = sequence->afterIdleSeq;
    }
    const float scale = BattleTime::timeScale();
    return isMain && scale > 0 ? setting->startVisit() / scale : 0;
}
void LobbyNpc::stopVisit() {
    if (setting) setting->stopVisit();
}
void LobbyNpc::completeVisit() {
    if (setting) setting->completeVisit();
}

LobbyNpcMove* LobbyNpc::followPath() {
    const Monster* const hero = WorldProxy::heroMonster();
    if (npcPoint->pathPoints.empty() || !hero) return nullptr;
    auto& move = object()->need<LobbyNpcMove>();
    if (move.isArrived()) {
        move.startMove(npcPoint->pos, npcPoint->pathPoints, hero->getMoveSpeed());
    } else {
        move.moving = true;
    }
    return &move;
}

// --- What it says ---

bool LobbyNpc::isTalking() const {
    return baloon_ && baloon_->ShouldShow();
}
void LobbyNpc::say(const std::string& text) {
    if (!baloon_) {
        baloon_ = ChatBalloon::create();
        if (!baloon_) return;
        UIFollowTarget::StartFollow(
            object(), [view = Ref(this)] { return view ? view->getTagAddPos() : Vector3(); }, *baloon_);
    }
    baloon_->Show(text);
}

void LobbyNpc::tell(std::vector<std::string> messages) {
    start(speak(std::move(messages)));
}
Routine LobbyNpc::speak(std::vector<std::string> messages) {
    for (const std::string& each : messages) {
        co_await until([this] { return showing_ && !isTalking(); });
        say(each);
    }
}

static const NpcChatBalloonElement* findLine(const NpcChatBalloonData& speech, NpcChatType type) {
    const auto found = std::ranges::find(speech.elems, type, &NpcChatBalloonElement::type);
    return found == speech.elems.end() ? nullptr : &*found;
}
static const NpcChatBalloonData* speechOf(const FieldSettingNpc* setting) {
    const auto* const table = LocalData::NpcChatBalloonTable();
    return setting && table ? table->Find(setting->idleChatBalloon) : nullptr;
}
static const NpcChatBalloonElement* pickGreeting(const NpcChatBalloonData& speech) {
    std::vector<const NpcChatBalloonElement*> greetings;
    for (const NpcChatBalloonElement& each : speech.elems) {
        const bool isOne = each.type == NpcChatType::Greeting1 || each.type == NpcChatType::Greeting2;
        if (isOne) greetings.push_back(&each);
    }
    if (greetings.empty()) return nullptr;
    return greetings[static_cast<std::size_t>(
        MersenneTwister::Range(0, static_cast<int32_t>(greetings.size())))];
}

void LobbyNpc::onStay() {
    const NpcChatBalloonData* const speech = speechOf(setting);
    if (!speech || !showing_ || isTalking()) return;
    const auto* line = task() ? findLine(*speech, NpcChatType::QuestStart) : nullptr;
    if (!line) line = pickGreeting(*speech);
    if (!line) return;
    SoundPlayer::PlayNpcBoolVoice(line->voiceFile);
    say(line->msg.GetMsg(LocalData::CurLanguage()));
}

void LobbyNpc::onQuestProcess(NpcChatType type) {
    if (!setting || isTalking()) return;
    if (type == NpcChatType::TaskComplete) {
        if (!setting->taskCompleteBalloon.empty())
            say(LocalStringMgr::getString("dialogmessage", setting->taskCompleteBalloon));
        return;
    }
    const NpcChatBalloonData* const speech = speechOf(setting);
    const auto* const line = speech ? findLine(*speech, type) : nullptr;
    if (line) say(line->msg.GetMsg(LocalData::CurLanguage()));
}

// --- What players do with it ---

bool LobbyNpc::isOperatable() const {
    return showing_ && !HarvestManager::IsInCooltime(getUid());
}

float LobbyNpc::operateDist() const {
    return npcPoint->operateDist;
}
// Some gates lead to a certain point of a field, which may be this one.
void LobbyNpc::leave(int32_t questId) const {
    SoundPlayer::PlaySfx("warppoint");
    if (npcPoint->resourceId.empty()) {
        GlobalRoutine::Get(FieldBattleSceneParam::GoToBattleCheck(npcPoint->arg));
        return;
    }
    const FieldData* const field = Data::FieldTable()->Get(npcPoint->arg);
    WarpFieldPopUp* const popUp = IBattleUI::instance ? IBattleUI::instance->warpFieldPopUp() : nullptr;
    if (!popUp || !field || !field->findNpc(npcPoint->resourceId)) return;
    popUp->Show(npcPoint->arg, npcPoint->resourceId, true, questId > 0, false, {});
}

void LobbyNpc::operate(Monster& heroMon, SkillUseHandler& useHandler, int32_t questId, int32_t taskIdx) {
    activateQuest();
    if (npcPoint->npcType == NpcType::WarpPointIn) return leave(questId);
    using Type = ResourceData::ResourceType;
    if (npcPoint->npcType == NpcType::FishingPoint) {
        return useHandler.operate(OperateType::Fishing, heroMon, getUid(), questId, taskIdx);
    }
    if (!resource()) return;
    const Type type = resource()->type;
    const OperateType work = type == Type::search    ? OperateType::Search
                             : type == Type::mine    ? OperateType::Mine
                             : type == Type::fishing ? OperateType::Fishing
                                                     : OperateType::Harvest;
    useHandler.operate(work, heroMon, getUid(), questId, taskIdx);
}
PickingTarget::TargetType LobbyNpc::getTargetType() const {
    return npcPoint->npcType == NpcType::WarpPointIn ? PickingTarget::TargetType::Portal
                                                     : PickingTarget::TargetType::NPCShop;
}
bool LobbyNpc::isValid() const {
    return showing_ && npcPoint->npcType != NpcType::Operate && npcPoint->npcType != NpcType::QuestPoint;
}
Vector3 LobbyNpc::getTagAddPos() const {
    return {0, character() ? character()->chrData.hudHeight() : model_ ? 1.0f : 2.0f, 0};
}
void LobbyNpc::onClick() {
    IBattleUI* const ui = IBattleUI::instance;
    if (!ui || activateQuest()) return;
    if (npcPoint->npcType != NpcType::Normal) return ui->moveToNpc(*this);
    ui->setMainTarget(*this);
    onPicked(true);
}
void LobbyNpc::onPicked(bool show) {
    BattleResourcePool::poolResource(circle_);
    if (!show) return;
    circle_ = BattleResourcePool::allocTargetCircle("me");
    if (circle_) circle_->get<TargetCircleEffect>()->target = object();
}

} // namespace game
